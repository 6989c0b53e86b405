/*
 * Declares a tutorial of two stages, made of what GetStages returns. OnInitialize has to succeed
 * before they run, as it stores the station and the recipe that they look for.
 */
#pragma once

#include "foundation/global_id.h"
#include "runtime/core/uid.h"
#include "ui/tutorials/tutorial.h"

namespace config {
class IStationsBase;
}
namespace ecs {
class CraftContext;
class FloatingUiContext;
class GameContext;
}  // namespace ecs

namespace ui {

class CraftUiView;

// Orders at the work bench, and takes what was ordered.
class CraftTutorial final : public AStagedTutorial {
 public:
  CraftTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                const config::IStationsBase& stationsBase, CraftUiView& craftView,
                ecs::CraftContext& crafts, ecs::FloatingUiContext& floatingUi,
                ecs::GameContext& game)
      : AStagedTutorial(windows, tutorialView),
        _stationsBase(stationsBase),
        _craftView(craftView),
        _crafts(crafts),
        _floatingUi(floatingUi),
        _game(game) {}

 private:
  void OnInitialize() override;
  // The stages capture this, so they must not outlive the tutorial.
  std::vector<OnTutorialStageExecute> GetStages() override;
  EExecuteState OpenCraftWindow();
  EExecuteState ClickClaim();

  // These references are borrowed, and have to live as long as the tutorial.
  const config::IStationsBase& _stationsBase;
  CraftUiView& _craftView;
  ecs::CraftContext& _crafts;
  ecs::FloatingUiContext& _floatingUi;
  ecs::GameContext& _game;
  foundation::GlobalId _craftId;
  // An id and not a pointer: it is all that is needed to find the panel by its owner.
  core::Uid _stationUid;
};

}  // namespace ui
