// Markers get their views, follow their targets, and go with their owners.
#pragma once

#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/ecs/reactive_system.h"

namespace ecs {
class MissionContext;
}

namespace foundation {
class IGameCameraHolder;
}

namespace presentation {

class IMarkerService;
class MarkerItemUiView;
class MarkerUiController;

class CreateMarkerSystem final : public ecs::ReactiveSystem<ecs::MarkerEntity> {
 public:
  CreateMarkerSystem(ecs::MarkerContext& markers, MarkerUiController& controller)
      : ReactiveSystem(markers, {ecs::MarkerMatcher::Type().Added()}), _controller(controller) {}

 private:
  void Execute(const ecs::Entities<ecs::MarkerEntity>& markers) override;

  MarkerUiController& _controller;
};

// A marker of nobody lives as long as it is pinged.
class PingRemovedMarkerSystem final : public ecs::ReactiveSystem<ecs::MarkerEntity> {
 public:
  explicit PingRemovedMarkerSystem(ecs::MarkerContext& markers)
      : ReactiveSystem(markers, {ecs::MarkerMatcher::Ping().Removed()}) {}

 private:
  void Execute(const ecs::Entities<ecs::MarkerEntity>& markers) override;
};

class DestroyMissionMarkerSystem final : public ecs::IInitializeSystem,
                                         public ecs::ITearDownSystem {
 public:
  DestroyMissionMarkerSystem(ecs::MissionContext& missions, ecs::MarkerContext& markers)
      : _missions(missions), _markers(markers) {}
  void Initialize() override;
  void TearDown() override;

 private:
  void OnBeforeMissionDestroyed(ecs::ContextBase& context, ecs::Entity& mission);

  ecs::MissionContext& _missions;
  ecs::MarkerContext& _markers;
};

// With this frame's camera, so it runs after that has moved. What a wall hides from the player is
// not on the screen for him, unless it is pinged. Who stands at the target sees its panel instead.
class MarkerPositionSystem final : public ecs::ILateUpdateSystem {
 public:
  MarkerPositionSystem(ecs::GameContext& game, ecs::MarkerContext& markers,
                       ecs::FloatingUiContext& floatingUi, IMarkerService& service,
                       foundation::IGameCameraHolder& camera)
      : _game(game),
        _group(markers.GetGroup(ecs::MarkerMatcher::AllOf(ecs::MarkerMatcher::Visible(),
                                                          ecs::MarkerMatcher::TargetTransform())
                                    .NoneOf(ecs::MarkerMatcher::Destroyed()))),
        _panels(floatingUi.GetGroup(ecs::FloatingUiMatcher::AllOf(
            ecs::FloatingUiMatcher::Showed(), ecs::FloatingUiMatcher::Visible()))),
        _service(service),
        _camera(camera) {}
  void LateUpdate() override;

 private:
  void KeepClear(MarkerItemUiView& item, const engine::Transform& target,
                 engine::Vector2 place) const;

  ecs::GameContext& _game;
  ecs::Group<ecs::MarkerEntity>& _group;
  ecs::Group<ecs::FloatingUiEntity>& _panels;
  IMarkerService& _service;
  foundation::IGameCameraHolder& _camera;
};

}  // namespace presentation
