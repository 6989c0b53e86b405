#include "presentation/loot/currency_loot_ep.h"

#include "engine/transform.h"

namespace presentation {

void CurrencyLootEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  CollectableEp::OnSubscribe(entity, unsubscribe);
  entity.IsIgnoreInteracting(entity.HasDropPoint());
  if (!entity.HasDropPoint()) return;
  // Ends with the binding, so the entity is there.
  PlayDropLoot(entity.DropPoint()->Value, [this] {
    Entity()->IsIgnoreInteracting(false);
    Entity()->TryRemoveDropPoint();
  });
}

void CurrencyLootEp::PlayDropLoot(engine::Vector3 endPoint, std::function<void()> onComplete) {
  PlayDrop(onPlayDropLoot, endPoint, std::move(onComplete));
}

void CurrencyLootEp::PlayDropSpent(engine::Vector3 endPoint, std::function<void()> onComplete) {
  PlayDrop(onPlayDropSpent, endPoint, std::move(onComplete));
}

void CurrencyLootEp::PlayDrop(engine::TemplateEvent<>& onPlay, engine::Vector3 endPoint,
                              std::function<void()> onComplete) {
  engine::Sequence way;
  way.AppendCallback([&onPlay] { onPlay.Invoke(); });
  way.Append(Throw([endPoint] { return endPoint; }, dropAnimationSettings.dropDuration));
  way.Ease(dropAnimationSettings.collectLootEase).Manual().TiedTo(this);
  way.OnComplete([this, onComplete = std::move(onComplete)] {
    _singleTween.Kill();
    if (onComplete) onComplete();
  });
  _singleTween.Value(way);
}

engine::Tween CurrencyLootEp::Throw(std::function<engine::Vector3()> endPoint, float seconds) {
  return engine::Progress(
      seconds, [this, endPoint = std::move(endPoint), start = Transform().Position()](float t) {
        const float height = 4 * dropAnimationSettings.throwHeight * t * (1 - t);
        Transform().Position(engine::Lerp(start, endPoint(), t) + engine::Vector3{0, height, 0});
      });
}

void CurrencyLootEp::PlayCollectLoot(const engine::Ref<engine::Transform>& target,
                                     std::function<void()> onComplete) {
  if (!target || target == _target) return;
  _target = target;
  engine::Sequence way;
  way.AppendCallback([this] { onPlayCollectLoot.Invoke(); });
  // Who is gone is not reached, but the way still ends.
  const auto place = [target, last = target->Position()]() mutable {
    return last = target ? target->Position() : last;
  };
  way.Append(Throw(place, dropAnimationSettings.collectDuration));
  way.Ease(dropAnimationSettings.dropLootEase).Manual().TiedTo(this);
  way.OnComplete([this, onComplete = std::move(onComplete)] {
    _target = nullptr;
    _singleTween.Kill();
    if (onComplete) onComplete();
  });
  _singleTween.Value(way);
}

void CurrencyLootEp::OnReset() {
  _target = nullptr;
  Transform().LocalScale({1, 1, 1});
  KillTween();
  CollectableEp::OnReset();
}

void CurrencyLootEp::OnClear() {
  KillTween();
  CollectableEp::OnClear();
}

}  // namespace presentation
