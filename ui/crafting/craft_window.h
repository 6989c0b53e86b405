// Where goods are ordered at the work bench, and taken when they are done.
#pragma once

#include "ui/crafting/craft_views.h"
#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace config {
class ICraftBase;
struct CraftVo;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class CraftContext;
class GameContext;
class MissionContext;
}  // namespace ecs
namespace services {
class IAdsService;
}

namespace ui {

class IGameWindowController;

class CraftUiViewController final : public UiController<CraftUiView>, public di::IInitializable {
 public:
  CraftUiViewController(ecs::CraftContext& crafts, ecs::GameContext& game,
                        ecs::MissionContext& missions, const config::ICraftBase& craftBase,
                        economy::ICurrencyService& currencyService, IGameWindowController& windows,
                        services::IAdsService& adsService)
      : _crafts(crafts),
        _game(game),
        _missions(missions),
        _craftBase(craftBase),
        _currencyService(currencyService),
        _windows(windows),
        _adsService(adsService) {}

  void Initialize() override;
  void CloseWindow();

 protected:
  void OnShow() override;
  void OnHide() override { _playerGoods.Clear(); }

 private:
  void CreateCraftsItems();
  void UpdateItems();
  void UpdateItemState(CraftItemView& item);
  // What is ordered or taken changes what else can be paid.
  void UpdateAvailability();
  void UpdateAvailability(CraftItemView& item);
  bool IsAvailable(const config::CraftVo& recipe) const;
  // To pay for what the mission is about.
  bool IsMissing(const config::CurrencyAmount& product) const;

  void OnCraftClick(CraftItemView& item);
  void OnClaimClick(CraftItemView& item);

  ecs::CraftContext& _crafts;
  ecs::GameContext& _game;
  ecs::MissionContext& _missions;
  const config::ICraftBase& _craftBase;
  economy::ICurrencyService& _currencyService;
  IGameWindowController& _windows;
  services::IAdsService& _adsService;
  engine::SubscriptionSet _playerGoods;  // while the window is open
};

class CraftWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "Craft"; }

 protected:
  void AddControllers() override { AddController<CraftUiViewController>(); }
};

}  // namespace ui
