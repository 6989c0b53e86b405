// Objects that point something out, switched on and off by name.
#pragma once

#include <string>

#include "engine/events.h"
#include "engine/scene_object.h"
#include "foundation/ordered_map.h"

namespace presentation {

class IUiIndicatorService {
 public:
  virtual ~IUiIndicatorService() = default;
  // Until the handle is disposed. The first object of a key stays.
  virtual engine::Subscription Register(const std::string& key, engine::SceneObject& indicator) = 0;
  // Also before there is an object.
  virtual engine::Subscription Active(const std::string& key) = 0;
};

class UiIndicatorService final : public IUiIndicatorService {
 public:
  engine::Subscription Register(const std::string& key, engine::SceneObject& indicator) override;
  engine::Subscription Active(const std::string& key) override;
  void DeActive(const std::string& key);
  // The object stays as it is.
  void Remove(const std::string& key) { _indicators.Remove(key); }
  // Shows an object without a key until the handle is disposed.
  static engine::Subscription ActivateDisposable(engine::SceneObject& indicator);

 private:
  void Show(const std::string& key, bool show);

  foundation::OrderedMap<std::string, engine::Ref<engine::SceneObject>> _indicators;
  foundation::OrderedSet<std::string> _activeIndicators;
};

}  // namespace presentation
