// The form in which people write the design tables. It is the same record as in the remote
// configuration, but can be read:
//
//   ids          "broom" instead of {"value": 4001}; the names stand in RemoteConfigs/Ids.json
//   amounts      {"money": 50, "planks": 2} instead of lists of ids and values
//   maps         {"broom": ...} instead of keys and values
//   enumerations their names
//   packed texts the object itself
//
// What is left out has its default; a member that the record doesn't have is an error.
// `tables` (tools/) turns one form into the other.
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <type_traits>

#include "config/currency_amount.h"
#include "engine/enum_names.h"
#include "engine/json.h"
#include "foundation/array_ref.h"
#include "foundation/global_id.h"
#include "foundation/serialized_map.h"

namespace config {

// By name or number. Throws JsonException for a name that nobody has.
foundation::GlobalId IdNamed(std::string_view name);
bool IsIdName(std::string_view name);
// Its number when it has no name.
// An option of a level's entry. Mistakes name it.
foundation::GlobalId IdAt(const engine::Json& options, std::string_view member);
std::string NameOfId(foundation::GlobalId id);

namespace detail {

// Records of a document that lack one of their maps or lists, each with the names of its members.
// They are noted while this exists.
struct IncompleteRecords {
  struct Entry {
    const engine::Json* json;
    std::vector<std::string_view> members;
  };

  IncompleteRecords();
  ~IncompleteRecords();
  IncompleteRecords(const IncompleteRecords&) = delete;
  IncompleteRecords& operator=(const IncompleteRecords&) = delete;
  static void Add(const engine::Json& json, std::vector<std::string_view> members);

  std::vector<Entry> entries;
  IncompleteRecords* outer;
};

void RefuseUnread(const engine::UnreadMembers& unread, const IncompleteRecords& incomplete);

}  // namespace detail

template <class T>
void ReadDesign(const engine::Json& json, T& value);
// Throws for members that the record doesn't have, too.
template <class T>
void ReadWholeDesign(const engine::Json& json, T& value) {
  const engine::UnreadMembers unread(json);
  const detail::IncompleteRecords incomplete;
  ReadDesign(json, value);
  detail::RefuseUnread(unread, incomplete);
}
template <class T>
engine::Json WriteDesign(const T& value);

// While one exists, mistakes cost the record that has them instead of being thrown: its entry in a
// map is left out, its place in a list is kept (StandIn). Outside of those the member alone is
// lost.
class TolerantReading {
 public:
  TolerantReading();
  ~TolerantReading();
  TolerantReading(const TolerantReading&) = delete;
  TolerantReading& operator=(const TolerantReading&) = delete;

  std::vector<engine::JsonException> mistakes;
  // False when all mistakes are members that no record has: who drops those loses nothing.
  bool hasLostRecords = false;
  int depth = 0;  // of records in maps and lists
};

// Whether it is a map or a list of records.
bool HoldsRecords(const engine::Json& json);

// What takes the place of an unreadable record: levels are like those before them.
template <class T>
T StandIn(const std::vector<T>& before) {
  return before.empty() ? T() : before.back();
}

// ---- how it works ----

namespace detail {

template <class T>
inline constexpr bool IsMap = false;
template <class K, class V>
inline constexpr bool IsMap<foundation::SerializedMap<K, V>> = true;

using Amounts = foundation::ArrayRef<CurrencyAmount>;

template <class T>
concept HasPackedText = requires(T& record) {
  PackText(record);
  UnpackText(record);
};

void ReadId(const engine::Json& json, foundation::GlobalId& id);
void ReadAmounts(const engine::Json& json, Amounts& amounts);
engine::Json WriteAmounts(const Amounts& amounts);
// The object that the text holds, or the text itself.
engine::Json WriteText(const std::string& text);

template <class T>
inline constexpr bool IsRecord = std::is_class_v<T> && !std::same_as<T, foundation::GlobalId> &&
                                 !std::same_as<T, CurrencyAmount> && !std::same_as<T, std::string>;

TolerantReading*& Tolerance();
void AddPlace(size_t firstMistake, auto place) {
  auto& mistakes = Tolerance()->mistakes;
  for (size_t i = firstMistake; i < mistakes.size(); ++i) mistakes[i] = mistakes[i].In(place);
}

// Reads what stands at a place; mistakes name it. False when one was tolerated.
template <class F>
bool ReadAt(auto place, const engine::Json& json, bool isOwnRecord, F&& read) {
  TolerantReading* const tolerance = Tolerance();
  const size_t known = tolerance ? tolerance->mistakes.size() : 0;
  const int depth = tolerance ? tolerance->depth : 0;
  bool isRead = true;
  try {
    if (tolerance && isOwnRecord) ++tolerance->depth;
    read();
  } catch (const engine::JsonException& exception) {
    if (!tolerance || (!isOwnRecord && depth > 0)) throw exception.In(place);
    tolerance->mistakes.push_back(exception);
    tolerance->hasLostRecords = true;
    engine::UnreadMembers::Forget(json);
    isRead = false;
  }
  if (tolerance) {
    tolerance->depth = depth;
    AddPlace(known, place);
  }
  return isRead;
}

template <class K>
void ReadKey(const std::string& text, K& key) {
  if constexpr (std::same_as<K, std::string>) {
    key = text;
  } else {
    ReadDesign(engine::Json(text), key);
  }
}

struct DesignFieldReader {
  const engine::Json& json;
  std::vector<std::string_view> members;
  bool isIncomplete = false;

