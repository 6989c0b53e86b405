"""Tells which class of the binding lists has no BOUND_AS, and which bound class stands in no list.

The compiler can't: the lists include no headers, so a missing BOUND_AS is only a linker's riddle, and
a class that nobody lists is silently never made.
"""
import re
import sys
from pathlib import Path

BOUND = re.compile(r"^(?:BOUND_AS|BOUND_VIEW)\((\w+)|^void Bind\(.*?(\w+)\*", re.M)
# What is commented out waits on purpose.
LISTED = re.compile(r"^(?P<waits>// )?BIND(?:_DEBUG)?\((\w+), (\w+)\)")


def bound_classes(sources):
    bound = {}
    for path in sources:
        text = path.read_text()
        if "BOUND_" not in text and "void Bind(" not in text:
            continue
        namespace = ""
        for number, line in enumerate(text.splitlines(), 1):
            if opened := re.match(r"namespace (\w+) \{", line):
                namespace = opened[1]
            elif found := BOUND.match(line):
                bound[namespace, found[1] or found[2]] = f"{path}:{number}"
    return bound


def listed_classes(lists):
    listed, waiting = {}, set()
    for path in lists:
        for number, line in enumerate(path.read_text().splitlines(), 1):
            if found := LISTED.match(line):
                key = found[2], found[3]
                waiting.add(key) if found["waits"] else listed.setdefault(key, f"{path}:{number}")
    return listed, waiting


def mistakes(root):
    folders = [f for f in root.iterdir() if f.is_dir() and f.name not in ("build", "tests", "benchmarks")]
    bound = bound_classes(sorted(p for f in folders for p in f.rglob("*.cpp")))
    listed, waiting = listed_classes(sorted((root / "shell/composition").glob("*.inc")))
    for (space, name), place in listed.items():
        if (space, name) not in bound:
            yield f"{place}: error: {space}::{name} is listed, but no .cpp of {space}/ has BOUND_AS({name}, ...)"
    for (space, name), place in bound.items():
        if (space, name) not in listed and (space, name) not in waiting:
            yield f"{place}: error: {space}::{name} is bound, but stands in no list of shell/composition/"


if __name__ == "__main__":
    found = list(mistakes(Path(".")))
    print(*found, sep="\n", end="\n" if found else "")
    sys.exit(bool(found))
