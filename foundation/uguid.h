// A 128-bit identifier of placed scene objects, with the field layout of a standard GUID.
#pragma once

#include <any>
#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace foundation {

struct UGuid {
  // a, b and c little-endian, the rest as they come.
  using Bytes = std::array<uint8_t, 16>;

  int32_t a = 0;
  int16_t b = 0, c = 0;
  uint8_t d = 0, e = 0, f = 0, g = 0, h = 0, i = 0, j = 0, k = 0;

  static const UGuid Empty;

  constexpr UGuid() = default;
  constexpr UGuid(int32_t a, int16_t b, int16_t c, uint8_t d, uint8_t e, uint8_t f, uint8_t g,
                  uint8_t h, uint8_t i, uint8_t j, uint8_t k)
      : a(a), b(b), c(c), d(d), e(e), f(f), g(g), h(h), i(i), j(j), k(k) {}
  UGuid(const Bytes& bytes);
  operator Bytes() const { return ToByteArray(); }

  // Random (version 4).
  static UGuid NewGuid();
  // Takes the forms that ToString writes, digits in either case; throws std::invalid_argument.
  static UGuid Parse(std::string_view input);
  // On false the result is Empty.
  static bool TryParse(std::string_view input, UGuid& result);
  // Takes a UGuid, its bytes, or a text.
  static bool Coerce(const std::any& input, UGuid& result);

  Bytes ToByteArray() const;
  // "D" 8-4-4-4-12 digits with hyphens, "N" without, "B" in braces, "P" in parentheses.
  std::string ToString(std::string_view format = "D") const;

  friend bool operator==(const UGuid&, const UGuid&) = default;
  bool Equals(const UGuid& other) const { return *this == other; }
  // A UGuid or its bytes in the box.
  bool Equals(const std::any& boxed) const;
  int32_t GetHashCode() const;

  template <class V>
  void Fields(V& v) {
    v("a", a), v("b", b), v("c", c), v("d", d), v("e", e), v("f", f), v("g", g), v("h", h),
        v("i", i), v("j", j), v("k", k);
  }
};

inline constexpr UGuid UGuid::Empty{};

}  // namespace foundation

template <>
struct std::hash<foundation::UGuid> {
  size_t operator()(const foundation::UGuid& guid) const noexcept {
    return static_cast<uint32_t>(guid.GetHashCode());
  }
};
