#pragma once

#include "presentation/presenters/object_ep.h"
#include "world/blockages/blockage_view.h"
#include "world/camera/camera_action.h"

namespace presentation {

// An obstacle; its pay zone is one of its own presents.
class BlockageEp final : public AObjectEp, public world::IBlockageView {
 public:
  // What the player is shown when it is cleared, if anything.
  core::CpInit<ecs::CameraActionComponent> cameraTarget{*this, false};
  foundation::GlobalId blockageId;
  // Cleared just now, or already before the game started.
  engine::TemplateEvent<> onLocked, onCompleted, onCompletedState;

  foundation::GlobalId BlockageId() const override { return blockageId; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnCompleted(ecs::GameEntity&) { (IsConfigured() ? onCompleted : onCompletedState).Invoke(); }
};

}  // namespace presentation
