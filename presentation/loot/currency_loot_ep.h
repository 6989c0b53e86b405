// A pile of one currency. It falls to the ground, lies there and flies to its collector; or it
// flies, without entity, from a payer into what he pays. Piles stand still while the game is
// paused.
#pragma once

#include "economy/currency_loot_view.h"
#include "engine/tween.h"
#include "presentation/loot/collectable_ep.h"

namespace presentation {

// Falling takes its ease from collectLootEase, and collecting from dropLootEase.
struct DropAnimationSettings {
  engine::EaseFunction dropLootEase;  // linear when empty
  float dropDuration = 0.5f;
  engine::EaseFunction collectLootEase;
  float collectDuration = 0.5f;
  float throwHeight = 0;  // of an arc above the straight way
};

class CurrencyLootEp final : public CollectableEp, public economy::ICurrencyLootView {
 public:
  DropAnimationSettings dropAnimationSettings;
  // When the way begins.
  engine::TemplateEvent<> onPlayDropLoot, onPlayDropSpent, onPlayCollectLoot;

  void PlayDropLoot(engine::Vector3 endPoint, std::function<void()> onComplete);
  void PlayDropSpent(engine::Vector3 endPoint, std::function<void()> onComplete) override;
  void PlayCollectLoot(const engine::Ref<engine::Transform>& target,
                       std::function<void()> onComplete) override;
  // Without completing the way.
  void KillTween();

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnReset() override;
  void OnClear() override;

 private:
  struct Way {
    engine::TemplateEvent<>* onPlay = nullptr;
    engine::Vector3 from = {}, to = {};
    engine::Ref<engine::Transform> target = {};  // to wherever that is in each moment
    std::function<void()> onArrived = {};
  };

  void PlayDrop(engine::TemplateEvent<>& onPlay, engine::Vector3 endPoint,
                std::function<void()> onComplete);
  void Begin(Way way);
  engine::Tween NewFlight(float seconds, const engine::EaseFunction& ease);

  Way _way;  // the one it is on
  // Made with the first way and used again, as piles fly all the time.
  engine::Tween _drop, _collect;
};

}  // namespace presentation
