/*
 * Moves a pile of currency along an arc, to a fixed point when it drops or to a moving target when
 * it is collected. The state of the current flight is in _way, which Begin fills and the tween
 * callbacks read as they run. Thus the two tweens, _drop and _collect, can be restarted for later
 * flights without being built anew. Arriving empties _way and calls onArrived; killing the tweens
 * empties it without that call.
 */
#include "presentation/loot/currency_loot_ep.h"

#include "engine/transform.h"

namespace presentation {

void CurrencyLootEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  CollectableEp::OnSubscribe(entity, unsubscribe);
  // A pile with a drop point can't be interacted with until it has landed; one without can be at
  // once.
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
  // Begin comes before Restart, since it kills both tweens and sets the way that the restarted one
  // reads.
  Begin({.onPlay = &onPlay, .to = endPoint, .onArrived = std::move(onComplete)});
  if (!_drop.Restart()) {
    _drop = NewFlight(dropAnimationSettings.dropDuration, dropAnimationSettings.collectLootEase);
  }
}

void CurrencyLootEp::PlayCollectLoot(const engine::Ref<engine::Transform>& target,
                                     std::function<void()> onComplete) {
  // Asking again for the target it is already flying to changes nothing, and the new onComplete is
  // dropped.
  if (!target || target == _way.target) return;
  Begin({.onPlay = &onPlayCollectLoot,
         .to = target->Position(),
         .target = target,
         .onArrived = std::move(onComplete)});
  if (!_collect.Restart()) {
    _collect = NewFlight(dropAnimationSettings.collectDuration, dropAnimationSettings.dropLootEase);
  }
}

void CurrencyLootEp::Begin(Way way) {
  // Both tweens write the same position, so neither may go on. This also empties _way, so it has
  // to come before the new way is stored.
  KillTween();
  _way = std::move(way);
  _way.from = Transform().Position();
}

engine::Tween CurrencyLootEp::NewFlight(float seconds, const engine::EaseFunction& ease) {
  engine::Sequence flight;
  flight.AppendCallback([this] { _way.onPlay->Invoke(); });
  flight.Append(engine::Progress(seconds, [this](float t) {
    // Who is gone is not reached, but the way still ends.
    if (_way.target) _way.to = _way.target->Position();
    // A parabola that is 0 at both ends and highest in the middle: with a throwHeight of 2 it
    // gives 1.5 at t = 0.25 and 2 at t = 0.5.
    const float height = 4 * dropAnimationSettings.throwHeight * t * (1 - t);
    Transform().Position(engine::Lerp(_way.from, _way.to, t) + engine::Vector3{0, height, 0});
  }));
  flight.Ease(ease).Manual().TiedTo(this).OnComplete([this] {
    // _way is emptied before the call, so a new way begun inside onArrived is not wiped
    // afterwards.
    if (const auto onArrived = std::exchange(_way, {}).onArrived) onArrived();
  });
  return flight;
}

void CurrencyLootEp::KillTween() {
  _drop.Kill();
  _collect.Kill();
  _way = {};
}

void CurrencyLootEp::OnReset() {
  Transform().LocalScale({1, 1, 1});
  KillTween();
  CollectableEp::OnReset();
}

void CurrencyLootEp::OnClear() {
  KillTween();
  CollectableEp::OnClear();
}

}  // namespace presentation
