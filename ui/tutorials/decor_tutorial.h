/*
 * Declares a tutorial of three stages about one decor slot. OnInitialize finds the slot, and the
 * stages share it through the reference kept here.
 */
#pragma once

#include "runtime/contexts/game_entity.h"
#include "runtime/ecs/entity_ref.h"
#include "ui/tutorials/tutorial.h"

namespace ecs {
class FloatingUiContext;
class GameContext;
}  // namespace ecs

namespace ui {

class DecorUiView;

// Chooses furniture for a place, orders it, and unpacks it when it has come.
class DecorTutorial final : public AStagedTutorial {
 public:
  DecorTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                ecs::GameContext& game, ecs::FloatingUiContext& floatingUi, DecorUiView& decorView)
      : AStagedTutorial(windows, tutorialView),
        _game(game),
        _floatingUi(floatingUi),
        _decorView(decorView) {}

 private:
  void OnInitialize() override;
  std::vector<OnTutorialStageExecute> GetStages() override;
  EExecuteState OpenDecorWindow();
  EExecuteState OrderDecor();
  EExecuteState UnpackDecor();

  // The contexts and the view are borrowed, and have to outlive the tutorial.
  ecs::GameContext& _game;
  ecs::FloatingUiContext& _floatingUi;
  DecorUiView& _decorView;
  // Asked anew in each stage, which has to expect null: the slot may go away in the meantime.
  ecs::EntityRef<ecs::GameEntity> _slot;
};

}  // namespace ui
