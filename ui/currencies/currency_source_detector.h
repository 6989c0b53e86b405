#pragma once

#include "engine/ui/pointer.h"
#include "runtime/di/services.h"
#include "ui/currencies/price_ui_view.h"

namespace economy {
class ICurrencySourceService;
}

namespace ui {

// Whoever taps a price is shown where to get its currency. The window that he looked at closes.
class UiCurrencySourceDetector final : public engine::Component,
                                       public engine::PointerHandler,
                                       public di::IInjectable {
 public:
  engine::Ref<PriceUiView> priceView;

  void InjectMembers(di::Container& container) override;
  void OnPointerClick(const engine::PointerEvent&) override;

 private:
  economy::ICurrencySourceService* _currencySourceService = nullptr;
};

}  // namespace ui
