// Panels that hang over things of the world.
#include <gmock/gmock.h>

#include "combat/attributes.h"
#include "economy/wallet_operation_systems.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/camera_holder.h"
#include "media/animator/kelm_animator.h"
#include "media/effects/vfx_pool.h"
#include "presentation/characters/health_view_behavior.h"
#include "presentation/floating_ui/currency_panels.h"
#include "presentation/floating_ui/floating_ui_layout.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "presentation/floating_ui/floating_ui_systems.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/floating_ui/health_panels.h"
#include "presentation/free_place.h"
#include "presentation/presenters/object_ep.h"
#include "runtime/contexts/attribute_systems.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/floating_ui_systems.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/core/floating_views.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/container_builder.h"
#include "tests/runtime/core/fake_time.h"
#include "ui/game/hud_part.h"

namespace presentation {
namespace {

using engine::NewElement;
using engine::RectOf;
using engine::Vector3;

// Builds a scene of one camera, one canvas and heaps with floating panels, then runs the panel
// systems by hand and checks where the panels end up and when they are seen. AddHeap makes an
// object with its entity and attributes; Frame turns its list of templates into views, places them
// and decides on visibility; Find fetches a view by the uid of its owner. A panel therefore exists
// only after a Frame, and is seen only after a request such as Show or a hit. The tests count in
// one scale: 100 pixels to a unit, with the world's origin at pixel (400, 300).
struct Panel final : FloatingUiView {
  void OnShow() override {
    FloatingUiView::OnShow();
    ++shows;
  }
  int shows = 0;
};

// Fails while its subscriptions are made, to see whether the panels listed after it still come.
struct BrokenPanel final : FloatingUiView {
  void Subscribe(ecs::FloatingUiEntity&, engine::SubscriptionSet&) override {
    throw std::runtime_error("broken");
  }
};

// Carries the list of panel templates in floatingUi, which has to be filled before the object is
// initialized, and the behavior through which a test can hit it.
struct Heap final : AObjectEp {
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  core::ViewBehavior<DamageViewBehavior> damageVb{*this};
};

// Registers a factory for TView and hands out its template under the base type, as the list of a
// heap holds it. The tests count with the size of 100 x 40: a panel reaches 50 pixels to the sides
// and 20 up and down from its middle.
template <class TView>
engine::Template<FloatingUiView> PanelTemplate() {
  engine::RegisterTemplate([]() -> TView& {
    engine::SceneObject& object = NewElement("Panel");
    RectOf(object).Size({100, 40});
    object.AddComponent<media::KelmAnimator>("Animations/Panel");
    return object.AddComponent<TView>();
  });
  return engine::Template<FloatingUiView>(engine::TemplateOf<TView>());
}

struct FloatingUiTest : testing::Test {
  // Runs as the initializer of container, so it may touch only members declared before that one:
  // contexts, app, cameraHolder and root.
  std::shared_ptr<di::Container> NewScene() {
    app.ScreenSize({800, 600});
    // Looks north, as high as a unit is on the screen.
    auto& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
    // Half the height of the view is 3 units, so the 600 pixels hold 6 of them and a unit is 100
    // pixels. The point (1, 1, 0) comes out at (500, 400).
    camera.OrthographicSize(3);
    camera.Transform().Position({0, 0, -10});
    cameraHolder.Value(camera);

    engine::SceneObject& canvas = NewElement("Canvas");
    auto& screen = canvas.AddComponent<engine::Canvas>();
    screen.ReferenceSize({800, 600});
    screen.FitScreen();
    auto& rootView = NewElement("Root", &canvas).AddComponent<FloatingUiRootView>();
    rootView.root = rootView.Transform();
    di::ContainerBuilder builder;
    builder.AddInstance(rootView).AddInstance(contexts.Game()).AddInstance(contexts.Attribute());
    auto scene = builder.Build();
    scene->Inject(root);
    return scene;
  }

