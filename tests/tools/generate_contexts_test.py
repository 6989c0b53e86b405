"""A wrong table is answered with its file, its line and what was expected."""
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
VALUES = "Uid  core  value  runtime/core/uid.h\n"
SHARED = "shared\nLoaded  flag\nbases\nALevelComponent  Value: int\n"
OTHER = "context Other\n0  Loaded  shared\n"

CASES = [
    ("0  Level  Value: int\n2  Speed  Value: float", 3, "expected index 1, not 2"),
    ("0  Level  Value: int\n1  Level  flag", 3, "Level is in this table already"),
    ("0  Mood  Value: EMood", 2, "unknown type 'EMood'; add it to runtime/contexts/values.txt"),
    ("0  Level  int", 2, "expected 'flag', 'shared', 'event ...' or 'Field: type', not 'int'"),
    ("0  Level  Value: int  uniqe", 2, "unknown mark 'uniqe'"),
    ("0  Level  Value: int  is ALevel", 2, "unknown base 'ALevel'"),
    ("0  Level  flag  is ALevelComponent", 2, "Level needs the fields of its base: Value"),
    ("0  Level  flag  index", 2, "Level is indexed and needs exactly one field"),
    ("0  Level", 2, "expected: index  Component"),
    ("0  Mood  shared", 2, "Mood is not in shared.txt"),
    ("0  Loaded  flag", 2, "Loaded is in shared.txt: expected 'shared'"),
    ("0  LevelListener  event Level added", 2, "no component Level in this table"),
    ("0  Loaded  shared\n1  LoadedListener  event Loaded added", 3, "expected the name TestLoadedListener"),
]


class GenerateContextsTest(unittest.TestCase):
    def generate(self, table):
        with tempfile.TemporaryDirectory() as folder:
            tables = Path(folder, "tables")
            tables.mkdir()
            Path(folder, "values.txt").write_text(VALUES)
            for name, text in {"shared": SHARED, "other": OTHER, "test": table}.items():
                (tables / f"{name}.txt").write_text(text + "\n")
            script = ROOT / "tools" / "generate_contexts.py"
            result = subprocess.run(
                [sys.executable, script, folder, Path(folder, "out")], capture_output=True, text=True
            )
            return result.returncode, result.stderr.replace(folder, "")

    def test_names_the_place_and_what_was_expected(self):
        for rows, line, message in CASES:
            with self.subTest(rows):
                status, error = self.generate(f"context Test\n{rows}")
                self.assertEqual(status, 1)
                self.assertTrue(error.startswith(f"/tables/test.txt:{line}: {message}"), error)

    def test_takes_a_good_table(self):
        self.assertEqual(self.generate("context Test\n0  Loaded  shared"), (0, ""))


if __name__ == "__main__":
    unittest.main()
