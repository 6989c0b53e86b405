"""Tells which file includes a folder that stands below its own in the list of docs/architecture.md.

The compiler can't: all folders share one root.
"""
import re
import sys
from pathlib import Path

ROW = re.compile(r"^\| (`[^|]+/`) \|")
INCLUDE = re.compile(r'^#include "([^"]+)"')


def ranks(page):
    """The number of the row in which each folder stands."""
    rows = [found[1] for line in page.splitlines() if (found := ROW.match(line))]
    return {folder: number for number, row in enumerate(rows) for folder in re.findall(r"`([\w/]+)/`", row)}


def folder_of(path, rank):
    return next((str(folder) for folder in Path(path).parents if str(folder) in rank), None)


def mistakes(root):
    rank = ranks((root / "docs/architecture.md").read_text())
    assert "engine" in rank, "docs/architecture.md has no list of folders"
    files = (path for top in {folder.split("/")[0] for folder in rank} for path in (root / top).rglob("*.*"))
    for path in sorted(files):
        own = folder_of(path.relative_to(root), rank)
        if own is None or path == root / "shell/main.cpp":
            continue
        for number, line in enumerate(path.read_text().splitlines(), 1):
            other = folder_of(found[1], rank) if (found := INCLUDE.match(line)) else None
            if other and rank[other] > rank[own]:
                yield f"{path}:{number}: error: {own}/ may not include {other}/, see the folders in docs/architecture.md"


if __name__ == "__main__":
    found = list(mistakes(Path(".")))
    print(*found, sep="\n", end="\n" if found else "")
    sys.exit(bool(found))
