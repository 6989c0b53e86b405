// Choosing furniture: what the player can't have isn't sold, and nobody pays twice.
#include "content/decor/decor.h"

#include "config/blueprint_base.h"
#include "config/camera_prefabs_base.h"
#include "config/decor_slot_base.h"
#include "config/player_level_base.h"
#include "content/ui/ui_templates.h"
#include "economy/blueprints.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "presentation/decor/decor_panels.h"
#include "presentation/decor/decor_slot_ep.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/floating_ui_systems.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"
#include "services/ads_service.h"
#include "tests/economy/economy_fixture.h"
#include "ui/decor/decor_ui_controller.h"
#include "ui/decor/decor_window.h"
#include "ui/game/game_window_controller.h"
#include "world/camera/camera_service.h"

namespace content {
namespace {

using ecs::GameEntity;
using foundation::GlobalId;

constexpr GlobalId Xp = 5, Porch = 20, Chair = 30, Throne = 31;

// Blueprints held in memory and filled by the fixture. The order of ids is the order of items in
// the window: Chair comes first, Throne second. Any type but "Chair" gets an empty span.
struct Chairs : config::IBlueprintBase {
  const config::BlueprintVo* TryGet(GlobalId id) const override { return dict.Find(id); }
  const foundation::SerializedMap<GlobalId, config::BlueprintVo>& Blueprints() const override {
    return dict;
  }
  std::span<const GlobalId> GetByBlueprintType(std::string_view type) const override {
    return type == "Chair" ? std::span<const GlobalId>(ids) : std::span<const GlobalId>();
  }
  foundation::SerializedMap<GlobalId, config::BlueprintVo> dict;
  std::vector<GlobalId> ids{Chair, Throne};
};

// Stands in for the controller of all windows and knows only the decor window; requests for others
// are ignored. The context arrives untyped and is cast unchecked, so whoever opens the decor
// window must pass a DecorWindowContext.
struct Windows : ui::IGameWindowController {
  const std::vector<ui::AGameWindow*>& OpenedWindows() const override { return none; }
  void Reset() override {}
  void OpenWindow(const WindowType& type, const void* context) override {
    if (type.key != di::KeyOf<ui::DecorWindow>()) return;
    // The slot is set before showing, because what the window offers depends on it.
    decor->SetDecorSlot(static_cast<const ui::DecorWindowContext*>(context)->DecorSlotId);
    decor->Show();
  }
  void CloseWindow(di::TypeKey type) override {
    if (type == di::KeyOf<ui::DecorWindow>()) decor->Hide();
  }
  std::vector<ui::AGameWindow*> none;
  // Null until the fixture has built the container, which itself needs this object first. No decor
  // window may be opened or closed before that.
  ui::DecorUiController* decor = nullptr;
};

// Keeps the last focus operation, so that a test can see whether the window let go of the camera.
struct Cameras : world::ICameraService {
  const config::CameraSettingsVo& Settings() const override { return settings; }
  void ResetPlayerCamera() override {}
  void SetPlayerCamera(std::string_view) override {}
  std::shared_ptr<world::CameraOperation> CreatePreview(const engine::Ref<engine::Transform>&,
                                                        float, std::string_view) override {
    return nullptr;
  }
  std::shared_ptr<world::CameraOperation> CreateFocusOn(const engine::Ref<engine::Transform>&,
                                                        std::string_view) override {
    return look = std::make_shared<world::CameraOperation>();
  }
  config::CameraSettingsVo settings;
  std::shared_ptr<world::CameraOperation> look;
};

// Only counts. None of the callbacks is run, so whatever waits for the end of an ad doesn't happen
// here.
struct Ads : services::IAdsService {
  void ShowInterstitial(std::string_view, std::function<void()>) override { ++interstitials; }
  void ShowRewarded(std::string_view, std::function<void()>, std::function<void()>) override {}
  int interstitials = 0;
};

struct DecorWindowTest : economy::EconomyTest {
  DecorWindowTest() {
    RegisterUiTemplates();
    RegisterDecor();
    // The slot takes blueprints of the type "Chair", which is the type both get below.
    slots.Data.dict.Add(Porch, {"porch", "Chair"});
    // Both cost 30 and take 20 seconds. They differ only in isDefault: Chair is known from the
    // start and Throne is not.
    for (const GlobalId id : {Chair, Throne}) {
      blueprints.dict.Add(id, {.id = id,
                               .name = "chair",
                               .blueprintType = "Chair",
                               .isDefault = id == Chair,
                               .costAmounts = {{Money, 30}},
                               .orderTimeS = 20,
                               .rewardAmounts = {{Xp, 7}},
                               .visualId = "GardenChair",
                               .icon = "GardenChair"});
    }
    // Comes after the blueprints were added, since it works on that dict. From here on the default
    // one can be ordered.
    learned.Initialize();
    player.IsVisible(true);

    auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("GameCanvas"));
    di::ContainerBuilder builder;
    builder.AddInstance(game).AddInstance(contexts.Blueprint()).AddInstance(contexts.FloatingUi());
    builder.AddInstance(contexts.Mission());
    builder.AddInstance<economy::ICurrencyService>(implementation);
    builder.AddInstance<config::IBlueprintBase>(blueprints);
    builder.AddInstance<config::IDecorSlotBase>(slots);
    builder.AddInstance<config::IPlayerLevelBase>(levels);
    builder.AddInstance<ui::IGameWindowController>(windows);
    builder.AddInstance<world::ICameraService>(cameras);
    builder.AddInstance<services::IAdsService>(ads);
    builder.AddInstance<core::IGameCommandBuffer>(buffer);
    // Built when first asked for, and the same view afterwards: the one the tests look at is the
    // one the controller drives.
    builder.AddSingleton<ui::DecorUiView>([](di::Container& container) -> ui::DecorUiView& {
      return di::InstantiateViewOf<ui::DecorUiView>(container);
    });
    builder.AddSingleton<ui::DecorUiController>();
    container = builder.Build();
    view = container->Resolve<ui::DecorUiView>();
    // Closes the circle: the controller was built from a container that already holds windows, and
    // now windows learns of it.
    windows.decor = &container->Resolve<ui::DecorUiController>();
    windows.decor->Attach(canvas.Owner());
    windows.decor->Initialize();

