/*
 * Writes each event as one line with its time, key and parameters, and may pass it on to be
 * printed.
 */
#include "services/analytics_log.h"

#include <iomanip>

#include "engine/log.h"
#include "engine/storage.h"
#include "engine/time.h"

namespace services {

AnalyticsLog::AnalyticsLog(bool prints) : _prints(prints) {
  const auto path = engine::DataFolder().parent_path() / "analytics.log";
  _file.open(path);
  // Only a warning: the game goes on without the file.
  if (!_file) engine::LogWarning("[AnalyticsLog] Can't write " + path.string());
}

void AnalyticsLog::Event(const std::string& key, const EventParametersHandle& parameters) {
  // The width holds for the time alone: level_up at 12.34 gives "    12.3s  level_up  level=3".
  _file << std::fixed << std::setprecision(1) << std::setw(8) << engine::Time::SinceStartup()
        << "s  " << key;
  for (const auto& [name, value] : *parameters) _file << "  " << name << '=' << value.Write();
  _file << std::endl;  // readable while the game runs
  if (_prints) Analytics::PrintEvent(key, *parameters);
}

}  // namespace services
