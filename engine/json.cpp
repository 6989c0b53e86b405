/*
 * Reads JSON text into Json values, writes them back, and converts them to and from vectors,
 * quaternions and colours. Parse lets nlohmann's SAX parser call Builder, which places each value
 * straight into the tree; Write walks that tree recursively. The accessors throw a JsonException
 * on a wrong kind, and In adds the place as the exception travels outward. While an UnreadMembers
 * lives, Find and Members note in it, through a thread-local pointer, which members were asked
 * for, so that it can name the rest afterwards.
 */
#include "engine/json.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/math.h"
#include "engine/text.h"

namespace engine {
namespace {

// Deeper text than any of ours, shallow enough for the stack.
constexpr size_t MaxDepth = 256;

const char* NameOf(Json::Kind kind) {
  switch (kind) {
    case Json::Kind::Null:
      return "null";
    case Json::Kind::Bool:
      return "true or false";
    case Json::Kind::Integer:
      return "a whole number";
    case Json::Kind::Number:
      return "a number";
    case Json::Kind::Text:
      return "a text";
    case Json::Kind::Array:
      return "a list";
    case Json::Kind::Object:
      return "an object";
  }
  return "?";
}

[[noreturn]] void ThrowExpected(Json::Kind expected, const Json& found) {
  throw JsonException(Format("expected {0}, found {1}", NameOf(expected), NameOf(found.Type())));
}

// Builds the value while the text is read, which keeps the order of members.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  explicit Builder(std::string_view text) : _text(text) {}

  Json root;