  // The game entity and the attribute entity get the same uid, counted up from 1, and a test finds
  // the one by the uid of the other. Health starts at 20 of 20. An empty list makes an object
  // without panels; an empty template is passed on as it is.
  ecs::GameEntity& AddHeap(std::vector<engine::Template<FloatingUiView>> panels,
                           Vector3 place = {}) {
    engine::SceneObject& object = engine::NewObject("Heap");
    object.AddComponent<core::EntityLink>();
    auto& heap = object.AddComponent<Heap>();
    heap.Transform().Position(place);
    heap.floatingUi.values = std::make_shared<FloatingUiValues>();
    for (const auto& panel : panels)
      heap.floatingUi.values->floatings.push_back({panel.Name(), 0, {}});
    ecs::GameEntity& entity = contexts.Game().CreateEntity();
    entity.AddUid(core::Uid(++uid));
    ecs::AttributeEntity& attributes = contexts.Attribute().CreateEntity();
    attributes.AddUid(core::Uid(uid));
    combat::Add(attributes, combat::EAttributeType::HealthMax, 20);
    attributes.AddHealth(20);
    // Comes last, when the object has its list of panels and the entity its uid.
    core::Initialize(heap, entity, contexts.Game());
    return entity;
  }
  template <class TView>
  TView* Find(const ecs::GameEntity& owner) {
    return core::GetViewByOwnerFirstOrDefault<TView>(contexts.FloatingUi(), owner.Uid()->Value);
  }
  // As the game's systems do it.
  void Frame(float seconds = 0.02f) {
    // The order matters. Panels are configured before they are instantiated, so a single Frame is
    // enough to make them; they are placed before it is decided whether they are seen; cleanup
    // follows the systems that work on this frame's changes. The fake time feeds the countdown,
    // while app.Step moves the engine by the same amount.
    time.delta = seconds;
    configure.Update();
    countdown.Update();
    instantiate.Update();
    attributeEvents.Update();
    events.Update();
    position.LateUpdate();
    detect.LateUpdate();
    destroy.Cleanup();
    gameCleanup.Cleanup();
    cleanup.Cleanup();
    app.Step(seconds);
  }
  void Run(float seconds) {
    // Rounds up to whole frames of 0.05 seconds: 0.1 makes two, and 0.02 would still make one of
    // 0.05.
    for (; seconds > 0; seconds -= 0.05f) Frame(0.05f);
  }

  engine::LogCapture log;
  ecs::Contexts contexts;
  engine::Application app;
  core::FakeTime time;
  foundation::GameCameraHolder cameraHolder;
  FloatingUiRootController root;
  // Members are initialized in the order of declaration, so this has to stay below what NewScene
  // uses and above the systems that take the container and the root.
  std::shared_ptr<di::Container> container = NewScene();
  uint32_t uid = 0;

