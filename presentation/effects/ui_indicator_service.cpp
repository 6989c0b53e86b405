/*
 * Brings together an object and the wish to show it, which share a key and may come in either
 * order. Whichever comes second switches the object on; disposing the wish switches it off.
 */
#include "presentation/effects/ui_indicator_service.h"

#include "engine/log.h"
#include "engine/text.h"

namespace presentation {

engine::Subscription UiIndicatorService::Register(const std::string& key,
                                                  engine::SceneObject& indicator) {
  // The second object gets an empty handle, so disposing that can't remove the first.
  if (_indicators.Find(key)) {
    engine::Log(engine::Format("[UiIndicatorService] Indicator '{0}' already exist", key));
    return {};
  }
  _indicators.Set(key, indicator);
  if (_activeIndicators.Contains(key)) Show(key, true);
  // The handle calls back into the service, which must therefore outlive it.
  return engine::Subscription::Of([this, key] { Remove(key); });
}

engine::Subscription UiIndicatorService::Active(const std::string& key) {
  if (_activeIndicators.Add(key)) Show(key, true);
  return engine::Subscription::Of([this, key] { DeActive(key); });
}

void UiIndicatorService::DeActive(const std::string& key) {
  if (_activeIndicators.Remove(key)) Show(key, false);
}

engine::Subscription UiIndicatorService::ActivateDisposable(engine::SceneObject& indicator) {
  indicator.SetActive(true);
  return engine::Subscription::Of([shown = engine::Ref(indicator)] {
    if (shown) shown->SetActive(false);
  });
}

void UiIndicatorService::Show(const std::string& key, bool show) {
  const auto* indicator = _indicators.Find(key);
  // The key may have no object yet, or its object may be gone.
  if (indicator && *indicator) (*indicator)->SetActive(show);
}

}  // namespace presentation
