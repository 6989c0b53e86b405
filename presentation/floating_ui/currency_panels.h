// What hangs over somebody who gets or lacks something, and over what has a price.
#pragma once

#include "combat/player_views.h"
#include "config/currency_amount.h"
#include "economy/player_views.h"
#include "engine/template.h"
#include "media/effects/vfx_object.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace ecs {
class FloatingUiContext;
class GameContext;
}  // namespace ecs
namespace economy {
class ICurrencySourceService;
}
namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace world {
class ARemainingPriceView;
}

namespace presentation {

// Says for a moment what its owner lacks. A tap shows where to get it.
class NotEnoughCurrencyFloatingUi final : public FloatingUiView, public di::IInjectable {
 public:
  float hideAfterSeconds = 0.2f;
  engine::Ref<engine::Button> sourceBtn;
  engine::Ref<engine::Image> iconImg;
  engine::Ref<engine::Label> descriptionTxt;

  void InjectMembers(di::Container& container) override;
  void Open(foundation::GlobalId currencyId);
  void OnDisabled() override;

 private:
  economy::ICurrencySourceService* _sources = nullptr;
  foundation::GlobalId _currencyId;
  engine::Subscription _hideTimer;
};

class NotEnoughCurrencyService final : public combat::INotEnoughCurrencyView {
 public:
  explicit NotEnoughCurrencyService(ecs::FloatingUiContext& floatingUi) : _floatingUi(floatingUi) {}
  // Nothing happens when no such panel hangs over the owner.
  void OpenNotEnoughCurrency(core::Uid ownerUid, foundation::GlobalId currencyId) override;

 private:
  ecs::FloatingUiContext& _floatingUi;
};

class LootCurrencyVfxObject final : public media::VfxObject {
 public:
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> icon;
};

// "+12" for what is picked up; what follows within a second is added to it.
class LootCurrencyFloatingUi final : public FloatingUiView, public economy::ILootCurrencyView {
 public:
  static constexpr float INCREMENT_TIME = 1;

  engine::Template<media::VfxObject> lootCurrencyTemplate;

  void OnLoot(const config::CurrencyAmount& amount) override;
  void OnDisabled() override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void EndIncrement();

  engine::Subscription _incrementTimer;
  engine::Ref<LootCurrencyVfxObject> _current;
  int64_t _amount = 0;
};

// What is still to pay, while somebody stands there. Hangs over the pay zone of the thing that is
// bought.
class RequirementsBarView final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<world::ARemainingPriceView> remainingPriceView;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnInTrigger(ecs::GameEntity&, const core::Uid&) { Show(); }
  void OnInTriggerRemoved(ecs::GameEntity&) { Hide(); }

  ecs::GameContext* _game = nullptr;
};

}  // namespace presentation