    auto& present = engine::Instantiate(engine::Template<presentation::DecorSlotEp>("DecorSlot"));
    // Has to be set before core::Initialize ties the object to the slot's entity.
    present.decorSlotId = Porch;
    core::Initialize(present, slot, game);
    chooser = Hang<presentation::OpenDecorChooseFloatingUiView>();
    timer = Hang<presentation::DecorTimerFloatingUi>();
  }
  // Runs before any member is destroyed, so what the container built can still reach the
  // blueprints, contexts and services it was given by reference.
  ~DecorWindowTest() override { container->Dispose(); }
  // Each panel gets an entity of its own that is owned by the slot and visible, so only the state
  // of the slot decides whether it shows.
  template <class TPanel>
  TPanel& Hang() {
    TPanel& panel = di::InstantiateViewOf<TPanel>(*container);
    ecs::FloatingUiEntity& entity = contexts.FloatingUi().CreateEntity();
    entity.AddOwner(slot.Uid()->Value);
    entity.IsVisible(true);
    panel.Initialize(entity, slot);
    return panel;
  }
  // The order matters: the app moves first, then the game's changes are told, and the panels hear
  // last. A test sees the outcome of one frame after one call.
  void Frame() {
    app.Step(0.05f);
    events.Update();
    panelEvents.Update();
  }
  int64_t Held() { return currencyService.Get(player, Money); }

