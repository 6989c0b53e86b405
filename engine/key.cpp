/*
 * Translates between keys and their names in JSON, both ways through one table whose positions are
 * the numeric values of Key. Reading searches the table, writing indexes it.
 */
#include "engine/key.h"

#include <algorithm>
#include <iterator>

#include "engine/json.h"
#include "engine/text.h"

namespace engine {
namespace {

// The order must be that of the enumerators in Key, since a name's index is its value: "A" stands
// at 1, as Key::A does.
constexpr std::string_view KeyNames[] = {
    "None",    "A",         "B",          "C",           "D",
    "E",       "F",         "G",          "H",           "I",
    "J",       "K",         "L",          "M",           "N",
    "O",       "P",         "Q",          "R",           "S",
    "T",       "U",         "V",          "W",           "X",
    "Y",       "Z",         "0",          "1",           "2",
    "3",       "4",         "5",          "6",           "7",
    "8",       "9",         "F1",         "F2",          "F3",
    "F4",      "F5",        "F6",         "F7",          "F8",
    "F9",      "F10",       "F11",        "F12",         "Space",
    "Enter",   "Escape",    "Tab",        "Backspace",   "Delete",
    "Home",    "End",       "Left",       "Right",       "Up",
    "Down",    "LeftShift", "RightShift", "LeftControl", "RightControl",
    "LeftAlt", "RightAlt",  "BackQuote",  "Minus",       "Equals",
    "Comma",   "Period",    "Slash"};
// Catches a missing or surplus name, but not two that are swapped.
static_assert(std::size(KeyNames) == static_cast<size_t>(Key::Slash) + 1);

}  // namespace

std::optional<Key> KeyNamed(std::string_view name) {
  // The search starts past "None", so that name gives nullopt, while the index is still counted
  // from the start of the table.
  const auto* found = std::find(std::begin(KeyNames) + 1, std::end(KeyNames), name);
  if (found == std::end(KeyNames)) return std::nullopt;
  return static_cast<Key>(found - std::begin(KeyNames));
}

void ReadJson(const Json& json, Key& key) {
  const std::optional<Key> named = KeyNamed(json.AsText());
  if (!named) throw JsonException(Format("no key {0}", json.AsText()));
  key = *named;
}
Json WriteJson(const Key& key) {
  return KeyNames[static_cast<size_t>(key)];
}

}  // namespace engine
