// Where on the screen a marker belongs.
#pragma once

#include <vector>

#include "engine/math.h"
#include "engine/ref.h"

namespace ecs {
class FloatingUiContext;
class FloatingUiEntity;
class GameContext;
template <class TEntity>
class Group;
}  // namespace ecs
namespace foundation {
class IGameCameraHolder;
}

namespace presentation {

class MarkerUiView;

struct ScreenPositionResult {
  engine::Vector2 Position;
  engine::Quaternion Rotation;
  bool IsOnScreen = true;
};

class IMarkerService {
 public:
  virtual ~IMarkerService() = default;
  // What lies outside the markers' area is shown at its border, in pixels like the rest.
  virtual ScreenPositionResult CalculateScreenPosition(engine::Vector3 worldPosition) const = 0;
  // The same for the ellipse within that area; nothing is turned.
  virtual ScreenPositionResult GetMarkerScreenPositionClampByEllipse(
      engine::Vector3 worldPosition) const = 0;
  // In the area's own units, however far outside. All that is well ahead counts as on the screen.
  virtual ScreenPositionResult GetMarkerScreenPositionWithoutClamp(
      engine::Vector3 worldPosition) const = 0;
  // Whether these pixels lie in the ellipse.
  virtual bool MarkerInFocus(engine::Vector3 markerPosition) const = 0;
};

class MarkerService final : public IMarkerService {
 public:
  MarkerService(foundation::IGameCameraHolder& gameCameraHolder, MarkerUiView& view,
                ecs::GameContext& game, ecs::FloatingUiContext& floatingUi);

  ScreenPositionResult CalculateScreenPosition(engine::Vector3 worldPosition) const override;
  ScreenPositionResult GetMarkerScreenPositionClampByEllipse(
      engine::Vector3 worldPosition) const override;
  ScreenPositionResult GetMarkerScreenPositionWithoutClamp(
      engine::Vector3 worldPosition) const override;
  bool MarkerInFocus(engine::Vector3 markerPosition) const override;

 private:
  foundation::IGameCameraHolder& _gameCameraHolder;
  engine::Ref<MarkerUiView> _view;
  ecs::GameContext& _game;
  ecs::Group<ecs::FloatingUiEntity>& _panels;
  mutable std::vector<engine::Rect> _taken;  // kept for its memory
};

}  // namespace presentation
