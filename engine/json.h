// JSON: a free value that keeps the document's order, and records that read and write themselves
// through one table of fields:
//
//   struct Room {
//     std::string name;
//     int32_t order = 1;
//     template <class V> void Fields(V& v) { v("name", name); v("order", order); }
//   };
//   Room room = engine::FromJson<Room>(text);
//   std::string text = engine::ToJson(room).Write();
//
// A member that is missing or null keeps its default, an unknown one is ignored unless
// UnreadMembers looks for them, as it does for all assets. Enumerations are written as numbers and
// read from those or from their ENUM_NAMES. Fields may be records, vectors, optionals and pointers.
// A type with a form of its own has this pair beside it, in its namespace:
//
//   void ReadJson(const engine::Json& json, T& value);
//   engine::Json WriteJson(const T& value);
#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <variant>
#include <vector>

#include "engine/enum_names.h"

namespace engine {

struct Vector2;
struct Vector3;
struct Vector4;
struct Quaternion;
struct Color;

// Bad text, or a value of another kind than asked for. Names the place: "levels[2].price: ...".
class JsonException : public std::runtime_error {
 public:
  explicit JsonException(const std::string& problem, const std::string& place = "");
  // The same problem, seen from the value around it.
  JsonException In(std::string_view member) const;
  JsonException In(size_t index) const;

 private:
  std::string _problem;
  std::string _place;
};

class Json {
 public:
  using Array = std::vector<Json>;
  using Object = std::vector<std::pair<std::string, Json>>;
  enum class Kind : uint8_t { Null, Bool, Integer, Number, Text, Array, Object };

  Json() = default;
  Json(std::nullptr_t) {}
  Json(std::same_as<bool> auto value) : _value(value) {}
  template <std::integral T>
  requires(!std::same_as<T, bool>) Json(T value) : _value(static_cast<int64_t>(value)) {}
  Json(double value) : _value(value) {}
  // Keeps the short form: 0.1f is written 0.1.
  Json(float value);
  Json(std::string value) : _value(std::move(value)) {}
  Json(std::string_view value) : _value(std::string(value)) {}
  Json(const char* value) : _value(std::string(value)) {}
  Json(Array value) : _value(std::move(value)) {}
  Json(Object value) : _value(std::move(value)) {}

  // Throws JsonException with line and column.
  static Json Parse(std::string_view text);
  // In one line without spaces, or indented by so many spaces.
  std::string Write(int indent = 0) const;

  Kind Type() const { return static_cast<Kind>(_value.index()); }
  bool IsNull() const { return Type() == Kind::Null; }
  bool IsArray() const { return Type() == Kind::Array; }
  bool IsObject() const { return Type() == Kind::Object; }
  bool IsText() const { return Type() == Kind::Text; }
  bool IsNumber() const { return Type() == Kind::Integer || Type() == Kind::Number; }

  // These throw when the value is of another kind.
  bool AsBool() const;
  int64_t AsInteger() const;
  double AsNumber() const;
  const std::string& AsText() const;
  const Array& Items() const;
  Array& Items();
  const Object& Members() const;
  Object& Members();
  void RequireObject() const;

  // Null when there is no such member. Of members with the same name the last one counts.
  const Json* Find(std::string_view name) const;
  // A missing member reads as a null value; writing to it adds it, and makes a null value an
  // object.
  const Json& operator[](std::string_view name) const;
  Json& operator[](std::string_view name);
  const Json& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
  Json& operator[](const char* name) { return (*this)[std::string_view(name)]; }

  bool operator==(const Json&) const = default;

 private:
  friend class UnreadMembers;
  std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> _value;
};

// Finds the members of a document that nobody asks for while this exists: misspelled ones, mostly.
// What is copied whole counts as asked for.
class UnreadMembers {
 public:
  explicit UnreadMembers(const Json& document);
  ~UnreadMembers();
  UnreadMembers(const UnreadMembers&) = delete;
  UnreadMembers& operator=(const UnreadMembers&) = delete;

  std::vector<std::string> Places() const;
  // Throws JsonException for the first, if any.
  void Refuse() const;
  // For whoever gave up reading an object.
  static void Forget(const Json& object);

 private:
  friend class Json;
  void Find(const Json& json, std::string place, std::vector<std::string>& places) const;

