/*
 * Cuts the house or room part off the front of an object id. FindId does the search and reports a
 * failure as a message, which GetId turns into an exception and the Try functions into false.
 */
#include "world/object_id_text.h"

#include <stdexcept>

#include "engine/text.h"

namespace world {
namespace {

constexpr char House = 'H', Room = 'R';

// Null, or what is wrong.
const char* FindId(std::string_view text, char prefix, std::string_view& result) {
  result = {};
  const size_t start = text.find(prefix);
  if (start == text.npos) return "[{0}] No id with prefix '{1}' in string '{2}'";
  // An id that ends the text gives npos, which becomes the text's size: "H12" ends at 3.
  const size_t end = std::min(text.find_first_not_of("0123456789", start + 1), text.size());
  if (end == start + 1) return "[{0}] No digits in id with prefix '{1}' in string '{2}'";
  // Starts at 0, not at the prefix: for 'R', "H12R3Bed" gives "H12R3". The view points into the
  // caller's text.
  result = text.substr(0, end);
  return nullptr;
}

std::string_view GetId(std::string_view text, char prefix) {
  std::string_view result;
  if (const char* message = FindId(text, prefix, result)) {
    throw std::invalid_argument(
        engine::Format(message, "ObjectIdStringExtensions", std::string(1, prefix), text));
  }
  return result;
}

}  // namespace

std::string_view GetHouseId(std::string_view objectId) {
  return GetId(objectId, House);
}
std::string_view GetRoomId(std::string_view objectId) {
  return GetId(objectId, Room);
}
bool TryGetHouseId(std::string_view objectId, std::string_view& result) {
  return !FindId(objectId, House, result);
}
bool TryGetRoomId(std::string_view objectId, std::string_view& result) {
  return !FindId(objectId, Room, result);
}

}  // namespace world
