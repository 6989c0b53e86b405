/*
 * Drives two panels over things that can be hit. The health bar listens to the health of its
 * owner's attribute entity and passes the filled part on to the template. The damage panel listens
 * to the owner's DamageViewBehavior and spawns a pooled number for each hit. Both call Show from
 * their handlers, so neither needs to be up before something happens to the owner.
 */
#include "presentation/floating_ui/health_panels.h"

#include <cmath>

#include "combat/attributes.h"
#include "engine/random.h"
#include "engine/timers.h"
#include "engine/ui/label.h"
#include "media/effects/vfx_pool.h"
#include "presentation/characters/health_view_behavior.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/container.h"

namespace presentation {

void HealthBarFloatingUi::InjectMembers(di::Container& container) {
  _attributes = &container.Resolve<ecs::AttributeContext>();
}

void HealthBarFloatingUi::Subscribe(ecs::FloatingUiEntity& entity,
                                    engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  ecs::AttributeEntity* attributes = GetEntityWithUid(*_attributes, OwnerEntity().Uid()->Value);
  if (!attributes || !attributes->HasHealth()) {
    engine::LogError(
        engine::Format("[{0}] {1} has no health", "HealthBarFloatingUi", OwnerEntity()));
    return;
  }
  unsubscribe.Add(attributes->SubscribeHealth(
      engine::Bind<&HealthBarFloatingUi::OnHealthChanged>(this), false));
  // Stores the starting health without showing the bar, so that the same value reported later is
  // ignored.
  RefreshValue(*attributes, attributes->Health()->Value);
}

void HealthBarFloatingUi::OnHealthChanged(ecs::AttributeEntity& entity, float value) {
  if (value == _health) return;  // it is also told of the health that things begin with
  Show();
  RefreshValue(entity, value);
}

void HealthBarFloatingUi::RefreshValue(const ecs::AttributeEntity& entity, float value) {
  _health = value;
  const float max = GetFinal(entity, combat::EAttributeType::HealthMax);
  // With 30 of 40 the part is 0.75. A maximum of 0 gives 0 instead of a division by zero, and so
  // counts as empty below.
  const float part = max > 0 ? value / max : 0;
  onHealthPercentage.Invoke(part);
  if (part == 0) onZeroPercentage.Invoke();
}

// Once out of sight it waits for the next hit.
void HealthBarFloatingUi::OnDisabled() {
  FloatingUiView::OnDisabled();
  // Takes the showed flag away; otherwise the bar would come back without a hit as soon as its
  // entity is visible again.
  Hide();
}

void DamageFloatingView::Subscribe(ecs::FloatingUiEntity& entity,
                                   engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  if (auto* damage = core::GetLinkableBehavior<DamageViewBehavior>(OwnerEntity())) {
    unsubscribe.Add(damage->onDamage.AddListener([this](float value) { OnDamage(value); }));
  }
}

void DamageFloatingView::OnDamage(float value) {
  Show();
  // Each hit starts the wait anew: after hits at 0 and 3 seconds the panel hides at 7.
  _hideTimer.Dispose();
  _hideTimer = engine::After(4, [view = engine::Ref(this)] {
    if (view) view->Hide();
  });

  const engine::Vector3 from = leftBottomPoint->LocalPosition(),
                        to = rightTopPoint->LocalPosition();
  media::VfxObject& effect = media::VfxPool::Instance().Spawn(damageTemplate);
  effect.Owner().SetParent(&Owner(), false);
  effect.Transform().LocalPosition(
      {engine::Random::Range(from.x, to.x), engine::Random::Range(from.y, to.y), 0});
  // An effect of another class is played without a number. Halves are rounded away from zero, so
  // 12.5 is written as 13.
  if (auto* number = dynamic_cast<DamageTextVfxObject*>(&effect)) {
    number->text->Text(engine::ToText(engine::ToInt64(std::round(value))));
  }
  effect.Play();
}

void DamageFloatingView::OnDisabled() {
  FloatingUiView::OnDisabled();
  _hideTimer.Dispose();
}

}  // namespace presentation