  template <class T>
  void operator()(std::string_view name, T& field) {
    members.push_back(name);
    const engine::Json* member = json.Find(name);
    if (!member || member->IsNull()) {
      isIncomplete |= IsMap<T> || engine::detail::ListLike<T>;
      return;
    }
    ReadAt(name, *member, false, [&] { ReadDesign(*member, field); });
  }
};

struct DesignFieldWriter {
  engine::Json::Object members;

  template <class T>
  void operator()(std::string_view name, T& field) {
    members.emplace_back(std::string(name), WriteDesign(field));
  }
};

}  // namespace detail

template <class T>
void ReadDesign(const engine::Json& json, T& value) {
  if constexpr (std::same_as<T, foundation::GlobalId>) {
    detail::ReadId(json, value);
  } else if constexpr (std::same_as<T, detail::Amounts>) {
    detail::ReadAmounts(json, value);
  } else if constexpr (std::same_as<T, CurrencyAmount>) {
    detail::Amounts amounts;
    detail::ReadAmounts(json, amounts);
    if (amounts.size() > 1) throw engine::JsonException("expected one currency");
    value = amounts.empty() ? CurrencyAmount::Empty : amounts[0];
  } else if constexpr (detail::IsMap<T>) {
    value.Clear();
    for (const auto& [name, member] : json.Members()) {
      detail::ReadAt(std::string_view(name), member, true, [&] {
        typename T::key_type key{};
        typename T::mapped_type entry{};
        detail::ReadKey(name, key);
        ReadDesign(member, entry);
        if (!value.TryAdd(std::move(key), std::move(entry))) {
          throw engine::JsonException("stands there twice");
        }
      });
    }
  } else if constexpr (std::same_as<T, std::string>) {
    value = json.IsObject() ? json.Write() : json.AsText();
  } else if constexpr (engine::detail::IsA<T, std::shared_ptr>) {
    value = std::make_shared<typename T::element_type>();
    ReadDesign(json, *value);
  } else if constexpr (engine::detail::ListLike<T>) {
    using Item = typename T::value_type;
    std::vector<Item> list;
    for (const engine::Json& json : json.Items()) {
      Item item{};
      if (!detail::ReadAt(list.size(), json, detail::IsRecord<Item>,
                          [&] { ReadDesign(json, item); })) {
        item = StandIn(list);
      }
      list.push_back(std::move(item));
    }
    value = T(std::move(list));
  } else if constexpr (std::is_class_v<T>) {
    json.RequireObject();
    detail::DesignFieldReader reader{json};
    value.Fields(reader);
    if (reader.isIncomplete) detail::IncompleteRecords::Add(json, std::move(reader.members));
    if constexpr (detail::HasPackedText<T>) PackText(value);
  } else {
    engine::ReadValue(json, value);
  }
}

template <class T>
engine::Json WriteDesign(const T& value) {
  if constexpr (std::same_as<T, foundation::GlobalId>) {
    return value == foundation::GlobalId::Empty ? engine::Json() : NameOfId(value);
  } else if constexpr (std::same_as<T, detail::Amounts>) {
    return detail::WriteAmounts(value);
  } else if constexpr (std::same_as<T, CurrencyAmount>) {
    return value == CurrencyAmount::Empty ? engine::Json() : detail::WriteAmounts({value});
  } else if constexpr (detail::IsMap<T>) {
    engine::Json::Object members;
    for (const auto& [key, entry] : value) {
      const engine::Json name = WriteDesign(key);
      members.emplace_back(name.IsText() ? name.AsText() : "0", WriteDesign(entry));
    }
    return members;
  } else if constexpr (engine::NamedEnum<T>) {
    return ToText(value);
  } else if constexpr (std::same_as<T, std::string>) {
    return detail::WriteText(value);
  } else if constexpr (engine::detail::IsA<T, std::shared_ptr>) {
    return value ? WriteDesign(*value) : engine::Json();
  } else if constexpr (engine::detail::ListLike<T>) {
    if constexpr (engine::detail::IsA<T, foundation::ArrayRef>) {
      if (!value) return {};
    }
    engine::Json::Array items;
    for (const typename T::value_type& item : value) items.push_back(WriteDesign(item));
    return items;
  } else if constexpr (std::is_class_v<T>) {
    T record = value;
    if constexpr (detail::HasPackedText<T>) UnpackText(record);
    detail::DesignFieldWriter writer;
    record.Fields(writer);
    return writer.members;
  } else {
    return engine::WriteValue(value);
  }
}

}  // namespace config
