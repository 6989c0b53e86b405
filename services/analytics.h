// What the player does, told to whoever counts it. Events are made in analytic_events.h only.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.h"
#include "runtime/di/services.h"

namespace services {

// Texts, 32-bit numbers and nulls by name, in the order they are sent.
using EventParameters = engine::Json::Object;
// Shared, because a sink may hold events back.
using EventParametersHandle = std::shared_ptr<const EventParameters>;

class IAnalyticWrapper {
 public:
  virtual ~IAnalyticWrapper() = default;
  virtual void Event(const std::string& key, const EventParametersHandle& parameters) = 0;
};

class Analytics final : public di::INonLazy {
 public:
  // From now on these are told, in this order.
  explicit Analytics(std::vector<IAnalyticWrapper*> analyticWrappers);
  ~Analytics() override;

  // Lost while there is no Analytics.
  static void Event(std::string_view key, EventParameters parameters);
  static void PrintEvent(std::string_view key, const EventParameters& parameters);
};

}  // namespace services
