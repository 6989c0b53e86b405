/*
 * Runs the two level-up popups, which share their choice of reward through RewardChoice. When a
 * popup is shown, its controller reads the level that was passed, lists what it unlocks and calls
 * Offer with its reward. A tap on the background takes that reward at once, while the other button
 * asks for an advertisement and hands over the larger amount half a second after it is earned.
 * Either way the amount returns to the controller through the Take callback, which pays it and
 * closes the window.
 */
#include "ui/levels/level_up_popups.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/game_settings_base.h"
#include "config/locations_base.h"
#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "engine/timers.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "foundation/rect_transforms.h"
#include "media/audio/audio_names.h"
#include "presentation/effects/ui_service.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"
#include "world/location/location_service.h"
#include "world/player/level_rewards.h"

namespace ui {

using config::CurrencyAmount;
using services::AdPlaces;

void FeatureCollection::Add(const std::string& icon, const std::string& caption) {
  FeatureItemView& item = Create();
  item.icon->Sprite(config::IconAssets::Get(icon));
  item.label->Text(caption);
}

// Meant to run once, before the first Offer: it sets the view, and a further call would subscribe
// the buttons again.
void RewardChoice::Initialize(ALevelUpView& view, std::string_view adPlace, Take take) {
  _view = view;
  _adPlace = adPlace;
  _take = std::move(take);
  AddAudioEvents(view);
  (void)view.backgroundBtn->OnClick().Subscribe([this] { TakePlain(); });
  (void)view.getDoubleRewardBtn->OnClick().Subscribe([this] { WatchForMore(); });
}

void RewardChoice::Offer(int32_t level, const CurrencyAmount& reward) {
  // Stored first, because Bonus() below computes from it.
  _reward = reward;
  _view->levelText->Text(engine::ToText(level));
  _view->priceUiView->Set(reward);
  _view->moneyBonusText->Text("+" + foundation::ToFormatNumber(Bonus().value));
  // The previous choice switched the group off, so each offer has to switch it on again.
  _view->rootCanvasGroup->Interactable(true);
}

// Stands in place of the plain reward and isn't added to it: a reward of 100 with a multiplier of
// 3 gives 300, not 400. The caption and the payment both use it, so they agree.
CurrencyAmount RewardChoice::Bonus() const {
  return _reward * _settings.Common().DistrictRewardBonusMul;
}

void RewardChoice::TakePlain() {
  // Switched off before the reward is handed over, so that a second tap can't take it again.
  _view->rootCanvasGroup->Interactable(false);
  _take(engine::RectOf(*_view->priceUiView->priceAmountTxt), _reward);
}

void RewardChoice::WatchForMore() {
  _view->rootCanvasGroup->Interactable(false);
  // The game may be gone when the advertisement ends.
  const auto onRewarded = [this, view = _view] {
    // The captured copy is checked and not _view, because reading _view would already touch this
    // object, which may be gone too.
    if (!view) return;
    engine::RectTransform& button = engine::RectOf(*_view->getDoubleRewardBtn);
    _uiService.PlayMoneyFx(foundation::GetRectCenterPosition(button));
    // The delay leaves time for the money effect to be seen before the amount is taken. The timer
    // is held in _waiting, with this object.
    _waiting.Add(engine::After(0.5f, [this, &button] { _take(button, Bonus()); }));
  };
  _adsService.ShowRewarded(_adPlace, onRewarded, [view = _view] {
    if (view) view->rootCanvasGroup->Interactable(true);
  });
}

void PlayerLevelUpController::Initialize() {
  _choice.Initialize(View(), AdPlaces::PLAYER_LEVEL_UP_REW,
                     [this](engine::RectTransform& from, const CurrencyAmount& amount) {
                       GiveRewardAndLevelUp(from, amount);
                     });
}

void PlayerLevelUpController::OnShow() {
  // With 3 as the rewarded level, row 3 gives the reward and the blueprints, while the popup shows
  // 4 as the new level.
  const int32_t level = world::GetRewardedLevel(*_game.PlayerEntity());
  const config::PlayerLevelVo& passed = _playerLevelBase.Get(level);
  View().featureCollection->Clear();
  for (const foundation::GlobalId id : passed.blueprintRewardID) {
    // An id without a blueprint is passed over, and the rest are still listed.
    const config::BlueprintVo* blueprint = _blueprintBase.TryGet(id);
    if (blueprint) View().featureCollection->Add(blueprint->icon, blueprint->name);
  }
  _choice.Offer(level + 1, passed.reward);
  PlaySfx(media::AudioNames::PLAYER_LEVEL_UP);
}

void PlayerLevelUpController::GiveRewardAndLevelUp(engine::RectTransform& from,
                                                   const CurrencyAmount& amount) {
  ecs::GameEntity& player = *_game.PlayerEntity();
  // A copy on purpose: the amount chosen replaces the reward here, and the shared table must keep
  // its own.
  config::PlayerLevelVo passed = _playerLevelBase.Get(world::GetRewardedLevel(player));
  passed.reward = amount;
  world::TakeLevelReward(player, passed, _currencyService, _blueprints, from);
  _windows.Close<PlayerLevelUpWindow>();
  _adsService.ShowInterstitial(AdPlaces::UI_CLOSE_INTER);
}

void DistrictLevelUpController::Initialize() {
  _choice.Initialize(View(), AdPlaces::DISTRICT_LEVEL_REW,
                     [this](engine::RectTransform& from, const CurrencyAmount& amount) {
                       GiveRewardAndLevelUp(from, amount);
                     });
}

void DistrictLevelUpController::OpenWindow(std::function<void()> onComplete) {
  // Replaces a callback that is still waiting; an empty one is allowed.
  _onComplete = std::move(onComplete);
  _windows.Open<DistrictLevelUpWindow>();
}

void DistrictLevelUpController::OnShow() {
  const int32_t level = _locationService.CurrentLevel();
  // Levels count from 1 and the list from 0, so level 1 reads element 0. The level must lie
  // between 1 and the size of the list.
  const config::LocationsLevelVo& passed =
      _locationService.GetCurrentSettings().levels[static_cast<size_t>(level) - 1];
  View().featureCollection->Clear();
  for (const config::LocationFeatureUnlockedVo& feature : passed.unlockedFeatures) {
    View().featureCollection->Add(feature.icon, feature.caption);
  }
  _choice.Offer(level + 1, passed.moneyAmount);
}

void DistrictLevelUpController::GiveRewardAndLevelUp(engine::RectTransform& from,
                                                     const CurrencyAmount& amount) {
  _currencyService.PlayerAdd(amount, economy::ECurrencySource::LevelUpReward, from);
  // The level rises before the callback runs, so whoever waits for it finds the new one.
  _locationService.Current()->ReplaceLocationLevel(_locationService.CurrentLevel() + 1);
  _windows.Close<DistrictLevelUpWindow>();
  // Taken out of the member before the call, so it runs once, and a callback that opens the window
  // again can store a new one without losing it.
  if (const auto onComplete = std::exchange(_onComplete, nullptr)) onComplete();
}

BOUND_AS(PlayerLevelUpController)
BOUND_AS(PlayerLevelUpWindow)
BOUND_VIEW(PlayerLevelUpView)
BOUND_AS(DistrictLevelUpController)
BOUND_AS(DistrictLevelUpWindow)
BOUND_VIEW(DistrictLevelUpView)

}  // namespace ui
