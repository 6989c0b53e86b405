// Names one thing of the game world across contexts and saves. Never used twice in an
// installation; 0 is none.
#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/text.h"

namespace core {

class Uid {
 public:
  static const Uid Empty;

  constexpr Uid() = default;
  constexpr explicit Uid(uint32_t value) : _value(value) {}
  constexpr explicit operator uint32_t() const { return _value; }

  friend constexpr bool operator==(Uid, Uid) = default;
  constexpr int32_t GetHashCode() const { return static_cast<int32_t>(_value); }

  std::string ToString() const { return engine::Format("Uid #{0}", _value); }
  // Takes what ToString gives; throws std::invalid_argument for anything else.
  static Uid Parse(std::string_view text);

 private:
  uint32_t _value = 0;
};

inline constexpr Uid Uid::Empty{};

}  // namespace core

template <>
struct std::hash<core::Uid> {
  size_t operator()(core::Uid uid) const noexcept { return static_cast<uint32_t>(uid); }
};
