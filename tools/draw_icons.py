#!/usr/bin/env python3
"""Draws the icons in assets/Content/Icons that show no thing of the game: glyphs of Noto Color Emoji.

build/dev/icon draws the others from their models.

Needs the Debian packages python3-pil and fonts-noto-color-emoji.
"""
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

FOLDER = Path(__file__).parent.parent / "assets/Content/Icons"
FONT = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"
SIZE = 128

GLYPHS = {
    "Done": "✅", "Finger": "👆", "House": "🏡", "Music": "🎵", "Reputation": "🏅", "Settings": "⚙️",
    "Sound": "🔊", "Video": "🎬",
}


def glyph(text):
    font = ImageFont.truetype(FONT, 109)  # the one size the font has
    picture = Image.new("RGBA", (160, 160))
    ImageDraw.Draw(picture).text((12, 12), text, font=font, embedded_color=True)
    picture = picture.crop(picture.getbbox())
    picture.thumbnail((SIZE - 4, SIZE - 4), Image.LANCZOS)
    icon = Image.new("RGBA", (SIZE, SIZE))
    icon.paste(picture, ((SIZE - picture.width) // 2, (SIZE - picture.height) // 2))
    return icon


if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, text in GLYPHS.items():
        glyph(text).save(FOLDER / f"{name}.png", optimize=True)
