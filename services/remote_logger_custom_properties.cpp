/*
 * Registers the values that the remote logger sends along with its messages: some are read once at
 * start and stay fixed, others are asked for again through a getter. The stored first and previous
 * versions are both read and rewritten here, so the order of those lines decides what is told.
 */
#include "services/remote_logger_custom_properties.h"

#include "engine/application.h"
#include "engine/publisher.h"
#include "engine/scene.h"
#include "persistence/preference_values.h"
#include "runtime/core/build_setting.h"
#include "runtime/di/binding.h"
#include "services/bundle_version_holder.h"

namespace services {
namespace {

// Getters call this anew each time, so the text changes to the real value once the publisher is
// initialized.
std::string OfPublisher(std::string (*value)(const engine::IPublisher& publisher)) {
  const engine::IPublisher& publisher = engine::Publisher();
  return publisher.isInitialized() ? value(publisher) : "not initialized";
}

}  // namespace

void RemoteLoggerCustomProperties::Initialize() {
  const std::string version = engine::Application::Version();
  persistence::StringPrefs first("Idle.First.Version", ""), previous("Idle.Previous.Version", "");
  if (first.Value().empty()) first.Value(version);
  AddFixed("appVersionFirst", first.Value());
  AddFixed("appVersionPre", previous.Value().empty() ? version : previous.Value());
  // Must follow the read above: a run of 1.2 after one of 1.1 tells 1.1 and leaves 1.2 for the
  // next run.
  previous.Value(version);

  AddFixed("buildId", GetBundleVersion());
  AddFixed("store", engine::ToText(_buildSetting.StoreType()));
  Add("ovConfig", [] { return OfPublisher([](const auto& p) { return p.BuildVersion(); }); });
  Add("ovIdfa", [] { return OfPublisher([](const auto& p) { return p.runtimeInfo().idfa; }); });
  Add("scene", [] { return engine::ActiveScene().Name(); });
}

BOUND_AS(RemoteLoggerCustomProperties)

}  // namespace services