  const Json& _document;
  std::map<const Json*, std::vector<bool>> _asked;  // the members of each object that was looked at
  UnreadMembers* _outer;
};

// The classes that may stand in a field of type std::shared_ptr<Base> or std::unique_ptr<Base>, by
// the name in the value's "type" member. Beside Base, in its namespace, lies the function that
// fills the registry on its first use:
//
//   void RegisterTypes(engine::JsonTypes<Shape>& types) { types.Add<Circle>("Circle"); }
template <class Base>
class JsonTypes {
 public:
  static JsonTypes& Get() {
    static JsonTypes types = [] {
      JsonTypes fresh;
      RegisterTypes(fresh);
      return fresh;
    }();
    return types;
  }

  template <std::derived_from<Base> T>
  void Add(std::string name);

  std::unique_ptr<Base> Read(const Json& json) const;
  Json Write(const Base& value) const;

 private:
  struct Entry {
    std::string name;
    std::type_index type;
    std::unique_ptr<Base> (*read)(const Json&);
    Json (*write)(const Base&);
  };
  std::vector<Entry> _entries;
};

namespace detail {

template <class T, template <class...> class Template>
inline constexpr bool IsA = false;
template <class... Args, template <class...> class Template>
inline constexpr bool IsA<Template<Args...>, Template> = true;

template <class T>
concept HasJsonPair = requires(const Json& json, T& value, const T& constant) {
  ReadJson(json, value);
  { WriteJson(constant) } -> std::convertible_to<Json>;
};

// std::vector and what can be made of one.
template <class T>
concept ListLike = !std::same_as<T, std::string> && requires(const T& list) {
  typename T::value_type;
  list.begin() != list.end();
  requires std::constructible_from<T, std::vector<typename T::value_type>>;
};

struct FieldReader;
struct FieldWriter;

int64_t ReadInteger(const Json& json, int64_t min, int64_t max);

}  // namespace detail

template <class T>
void ReadValue(const Json& json, T& value);
template <class T>
Json WriteValue(const T& value);

template <class T>
T FromJson(const Json& json) {
  T value{};
  ReadValue(json, value);
  return value;
}
template <class T>
T FromJson(std::string_view text) {
  return FromJson<T>(Json::Parse(text));
}
template <class T>
T FromJson(const std::string& text) {
  return FromJson<T>(Json::Parse(text));
}
template <class T>
T FromJson(const char* text) {
  return FromJson<T>(Json::Parse(text));
}

template <class T>
Json ToJson(const T& value) {
  return WriteValue(value);
}

// Vectors as [x, y, z]; colours as [r, g, b, a] or "#rrggbbaa", the last part may be missing.
void ReadJson(const Json& json, Vector2& value);
void ReadJson(const Json& json, Vector3& value);
void ReadJson(const Json& json, Vector4& value);
void ReadJson(const Json& json, Quaternion& value);
void ReadJson(const Json& json, Color& value);
Json WriteJson(const Vector2& value);
Json WriteJson(const Vector3& value);
Json WriteJson(const Vector4& value);
Json WriteJson(const Quaternion& value);
Json WriteJson(const Color& value);

// ---- how it works ----

struct detail::FieldReader {
  const Json& json;

  template <class T>
  void operator()(std::string_view name, T& field) {
    const Json* member = json.Find(name);
    if (!member || member->IsNull()) return;
    try {
      ReadValue(*member, field);
    } catch (const JsonException& exception) {
      throw exception.In(name);
    }
  }
};

struct detail::FieldWriter {
  Json::Object members;

