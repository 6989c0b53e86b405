// Where the player chooses furniture for a slot: it stands there already while he looks at it.
#pragma once

#include "foundation/global_id.h"
#include "ui/game/game_window.h"

namespace ui {

class DecorUiController;

struct DecorWindowContext {
  foundation::GlobalId DecorSlotId;
};

class DecorWindow final : public AGameWindow, public IOpenContext<DecorWindowContext> {
 public:
  std::string Name() const override { return "Decor"; }
  void Open(const DecorWindowContext& context) override;

 protected:
  void AddControllers() override;

 private:
  DecorUiController* _decorUiController = nullptr;
};

}  // namespace ui
