"""Tells which class of the binding lists has no BOUND_AS, which bound class stands in no list or in
two places, and which of the lists of systems is no system.

The compiler can't: the lists include no headers, so a missing BOUND_AS is only a linker's riddle, a
class that nobody lists is silently never made, and one listed twice acts twice.
"""
import re
import sys
from pathlib import Path

BOUND = re.compile(r"^(?:BOUND_AS|BOUND_VIEW)\((\w+)([^)]*)\)|^void Bind\(.*?(\w+)\*", re.M)
NAMESPACE = re.compile(r"^namespace (\w+) \{", re.M)
LISTED = re.compile(r"^BIND(?:_DEBUG)?\((\w+), (\w+)\)")
SYSTEM_LISTS = ("game_urgent.inc", "game_high.inc", "game_normal.inc", "game_low.inc")


def bound_classes(sources):
    """The place and the contracts of each class."""
    bound = {}
    for path in sources:
        text = path.read_text()
        if "BOUND_" not in text and "void Bind(" not in text:
            continue
        opened = [(found.start(), found[1]) for found in NAMESPACE.finditer(text)]
        for found in BOUND.finditer(text):
            namespace = [name for start, name in opened if start < found.start()][-1:]
            line = text.count("\n", 0, found.start()) + 1
            bound[*namespace, found[1] or found[3]] = f"{path}:{line}", found[2] or ""
    return bound


def mistakes(root):
    folders = [f for f in root.iterdir() if f.is_dir() and f.name not in ("build", "tests", "benchmarks")]
    bound = bound_classes(sorted(p for f in folders for p in f.rglob("*.cpp")))
    listed = {}
    for path in sorted((root / "shell/composition").glob("*.inc")):
        for number, line in enumerate(path.read_text().splitlines(), 1):
            if not (found := LISTED.match(line)):
                continue
            space, name = found.groups()
            place = f"{path}:{number}: error: {space}::{name}"
            if (space, name) not in bound:
                yield f"{place} is listed, but no .cpp of {space}/ has BOUND_AS({name}, ...)"
            elif path.name in SYSTEM_LISTS and "ISystem" not in bound[space, name][1]:
                yield f"{place} never runs here: it isn't bound as ecs::ISystem"
            if (space, name) in listed:
                yield f"{place} acts twice: it is listed at {listed[space, name]}, too"
            listed[space, name] = f"{path}:{number}"
    for (space, name), (place, _) in bound.items():
        if (space, name) not in listed:
            yield f"{place}: error: {space}::{name} is bound, but stands in no list of shell/composition/"


if __name__ == "__main__":
    found = list(mistakes(Path(".")))
    print(*found, sep="\n", end="\n" if found else "")
    sys.exit(bool(found))