  ConfigureFloatingUiSystem configure{contexts.Game(), contexts.FloatingUi()};
  DestroyAfterSecondsFloatingUiSystem countdown{contexts.FloatingUi(), time};
  InstantiateFloatingUiSystem instantiate = {contexts.FloatingUi(), root, *container,
                                             contexts.Game()};
  DestroyFloatingUiSystem destroy{contexts.Game(), contexts.FloatingUi()};
  UpdatePositionFloatingUiSystem position{contexts.FloatingUi(), cameraHolder};
  DetectVisibleFloatingUiSystem detect{contexts.FloatingUi(), contexts.Game(), contexts.Marker(),
                                       cameraHolder};
  ecs::FloatingUiEventSystems events{contexts.FloatingUi()};
  ecs::AttributeEventSystems attributeEvents{contexts.Attribute()};
  ecs::GameCleanupSystems gameCleanup{contexts.Game()};
  ecs::FloatingUiCleanupSystems cleanup{contexts.FloatingUi()};
};

TEST_F(FloatingUiTest, APanelStaysAtItsObjectAndOnTheScreen) {
  ecs::GameEntity& heap = AddHeap({PanelTemplate<Panel>()}, {1, 1, 0});
  Frame();
  Panel& panel = *Find<Panel>(heap);
  Run(0.1f);
  EXPECT_FALSE(panel.IsActive()) << "it did not ask to be shown";
  panel.Show();

  struct Case {
    Vector3 object;
    bool isSeen;
    Vector3 panel;  // its middle, in pixels
  };
  // At x = -3.8 the object is at pixel 20 and the panel is pushed in to 50, half its width; at y =
  // 2.95 it is at 595 and the panel comes down to 580. At -4.2 the object itself is at pixel -20,
  // outside the screen, and at z = -20 it is behind the camera, which stands at -10; in both cases
  // the panel hides. The third number of a place, 10, is the distance from the camera.
  for (const auto& [object, isSeen, place] : {Case{{1, 1, 0}, true, {500, 400, 10}},
                                              {{-3.8f, 0, 0}, true, {50, 300, 10}},
                                              {{-4.2f, 0, 0}, false, {}},
                                              {{0, 2.95f, 0}, true, {400, 580, 10}},
                                              {{0, 0, -20}, false, {}}}) {
    heap.Transform()->Value->Position(object);
    Run(0.5f);
    EXPECT_EQ(panel.IsActive(), isSeen) << object.ToString();
    if (!isSeen) continue;
    EXPECT_NEAR(Distance(panel.Transform().Position(), place), 0, 0.1f) << object.ToString();
  }
  // The cases run seen, seen, hidden, seen, hidden, which makes two appearances. Moving while in
  // sight is not a new one.
  EXPECT_EQ(panel.shows, 2);
  panel.Hide();
  Run(0.5f);
  EXPECT_FALSE(panel.IsActive());
}

TEST_F(FloatingUiTest, PanelsKeepOffEachOtherThePlayerAndTheHud) {
  const auto source = PanelTemplate<Panel>();
  ecs::GameEntity& player = contexts.Game().CreateEntity();
  player.IsPlayer(true);
  player.IsVisible(true);
  player.AddTransform(engine::NewObject("Player").Transform());
  player.Transform()->Value->Position({-0.5f, 0.1f, 0});
  std::vector<Panel*> panels;
  // On top of each other, the last one partly under the HUD.
  for (const Vector3 place :
       {Vector3{0, 0, 0}, {0.2f, 0.1f, 0}, {0.1f, -0.1f, 0}, {-2.7f, 2.1f, 0}}) {
    // The player takes no uid from the counter, so the heaps are 1 to 4 and panels[2] belongs to
    // uid 3.
    ecs::GameEntity& heap = AddHeap({source}, place);
    Frame();
    panels.push_back(Find<Panel>(heap));
    panels.back()->takesRoom = true;
    panels.back()->Owner().AddComponent<engine::Button>();
  }
  engine::SceneObject& goods = NewElement("Goods", root.Root().Owner().Parent());
  // The insets leave x from 0 to 120 and y from 500 to 600. The fourth heap is at (130, 510), so
  // its panel would span 80 to 180 and 490 to 530, across the corner of this part.
  RectOf(goods).Stretch(0, 500, 680, 0);
  goods.AddComponent<ui::HudPart>();
  for (Panel* panel : panels) panel->Show();
  Run(1);
  std::vector<engine::Rect> boxes = ui::CoveredByHud();
  ASSERT_EQ(boxes.size(), 1u);
  // The room kept for the player. He stands at pixel (350, 310), and the box is 90 wide around
  // that and 150 high from there up.
  boxes.push_back({305, 310, 90, 150});
  for (const Panel* panel : panels) {
    const Vector3 place = panel->Transform().Position();
    const engine::Rect box{place.x - 50, place.y - 20, 100, 40};
    // A panel is compared with the HUD, the player and the panels before it, and joins the list
    // afterwards, so a pair is tested once.
    for (const engine::Rect& other : boxes) {
      EXPECT_FALSE(Overlap(box, other)) << box.ToString() << other.ToString();
    }
    EXPECT_TRUE(panel->IsActive());
    boxes.push_back(box);
  }
  // At its object, (400, 300), the panel would reach up to 320 and into the player's box. At 290
  // it ends at 310, just where his begins, and touching is no overlap.
  EXPECT_EQ(panels[0]->Transform().Position(), Vector3(400, 290, 10)) << "the first hardly moves";

  ecs::GameEntity& last = *GetEntityWithUid(contexts.Game(), core::Uid(3));
  // Once somebody interacts with a heap, its panel goes to its own place at (410, 290), even
  // though that lies across where the first panel was.
  last.AddBeginInteract(core::Uid(9));
  Run(1);
  EXPECT_LT(Distance(panels[2]->Transform().Position(), {410, 290, 10}), 0.1f) << "he stands there";

  // Without a button the panel is not moved beside the HUD while the player is far off, here about
  // 3 units. From (-1.5, 1.2) he is 1.5 units from the heap, and the panel comes back, still clear
  // of the HUD.
  engine::Destroy(*panels[3]->Owner().GetComponent<engine::Button>());
  Run(0.5f);
  EXPECT_FALSE(panels[3]->IsActive()) << "it would read as a part of the HUD";
  player.Transform()->Value->Position({-1.5f, 1.2f, 0});
  Run(0.5f);
  EXPECT_TRUE(panels[3]->IsActive()) << "he has come for it";
  const Vector3 place = panels[3]->Transform().Position();
  EXPECT_FALSE(Overlap({place.x - 50, place.y - 20, 100, 40}, ui::CoveredByHud()[0]));
}

TEST_F(FloatingUiTest, OfParcelsCloseTogetherTheNearestHasAPanel) {
  const auto source = PanelTemplate<Panel>();
  ecs::GameEntity& player = contexts.Game().CreateEntity();
  player.IsPlayer(true);
  player.AddTransform(engine::NewObject("Player").Transform());
  std::vector<Panel*> panels;
  for (const float x : {-3.0f, -1.0f, 1.5f}) {
    ecs::GameEntity& parcel = AddHeap({source}, {x, 0, 0});
    Frame();
    panels.push_back(Find<Panel>(parcel));
    panels.back()->onlyNearest = true;
    panels.back()->Show();
  }
  // At -1.9 the second parcel is already nearer, 0.9 against 1.1, yet the first keeps its panel: a
  // small lead is not enough to change over, which would flicker around the halfway point. At -1.2
  // it is 0.2 against 1.8, and the second takes its turn.
  for (const auto& [x, seen] : {std::pair{-3.0f, "100"}, {-1.9f, "100"}, {-1.2f, "010"}}) {
    player.Transform()->Value->Position({x, 0, 0});
    Run(1);
    std::string active;
    for (const Panel* panel : panels) active += panel->IsActive() ? '1' : '0';
    EXPECT_EQ(active, seen) << x;
  }
  // With the second out of the running, the first is 1.8 away and the third 2.7.
  panels[1]->Hide();
  Run(1);
  EXPECT_TRUE(panels[0]->IsActive()) << "the next one's turn";
}

TEST_F(FloatingUiTest, ThereIsNoRoomBetweenPartsOfTheHud) {
  auto& panel = *[&] {
    ecs::GameEntity& heap = AddHeap({PanelTemplate<Panel>()});
    Frame();
    return Find<Panel>(heap);
  }();
  for (const float y : {310.0f, 190.0f}) {
    engine::SceneObject& part = NewElement("Part", root.Root().Owner().Parent());
    // The parts cover the heights 310 to 410 and 190 to 290 over the whole width. Around the
    // object at 300 only 20 pixels are left, and the panel needs 40, so it hides.
    RectOf(part).Stretch(0, y, 0, 500 - y);
    part.AddComponent<ui::HudPart>();
  }
  panel.Show();
  Run(0.5f);
  EXPECT_FALSE(panel.IsActive());
}

TEST_F(FloatingUiTest, WhoPaysIsNotOfferedWhatLiesFurtherAway) {
  ecs::GameEntity& player = contexts.Game().CreateEntity();
  player.IsPlayer(true);
  player.AddTransform(engine::NewObject("Player").Transform());
  ecs::GameEntity& price = AddHeap({}, {1, 0, 0});
  price.IsCurrencyDropActive(true);
  ecs::GameEntity& slot = AddHeap({PanelTemplate<Panel>()});
  Frame();
  auto& panel = *Find<Panel>(slot);
  panel.yieldsToPrices = true;
  panel.Show();
  // The price lies at 1 and the slot at 0. From 0.8 the slot is the further one, 0.8 against 0.2,
  // and gives way only once he pays; from 0.2 it is the nearer one and stays. The rows build on
  // one another: paying starts in the second and still holds in the third.
  for (const auto& [x, isPaying, isSeen] :
       {std::tuple{0.8f, false, true}, {0.8f, true, false}, {0.2f, true, true}}) {
    player.Transform()->Value->Position({x, 0, 0});
    if (isPaying) price.ReplaceInTriggerInteract(core::Uid(9));
    Run(0.5f);
    EXPECT_EQ(panel.IsActive(), isSeen) << x << isPaying;
  }
}

// Notes the amounts in the order in which they are told, so a test sees what came, and how often.
struct LootPanel final : FloatingUiView, economy::ILootCurrencyView {
  void OnLoot(const config::CurrencyAmount& amount) override { told.push_back(amount.value); }
  std::vector<int64_t> told;
};

TEST_F(FloatingUiTest, OnlyWhatThePlayerPicksUpIsToldAsLoot) {
  using enum economy::ECurrencySource;
  ecs::GameEntity& player = AddHeap({PanelTemplate<Panel>(), PanelTemplate<LootPanel>()});
  player.IsPlayer(true);
  Frame();
  core::GameCommandBuffer commands;
  economy::UpdateLootCurrencyOperationSystem system(contexts.Game(), contexts.FloatingUi(),
                                                    commands);
  const core::Uid own = player.Uid()->Value, other(99);
  // The amounts number the cases. The second has another source, the third has the two uids
  // swapped, and the fourth is a subtraction; 1 and 5 stand around them to show that the refused
  // ones do not hold up the rest. The plain Panel of the same owner takes no loot and has to be
  // passed over.
  economy::CreateAddWalletOperation(commands, other, own, {1, 1}, {}, Loot, {}, {});
  economy::CreateAddWalletOperation(commands, other, own, {1, 2}, {}, Generator, {}, {});
  economy::CreateAddWalletOperation(commands, own, other, {1, 3}, {}, Loot, {}, {});
  economy::CreateSubWalletOperation(commands, other, own, {1, 4}, {}, Loot, {}, {});
  economy::CreateAddWalletOperation(commands, other, own, {1, 5}, {}, Loot, {}, {});
  system.LateUpdate();
  EXPECT_THAT(Find<LootPanel>(player)->told, testing::ElementsAre(1, 5));
}

TEST_F(FloatingUiTest, APanelGoesWithItsObject) {
  const auto source = PanelTemplate<Panel>();
  ecs::GameEntity& broken = AddHeap({source});
  ecs::GameEntity& sold = AddHeap({source});
  Frame();
  // A Ref turns false when its object is destroyed, so it can still be asked after the panel has
  // gone.
  const engine::Ref<Panel> ofBroken = Find<Panel>(broken), ofSold = Find<Panel>(sold);
  ofBroken->Show();
  ofSold->Show();
  Run(0.3f);
  // Two ways to go. One heap's entity is marked as destroyed, and its panel fades and is gone
  // after half a second more. The other loses its engine object while its entity stays unmarked;
  // its panel lingers, but has to be gone 2 seconds later.
  broken.IsDestroyed(true);
  engine::Destroy(sold.Transform()->Value->Owner());
  Frame();
  EXPECT_TRUE(ofBroken) << "it fades";
  Run(0.5f);
  EXPECT_FALSE(ofBroken);
  EXPECT_TRUE(ofSold);
  Run(2);
  EXPECT_FALSE(ofSold) << "nothing is left that it could hang at";
  EXPECT_EQ(contexts.FloatingUi().GetEntities().size(), 0u);
}

TEST_F(FloatingUiTest, ABadPanelDoesNotCostTheOthers) {
  // Two of the three entries are bad: one throws in Subscribe, one has no template. Two errors are
  // expected, and the good one, last in the list, still has to come.
  ecs::GameEntity& heap = AddHeap({PanelTemplate<BrokenPanel>(), {}, PanelTemplate<Panel>()});
  Frame();
  EXPECT_TRUE(Find<Panel>(heap));
  EXPECT_EQ(log.Errors(), 2);
}

TEST_F(FloatingUiTest, AHealthBarComesWithTheFirstHit) {
  ecs::GameEntity& heap = AddHeap({PanelTemplate<HealthBarFloatingUi>()});
  Run(0.2f);
  auto& bar = *Find<HealthBarFloatingUi>(heap);
  EXPECT_FALSE(bar.IsActive());
  std::string told;
  // Both callbacks write into one string, so it keeps their order as well. Health of 5 out of 20
  // gives 0.25; then 0 is told as a part first and after that by the separate call.
  bar.onHealthPercentage.Bind([&](float part) { told += engine::Format("{0} ", part); });
  bar.onZeroPercentage.Bind([&] { told += "none"; });

  ecs::AttributeEntity& attributes = *GetEntityWithUid(contexts.Attribute(), heap.Uid()->Value);
  attributes.ReplaceHealth(5);
  Run(0.2f);
  EXPECT_TRUE(bar.IsActive());
  attributes.ReplaceHealth(0);
  Run(0.1f);
  EXPECT_EQ(told, "0.25 0 none");

  // At x = 30 the object is at pixel 3400, far off the screen. Its return is not a hit, so the bar
  // that went out of sight stays hidden.
  heap.Transform()->Value->Position({30, 0, 0});
  Run(0.5f);
  heap.Transform()->Value->Position({});
  Run(0.5f);
  EXPECT_FALSE(bar.IsActive()) << "it waits for the next hit";
}

TEST_F(FloatingUiTest, WhatWasLackingIsNotToldAgainWhenTheCameraComesBack) {
  engine::RegisterTemplate([]() -> NotEnoughCurrencyFloatingUi& {
    engine::SceneObject& object = NewElement("NotEnough");
    auto& panel = object.AddComponent<NotEnoughCurrencyFloatingUi>();
    panel.hideAfterSeconds = 1;
    panel.sourceBtn = object.AddComponent<engine::Button>();
    panel.iconImg = NewElement("Icon", &object).AddComponent<engine::Image>();
    panel.descriptionTxt = NewElement("Text", &object).AddComponent<engine::Label>();
    return panel;
  });
  ecs::GameEntity& heap = AddHeap(
      {engine::Template<FloatingUiView>(engine::TemplateOf<NotEnoughCurrencyFloatingUi>())});
  Run(0.2f);
  auto& panel = *Find<NotEnoughCurrencyFloatingUi>(heap);
  panel.Open({});
  Run(0.2f);
  EXPECT_TRUE(panel.IsActive());
  // Two seconds out of sight outlast the one second that the message may stay, so nothing is left
  // to show on return.
  heap.Transform()->Value->Position({30, 0, 0});
  Run(2);
  heap.Transform()->Value->Position({});
  Run(0.5f);
  EXPECT_FALSE(panel.IsActive());
}

DamageTextVfxObject& BuildNumber() {
  engine::SceneObject& object = NewElement("Number");
  auto& effect = object.AddComponent<DamageTextVfxObject>();
  // Long enough for the first number to be there still when both are read, 0.4 seconds after it
  // was thrown, and short enough for both to be gone at the end.
  effect.lifeTime = 0.8f;
  effect.text = object.AddComponent<engine::Label>();
  return effect;
}

TEST_F(FloatingUiTest, EachHitThrowsANumberAlsoTheLast) {
  engine::RegisterTemplate(BuildNumber);
  engine::RegisterTemplate([]() -> DamageFloatingView& {
    engine::SceneObject& object = NewElement("Damage");
    auto& view = object.AddComponent<DamageFloatingView>();
    view.leftBottomPoint = view.rightTopPoint = RectOf(object);
    view.damageTemplate =
        engine::Template<media::VfxObject>(engine::TemplateOf<DamageTextVfxObject>());
    return view;
  });
  ecs::GameEntity& heap =
      AddHeap({engine::Template<FloatingUiView>(engine::TemplateOf<DamageFloatingView>())});
  Run(0.1f);
  // Joins the texts of the active labels under the root, so a number that has been switched off
  // does not count.
  const auto numbers = [&] {
    std::string text;
    for (const auto* label :
         root.Root().Owner().GetComponentsInChildren<engine::Label>(engine::Search::ActiveOnly)) {
      text += label->Text() + " ";
    }
    return text;
  };
  auto* damage = core::GetLinkableBehavior<world::IDamageViewBehavior>(heap);
  damage->OnDamage(2.5f);
  Run(0.1f);
  // The damage of 2.5 is told as a whole number.
  EXPECT_EQ(numbers(), "3 ");
  damage->OnDamage(7);
  // Marked before another frame has run since the hit: the number has to come out although its
  // owner is already going.
  heap.IsDestroyed(true);
  Run(0.3f);
  EXPECT_EQ(numbers(), "3 7 ");
  Run(1.5f);
  EXPECT_EQ(contexts.FloatingUi().GetEntities().size(), 0u);
  EXPECT_EQ(root.Root().Owner().ChildCount(), 0u);
}

}  // namespace
}  // namespace presentation