  bool null() override { return Add(Json()); }
  bool boolean(bool value) override { return Add(value); }
  bool number_integer(int64_t value) override { return Add(value); }
  // An Integer is signed with 64 bits, so larger values become a Number and may lose digits:
  // 9223372036854775807 stays whole, one more becomes a double.
  bool number_unsigned(uint64_t value) override {
    return value > static_cast<uint64_t>(INT64_MAX) ? Add(static_cast<double>(value)) : Add(value);
  }
  bool number_float(double value, const std::string&) override { return Add(value); }
  bool string(std::string& value) override { return Add(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(Json::Object()); }
  bool start_array(size_t) override { return Open(Json::Array()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  // The parser gives the name before its value; Place moves it into the member it adds next.
  bool key(std::string& name) override {
    _key = std::move(name);
    return true;
  }

  bool parse_error(size_t position, const std::string&,
                   const nlohmann::json::exception& error) override {
    const std::string_view before = _text.substr(0, position > 0 ? position - 1 : 0);
    const size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
    // The parser's own message, without its place and without the text it read.
    std::string problem = error.what();
    if (const size_t colon = problem.find(": "); colon != std::string::npos)
      problem.erase(0, colon + 2);
    if (const size_t read = problem.find("; last read"); read != std::string::npos) {
      // Cuts from "; last read" through the closing quote and keeps the "; expected" part. Without
      // such a part the rest of the message goes.
      const size_t end = problem.find("'; expected", read);
      problem.erase(read, end == std::string::npos ? std::string::npos : end + 1 - read);
    }
    // Throwing instead of returning false is what lets Parse ignore the parser's result.
    throw JsonException(Format("line {0}, column {1}: {2}",
                               std::count(before.begin(), before.end(), '\n') + 1,
                               before.size() - lineStart + 1, problem));
  }

 private:
  // Puts a value where the parser stands: as the root, at the end of the open list, or as a member
  // under the last key. Returns its address in the tree, which Open needs to fill it further.
  Json* Place(Json value) {
    if (_open.empty()) {
      root = std::move(value);
      return &root;
    }
    Json& parent = *_open.back();
    if (parent.IsArray()) return &parent.Items().emplace_back(std::move(value));
    return &parent.Members().emplace_back(std::move(_key), std::move(value)).second;
  }
  bool Add(Json value) {
    Place(std::move(value));
    return true;
  }
  bool Open(Json value) {
    // Checked before placing: 256 levels pass, and the next one throws.
    if (_open.size() == MaxDepth) throw JsonException("nested too deeply");
    _open.push_back(Place(std::move(value)));
    return true;
  }
  bool Close() {
    _open.pop_back();
    return true;
  }

  std::string_view _text;
  std::vector<Json*> _open;  // stays valid: only the innermost list grows
  std::string _key;
};

// Borrows nlohmann's escaping. Other letters than ASCII stay as they are, and invalid UTF-8 is
// replaced, where the default handler would throw.
void WriteText(const std::string& text, std::string& out) {
  out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void WriteNumber(double value, std::string& out) {
  // JSON has no way to write infinity or NaN.
  if (!std::isfinite(value)) {
    out += "null";
    return;
  }
  char buffer[32];
  // Gives the shortest text that reads back as the same double, for which 32 characters are
  // enough. 3.0 comes out as "3" and gets ".0" below, or else Parse would make it an Integer.
  const auto [end, error] = std::to_chars(buffer, buffer + sizeof buffer, value);
  const std::string_view text(buffer, end - buffer);
  out += text;
  // So that it reads back as the same kind.
  if (text.find_first_of(".e") == std::string_view::npos) out += ".0";
}

// An indent of 0 or less keeps everything on one line. With 2, depth 3 starts after 6 spaces.
void NewLine(int indent, int depth, std::string& out) {
  if (indent <= 0) return;
  out += '\n';
  out.append(static_cast<size_t>(indent) * depth, ' ');
}

void Write(const Json& json, int indent, int depth, std::string& out) {
  switch (json.Type()) {
    case Json::Kind::Null:
      out += "null";
      break;
    case Json::Kind::Bool:
      out += json.AsBool() ? "true" : "false";
      break;
    case Json::Kind::Integer:
      out += ToText(json.AsInteger());
      break;
    case Json::Kind::Number:
      WriteNumber(json.AsNumber(), out);
      break;
    case Json::Kind::Text:
      WriteText(json.AsText(), out);
      break;
    case Json::Kind::Array: {
      const Json::Array& items = json.Items();
      out += '[';
      for (size_t i = 0; i < items.size(); ++i) {
        if (i > 0) out += ',';
        NewLine(indent, depth + 1, out);
        Write(items[i], indent, depth + 1, out);
      }
      if (!items.empty()) NewLine(indent, depth, out);
      out += ']';
      break;
    }
    case Json::Kind::Object: {
      // Members() counts as asking for every member, so writing an object marks it as read in a
      // living UnreadMembers.
      const Json::Object& members = json.Members();
      out += '{';
      for (size_t i = 0; i < members.size(); ++i) {
        if (i > 0) out += ',';
        NewLine(indent, depth + 1, out);
        WriteText(members[i].first, out);
        out += indent > 0 ? ": " : ":";
        Write(members[i].second, indent, depth + 1, out);
      }
      if (!members.empty()) NewLine(indent, depth, out);
      out += '}';
      break;
    }
  }
}

template <size_t N>
void ReadFloats(const Json& json, float* const (&targets)[N], size_t required = N) {
  // Between required and N numbers are taken, and targets beyond the list keep their values. If an
  // item isn't a number, the targets before it have already changed.
  const Json::Array& items = json.Items();
  if (items.size() < required || items.size() > N) {
    throw JsonException(Format("expected {0} numbers, found {1}", N, items.size()));
  }
  for (size_t i = 0; i < items.size(); ++i) *targets[i] = static_cast<float>(items[i].AsNumber());
}

}  // namespace

namespace {
// The innermost one of this thread.
thread_local UnreadMembers* unread = nullptr;
}  // namespace

JsonException::JsonException(const std::string& problem, const std::string& place)
    : std::runtime_error(place.empty() ? problem : place + ": " + problem),
      _problem(problem),
      _place(place) {}

// Builds the path from the inside out and returns a new exception for the caller to throw. A
// problem at index 2 has the place "[2]"; In("units") makes it "units[2]" and In("level") then
// "level.units[2]". A bracket follows its list without a dot.
JsonException JsonException::In(std::string_view member) const {
  const bool direct = _place.empty() || _place[0] == '[';
  return JsonException(_problem, std::string(member) + (direct ? "" : ".") + _place);
}

JsonException JsonException::In(size_t index) const {
  return In("[" + ToText(index) + "]");
}

// Goes through the shortest decimal text of the float, so that 0.1f is stored as 0.1 and not as
// 0.10000000149. Should the text not read back, number keeps the plain conversion.
Json::Json(float value) {
  char buffer[32];
  const auto written = std::to_chars(buffer, buffer + sizeof buffer, value);
  double number = value;
  std::from_chars(buffer, written.ptr, number);
  _value = number;
}

Json Json::Parse(std::string_view text) {
  Builder builder(text);
  nlohmann::json::sax_parse(text, &builder);
  return std::move(builder.root);
}

std::string Json::Write(int indent) const {
  std::string out;
  // Qualified, because inside the class the plain name means this method.
  engine::Write(*this, indent, 0, out);
  return out;
}

bool Json::AsBool() const {
  if (const bool* value = std::get_if<bool>(&_value)) return *value;
  ThrowExpected(Kind::Bool, *this);
}

int64_t Json::AsInteger() const {
  if (const int64_t* value = std::get_if<int64_t>(&_value)) return *value;
  if (const double* value = std::get_if<double>(&_value)) {
    // Accepts 3.0 as 3 but not 3.5. The limit lies a little below 2^63, about 9.223e18, beyond
    // which the cast would be undefined; infinity and NaN fail the test too.
    if (std::trunc(*value) == *value && std::abs(*value) < 9.2e18)
      return static_cast<int64_t>(*value);
  }
  ThrowExpected(Kind::Integer, *this);
}

double Json::AsNumber() const {
  if (const double* value = std::get_if<double>(&_value)) return *value;
  if (const int64_t* value = std::get_if<int64_t>(&_value)) return static_cast<double>(*value);
  ThrowExpected(Kind::Number, *this);
}

const std::string& Json::AsText() const {
  if (const std::string* value = std::get_if<std::string>(&_value)) return *value;
  ThrowExpected(Kind::Text, *this);
}

const Json::Array& Json::Items() const {
  if (const Array* value = std::get_if<Array>(&_value)) return *value;
  ThrowExpected(Kind::Array, *this);
}
Json::Array& Json::Items() {
  // The const_cast is allowed because this object isn't const; it saves a second copy of the
  // check.
  return const_cast<Array&>(std::as_const(*this).Items());
}

const Json::Object& Json::Members() const {
  RequireObject();
  const auto& members = std::get<Object>(_value);
  // Whoever takes the whole list may read everything in it, so all members count as asked for.
  if (unread) unread->_asked[this].assign(members.size(), true);
  return members;
}
void Json::RequireObject() const {
  if (!IsObject()) ThrowExpected(Kind::Object, *this);
}
Json::Object& Json::Members() {
  return const_cast<Object&>(std::as_const(*this).Members());
}

UnreadMembers::UnreadMembers(const Json& document) : _document(document), _outer(unread) {
  // Has to come before unread is set: Members() would otherwise mark everything as asked for in
  // this very object. An outer UnreadMembers gets those marks instead and leaves these members to
  // this one.
  if (document.IsObject()) _asked[&document].resize(document.Members().size());
  unread = this;
}
// Puts the outer one back, so these objects must end in the reverse order of their creation and on
// the same thread.
UnreadMembers::~UnreadMembers() {
  unread = _outer;
}

std::vector<std::string> UnreadMembers::Places() const {
  std::vector<std::string> places;
  Find(_document, "", places);
  return places;
}

void UnreadMembers::Refuse() const {
  const std::vector<std::string> places = Places();
  // Names just the first place, in the order of the document.
  if (!places.empty()) throw JsonException("the record has no such member", places[0]);
}

// Afterwards the object counts as one nobody looked into, and Find reports nothing in it unless it
// is asked again.
void UnreadMembers::Forget(const Json& object) {
  if (unread) unread->_asked.erase(&object);
}

// Walks lists and those objects that were asked for something, and collects places such as
// "units[2].name". An object without marks is passed over: its reader may have taken it as a
// whole. Marks are kept by address and index, so the document must neither move nor change while
// it is watched.
void UnreadMembers::Find(const Json& json, std::string place,
                         std::vector<std::string>& places) const {
  if (const auto* items = std::get_if<Json::Array>(&json._value)) {
    for (size_t i = 0; i < items->size(); ++i) {
      Find((*items)[i], Format("{0}[{1}]", place, i), places);
    }
  }
  const auto asked = _asked.find(&json);
  if (asked == _asked.end()) return;
  const auto& members = std::get<Json::Object>(json._value);
  if (!place.empty()) place += '.';
  for (size_t i = 0; i < members.size(); ++i) {
    // What was read is searched further down; what wasn't is named once, without its contents.
    if (asked->second[i]) {
      Find(members[i].second, place + members[i].first, places);
    } else {
      places.push_back(place + members[i].first);
    }
  }
}

const Json* Json::Find(std::string_view name) const {
  const Object* members = std::get_if<Object>(&_value);
  if (!members) return nullptr;
  std::vector<bool>* asked = nullptr;
  if (unread) {
    asked = &unread->_asked[this];
    // Adds false for members not seen yet and keeps earlier marks. A name that isn't found also
    // makes an entry, so from then on the object's other members are watched.
    asked->resize(members->size());
  }
  // From the back, so the last of two members with the same name wins: {"a":1,"a":2} gives 2.
  for (size_t i = members->size(); i-- > 0;) {
    if ((*members)[i].first != name) continue;
    if (asked) (*asked)[i] = true;
    return &(*members)[i].second;
  }
  return nullptr;
}

// A missing member reads as null, and so does a member of that null, so lookups can be chained
// without checks. A member that is present but null looks the same.
const Json& Json::operator[](std::string_view name) const {
  static const Json missing;
  const Json* member = Find(name);
  return member ? *member : missing;
}

// Adds the member if it is missing, and turns null into an object first; on other kinds Members()
// throws. The reference may dangle once another member is added.
Json& Json::operator[](std::string_view name) {
  if (const Json* member = Find(name)) return const_cast<Json&>(*member);
  if (IsNull()) _value = Object();
  return Members().emplace_back(std::string(name), Json()).second;
}

int64_t detail::ReadInteger(const Json& json, int64_t min, int64_t max) {
  const int64_t value = json.AsInteger();
  if (value < min || value > max) {
    throw JsonException(Format("expected a number from {0} to {1}, found {2}", min, max, value));
  }
  return value;
}

void ReadJson(const Json& json, Vector2& value) {
  ReadFloats(json, {&value.x, &value.y});
}
void ReadJson(const Json& json, Vector3& value) {
  ReadFloats(json, {&value.x, &value.y, &value.z});
}
void ReadJson(const Json& json, Vector4& value) {
  ReadFloats(json, {&value.x, &value.y, &value.z, &value.w});
}
void ReadJson(const Json& json, Quaternion& value) {
  ReadFloats(json, {&value.x, &value.y, &value.z, &value.w});
}
void ReadJson(const Json& json, Color& value) {
  // Three numbers are enough. The alpha then keeps the value that the caller's colour had.
  if (!json.IsText()) return ReadFloats(json, {&value.r, &value.g, &value.b, &value.a}, 3);
  const std::string& text = json.AsText();
  const bool hasAlpha = text.size() == 9;
  uint32_t bits = 0;
  const char* parsed = nullptr;
  // A wrong length or a missing # leaves parsed null, and a digit that isn't hexadecimal stops it
  // early. Both differ from the text's end and lead to the one error below.
  if ((hasAlpha || text.size() == 7) && text[0] == '#') {
    parsed = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16).ptr;
  }
  if (parsed != text.data() + text.size()) {
    throw JsonException("expected a colour as \"#rrggbb\" or \"#rrggbbaa\"");
  }
  // Brings both forms to red, green, blue, alpha from the top byte down: "#ff8000" becomes
  // 0xff8000ff, which gives 1, 128 / 255 or about 0.502, 0 and 1.
  if (!hasAlpha) bits = bits << 8 | 0xff;
  const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255.0f; };
  value = {part(24), part(16), part(8), part(0)};
}

Json WriteJson(const Vector2& value) {
  return Json::Array{value.x, value.y};
}
Json WriteJson(const Vector3& value) {
  return Json::Array{value.x, value.y, value.z};
}
Json WriteJson(const Vector4& value) {
  return Json::Array{value.x, value.y, value.z, value.w};
}
Json WriteJson(const Quaternion& value) {
  return Json::Array{value.x, value.y, value.z, value.w};
}
// Writes numbers even if the colour was read from text; ReadJson takes both forms.
Json WriteJson(const Color& value) {
  return Json::Array{value.r, value.g, value.b, value.a};
}

}  // namespace engine
