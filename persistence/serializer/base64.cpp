/*
 * Converts between bytes and Base64 by way of 24-bit groups: three bytes on one side, four digits
 * of six bits on the other. A character's place in the alphabet is its value, in both directions.
 */
#include "persistence/serializer/base64.h"

namespace persistence {
namespace {

constexpr std::string_view Alphabet =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

std::string ToBase64(std::span<const uint8_t> bytes) {
  std::string text;
  // Rounds up to whole groups: 4 bytes give (4 + 2) / 3 * 4 = 8 characters.
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    const size_t count = std::min<size_t>(3, bytes.size() - i);
    uint32_t group = 0;
    for (size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? bytes[i + k] : 0);
    for (size_t k = 0; k < 4; ++k) {
      // A group of count bytes needs count + 1 digits. The single byte 77 gives 19 and 16, so
      // "TQ", and the rest is filled up to "TQ==".
      text += k <= count ? Alphabet[group >> (18 - 6 * k) & 63] : '=';
    }
  }
  return text;
}

std::vector<uint8_t> FromBase64(std::string_view text) {
  std::vector<uint8_t> bytes;
  bytes.reserve(text.size() / 4 * 3);
  uint32_t group = 0;
  int digits = 0, padding = 0;
  for (const char character : text) {
    if (std::string_view(" \t\r\n").find(character) != std::string_view::npos) continue;
    const size_t value = Alphabet.find(character);
    // One digit holds only 6 bits, less than a byte, so padding can't come before the third place
    // of a group.
    const bool isPadding = character == '=' && digits >= 2;
    // After the first '=' only more of them may follow, and only until the group is full. As
    // padding is never reset, any character after a padded group is refused, apart from white
    // space.
    if (padding > 0 ? !isPadding || digits == 0 : !isPadding && value == std::string_view::npos) {
      throw std::invalid_argument("The text is no Base64");
    }
    padding += isPadding;
    group = group << 6 | (isPadding ? 0 : static_cast<uint32_t>(value));
    if (++digits < 4) continue;
    // Each '=' takes one byte away: "TQ==" gives one, "TWE=" two.
    for (int i = 0; i < 3 - padding; ++i)
      bytes.push_back(static_cast<uint8_t>(group >> (16 - 8 * i)));
    group = 0;
    digits = 0;
  }
  if (digits != 0) throw std::invalid_argument("The Base64 text ends too early");
  return bytes;
}

int32_t GetBytesCount(std::string_view base64) {
  const int32_t padding = base64.ends_with("==") ? 2 : base64.ends_with("=") ? 1 : 0;
  // Counts on text without white space, as every character is counted: "TWFuTQ==" gives 8 * 3 / 4
  // - 2 = 4. The product is formed in 64 bits so that it doesn't overflow for long texts.
  return static_cast<int32_t>(static_cast<int64_t>(base64.size()) * 3 / 4) - padding;
}

}  // namespace persistence
