/*
 * Turns names into ids and back, and reads and writes the amounts and texts of the design tables.
 * Each lookup of a name goes through Names(), which asks the loader for the one list. Reading is
 * strict by default and throws JsonException; while a TolerantReading exists, Tolerance() points
 * to it and mistakes are collected there. That pointer and the chain of IncompleteRecords are
 * plain shared statics, so reading belongs to one thread at a time.
 */
#include "config/design_text.h"

#include <algorithm>
#include <charconv>
#include <ranges>

#include "engine/assets.h"
#include "engine/log.h"

namespace config {
namespace {

using engine::Json;
using engine::JsonException;
using foundation::GlobalId;

// Names by kind, for the reader's sake; a name and an id each stand there once.
struct IdNames {
  foundation::OrderedMap<std::string, GlobalId> ids;
  foundation::OrderedMap<GlobalId, std::string> names;
};

void ReadJson(const Json& json, IdNames& names) {
  for (const auto& [kind, members] : json.Members()) {
    for (const auto& [name, number] : members.Members()) {
      const GlobalId id = number.AsInteger();
      // Both maps are checked before either is filled, so they stay exact inverses. With broom at
      // 4001, a later mop at 4001 is logged and left out.
      if (names.ids.Contains(name) || names.names.Contains(id)) {
        engine::LogError(engine::Format(
            "[Ids] {0}.{1}: the name or its number {2} stands there twice", kind, name, id));
        continue;
      }
      names.ids.TryAdd(name, id);
      names.names.TryAdd(id, name);
    }
  }
}
[[maybe_unused]] Json WriteJson(const IdNames&) {
  return {};
}

const IdNames& Names() {
  static const IdNames none;
  const auto names = engine::Load<IdNames>("RemoteConfigs/Ids");
  return names ? *names : none;  // the loader keeps it
}

}  // namespace

GlobalId IdNamed(std::string_view name) {
  if (name.empty()) return GlobalId::Empty;
  if (const GlobalId* id = Names().ids.Find(name)) return *id;
  int64_t number = 0;
  const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
  // The whole text must be a number: "4001" gives 4001, but "12x" stops at the x and throws.
  if (error != std::errc{} || end != name.data() + name.size()) {
    throw JsonException(engine::Format("nothing is named \"{0}\"", name));
  }
  return number;
}

GlobalId IdAt(const Json& options, std::string_view member) {
  try {
    return IdNamed(options[member].AsText());
  } catch (const JsonException& exception) {
    throw exception.In(member);
  }
}

bool IsIdName(std::string_view name) {
  return Names().ids.Contains(name);
}

std::string NameOfId(GlobalId id) {
  const std::string* name = Names().names.Find(id);
  return name ? *name : id.ToString();
}

TolerantReading*& detail::Tolerance() {
  static TolerantReading* current = nullptr;
  return current;
}

TolerantReading::TolerantReading() {
  detail::Tolerance() = this;
}
TolerantReading::~TolerantReading() {
  // Clears the pointer instead of restoring an earlier one, so only one may exist at a time.
  detail::Tolerance() = nullptr;
}

namespace {
detail::IncompleteRecords* incompleteRecords = nullptr;  // of the innermost document
}

// Becomes the innermost link of the chain; the destructor puts the outer one back, so these must
// end in reverse order, as locals do.
detail::IncompleteRecords::IncompleteRecords() : outer(incompleteRecords) {
  incompleteRecords = this;
}
detail::IncompleteRecords::~IncompleteRecords() {
  incompleteRecords = outer;
}
void detail::IncompleteRecords::Add(const Json& json, std::vector<std::string_view> members) {
  // The entry keeps the address of the json, so the document must outlive it. Outside of any
  // IncompleteRecords nothing is noted.
  if (incompleteRecords) incompleteRecords->entries.push_back({&json, std::move(members)});
}

void detail::RefuseUnread(const engine::UnreadMembers& unread,
                          const IncompleteRecords& incomplete) {
  TolerantReading* const tolerance = Tolerance();
  if (!tolerance) return unread.Refuse();
  for (const std::string& place : unread.Places()) {
    tolerance->mistakes.emplace_back("the record has no such member", place);
  }
  // One that is misspelled may be the map or list that is missing.
  for (const auto& [record, members] : incomplete.entries) {
    for (const auto& [name, value] : record->Members()) {
      // Where the record knows only "dict", an unknown "dcit" full of objects counts as lost
      // records; an unknown number doesn't.
      const bool isUnknown = std::ranges::count(members, name) == 0;
      if (isUnknown && HoldsRecords(value)) tolerance->hasLostRecords = true;
    }
  }
}

bool HoldsRecords(const Json& json) {
  const auto isRecord = [](const Json& value) { return value.IsObject(); };
  // all_of is true for no items, so an empty list must be ruled out first.
  if (json.IsArray()) return !json.Items().empty() && std::ranges::all_of(json.Items(), isRecord);
  return json.IsObject() && !json.Members().empty() &&
         std::ranges::all_of(json.Members() | std::views::values, isRecord);
}

void detail::ReadId(const Json& json, GlobalId& id) {
  id = json.IsText() ? IdNamed(json.AsText()) : GlobalId(json.AsInteger());
}

void detail::ReadAmounts(const Json& json, Amounts& amounts) {
  std::vector<CurrencyAmount> list;
  const auto addAll = [&](const Json& object) {
    for (const auto& [name, value] : object.Members()) {
      if (value.AsInteger() < 0) throw JsonException("must not be below 0", name);
      // Equal currencies aren't merged: [{"money": 50}, {"money": 5}] gives two entries.
      list.push_back({IdNamed(name), value.AsInteger()});
    }
  };
  if (json.IsArray()) {
    for (const Json& item : json.Items()) addAll(item);
  } else {
    addAll(json);
  }
  // Assigned only at the end, so a throw leaves amounts as they were.
  amounts = std::move(list);
}

Json detail::WriteAmounts(const Amounts& amounts) {
  if (!amounts) return {};
  Json::Object members;
  for (const CurrencyAmount& amount : amounts) {
    members.emplace_back(NameOfId(amount.id), amount.value);
  }
  return members;
}

Json detail::WriteText(const std::string& text) {
  if (!text.starts_with('{')) return text;
  try {
    return Json::Parse(text);
  } catch (const JsonException&) {
    return text;  // "{0} crates to go"
  }
}

}  // namespace config
