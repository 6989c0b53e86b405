// Where the panels of the world stand on the screen, and which of them are seen.
#pragma once

#include <vector>

#include "engine/math.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/ecs/systems.h"

namespace foundation {
class IGameCameraHolder;
}

namespace presentation {

// With this frame's camera, so it runs after that has moved.
class UpdatePositionFloatingUiSystem final : public ecs::ILateUpdateSystem {
 public:
  UpdatePositionFloatingUiSystem(ecs::FloatingUiContext& floatingUi,
                                 foundation::IGameCameraHolder& gameCameraHolder)
      : _group(floatingUi.GetGroup(ecs::FloatingUiMatcher::AllOf(
            ecs::FloatingUiMatcher::Pivot(), ecs::FloatingUiMatcher::Showed()))),
        _gameCameraHolder(gameCameraHolder) {}
  void LateUpdate() override;

 private:
  ecs::Group<ecs::FloatingUiEntity>& _group;
  foundation::IGameCameraHolder& _gameCameraHolder;
};

// Of what the system above has just placed. A panel is moved wholly onto the screen, clear of the
// HUD, and one that takes room also of the player and of others that do. Only who has come to its
// thing needs it at any place; else it goes when it would be moved far, or when it can only be read
// and lies at the HUD, as it would seem to be a part of that.
class DetectVisibleFloatingUiSystem final : public ecs::ILateUpdateSystem {
 public:
  DetectVisibleFloatingUiSystem(ecs::FloatingUiContext& floatingUi, ecs::GameContext& game,
                                ecs::MarkerContext& markers,
                                foundation::IGameCameraHolder& gameCameraHolder)
      : _group(floatingUi.GetGroup(ecs::FloatingUiMatcher::Showed())),
        _prices(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::CurrencyDropActive(),
                                                      ecs::GameMatcher::InTriggerInteract()))),
        _pins(markers.GetGroup(ecs::MarkerMatcher::AllOf(ecs::MarkerMatcher::Visible(),
                                                         ecs::MarkerMatcher::View(),
                                                         ecs::MarkerMatcher::TargetTransform()))),
        _game(game),
        _gameCameraHolder(gameCameraHolder) {}
  void LateUpdate() override;

 private:
  void Place(ecs::FloatingUiEntity& entity, bool isPlayerThere);
  bool IsAnotherNearer(const ecs::FloatingUiEntity& panel) const;
  bool IsPriceNearer(const ecs::FloatingUiEntity& panel) const;
  engine::Rect FindFree(const ecs::FloatingUiEntity& panel, const engine::Rect& wanted,
                        const engine::Rect& screen);

  ecs::Group<ecs::FloatingUiEntity>& _group;
  ecs::Group<ecs::GameEntity>& _prices;  // that somebody stands at
  ecs::Group<ecs::MarkerEntity>& _pins;
  ecs::GameContext& _game;
  foundation::IGameCameraHolder& _gameCameraHolder;
  std::vector<engine::Rect> _taken;
};

}  // namespace presentation
