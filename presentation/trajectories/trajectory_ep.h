// The arrow on the ground that shows the player his way. One lies in every level.
#pragma once

#include <span>

#include "engine/events.h"
#include "runtime/contexts/trajectory_entity.h"
#include "runtime/core/linkable_view.h"

namespace presentation {

class TrajectoryEp final : public core::TypedLinkableView<ecs::TrajectoryEntity> {
 public:
  engine::Ref<engine::Transform> arrowTransform;
  engine::Ref<engine::SceneObject> arrowGo;
  // How fast it turns into the way.
  float rotationSpeed = 20;
  // Its height in the world.
  float groundDistance = 1;
  // How far before the feet it lies. Behind the player it moves out, until it is so far beside
  // him or has come out above all that he carries.
  float nearest = 0, beside = 0, farthest = 0;
  // A way that is shorter needs no arrow while its goal can be seen.
  float minVisibleDistance = 1;
  engine::TemplateEvent<> onShow, onHide;

 private:
  void Subscribe(ecs::TrajectoryEntity& trajectory, engine::SubscriptionSet& unsubscribe) override;
  void OnPathChanged(ecs::TrajectoryEntity&, const std::shared_ptr<engine::NavMeshPath>& path);
  void PositionArrow(std::span<const engine::Vector3> corners);
  void KeepInSight();
  void Show();
  void Hide();

  bool _isVisible = false;
  bool _isShowed = false;
};

}  // namespace presentation
