// Writes the events of this run to a file for developers: "analytics.log", beside the folder of the
// saved state.
#pragma once

#include <fstream>

#include "services/analytics.h"

namespace services {

class AnalyticsLog final : public IAnalyticWrapper {
 public:
  // May print them too.
  explicit AnalyticsLog(bool prints);
  void Event(const std::string& key, const EventParametersHandle& parameters) override;

 private:
  std::ofstream _file;
  bool _prints;
};

}  // namespace services
