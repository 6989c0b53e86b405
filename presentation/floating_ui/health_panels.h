// What hangs over things that can be hit.
#pragma once

#include "engine/events.h"
#include "engine/template.h"
#include "media/effects/vfx_object.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace ecs {
class AttributeContext;
class AttributeEntity;
}  // namespace ecs
namespace engine {
class Label;
class RectTransform;
}  // namespace engine

namespace presentation {

// Comes with the first hit.
class HealthBarFloatingUi final : public FloatingUiView, public di::IInjectable {
 public:
  engine::TemplateEvent<float> onHealthPercentage;  // 0..1
  engine::TemplateEvent<> onZeroPercentage;

  void InjectMembers(di::Container& container) override;
  void OnDisabled() override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnHealthChanged(ecs::AttributeEntity& entity, float value);
  void RefreshValue(const ecs::AttributeEntity& entity, float value);

  // Null until InjectMembers has run, which must be before Subscribe uses it.
  ecs::AttributeContext* _attributes = nullptr;
  // The last value passed to the template, by which OnHealthChanged tells a change from a repeat.
  float _health = 0;
};

class DamageTextVfxObject final : public media::VfxObject {
 public:
  engine::Ref<engine::Label> text;
};

// Throws a number with each hit, somewhere between two corners.
class DamageFloatingView final : public FloatingUiView {
 public:
  // Opposite corners of the area where numbers start. OnDamage picks x and y separately, so
  // between (-50, 0) and (50, 40) a number can start at (10, 25).
  engine::Ref<engine::RectTransform> leftBottomPoint, rightTopPoint;
  engine::Template<media::VfxObject> damageTemplate;

  // The last number can still be read for a second once the thing is gone, before OnClear lets the
  // panel hide.
  DamageFloatingView() { secondsToOutlive = 1; }
  void OnDisabled() override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnDamage(float value);

  // The pending Hide, replaced with each hit and dropped when the panel is disabled.
  engine::Subscription _hideTimer;
};

}  // namespace presentation
