/*
 * Lays an arrow along the first leg of the player's path and shows it when he needs it. Each
 * report of the path decides anew between placing and hiding, using the flag that the Visible
 * subscriptions keep. Placing sets the position, then the rotation, and then moves the arrow to
 * where the camera sees it.
 */
#include "presentation/trajectories/trajectory_ep.h"

#include "engine/camera.h"
#include "engine/time.h"
#include "foundation/nav_mesh_utility.h"

namespace presentation {

using engine::Vector3;

void TrajectoryEp::Subscribe(ecs::TrajectoryEntity& trajectory,
                             engine::SubscriptionSet& unsubscribe) {
  using ecs::TrajectoryEntity;
  // Starts from the object's real state, so an arrow that is active already raises no onShow.
  _isShowed = arrowGo->ActiveSelf();
  unsubscribe.Add(
      trajectory.SubscribeNavMeshPath(engine::Bind<&TrajectoryEp::OnPathChanged>(this), true));
  unsubscribe.Add(
      trajectory.SubscribeVisible([this](TrajectoryEntity&) { _isVisible = true; }, true));
  unsubscribe.Add(
      trajectory.SubscribeVisibleRemoved([this](TrajectoryEntity&) { _isVisible = false; }, true));
}

void TrajectoryEp::OnPathChanged(ecs::TrajectoryEntity&,
                                 const std::shared_ptr<engine::NavMeshPath>& path) {
  constexpr int MaxCorners = 32;
  const std::span<const Vector3> corners = foundation::GetCornersNonAlloc(*path, MaxCorners);
  // Someone who sees his goal needs help only around corners.
  const bool isNeeded =
      _isVisible || (corners.size() > 2 && foundation::CalculatePathSqrMagnitude(corners) >=
                                               minVisibleDistance * minVisibleDistance);
  // A direction takes two corners. A cleared path has none and hides the arrow whatever the flag
  // says.
  if (corners.size() >= 2 && isNeeded) {
    PositionArrow(corners);
  } else {
    Hide();
  }
}

void TrajectoryEp::PositionArrow(std::span<const Vector3> corners) {
  // On floors too.
  const float height = corners[0].y + groundDistance;
  // Both ends get the same height, which keeps the arrow level on slopes and stairs.
  const Vector3 from{corners[0].x, height, corners[0].z};
  const Vector3 to{corners[1].x, height, corners[1].z};
  Show();
  Transform().Position(from);
  const engine::Quaternion desired = engine::Quaternion::LookRotation((to - from).Normalized());
  arrowTransform->Rotation(
      Blend(arrowTransform->Rotation(), desired, engine::Time::Delta() * rotationSpeed));
  // Comes last, since it reads the position and the turned Forward set above.
  KeepInSight();
}

void TrajectoryEp::KeepInSight() {
  const engine::Camera* camera = engine::Camera::Main();
  if (!camera) return;
  const engine::Transform& eye = camera->Transform();
  const Vector3 way = arrowTransform->Forward();
  float distance = nearest;
  if (Dot(way, eye.Forward()) > 0) {
    // The smaller the sideways part, the farther out the arrow must go to be beside him. With
    // beside 1 and a part of 0.5 it is 2, before the clamp. The floor of 0.01 prevents a division
    // by zero, and the clamp needs nearest to be no more than farthest.
    const float aside = std::max(std::abs(Dot(way, eye.Right())), 0.01f);
    distance = std::clamp(beside / aside, nearest, farthest);
  }
  // Out there a floor or a crate may lie on the ground. Nearer to the eye it is seen at the same
  // place, but over them.
  const Vector3 ground = Transform().Position() + way * distance;
  // At distance nearest the last argument is 0 and the arrow stays on the ground. With distance 4
  // and nearest 1 it comes 3 units towards the eye.
  arrowGo->Transform().Position(MoveTowards(ground, eye.Position(), distance - nearest));
}

void TrajectoryEp::Show() {
  if (std::exchange(_isShowed, true)) return;
  arrowGo->SetActive(true);
  onShow.Invoke();
}

void TrajectoryEp::Hide() {
  // Unlike Show this doesn't touch the object's active state; it just raises the event, once per
  // showing.
  if (std::exchange(_isShowed, false)) onHide.Invoke();
}

}  // namespace presentation