  template <class T>
  void operator()(std::string_view name, T& field) {
    members.emplace_back(std::string(name), WriteValue(field));
  }
};

template <class T>
void ReadValue(const Json& json, T& value) {
  if constexpr (std::same_as<T, Json>) {
    value = json;
  } else if constexpr (detail::IsA<T, std::optional>) {
    if (json.IsNull()) return value.reset();
    value = FromJson<typename T::value_type>(json);
  } else if constexpr (detail::IsA<T, std::shared_ptr> || detail::IsA<T, std::unique_ptr>) {
    using Element = std::remove_const_t<typename T::element_type>;
    if (json.IsNull()) return value.reset();
    if constexpr (std::is_polymorphic_v<Element>) {
      value = JsonTypes<Element>::Get().Read(json);
    } else {
      value = std::make_unique<Element>(FromJson<Element>(json));
    }
  } else if (json.IsNull()) {
    return;
  } else if constexpr (detail::HasJsonPair<T>) {
    ReadJson(json, value);
  } else if constexpr (std::same_as<T, bool>) {
    value = json.AsBool();
  } else if constexpr (std::integral<T>) {
    // Unsigned 64-bit values travel as signed ones.
    using Limits =
        std::numeric_limits<std::conditional_t<sizeof(T) == sizeof(int64_t), int64_t, T>>;
    value = static_cast<T>(detail::ReadInteger(json, Limits::min(), Limits::max()));
  } else if constexpr (std::is_enum_v<T>) {
    if constexpr (NamedEnum<T>) {
      if (json.IsText()) {
        const std::optional<T> named = ParseEnum<T>(json.AsText());
        if (!named) throw JsonException("nothing is named \"" + json.AsText() + "\"");
        value = *named;
        return;
      }
    }
    std::underlying_type_t<T> number{};
    ReadValue(json, number);
    value = static_cast<T>(number);
  } else if constexpr (std::floating_point<T>) {
    value = static_cast<T>(json.AsNumber());
  } else if constexpr (std::same_as<T, std::string>) {
    value = json.AsText();
  } else if constexpr (detail::ListLike<T>) {
    const Json::Array& items = json.Items();
    std::vector<typename T::value_type> list;
    list.reserve(items.size());
    for (size_t i = 0; i < items.size(); ++i) {
      try {
        list.push_back(FromJson<typename T::value_type>(items[i]));
      } catch (const JsonException& exception) {
        throw exception.In(i);
      }
    }
    value = T(std::move(list));
  } else {
    json.RequireObject();
    detail::FieldReader reader{json};
    value.Fields(reader);
  }
}

template <class T>
Json WriteValue(const T& value) {
  if constexpr (std::same_as<T, Json>) {
    return value;
  } else if constexpr (detail::IsA<T, std::optional>) {
    return value ? WriteValue(*value) : Json();
  } else if constexpr (detail::IsA<T, std::shared_ptr> || detail::IsA<T, std::unique_ptr>) {
    using Element = std::remove_const_t<typename T::element_type>;
    if (!value) return Json();
    if constexpr (std::is_polymorphic_v<Element>) {
      return JsonTypes<Element>::Get().Write(*value);
    } else {
      return WriteValue<Element>(*value);
    }
  } else if constexpr (detail::HasJsonPair<T>) {
    return WriteJson(value);
  } else if constexpr (std::is_enum_v<T>) {
    return Json(static_cast<std::underlying_type_t<T>>(value));
  } else if constexpr (std::is_arithmetic_v<T> || std::same_as<T, std::string>) {
    return Json(value);
  } else if constexpr (detail::ListLike<T>) {
    Json::Array items;
    for (const typename T::value_type& item : value) items.push_back(WriteValue(item));
    return Json(std::move(items));
  } else {
    detail::FieldWriter writer;
    const_cast<T&>(value).Fields(writer);  // the table is shared with reading; writing only looks
    return Json(std::move(writer.members));
  }
}

template <class Base>
template <std::derived_from<Base> T>
void JsonTypes<Base>::Add(std::string name) {
  _entries.push_back({std::move(name), typeid(T),
                      [](const Json& json) -> std::unique_ptr<Base> {
                        auto value = std::make_unique<T>();
                        ReadValue(json, *value);
                        return value;
                      },
                      [](const Base& value) { return WriteValue(static_cast<const T&>(value)); }});
}

template <class Base>
std::unique_ptr<Base> JsonTypes<Base>::Read(const Json& json) const {
  const std::string name = FromJson<std::string>(json["type"]);
  for (const Entry& entry : _entries) {
    if (entry.name == name) return entry.read(json);
  }
  throw JsonException("no type is named \"" + name + "\"", "type");
}

template <class Base>
Json JsonTypes<Base>::Write(const Base& value) const {
  for (const Entry& entry : _entries) {
    if (entry.type != typeid(value)) continue;
    Json json = entry.write(value);
    json.Members().insert(json.Members().begin(), {"type", Json(entry.name)});
    return json;
  }
  throw JsonException("a class without a registered name can't be written");
}

}  // namespace engine
