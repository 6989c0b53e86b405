#!/usr/bin/env python3
"""Makes the sounds in assets/Content/Audio. All are in F major, so that they fit the music.

Needs the Debian package vorbis-tools.
"""
import math
import random
import shutil
import subprocess
import sys
import wave
from array import array
from functools import lru_cache
from pathlib import Path

FOLDER = Path(__file__).parent.parent / "assets/Content/Audio"
RATE = 44100

# Each partial: frequency as a multiple of the note's, loudness, seconds to fade to a third.
BELL = ((1, 1, 0.32), (2, 0.28, 0.2), (3.01, 0.14, 0.12), (5.4, 0.06, 0.05))
KALIMBA = ((1, 1, 0.38), (2, 0.12, 0.25), (5.9, 0.07, 0.03))
PLUCK = ((1, 1, 0.22), (2, 0.35, 0.14), (3, 0.12, 0.08), (4, 0.05, 0.05))
BASS = ((1, 1, 0.5), (2, 0.25, 0.3), (3, 0.06, 0.1))
WOOD = ((1, 1, 0.018), (2.7, 0.4, 0.008))
STONE = ((1, 1, 0.02), (1.7, 0.6, 0.012), (3.1, 0.3, 0.006))
METAL = ((1, 0.7, 0.08), (2.76, 0.6, 0.05), (5.4, 0.25, 0.02))


def frequency(note):
    """Of "A4" or "Bb3"."""
    steps = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[note[0]]
    steps += 12 * int(note[-1]) - note.count("b")
    return 440 * 2 ** ((steps - 57) / 12)


def fade(samples, attack, release):
    """No sound starts or ends with a click."""
    for i in range(min(len(samples), int(attack * RATE))):
        samples[i] *= i / (attack * RATE)
    for i in range(min(len(samples), int(release * RATE))):
        samples[-1 - i] *= i / (release * RATE)
    return samples


@lru_cache(None)
def struck(pitch, partials, seconds, attack=0.004):
    samples = array("f", bytes(4 * int(seconds * RATE)))
    for multiple, loudness, third in partials:
        step = 2 * math.pi * pitch * multiple / RATE
        decay = math.exp(-1.1 / (third * RATE))
        for i in range(len(samples)):
            samples[i] += loudness * math.sin(step * i)
            loudness *= decay
    return fade(samples, attack, seconds / 4)


@lru_cache(None)
def held(pitch, seconds):
    """A soft organ-like tone that swells and goes."""
    step = 2 * math.pi * pitch / RATE
    count = int(seconds * RATE)
    samples = array("f", (math.sin(step * i) + 0.18 * math.sin(2 * step * i) for i in range(count)))
    return fade(samples, 0.5, 0.9)


@lru_cache(None)
def glide(start, end, seconds):
    """A bubble."""
    samples, phase = array("f"), 0
    for i in range(int(seconds * RATE)):
        part = i / (seconds * RATE)
        phase += 2 * math.pi * start * (end / start) ** min(part * 1.6, 1) / RATE
        samples.append((math.sin(phase) + 0.15 * math.sin(2 * phase)) * (1 - part) ** 1.5)
    return fade(samples, 0.004, 0.01)


@lru_cache(None)
def shaker(seconds):
    noise = random.Random(7)
    samples, last, before = array("f"), 0, 0
    for i in range(int(seconds * RATE)):
        value = noise.uniform(-1, 1)
        last = 0.55 * last + 0.45 * (value - before)  # neither deep nor hissing
        before = value
        samples.append(last * math.exp(-5 * i / (seconds * RATE)))
    return fade(samples, 0.012, seconds / 4)


@lru_cache(None)
def drum():
    samples, phase = array("f"), 0
    for i in range(int(0.2 * RATE)):
        phase += 2 * math.pi * (52 + 50 * math.exp(-i / (0.018 * RATE))) / RATE
        samples.append(math.sin(phase) * math.exp(-i / (0.06 * RATE)))
    return fade(samples, 0.003, 0.05)


