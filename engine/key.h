// The keys of a keyboard, and their names.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

class Json;

// clang-format off
enum class Key : uint8_t {
  None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Space, Enter, Escape, Tab, Backspace, Delete, Home, End, Left, Right, Up, Down,
  LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
  BackQuote, Minus, Equals, Comma, Period, Slash,
};
// clang-format on

// As in input files: "W", "7", "Space".
std::optional<Key> KeyNamed(std::string_view name);
// By its name.
void ReadJson(const Json& json, Key& key);
Json WriteJson(const Key& key);

}  // namespace engine
