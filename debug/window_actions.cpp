// Windows that open without anybody standing at the right place.
#include "debug/action_handler.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "ui/crafting/craft_window.h"
#include "ui/decor/decor_window.h"
#include "ui/game/game_window_controller.h"

namespace debug {

// Passes no context to the window, so it needs nothing but the controller.
class ShowCraftWindow final : public ADebugActionHandler {
 public:
  explicit ShowCraftWindow(ui::IGameWindowController& windows) : _windows(windows) {}
  EActionGroup Group() const override { return EActionGroup::Craft; }

 protected:
  std::string GetName() const override { return "Show CraftWindow"; }
  void Handle() override { _windows.Open<ui::CraftWindow>(); }

 private:
  ui::IGameWindowController& _windows;
};

// Needs the game as well, since it has to pick a slot for the window itself.
class ShowDecorActionHandler final : public ADebugActionHandler {
 public:
  ShowDecorActionHandler(ecs::GameContext& game, ui::IGameWindowController& windows)
      : _game(game), _windows(windows) {}
  EActionGroup Group() const override { return EActionGroup::Decor; }

 protected:
  std::string GetName() const override { return "Show DecorWindow"; }
  // The window needs a place for the furniture: the first that is still free.
  void Handle() override {
    // When no slot is free the loop runs out and no window opens.
    for (const ecs::GameEntity& slot :
         _game.GetGroup(ecs::GameMatcher::DecorSlotPresent()).GetEntities()) {
      // Either mark rules a slot out: one that has a blueprint is taken even while it isn't
      // complete.
      if (slot.IsComplete() || slot.HasBlueprintId()) continue;
      // Returning here opens one window at most: with the first slot taken and two more free, the
      // second is used and the third isn't looked at.
      return _windows.Open<ui::DecorWindow>(ui::DecorWindowContext{slot.PrimaryGlobalId()->Value});
    }
  }

 private:
  ecs::GameContext& _game;
  ui::IGameWindowController& _windows;
};

BOUND_AS(ShowCraftWindow, IActionHandler)
BOUND_AS(ShowDecorActionHandler, IActionHandler)

}  // namespace debug