@lru_cache(None)
def rush(seconds, low, high, peak=0.5):
    """Air or bristles: noise between two frequencies that swells until its peak, then goes."""
    noise = random.Random(3)
    # One filter keeps what is below a frequency.
    keep = [1 - math.exp(-2 * math.pi * f / RATE) for f in (low, high, high)]
    kept = [0, 0, 0]
    samples = array("f")
    for i in range(int(seconds * RATE)):
        kept[1] += keep[1] * (noise.uniform(-1, 1) - kept[1])
        kept[2] += keep[2] * (kept[1] - kept[2])
        kept[0] += keep[0] * (kept[2] - kept[0])
        part = i / (seconds * RATE)
        swell = part / peak if part < peak else (1 - part) / (1 - peak)
        samples.append((kept[2] - kept[0]) * swell * swell)
    return samples


@lru_cache(None)
def motor(pitch, seconds):
    """Hums, a little faster in the middle."""
    samples, phase = array("f"), 0
    for i in range(int(seconds * RATE)):
        part = i / (seconds * RATE)
        phase += 2 * math.pi * pitch * (1 + 0.06 * math.sin(math.pi * part)) / RATE
        samples.append(sum(math.sin(n * phase) / n for n in (1, 2, 3, 4, 6)))
    return fade(samples, 0.08, 0.2)


class Sound:
    def __init__(self, seconds):
        self.sides = [array("f", bytes(4 * int(seconds * RATE))) for _ in range(2)]

    def add(self, samples, at=0, loudness=1, right=0.5):
        """What rings on at the end goes round to the start: that is how the music loops."""
        count = len(self.sides[0])
        start = int(at * RATE) % count
        for side, part in zip(self.sides, (math.cos(right * math.pi / 2), math.sin(right * math.pi / 2))):
            gain = loudness * part
            place = start
            for sample in samples:
                side[place] += gain * sample
                place += 1
                if place == count:
                    place = 0

    def write(self, name, peak, quality):
        scale = 32767 * peak / max(max(map(abs, side)) for side in self.sides)
        frames = array("h", (round(scale * s) for pair in zip(*self.sides) for s in pair))
        path = FOLDER / f"{name}.wav"
        with wave.open(str(path), "wb") as file:
            file.setparams((2, 2, RATE, 0, "NONE", None))
            file.writeframes(frames.tobytes())
        # A fixed serial number: the same sounds give the same files.
        subprocess.run(["oggenc", "-Q", "-s", "1", "-q", str(quality), path], check=True)
        path.unlink()
        print(name, path.with_suffix(".ogg").stat().st_size)


# Of all fanfares, in seconds. Those of missions, rooms and levels may begin at once, so they keep to
# one chord.
BEAT = 0.1

