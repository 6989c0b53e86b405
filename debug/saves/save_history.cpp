/*
 * Keeps the list of imported saves as one JSON string under a single preference key. Load gives an
 * empty list when nothing is stored or the text can't be parsed; Save writes the whole list back.
 */
#include "debug/saves/save_history.h"

#include "engine/json.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "engine/time.h"

namespace debug {
namespace {

constexpr const char* Preference = "Debug.Saves.History";

}  // namespace

HistoryHolder HistoryHolder::Load() {
  const std::string json = engine::preferences::GetString(Preference);
  if (json.empty()) return {};
  try {
    return engine::FromJson<HistoryHolder>(json);
  } catch (const engine::JsonException& exception) {
    engine::LogWarning(engine::Format("[HistoryHolder] {0}", exception.what()));
    return {};
  }
}

void HistoryHolder::Save() const {
  engine::preferences::SetString(Preference, engine::ToJson(*this).Write());
  engine::preferences::Save();
}

void HistoryHolder::Fresh(const std::string& text) {
  // An equal text is taken out first, so a repeat moves to the end without costing another entry
  // its place.
  std::erase_if(values, [&](const SaveInfoHistory& pick) { return pick.text == text; });
  if (values.size() >= HISTORY_SIZE) values.erase(values.begin());
  const auto now = engine::Time::UtcNow().time_since_epoch();
  values.push_back({text, std::chrono::duration_cast<std::chrono::milliseconds>(now).count()});
}

}  // namespace debug
