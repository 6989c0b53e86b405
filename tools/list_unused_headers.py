"""list_unused_headers.py FILE: writes a source that includes every header which no source reaches.

Else such a header could break without anybody being told. FILE stays as it is while the list does,
so that nothing is compiled in vain.
"""
import re
import sys
from pathlib import Path

INCLUDE = re.compile(r'^#include "([^"]+)"', re.M)


def unused_headers(root):
    folders = [f for f in root.iterdir() if f.is_dir() and f.name != "build" and not f.name.startswith(".")]
    files = {path.relative_to(root).as_posix() for f in folders for path in f.rglob("*.*")}
    reached = {name for name in files if name.endswith(".cpp")}
    waiting = list(reached)
    while waiting:
        new = files.intersection(INCLUDE.findall((root / waiting.pop()).read_text())) - reached
        reached |= new
        waiting += new
    return sorted(name for name in files - reached if name.endswith(".h"))


if __name__ == "__main__":
    source = Path(sys.argv[1])
    text = "".join(f'#include "{name}"\n' for name in unused_headers(Path(".")))
    if not source.exists() or source.read_text() != text:
        source.write_text(text)