CHORDS = {
    "F": ("F2", "F3 A3 C4 E4"), "Dm": ("D2", "F3 A3 C4 D4"), "Bb": ("Bb2", "F3 Bb3 D4 F4"),
    "C": ("C3", "E3 G3 C4 D4"), "Am": ("A2", "E3 A3 C4 E4"), "Gm": ("G2", "F3 Bb3 D4 G4"),
}
# Bars of eight quavers: the chord, then the melody of each round. Only after the last round does
# anything come again.
TUNE = (
    ("F", "C5 - A4 - F4 - G4 A4", "A4 - - C5 - - F5 -", "F5 - E5 - C5 - A4 -"),
    ("Dm", "A4 - - - D5 - C5 -", "E5 - D5 - - - A4 -", "D5 - - - F5 - - -"),
    ("Bb", "D5 - C5 - Bb4 - F4 -", "Bb4 - - D5 - - F5 -", "D5 - F5 - Bb4 - D5 -"),
    ("C", "G4 - - - - - - -", "E5 - D5 - C5 - - -", "C5 - - - - - G4 -"),
    ("F", "C5 - A4 - F4 - G4 A4", "A4 - - C5 - - F5 -", "F5 - E5 - C5 - A4 -"),
    ("Am", "C5 - - - E5 - D5 -", "G5 - E5 - - - C5 -", "C5 - - - A4 - G4 -"),
    ("Bb", "D5 - F5 - D5 - C5 -", "D5 - - F5 - - D5 -", "F4 - Bb4 - D5 - F5 -"),
    ("C", "C5 - - - G4 - - -", "E5 - - - C5 - - -", "G5 - - - E5 - - -"),
    ("Bb", "F5 - - D5 - - Bb4 -", "- - D5 F5 - - D5 -", "D5 C5 Bb4 - F4 - - -"),
    ("Am", "E5 - - C5 - - A4 -", "- - C5 E5 - - C5 -", "C5 Bb4 A4 - E4 - - -"),
    ("Gm", "D5 - - Bb4 - - G4 -", "- - Bb4 D5 - - G4 -", "Bb4 A4 G4 - D5 - - -"),
    ("C", "C5 - - - - - - -", "A4 - G4 - - - - -", "E5 - C5 - - - - -"),
    ("Bb", "F5 - D5 - F5 - G5 -", "F5 - - D5 F5 - A5 -", "F5 - D5 - Bb4 - D5 -"),
    ("Dm", "A5 - - - F5 - D5 -", "A5 - F5 - D5 - - -", "F5 - A5 - F5 - D5 -"),
    ("Gm", "D5 - C5 - Bb4 - G4 -", "Bb4 - D5 - G5 - F5 -", "D5 - Bb4 - G4 - A4 -"),
    ("C", "G4 - - - - - - -", "E5 - D5 - C5 - - -", "G4 - - - C5 - - -"),
)


