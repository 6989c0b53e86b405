#pragma once

#include "runtime/contexts/game_entity.h"
#include "runtime/core/linkable_view.h"

namespace core {

// Lives as long as its Game entity: whichever goes first takes the other with it.
class EntityView : public TypedLinkableView<ecs::GameEntity> {
 public:
  ecs::GameEntity* Entity() const { return _entity; }

 protected:
  void Subscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override { _entity = &entity; }
  void OnUnsubscribe() override { std::exchange(_entity, nullptr)->IsDestroyed(true); }
  void OnClear() override { engine::Destroy(Owner()); }

 private:
  ecs::GameEntity* _entity = nullptr;
};

}  // namespace core
