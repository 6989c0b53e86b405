// A machine that works as long as it holds something: whatever its own pay zone takes becomes
// another currency in its wallet. Its template says all about it.
#pragma once

#include <algorithm>

#include "engine/enum_names.h"
#include "engine/events.h"
#include "engine/ref.h"
#include "foundation/global_id.h"
#include "runtime/core/component_view.h"

namespace engine {
class Transform;
}

namespace world {

enum class EFactoryType : uint8_t { GarbageGrinder = 0 };
ENUM_NAMES(EFactoryType, GarbageGrinder)

class FactoryValues;

class FactoryCpView final : public core::GameCpView<ecs::FactoryComponent> {
 public:
  engine::TemplateEvent<float> onProgress;
  engine::TemplateEvent<> onProduceActive, onProduceInactive, onProduceComplete;

 protected:
  void OnSubscribe(ecs::GameEntity& entity) override;
  void OnUnsubscribe() override { _isActive.reset(); }

 private:
  void OnProgress(float progress);

  std::optional<bool> _isActive;
};

class FactoryValues final : public core::CpViewHolder<FactoryCpView> {
 public:
  EFactoryType factoryType{};
  engine::Ref<engine::Transform> dropLootPoint, outProducePoint;
  foundation::GlobalId produceCurrency;
  float produceMul = 1;  // for each unit consumed
  int32_t produceBatchSize = 3;
  float produceTimeS = 2;

  float ProduceTimeElapsedS() const { return _produceTimeS; }
  void ProduceTimeElapsedS(float seconds) {
    _produceTimeS = seconds;
    _progress.Value(produceTimeS > 0 ? std::clamp(seconds / produceTimeS, 0.0f, 1.0f) : 0.0f);
  }
  bool IsElapsed() const { return produceTimeS < _produceTimeS; }
  const engine::Property<float>& Progress() const { return _progress; }
  engine::Signal<>& ProduceComplete() { return _produceComplete; }

 private:
  float _produceTimeS = 0;
  engine::Property<float> _progress{0.0f};
  engine::Signal<> _produceComplete;
};

}  // namespace world
