// What a new level of the player or a district brings, and more of it for whoever watches an
// advertisement. Nobody opens these yet: players get what their levels bring without being asked,
// and districts don't rise.
#pragma once

#include "config/currency_amount.h"
#include "engine/events.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/ui_controller.h"
#include "ui/framework/view_collections.h"
#include "ui/game/game_window.h"

namespace config {
class IBlueprintBase;
class IGameSettingsBase;
class IPlayerLevelBase;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BlueprintContext;
class GameContext;
}  // namespace ecs
namespace engine {
class Button;
class CanvasGroup;
class Image;
class Label;
class RectTransform;
}  // namespace engine
namespace presentation {
class IUiService;
}
namespace services {
class IAdsService;
}
namespace world {
class ILocationService;
}

namespace ui {

class IGameWindowController;
class PriceUiView;

// One line in the list of things that a level unlocks.
class FeatureItemView final : public UiView {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> label;
};

class FeatureCollection final : public UiListCollection<FeatureItemView> {
 public:
  // Takes the name of an icon, which is looked up among the icon assets, and a caption that is
  // shown as given.
  void Add(const std::string& icon, const std::string& caption);
};

// What both popups have in common. RewardChoice knows only this type, which is why one class can
// serve the two of them.
class ALevelUpView : public AnimatedUiView {
 public:
  // Switches all the buttons below it on and off together, which keeps a choice from being made
  // twice.
  engine::Ref<engine::CanvasGroup> rootCanvasGroup;
  // The background takes the plain reward, so tapping beside the other button is a choice too and
  // not merely a way to close.
  engine::Ref<engine::Button> backgroundBtn, getDoubleRewardBtn;
  // levelText shows the level being reached, and moneyBonusText the whole larger amount with a
  // plus sign.
  engine::Ref<engine::Label> levelText, moneyBonusText;
  // Shows the plain reward; its amount label is also the place from which that reward is taken.
  engine::Ref<PriceUiView> priceUiView;
  engine::Ref<FeatureCollection> featureCollection;
};

// The choice between the plain reward and the larger one. It is made once each time.
class RewardChoice {
 public:
  using Take = std::function<void(engine::RectTransform& from, const config::CurrencyAmount&)>;

  RewardChoice(services::IAdsService& adsService, const config::IGameSettingsBase& settings,
               presentation::IUiService& uiService)
      : _adsService(adsService), _settings(settings), _uiService(uiService) {}

  // Has to come before Offer. The text of adPlace isn't copied, so it must outlive this object;
  // both controllers pass constants.
  void Initialize(ALevelUpView& view, std::string_view adPlace, Take take);
  // Call it each time the popup is shown: it sets the reward to choose from and makes the buttons
  // work again.
  void Offer(int32_t level, const config::CurrencyAmount& reward);

 private:
  void TakePlain();
  // Pays nothing by itself; the amount is handed over only after the advertisement reports its
  // reward.
  void WatchForMore();
  // Computed from the reward last offered, so it means nothing before the first Offer.
  config::CurrencyAmount Bonus() const;

  services::IAdsService& _adsService;
  const config::IGameSettingsBase& _settings;
  presentation::IUiService& _uiService;
  engine::Ref<ALevelUpView> _view;
  std::string_view _adPlace;
  // Called with the place where the amount starts from and the amount chosen. Paying and closing
  // are left to it.
  Take _take;
  config::CurrencyAmount _reward;
  // Holds the delayed payment between the end of the advertisement and the call of _take.
  engine::SubscriptionSet _waiting;
};

// Adds nothing, but gives this popup a view type of its own, by which its controller and its
// binding tell it from the district's.
class PlayerLevelUpView final : public ALevelUpView {};

// Pays for the player's level. It reads the rewarded level from the player entity both when shown
// and when paying, and keeps no copy of it.
class PlayerLevelUpController final : public UiController<PlayerLevelUpView>,
                                      public di::IInitializable {
 public:
  PlayerLevelUpController(IGameWindowController& windows, services::IAdsService& adsService,
                          const config::IGameSettingsBase& settings,
                          economy::ICurrencyService& currencyService, ecs::GameContext& game,
                          ecs::BlueprintContext& blueprints, presentation::IUiService& uiService,
                          const config::IPlayerLevelBase& playerLevelBase,
                          const config::IBlueprintBase& blueprintBase)
      : _windows(windows),
        _adsService(adsService),
        _currencyService(currencyService),
        _game(game),
        _blueprints(blueprints),
        _playerLevelBase(playerLevelBase),
        _blueprintBase(blueprintBase),
        _choice(adsService, settings, uiService) {}

  void Initialize() override;

 protected:
  void OnShow() override;

 private:
  // Reads the row of the rewarded level again, puts the chosen amount in it, hands it over and
  // closes the window, then asks for an interstitial.
  void GiveRewardAndLevelUp(engine::RectTransform& from, const config::CurrencyAmount& amount);

  IGameWindowController& _windows;
  services::IAdsService& _adsService;
  economy::ICurrencyService& _currencyService;
  ecs::GameContext& _game;
  ecs::BlueprintContext& _blueprints;
  const config::IPlayerLevelBase& _playerLevelBase;
  const config::IBlueprintBase& _blueprintBase;
  // Gets the services straight from the constructor's arguments, so it doesn't depend on the order
  // of the other members.
  RewardChoice _choice;
};

class PlayerLevelUpWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "PlayerLevelUp"; }

 protected:
  void AddControllers() override { AddController<PlayerLevelUpController>(); }
};

class DistrictLevelUpView final : public ALevelUpView {};

// Pays for the current location's level and raises it by one. Unlike the player's popup it tells
// its opener when it is done, and it asks for no interstitial afterwards.
class DistrictLevelUpController final : public UiController<DistrictLevelUpView>,
                                        public di::IInitializable {
 public:
  DistrictLevelUpController(IGameWindowController& windows,
                            world::ILocationService& locationService,
                            services::IAdsService& adsService,
                            const config::IGameSettingsBase& settings,
                            economy::ICurrencyService& currencyService,
                            presentation::IUiService& uiService)
      : _windows(windows),
        _locationService(locationService),
        _currencyService(currencyService),
        _choice(adsService, settings, uiService) {}

  void Initialize() override;
  // The way to open this popup when something must follow it: onComplete runs after the reward is
  // paid, the level raised and the window closed.
  void OpenWindow(std::function<void()> onComplete);

 protected:
  void OnShow() override;

 private:
  // Reads the current level afresh, so with 2 at that moment the location goes to 3.
  void GiveRewardAndLevelUp(engine::RectTransform& from, const config::CurrencyAmount& amount);

  IGameWindowController& _windows;
  world::ILocationService& _locationService;
  economy::ICurrencyService& _currencyService;
  RewardChoice _choice;
  // Empty when nobody waits, and emptied again as soon as a reward has been taken.
  std::function<void()> _onComplete;
};

// Holds just the one controller. Opening it directly, without OpenWindow, works too but leaves
// _onComplete as it was.
class DistrictLevelUpWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "DistrictLevelUp"; }

 protected:
  void AddControllers() override { AddController<DistrictLevelUpController>(); }
};

}  // namespace ui
