/*
 * Checks the fuel gauge of the weapon panel. The fixture describes one weapon with two levels, of
 * which only the first uses planks, and gives the controller a view made of bare images and
 * labels. The test fills the player's purse, chooses a level through SetArgs and reads the texts,
 * the bar and the visibility of the gauge.
 */
#include "config/weapon_loot_base.h"
#include "config/weapons_base.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "runtime/di/container_builder.h"
#include "tests/economy/economy_fixture.h"
#include "tests/ui/fakes.h"
#include "ui/weapons/weapon_panel_window.h"

namespace ui {
namespace {

using config::CurrencyAmount;

struct WeaponPanelTest : economy::EconomyTest {
  static constexpr foundation::GlobalId Drill = 201;

  WeaponPanelTest() {
    AddPlayer();
    config::WeaponLevelVo byHand, hungry;
    hungry.consumedCurrency = {Planks, 1};
    config::WeaponLevelsVo levels;
    // Level numbers start at 1, so index 0, which uses planks, is level 1 and index 1, which uses
    // nothing, is level 2.
    levels.array = {hungry, byHand};
    weaponsBase.Data.weaponById.Add(Drill, levels);
    // The view names the weapon, so SetArgs has to bring only the level.
    view.weaponId = Drill;
    for (auto* image : {&view.iconWeaponImg, &view.iconFuelImg, &view.progressBarFill}) {
      *image = engine::NewElement("Image").AddComponent<engine::Image>();
    }
    for (auto* label : {&view.captionLevelTxt, &view.captionFuelTxt}) {
      *label = engine::NewElement("Label").AddComponent<engine::Label>();
    }
    view.fuelGo = engine::NewElement("Fuel");
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    container = builder.Build();
    container->Inject(controller);
  }
  // Text and bar in one string, so that a check catches the two disagreeing.
  std::string Fuel() const {
    return engine::Format("{0} {1}", view.captionFuelTxt->Text(),
                          view.progressBarFill->FillAmount());
  }

  config::WeaponsBase weaponsBase{appConfig};
  config::WeaponLootBase weaponLootBase{appConfig};
  FakeWindows windows;
  WeaponPanelUiView& view = engine::NewElement("Panel").AddComponent<WeaponPanelUiView>();
  WeaponPanelUiController controller{windows, weaponsBase, weaponLootBase, currencyService, game};
  std::shared_ptr<di::Container> container;
};

TEST_F(WeaponPanelTest, TheGaugeShowsWhatThisLevelUsesAndNoMoreThanItsFull) {
  // More than the gauge holds: of the 200 planks it shows 150, and the bar stops at 1.
  currencyService.PlayerAdd(CurrencyAmount{Planks, 200});
  controller.SetArgs({1});
  EXPECT_EQ(view.captionLevelTxt->Text(), "LVL 1");
  EXPECT_EQ(Fuel(), "150 1");
  EXPECT_TRUE(view.fuelGo->ActiveSelf());
  // A level that uses nothing hides the gauge, even with planks in the purse.
  controller.SetArgs({2});
  EXPECT_FALSE(view.fuelGo->ActiveSelf());
}

}  // namespace
}  // namespace ui