def main_loop():
    beat = 60 / 84
    bars = [(row[0], row[i]) for i in range(1, len(TUNE[0])) for row in TUNE]
    music = Sound(len(bars) * 4 * beat)

    def time(bar, quaver):
        """The second quaver of each beat comes a little late."""
        return (4 * bar + quaver // 2 + (0.56 if quaver % 2 else 0)) * beat

    for bar, (chord, melody) in enumerate(bars):
        root, notes = CHORDS[chord]
        tones = [frequency(note) for note in notes.split()]
        for i, tone in enumerate(tones):
            # Two nearly equal tones, one on each side, make it warm.
            for detune, right in ((0.9985, 0.15), (1.0015, 0.85)):
                music.add(held(tone * detune, 4 * beat + 0.8), time(bar, 0) - 0.1, 0.035, right)
        for quaver, i in enumerate((0, 2, 1, 3, 2, 3, 1, 2)):
            loudness = 0.075 if quaver % 4 == 0 else 0.055
            music.add(struck(tones[i], PLUCK, 0.9), time(bar, quaver), loudness, 0.3)
        bass = struck(frequency(root), BASS, 1.6, 0.012)
        music.add(bass, time(bar, 0), 0.3)
        music.add(bass, time(bar, 5), 0.17)
        for quaver, note in enumerate(melody.split()):
            if note == "-":
                continue
            tone = struck(frequency(note), KALIMBA, 1.6)
            at = time(bar, quaver)
            music.add(tone, at, 0.26, 0.58)
            music.add(tone, at + 1.5 * beat, 0.05, 0.15)  # a faint echo
            music.add(tone, at + 3 * beat, 0.02, 0.9)
        for quaver in range(8):
            music.add(shaker(0.09), time(bar, quaver), 0.05 if quaver % 2 else 0.022, 0.7)
        music.add(drum(), time(bar, 0), 0.22)
        music.add(drum(), time(bar, 4), 0.14)
        for quaver in (2, 6):
            music.add(struck(820, WOOD, 0.08, 0.001), time(bar, quaver), 0.05, 0.4)
    music.write("MainLoop", 0.8, 3)


def notes(name, seconds, *strikes, peak=0.7):
    """Strikes are: time, notes, loudness."""
    sound = Sound(seconds)
    for at, names, loudness in strikes:
        for i, note in enumerate(names.split()):
            sound.add(struck(frequency(note), BELL, min(seconds - at, 1.4)), at, loudness, 0.4 + 0.07 * i)
    sound.write(name, peak, 4)


def single(name, samples, peak):
    sound = Sound(len(samples) / RATE)
    sound.add(samples)
    sound.write(name, peak, 4)


def goods():
    """One piece after another comes or goes, so these are short and light.

    Each piece in a row is heard higher than the one before, by up to an octave. From F, C and B flat
    those steps stay in the key.
    """
    notes("CoinsEarned", 0.3, (0, "C6", 0.7), (0.045, "F6", 0.9), peak=0.5)
    notes("CoinsSpent", 0.25, (0, "F6", 0.8), (0.05, "C6", 0.6), peak=0.45)
    notes("ExperienceEarned", 0.35, (0, "F5", 0.6), (0.06, "C6", 0.6), peak=0.45)
    single("WoodEarned", struck(frequency("C5"), WOOD, 0.14, 0.001), 0.6)
    single("StoneEarned", struck(frequency("C6"), STONE, 0.1, 0.001), 0.6)
    single("MetalEarned", struck(frequency("Bb5"), METAL, 0.3, 0.001), 0.45)
    single("FruitEarned", glide(frequency("F4"), frequency("C5"), 0.1), 0.5)
    single("PaintEarned", glide(frequency("C4"), frequency("F5"), 0.15), 0.5)
    single("GoodsSpent", glide(frequency("C5"), frequency("F4"), 0.1), 0.45)


def effects():
    goods()
    single("ClickButton", struck(660, WOOD, 0.1, 0.001), 0.6)
    single("PopUpOpen", glide(350, 700, 0.16), 0.5)
    single("PopUpClose", glide(700, 350, 0.14), 0.45)
    notes("ClaimButton", 0.7, (0, "C6", 0.7), (BEAT, "F6", 1))
    notes("MissionComplete", 1.5, (0, "F5", 0.7), (BEAT, "A5", 0.7), (2 * BEAT, "C6", 0.7),
          (4 * BEAT, "F5 A5 C6", 0.7))
    notes("RenovationComplete", 1.9, (0, "F4", 0.8), (BEAT, "A4", 0.8), (2 * BEAT, "C5", 0.8),
          (3 * BEAT, "F5", 0.9), (4 * BEAT, "A4 C5 F5 A5", 0.55), (6 * BEAT, "C6", 0.25),
          (7 * BEAT, "F6", 0.2))
    notes("PlayerLevelUp", 2.3, (0, "C5", 0.7), (BEAT, "C5", 0.5), (2 * BEAT, "F5", 0.8),
          (4 * BEAT, "A4 C5 F5", 0.55), (6 * BEAT, "C5 F5 A5", 0.55),
          (9 * BEAT, "F4 A4 C5 F5 A5", 0.6), (11 * BEAT, "C6", 0.25), (12 * BEAT, "F6", 0.2))
    notes("StoryComplete", 4.6, (0, "F4 A4", 0.7), (BEAT, "F4 A4", 0.5), (2 * BEAT, "A4 C5", 0.7),
          (4 * BEAT, "C5 F5", 0.8), (7 * BEAT, "Bb4 D5 F5", 0.6), (9 * BEAT, "D5 G5 Bb5", 0.6),
          (12 * BEAT, "C5 E5 G5", 0.6), (14 * BEAT, "E5 G5 C6", 0.6),
          (17 * BEAT, "F3 C4 F4 A4 C5 F5 A5", 0.65), (19 * BEAT, "C6", 0.3), (20 * BEAT, "F6", 0.3),
          (21 * BEAT, "A6", 0.22), (22 * BEAT, "C7", 0.16))


def mixed(name, seconds, peak, *parts):
    """Parts are: time, samples, loudness."""
    sound = Sound(seconds)
    for at, samples, loudness in parts:
        sound.add(samples, at, loudness)
    sound.write(name, peak, 3)


def tools():
    """What a tool does itself. The blow is heard from what it hits."""
    mixed("ToolTake", 0.2, 0.35, (0, rush(0.13, 700, 3000, 0.8), 2), (0.11, struck(880, WOOD, 0.08, 0.001), 0.5))
    mixed("ToolStow", 0.2, 0.3, (0, struck(590, WOOD, 0.08, 0.001), 0.5), (0.02, rush(0.15, 500, 2200, 0.2), 2))
    mixed("Sweep", 0.62, 0.35, (0, rush(0.28, 600, 2200, 0.6), 1), (0.3, rush(0.28, 600, 1900, 0.6), 1))
    mixed("Swing", 0.3, 0.45, (0.04, rush(0.24, 350, 1700, 0.75), 1))
    knock = ((1, 1, 0.02), (2.4, 0.6, 0.03), (5.2, 0.3, 0.045))
    mixed("Nail", 0.7, 0.5, (0.17, struck(430, knock, 0.16, 0.001), 1), (0.52, struck(450, knock, 0.16, 0.001), 1))
    beats = [i * 0.05 for i in range(19)]
    mixed("Drill", 1.15, 0.6, *((at, drum(), 0.15) for at in beats),
          *((at, struck(frequency("C5"), STONE, 0.045, 0.001), 0.7) for at in beats),
          *((at, rush(0.045, 900, 3800, 0.15), 1.3) for at in beats))
    mixed("Blow", 0.75, 0.3, (0, motor(frequency("F3"), 0.74), 1), (0, rush(0.74, 500, 2200, 0.4), 0.5))
    mixed("Paint", 0.8, 0.3, (0, rush(0.4, 500, 2000, 0.6), 1), (0.4, rush(0.38, 400, 1700, 0.5), 0.9))
    mixed("Wipe", 0.6, 0.3, (0, glide(620, 900, 0.16), 0.25), (0, rush(0.25, 1200, 4000, 0.5), 1.4),
          (0.3, glide(820, 560, 0.16), 0.22), (0.3, rush(0.25, 1000, 3500, 0.5), 1.4))
    # What a telephone's small speaker can't play, the drum, is only a part of each blow.
    crack = rush(0.07, 1200, 6000, 0.05)
    wood = ((1, 1, 0.04), (2.3, 0.5, 0.02), (3.9, 0.3, 0.012))
    mixed("HitWood", 0.3, 0.65, (0, drum(), 0.33), (0, struck(frequency("F4"), wood, 0.2, 0.001), 0.9), (0, crack, 1.2))
    stone = ((1, 1, 0.02), (1.9, 0.7, 0.018), (4.3, 0.5, 0.015))
    mixed("HitStone", 0.3, 0.65, (0, drum(), 0.33), (0, struck(640, stone, 0.2, 0.001), 0.6), (0, crack, 1.8))


def rooms():
    """Parts of floors and walls, many in a row."""
    mixed("DirtGone", 0.2, 0.3, (0, rush(0.18, 900, 4500, 0.3), 1), (0.03, glide(700, 1100, 0.1), 0.25))
    wood = ((1, 1, 0.03), (2.3, 0.5, 0.018), (3.9, 0.25, 0.01))
    mixed("PieceLaid", 0.22, 0.45, (0, struck(330, wood, 0.18, 0.001), 1), (0, rush(0.05, 900, 4000, 0.1), 0.7))


def work():
    """What the juice stand and the sawmill tell: soft, as they are heard from everywhere."""
    notes("WorkBegun", 0.5, (0, "F4", 0.7), (BEAT, "C5", 0.7), peak=0.4)
    notes("WorkDone", 0.7, (0, "C5", 0.6), (BEAT, "F5", 0.7), (2 * BEAT, "A5", 0.5), peak=0.4)


if __name__ == "__main__":
    if not shutil.which("oggenc"):
        sys.exit("oggenc is missing: install the Debian package vorbis-tools")
    FOLDER.mkdir(parents=True, exist_ok=True)
    effects()
    tools()
    rooms()
    work()
    if "effects" not in sys.argv:
        main_loop()
