#!/usr/bin/env python3
"""Draws the icons in assets/Content/Icons: glyphs of Noto Color Emoji, and a few shapes of our own.

Needs the Debian packages python3-pil and fonts-noto-color-emoji.
"""
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

FOLDER = Path(__file__).parent.parent / "assets/Content/Icons"
FONT = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"
SIZE = 128

GLYPHS = {
    "AppleTree": "🌳", "Armchair": "🛋️", "Berries": "🫐", "Broom": "🧹", "CanopyBed": "🛌",
    "CleaningCart": "🛒", "Crate": "📦", "Done": "✅", "Door": "🚪", "Experience": "⭐",
    "Finger": "👆", "Fountain": "⛲", "Fruit": "🍎", "GardenChair": "🪑", "Gate": "🚧", "Hammer": "🔨",
    "House": "🏡", "Jackhammer": "⛏️", "JuiceStand": "🧃", "Landslide": "⛰️", "LeafBlower": "💨",
    "Leaves": "🍂", "Mailbox": "📬", "Metal": "🔩", "Money": "🪙", "Music": "🎵", "OakCloset": "🗄️",
    "Paint": "🎨", "Reputation": "🏅", "Roller": "🖌️", "Rubble": "🪨", "Sawmill": "🪚",
    "Settings": "⚙️", "SimpleBed": "🛏️", "Sound": "🔊", "Sponge": "🧽", "Stone": "🪨", "Swing": "🎠",
    "Tiles": "🧱", "ToolShed": "🛖", "Wood": "🪵", "Workbench": "🛠️",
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


def shape(draw_it):
    """Draws in a 128 x 128 space, four times as fine, so that edges come out smooth."""
    picture = Image.new("RGBA", (SIZE * 4, SIZE * 4))
    pen = ImageDraw.Draw(picture)

    def scaled(points):
        return [(x * 4, y * 4) for x, y in points]

    draw_it(
        lambda points, fill: pen.polygon(scaled(points), fill=fill),
        lambda a, b, fill, radius=4: pen.rounded_rectangle(scaled([a, b]), radius * 4, fill=fill),
        lambda a, b, fill: pen.ellipse(scaled([a, b]), fill=fill),
    )
    return picture.resize((SIZE, SIZE), Image.LANCZOS)


def planks(polygon, box, _):
    for i, color in enumerate(["#a86a3a", "#c98a4e", "#e0a566"]):
        y = 84 - 26 * i
        box((8 + 6 * i, y), (108 + 6 * i, y + 22), color)
        box((8 + 6 * i, y), (20 + 6 * i, y + 22), "#f0c490")


def table(top, legs):
    def draw_it(polygon, box, _):
        for x in (22, 94):
            box((x, 54), (x + 12, 112), legs)
        box((8, 40), (120, 60), top, 8)
        box((8, 40), (120, 46), "#ffffff40", 3)
    return draw_it


def striped_carpet(polygon, box, _):
    for i in range(7):
        polygon([(28 + i * 12, 28), (40 + i * 12, 28), (28 + i * 14, 100), (12 + i * 14, 100)],
                "#d8503c" if i % 2 == 0 else "#f6e3c0")


def round_carpet(_, box, ellipse):
    for inset, color in [(0, "#3a6ea8"), (10, "#f6e3c0"), (18, "#5b93cf"), (32, "#f0b840")]:
        ellipse((6 + inset, 24 + inset * 0.7), (122 - inset, 104 - inset * 0.7), color)


def concrete(polygon, box, _):
    polygon([(12, 48), (44, 26), (116, 26), (88, 48)], "#c9ced4")
    polygon([(88, 48), (116, 26), (116, 84), (88, 108)], "#858d96")
    polygon([(12, 48), (88, 48), (88, 108), (12, 108)], "#a5adb6")
    polygon([(40, 48), (52, 48), (46, 70), (58, 88), (48, 84), (36, 68)], "#6b737c")


def crowbar(polygon, box, ellipse):
    ellipse((62, 8), (116, 62), "#c83c32")
    ellipse((76, 22), (102, 48), "#00000000")
    polygon([(62, 34), (88, 36), (88, 62), (62, 62)], "#00000000")
    polygon([(104, 42), (116, 40), (34, 122), (18, 116)], "#c83c32")
    polygon([(18, 116), (34, 122), (12, 126)], "#e2e6ea")
    polygon([(62, 34), (76, 34), (66, 52)], "#e2e6ea")


def anvil(polygon, box, _):
    polygon([(4, 38), (34, 34), (34, 62), (20, 56)], "#6b737c")
    box((30, 30), (122, 62), "#858d96", 6)
    box((30, 30), (122, 40), "#c9ced4", 4)
    polygon([(52, 60), (98, 60), (88, 92), (62, 92)], "#6b737c")
    box((40, 90), (110, 110), "#858d96", 5)


SHAPES = {
    "Planks": planks, "WoodenTable": table("#c98a4e", "#a86a3a"),
    "StoneTable": table("#b9c0c8", "#858d96"), "StripedCarpet": striped_carpet,
    "RoundCarpet": round_carpet, "Concrete": concrete, "Crowbar": crowbar, "Anvil": anvil,
}

if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, text in GLYPHS.items():
        glyph(text).save(FOLDER / f"{name}.png", optimize=True)
    for name, draw_it in SHAPES.items():
        shape(draw_it).save(FOLDER / f"{name}.png", optimize=True)
