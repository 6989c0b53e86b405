/*
 * Passes a tap on a price to the currency source service and, if that reports success, closes the
 * window around the price.
 */
#include "ui/currencies/currency_source_detector.h"

#include "economy/sources/currency_source_service.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_injection.h"
#include "ui/framework/closable_views.h"

namespace ui {

void UiCurrencySourceDetector::InjectMembers(di::Container& container) {
  // Stays null where the container has no such service; a tap then does nothing.
  _currencySourceService = container.ResolveOrNull<economy::ICurrencySourceService>();
}

void UiCurrencySourceDetector::OnPointerClick(const engine::PointerEvent&) {
  // Prices are made and dropped by collections, which inject nothing.
  if (!_currencySourceService) di::SelfInject(*this);
  if (!priceView || !_currencySourceService ||
      !_currencySourceService->PingNearestSource(priceView->CurrencyId(), nullptr)) {
    return;
  }
  const auto* window = Owner().GetComponentInParent<IClosableBackgroundView>();
  // Clicking the window's own button runs its usual closing, such as CloseWindow of the work
  // bench.
  if (window) window->CloseBackgroundBtn()->Click();
}

}  // namespace ui
