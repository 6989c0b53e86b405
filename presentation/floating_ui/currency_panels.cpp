/*
 * Drives three floating panels: a brief notice of a missing currency, a running sum of loot, and
 * the price bar of a pay zone. NotEnoughCurrencyService finds the notice by its owner and opens
 * it, and a timer hides it again. OnLoot starts a counting effect or adds to the current one until
 * EndIncrement closes the count. The bar follows the zone's InTriggerInteract, while the price
 * itself is handed to the entity that is bought.
 */
#include "presentation/floating_ui/currency_panels.h"

#include "config/currency_assets.h"
#include "economy/sources/currency_source_service.h"
#include "engine/timers.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "media/effects/vfx_pool.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/floating_views.h"
#include "runtime/di/binding.h"
#include "ui/widgets/audio_extensions.h"
#include "world/remaining_price_view.h"

namespace presentation {

void NotEnoughCurrencyFloatingUi::InjectMembers(di::Container& container) {
  _sources = container.ResolveOrNull<economy::ICurrencySourceService>();
  ui::AddAudioEvent(*sourceBtn, "ClickButton");
  Lifetime().Add(sourceBtn->OnClick().Subscribe([this] {
    // The currency is read at the tap, so it is the one of the latest Open.
    if (_sources) _sources->PingNearestSource(_currencyId, nullptr);
  }));
}

void NotEnoughCurrencyFloatingUi::Open(foundation::GlobalId currencyId) {
  _currencyId = currencyId;
  const config::CurrencyAmount currency{currencyId, 0};
  const auto icon = config::GetIcon(currency);
  iconImg->Sprite(icon);
  iconImg->Enabled(icon != nullptr);
  descriptionTxt->Text("out of " + config::GetNameInText(currency));
  // Over the health of what is hit.
  Owner().SetSiblingIndex(Owner().Parent()->ChildCount());
  Show();
  // A new Open starts the delay over: opened at 0 and at 0.1 s with a delay of 0.2 s, the panel
  // hides at 0.3 s.
  _hideTimer.Dispose();
  _hideTimer = engine::After(hideAfterSeconds, [view = engine::Ref(this)] {
    if (view) view->Hide();
  });
}

void NotEnoughCurrencyFloatingUi::OnDisabled() {
  FloatingUiView::OnDisabled();
  _hideTimer.Dispose();
  Hide();  // or it would come back with the camera, for good
}

void NotEnoughCurrencyService::OpenNotEnoughCurrency(core::Uid ownerUid,
                                                     foundation::GlobalId currencyId) {
  auto* view =
      core::GetViewByOwnerFirstOrDefault<NotEnoughCurrencyFloatingUi>(_floatingUi, ownerUid);
  if (view) view->Open(currencyId);
}

void LootCurrencyFloatingUi::Subscribe(ecs::FloatingUiEntity& entity,
                                       engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  Show();
}

void LootCurrencyFloatingUi::OnLoot(const config::CurrencyAmount& amount) {
  if (!_current) {
    // After a failed cast below, _current is null though its timer still runs; this stops that
    // timer before another is started.
    EndIncrement();
    media::VfxObject& effect = media::VfxPool::Instance().Spawn(lootCurrencyTemplate);
    effect.Owner().SetParent(&Owner(), false);
    effect.Transform().LocalPosition({});
    effect.Play();
    _current = dynamic_cast<LootCurrencyVfxObject*>(&effect);
    // Runs from the first pickup and isn't prolonged by later ones: 5 at 0 s and 7 at 0.6 s show
    // "+12", but 3 at 1.1 s gets a new effect with "+3".
    _incrementTimer = engine::After(INCREMENT_TIME, [view = engine::Ref(this)] {
      if (view) view->EndIncrement();
    });
    // An effect of another type still plays, but has no icon or text to fill.
    if (!_current) return;
    const auto icon = config::GetIcon(amount);
    _current->icon->Sprite(icon);
    _current->icon->Enabled(icon != nullptr);
  }
  _amount += amount.value;
  _current->text->Text("+" + foundation::ToFormatNumber(static_cast<double>(_amount)));
}

void LootCurrencyFloatingUi::EndIncrement() {
  _incrementTimer.Dispose();
  // Only lets go of the effect; it is neither stopped nor disposed of here.
  _current = nullptr;
  _amount = 0;
}

void LootCurrencyFloatingUi::OnDisabled() {
  FloatingUiView::OnDisabled();
  EndIncrement();
}

void RequirementsBarView::InjectMembers(di::Container& container) {
  _game = &container.Resolve<ecs::GameContext>();
}

void RequirementsBarView::Subscribe(ecs::FloatingUiEntity& entity,
                                    engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  ecs::GameEntity& zone = OwnerEntity();
  // The zone's owner is what is being bought, and its price is what the bar shows. If it can't be
  // found, the bar still opens and closes with the trigger.
  if (ecs::GameEntity* bought = GetEntityWithUid(*_game, zone.Owner()->Uid)) {
    bought->ReplaceRemainingPrice(remainingPriceView);
  }
  unsubscribe.Add(
      zone.SubscribeInTriggerInteract(engine::Bind<&RequirementsBarView::OnInTrigger>(this), true));
  unsubscribe.Add(zone.SubscribeInTriggerInteractRemoved(
      engine::Bind<&RequirementsBarView::OnInTriggerRemoved>(this), false));
}

BOUND_AS(NotEnoughCurrencyService, combat::INotEnoughCurrencyView)

}  // namespace presentation