  GameEntity& player = AddPlayer();
  GameEntity& slot = AddEntity(core::Uid{50});
  Chairs blueprints;
  config::DecorSlotBase slots{appConfig};
  config::PlayerLevelBase levels{appConfig};
  // Declared below blueprints and levels, as members are built in the order of their declaration
  // and it takes both.
  economy::BlueprintInitializeSystem learned{game, contexts.Blueprint(), blueprints, levels};
  Windows windows;
  Cameras cameras;
  Ads ads;
  ecs::GameEventSystems events{game};
  ecs::FloatingUiEventSystems panelEvents{contexts.FloatingUi()};
  std::shared_ptr<di::Container> container;
  engine::Ref<ui::DecorUiView> view;
  engine::Ref<presentation::OpenDecorChooseFloatingUiView> chooser;
  engine::Ref<presentation::DecorTimerFloatingUi> timer;
};

TEST_F(DecorWindowTest, OneChairIsPaidOnceAndAwaited) {
  currencyService.Add(player, config::CurrencyAmount{Money, 50});
  slot.AddBeginInteract(player.Uid()->Value);
  Frame();
  ASSERT_TRUE(chooser->IsShowed());
  chooser->chooseBtn->Click();
  // While the window is open the player is hidden and the slot takes no further visits. Both must
  // be undone when it closes.
  EXPECT_FALSE(player.IsVisible());
  EXPECT_TRUE(slot.IsIgnoreInteracting());
  const ui::DecorItemCollection& items = *view->decorItemCollection;
  ASSERT_EQ(items.Count(), 2u);
  // The first item is chosen already, without a click.
  EXPECT_TRUE(items[0].toggle->IsOn());
  // What isn't learned may be looked at, but not ordered.
  items[1].toggle->IsOn(true);
  EXPECT_FALSE(view->buttonOrder->Interactable()) << "not learned";
  items[0].toggle->IsOn(true);
  EXPECT_TRUE(view->buttonOrder->Interactable());
  // A copy of the pointer, so the operation can still be asked after the window has closed.
  const auto look = cameras.look;

  view->buttonOrder->Click();
  // Neither the second click nor closing afterwards may do anything more: 50 - 30 = 20 are left
  // and a single ad was shown.
  view->buttonOrder->Click();
  view->buttonBackgroundClose->Click();
  EXPECT_EQ(Held(), 20);
  EXPECT_EQ(slot.BlueprintId()->Value, Chair);
  EXPECT_EQ(slot.Countdown()->Seconds, 20);
  EXPECT_EQ(ads.interstitials, 1);
  EXPECT_TRUE(player.IsVisible());
  EXPECT_TRUE(look->IsDisposed());

  Frame();
  Frame();
  EXPECT_FALSE(chooser->IsShowed());
  EXPECT_TRUE(timer->IsShowed());
  EXPECT_FALSE(timer->unpackBtn->Owner().ActiveSelf());
  // Taken away by hand, since 20 seconds would need 400 frames of 0.05.
  slot.RemoveCountdown();
  Frame();
  EXPECT_TRUE(timer->unpackBtn->Owner().ActiveSelf());
  timer->unpackBtn->Click();
  // The panel doesn't unpack anything itself, it leaves one command in the buffer.
  EXPECT_EQ(buffer.GetCommands<core::DecorSlotUnpackCmd>().size(), 1u);
}

TEST_F(DecorWindowTest, PromisesExperienceWhileItCounts) {
  // Two levels are defined, so level 2 is the top and nothing is left to gain there.
  levels.Data.levelById = {{Xp, 100}, {Xp, 250}};
  player.AddLevel(1);
  for (const bool isAtTop : {false, true}) {
    player.ReplaceLevel(isAtTop ? 2 : 1);
    // Opened directly, without the slot's panel. The window is opened anew for each level, so it
    // has to look at the level again.
    windows.Open<ui::DecorWindow>(ui::DecorWindowContext{Porch});
    const ui::DecorItemView& item = (*view->decorItemCollection)[0];
    EXPECT_EQ(item.currencyTxt->Text(), "+7");
    // The text is "+7" in both cases; at the top the label and its icon are only switched off.
    EXPECT_EQ(item.currencyTxt->Owner().ActiveSelf(), !isAtTop);
    EXPECT_EQ(item.currencyIconImg->Owner().ActiveSelf(), !isAtTop);
    view->buttonBackgroundClose->Click();
  }
}

TEST_F(DecorWindowTest, WhoCantPayLeavesTheSlotFree) {
  // One less than the price of 30, the edge at which the button has to change.
  currencyService.Add(player, config::CurrencyAmount{Money, 29});
  windows.Open<ui::DecorWindow>(ui::DecorWindowContext{Porch});
  EXPECT_FALSE(view->buttonOrder->Interactable());
  currencyService.Add(player, config::CurrencyAmount{Money, 1});
  // No frame lies between: the open window follows the wallet at once.
  EXPECT_TRUE(view->buttonOrder->Interactable());
  currencyService.Sub(player, config::CurrencyAmount{Money, 1});
  // Closing without an order must leave no trace, neither in the slot nor in the 29 coins.
  view->buttonBackgroundClose->Click();
  EXPECT_FALSE(slot.HasBlueprintId() || slot.HasCountdown() || slot.IsIgnoreInteracting());
  EXPECT_EQ(Held(), 29);
}

}  // namespace
}  // namespace content
