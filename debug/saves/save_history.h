// Which shared saves were imported here last, kept in the preferences.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace debug {

struct SaveInfoHistory {
  std::string text;
  int64_t millisecondsTime = 0;  // since 1970

  template <class V>
  void Fields(V& v) {
    v("text", text), v("millisecondsTime", millisecondsTime);
  }
};

struct HistoryHolder {
  static constexpr size_t HISTORY_SIZE = 5;

  std::vector<SaveInfoHistory> values;  // the latest last

  static HistoryHolder Load();
  void Save() const;
  // Makes it the latest; the oldest leaves a full history.
  void Fresh(const std::string& text);

  template <class V>
  void Fields(V& v) {
    v("values", values);
  }
};

}  // namespace debug
