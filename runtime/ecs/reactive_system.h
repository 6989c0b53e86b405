#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/text.h"
#include "runtime/ecs/collector.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/matcher.h"
#include "runtime/ecs/systems.h"

namespace ecs {

// Runs for the entities that changed since its last run:
//
//   class UnlockSystem : public ecs::ReactiveSystem<GameEntity> {
//    public:
//     explicit UnlockSystem(GameContext& game)
//         : ReactiveSystem(game, {GameMatcher::Locked().Removed()}) {}
//
//    private:
//     void Execute(const ecs::Entities<GameEntity>& entities) override;
//   };
//
// The classes below differ only in the phase they run in.
template <class TEntity>
class ReactiveSystemBase : public IReactiveSystem {
 public:
  // Entities that enter or leave groups.
  ReactiveSystemBase(Context<TEntity>& context,
                     const std::vector<TriggerOnEvent<TEntity>>& triggers)
      : _collector(context, Groups(context, triggers)), _triggers(triggers) {}
  // Entities that get (or have replaced) one component, or lose it. Cheaper: it needs no group.
  ReactiveSystemBase(Context<TEntity>& context, int componentIndex, EventType eventType)
      : _collector(context, componentIndex, eventType),
        _triggers{{Matcher<TEntity>::AllOf({componentIndex}),
                   eventType == EventType::Added ? GroupEvent::Added : GroupEvent::Removed}} {}

  void Activate() override { _collector.Activate(); }
  void Deactivate() override { _collector.Deactivate(); }

  std::string ToString() const {
    return engine::Format(_collector.IsSlim() ? "SlimReactiveSystem({0})" : "ReactiveSystem({0})",
                          engine::TypeName(typeid(*this)));
  }

 protected:
  // Whether a collected entity still is what the system needs: as one of the triggers wants it, and
  // not about to be destroyed. Overrides may ask for more, or for something else.
  virtual bool Filter(TEntity& entity) {
    if constexpr (requires { entity.IsDestroyed(); }) {
      if (entity.IsDestroyed()) return false;
    }
    return std::ranges::any_of(_triggers, [&](const TriggerOnEvent<TEntity>& trigger) {
      return trigger.groupEvent == GroupEvent::AddedOrRemoved ||
             trigger.matcher.Matches(entity) == (trigger.groupEvent == GroupEvent::Added);
    });
  }
  // Changes made here are collected for the next run.
  virtual void Execute(const Entities<TEntity>& entities) = 0;

  void Run() {
    if (_collector.Count() == 0) return;
    std::vector<Entity*>& batch = Renew(_batch);
    batch = _collector.Members();
    _collector.ClearCollectedEntities();
    std::erase_if(batch, [&](Entity* entity) { return !Filter(static_cast<TEntity&>(*entity)); });
    if (!batch.empty()) Execute(Entities<TEntity>(_batch));
  }

 private:
  static std::vector<Collector::GroupTrigger> Groups(
      Context<TEntity>& context, const std::vector<TriggerOnEvent<TEntity>>& triggers) {
    std::vector<Collector::GroupTrigger> groups;
    for (const auto& [matcher, event, alsoLoaded] : triggers) {
      groups.push_back({&context.GetGroup(matcher), event, alsoLoaded});
    }
    return groups;
  }

  Collector _collector;
  std::vector<TriggerOnEvent<TEntity>> _triggers;
  EntityArray _batch;
};

template <class TEntity>
class ReactiveSystem : public ReactiveSystemBase<TEntity>, public IUpdateSystem {
 public:
  using ReactiveSystemBase<TEntity>::ReactiveSystemBase;
  void Update() override { this->Run(); }
};

template <class TEntity>
class LateReactiveSystem : public ReactiveSystemBase<TEntity>, public ILateUpdateSystem {
 public:
  using ReactiveSystemBase<TEntity>::ReactiveSystemBase;
  void LateUpdate() override { this->Run(); }
};

template <class TEntity>
class CleanupReactiveSystem : public ReactiveSystemBase<TEntity>, public ICleanupSystem {
 public:
  using ReactiveSystemBase<TEntity>::ReactiveSystemBase;
  void Cleanup() override { this->Run(); }
};

}  // namespace ecs
