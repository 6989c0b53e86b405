/*
 * Converts a GUID between its fields, its 16 bytes and its text. Bytes are the middle form:
 * parsing fills them and builds the fields from them, while writing takes them from ToByteArray.
 * Hyphened and DigitOrder describe the text for both directions, so TryParse and ToString have to
 * change together. Parse and Coerce leave the reading of text to TryParse.
 */
#include "foundation/uguid.h"

#include <random>
#include <stdexcept>

namespace foundation {
namespace {

// Serves as a pattern: its length tells the hyphened form from the bare 32 digits, and its hyphens
// mark where one is expected or written.
constexpr std::string_view Hyphened = "00000000-0000-0000-0000-000000000000";
// Which byte each pair of digits shows: the first three groups are little-endian numbers.
constexpr uint8_t DigitOrder[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

int DigitValue(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
  if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
  return -1;
}

}  // namespace

// The fourth byte is made unsigned before its shift because a byte is promoted to int, where a
// shift by 24 could reach the sign bit.
UGuid::UGuid(const Bytes& bytes)
    : a(static_cast<int32_t>(bytes[0] | bytes[1] << 8 | bytes[2] << 16 |
                             static_cast<uint32_t>(bytes[3]) << 24)),
      b(static_cast<int16_t>(bytes[4] | bytes[5] << 8)),
      c(static_cast<int16_t>(bytes[6] | bytes[7] << 8)),
      d(bytes[8]),
      e(bytes[9]),
      f(bytes[10]),
      g(bytes[11]),
      h(bytes[12]),
      i(bytes[13]),
      j(bytes[14]),
      k(bytes[15]) {}

UGuid::Bytes UGuid::ToByteArray() const {
  // A negative field arrives sign-extended, which does no harm, since the cast keeps just the
  // lowest eight bits of the shifted value.
  const auto byte = [](int value, int index) { return static_cast<uint8_t>(value >> index * 8); };
  return {byte(a, 0), byte(a, 1), byte(a, 2), byte(a, 3), byte(b, 0), byte(b, 1),
          byte(c, 0), byte(c, 1), d,          e,          f,          g,
          h,          i,          j,          k};
}

UGuid UGuid::NewGuid() {
  std::random_device device;
  Bytes bytes;
  // Each call of the device gives 32 bits, so four calls fill the 16 bytes.
  for (size_t at = 0; at < bytes.size(); at += 4) {
    const uint32_t word = device();
    for (size_t offset = 0; offset < 4; ++offset) {
      bytes[at + offset] = static_cast<uint8_t>(word >> offset * 8);
    }
  }
  // The version goes into the high half of byte 7, the upper byte of the little-endian c, so the
  // third group of the text starts with 4.
  bytes[7] = (bytes[7] & 0x0f) | 0x40;
  // The two top bits become 10, the standard variant, so the fourth group starts with 8, 9, a or
  // b.
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  return bytes;
}

bool UGuid::TryParse(std::string_view input, UGuid& result) {
  // Cleared first, so that each early return below leaves Empty behind.
  result = Empty;
  if (input.size() == Hyphened.size() + 2 && ((input.front() == '{' && input.back() == '}') ||
                                              (input.front() == '(' && input.back() == ')'))) {
    input = input.substr(1, Hyphened.size());
  }
  const bool hyphened = input.size() == Hyphened.size();
  if (!hyphened && input.size() != 32) return false;

  Bytes bytes;
  size_t at = 0;
  for (const uint8_t target : DigitOrder) {
    // The position moves past a hyphen only where the pattern has one. The lengths checked above
    // keep both digit reads inside the input: 32 digits, plus four hyphens in the long form.
    if (hyphened && Hyphened[at] == '-' && input[at++] != '-') return false;
    const int high = DigitValue(input[at]), low = DigitValue(input[at + 1]);
    if (high < 0 || low < 0) return false;
    // For a text starting with "00112233" the first pair lands in byte 3 and the fourth in byte 0,
    // so a becomes 0x00112233.
    bytes[target] = static_cast<uint8_t>(high << 4 | low);
    at += 2;
  }
  result = bytes;
  return true;
}

UGuid UGuid::Parse(std::string_view input) {
  UGuid result;
  if (!TryParse(input, result)) {
    throw std::invalid_argument("Not a GUID: " + std::string(input));
  }
  return result;
}

bool UGuid::Coerce(const std::any& input, UGuid& result) {
  // any_cast matches the exact type held, so each kind of text needs its own attempt.
  if (const auto* guid = std::any_cast<UGuid>(&input)) return result = *guid, true;
  if (const auto* bytes = std::any_cast<Bytes>(&input)) return result = *bytes, true;
  if (const auto* text = std::any_cast<std::string>(&input)) return TryParse(*text, result);
  if (const auto* text = std::any_cast<std::string_view>(&input)) return TryParse(*text, result);
  if (const auto* text = std::any_cast<const char*>(&input)) {
    return TryParse(*text ? *text : "", result);
  }
  result = Empty;
  return false;
}

std::string UGuid::ToString(std::string_view format) const {
  if (format != "D" && format != "N" && format != "B" && format != "P") {
    throw std::invalid_argument("No such GUID format: " + std::string(format));
  }
  const Bytes bytes = ToByteArray();
  std::string text;
  text.reserve(Hyphened.size() + 2);
  if (format == "B") text += '{';
  if (format == "P") text += '(';
  const size_t start = text.size();
  for (const uint8_t source : DigitOrder) {
    // Leaving out the opening bracket lines the text up with the pattern: after eight digits the
    // position is 8, where the first hyphen stands.
    if (format != "N" && Hyphened[text.size() - start] == '-') text += '-';
    text += "0123456789abcdef"[bytes[source] >> 4];
    text += "0123456789abcdef"[bytes[source] & 15];
  }
  if (format == "B") text += '}';
  if (format == "P") text += ')';
  return text;
}

bool UGuid::Equals(const std::any& boxed) const {
  if (const auto* guid = std::any_cast<UGuid>(&boxed)) return *this == *guid;
  if (const auto* bytes = std::any_cast<Bytes>(&boxed)) return ToByteArray() == *bytes;
  return false;
}

int32_t UGuid::GetHashCode() const {
  const auto word = [](uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    return a | b << 8 | c << 16 | d << 24;
  };
  // Going through uint16_t keeps a negative b from spreading its sign over the half that belongs
  // to c.
  const uint32_t groups = static_cast<uint16_t>(b) | static_cast<uint32_t>(static_cast<uint16_t>(c))
                                                         << 16;
  return static_cast<int32_t>(static_cast<uint32_t>(a) ^ groups ^ word(d, e, f, g) ^
                              word(h, i, j, k));
}

}  // namespace foundation
