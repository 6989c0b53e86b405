// Views that follow one entity.
#include "economy/offers/offer_vo.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "engine/ui/label.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/buff_systems.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/offer_context.h"
#include "runtime/contexts/offer_systems.h"
#include "services/analytics.h"
#include "ui/buffs/buff_icon.h"
#include "ui/game/entity_view_handler.h"
#include "ui/offers/offer_views.h"
#include "ui/widgets/world_canvas_monitor.h"

namespace ui {
namespace {

using engine::NewElement;

// The link to an entity is put on the object first, so it is there when the view is added.
template <class T>
T& NewLinkable(engine::SceneObject* parent = nullptr) {
  engine::SceneObject& object = NewElement("View", parent);
  object.AddComponent<core::EntityLink>();
  return object.AddComponent<T>();
}

// The application comes first, so it is there before the scene objects and contexts, and goes
// last.
struct EntityViewsTest : testing::Test {
  engine::Application app;
  ecs::Contexts contexts;
};

TEST_F(EntityViewsTest, TheIconShowsTheNewestBuff) {
  ecs::BuffContext& buffs = contexts.Buff();
  buffs.IsSingleton(true);
  ecs::BuffEventSystems events(buffs);
  auto& view = NewElement("Panel").AddComponent<UiBuffIconView>();
  // The icon is an object of its own below the panel, so it can be hidden while the panel stays
  // active.
  view.iconView = NewLinkable<UiBuffIconItemView>(&view.Owner());
  view.iconView->timerText = NewElement("Timer").AddComponent<engine::Label>();
  di::ContainerBuilder builder;
  builder.AddInstance(view);
  const auto container = builder.Build();
  UiBuffIconPresenter presenter(buffs);
  container->Inject(presenter);
  // The view has to be injected before the presenter starts. With no buff applied, starting hides
  // the icon.
  presenter.Initialize();
  const auto isShown = [&] { return view.iconView->Owner().ActiveSelf(); };
  EXPECT_FALSE(isShown());

  ecs::BuffEntity* applied[2];
  for (const int i : {0, 1}) {
    applied[i] = &buffs.CreateEntity();
    // The buffs last 60 and 61 seconds, so the text tells which one is shown: 01:01 belongs to the
    // second.
    applied[i]->AddDurationCountdown(static_cast<float>(60 + i));
    applied[i]->IsApplied(true);
    // Runs after each buff, so the presenter hears of them one at a time and in order.
    events.Update();
  }
  EXPECT_EQ(view.iconView->timerText->Text(), "01:01");
  // The older buff ends first, and the icon stays for the newer. Both removals are felt at once,
  // without another update of the events.
  applied[0]->Destroy();
  EXPECT_TRUE(isShown());
  applied[1]->Destroy();
  EXPECT_FALSE(isShown());
}

TEST_F(EntityViewsTest, AnOffersWindowAsksForItAndCloses) {
  // Keeps each report as its key and its source, in the order they come. A report without a source
  // leaves only the key and a space.
  struct : services::IAnalyticWrapper {
    void Event(const std::string& key, const services::EventParametersHandle& values) override {
      told.push_back(key + " " + FindSource(*values));
    }
    static std::string FindSource(const services::EventParameters& values) {
      const engine::Json members(values);
      const engine::Json* source = members.Find("source");
      return source ? engine::FromJson<std::string>(*source) : "";
    }
    std::vector<std::string> told;
  } sink;
  // Not handed to the views, yet their reports reach the sink through it, so it has to live as
  // long as they are used.
  services::Analytics analytics({&sink});
  ecs::OfferContext& offers = contexts.Offer();
  ecs::OfferEventSystems events(offers);
  auto settings = std::make_shared<economy::OfferVo>();
  settings->info.discount = 30;
  ecs::OfferEntity& offer = offers.CreateEntity();
  offer.AddSettings(settings);
  offer.IsNew(true);
  offer.IsOpen(true);

  auto& icon = NewLinkable<UiButtonOfferView>();
  icon.button = icon.Owner().AddComponent<engine::Button>();
  icon.icon = icon.Owner().AddComponent<engine::Image>();
  icon.rootSaleMark = NewElement("Sale");
  icon.rootTimer = NewElement("Timer");
  icon.newOfferStartTransform = NewElement("Start").Transform();
  // The parts are set before this, since linking already writes to them. While the new offer is
  // open, its icon stays invisible.
  icon.Link(offer);
  EXPECT_FALSE(icon.icon->Enabled());

  auto& popup = NewLinkable<UiPopupOfferView>();
  popup.buttonBuy = NewElement("Buy").AddComponent<engine::Button>();
  popup.buttonClose = NewElement("Close").AddComponent<engine::Button>();
  popup.buttonCloseBack = NewElement("Back").AddComponent<engine::Button>();
  popup.textDiscount = NewElement("Discount").AddComponent<engine::Label>();
  popup.textTimer = NewElement("Time").AddComponent<engine::Label>();
  popup.rootTimer = popup.textTimer->Owner();
  popup.timeFormat = foundation::ETimeFormat::DH_HM_MS;
  popup.Link(offer);
  EXPECT_EQ(popup.textDiscount->Text(), "30%");
  // An offer without a remaining time shows no timer.
  EXPECT_FALSE(popup.rootTimer->ActiveSelf());
  // The time reaches the popup with the next update of the events: 75 seconds read as 01:15.
  offer.AddTimeReminder(75);
  events.Update();
  EXPECT_TRUE(popup.rootTimer->ActiveSelf());
  EXPECT_EQ(popup.textTimer->Text(), "01:15");

  popup.buttonBuy->Click();  // no price yet
  // The button is turned on by hand to force the tap through. Three clicks leave a single attempt
  // in the reports, and nothing is bought.
  popup.buttonBuy->Interactable(true);
  popup.buttonBuy->Click();
  popup.buttonBuy->Click();
  EXPECT_FALSE(offer.IsPurchased());
  popup.buttonClose->Click();
  EXPECT_FALSE(offer.IsOpen());
  // Closing changes the offer at once, but the icon learns of it only through the events.
  events.Update();
  EXPECT_TRUE(icon.icon->Enabled());
  // The icon does not open the window itself; it marks the offer as waiting to be shown.
  icon.button->Click();
  EXPECT_TRUE(offer.IsWaitShow());
  // The list is exact: a repeated or missing report fails, and so does a different order.
  EXPECT_THAT(sink.told,
              testing::ElementsAre("offer_shown force", "iap_attempt offer_popup",
                                   "offer_purchase_attempt force_popup", "offer_closed force"));
}

struct DoorView : UiView {};
// Counts the handlers in use: up when one gets its entity and view, down when it is disposed of.
struct DoorViewHandler final : AGameEntityViewHandler<DoorView> {
  void Initialize(ecs::GameEntity&, DoorView&) override { ++Count(); }
  void OnDispose() override { --Count(); }
  // One counter for all handlers, since the test never holds those the system makes.
  static int& Count() {
    static int count = 0;
    return count;
  }
};

TEST_F(EntityViewsTest, EachViewOfAnEntityHasItsHandler) {
  engine::SceneObject& padObject = NewElement("Pad");
  auto& pad = padObject.AddComponent<JPadView>();
  pad.joystick = padObject.AddComponent<engine::Joystick>();
  pad.touchPadRect = RectOf(padObject);
  di::ContainerBuilder builder;
  builder.AddInstance(pad).AddSingleton<JPadController>();
  BindGameEntityViewHandler<DoorView, DoorViewHandler>(builder);
  const auto container = builder.Build();
  core::GameUiViewInitializeSystem system(contexts.Game(),
                                          container->All<core::IEntityViewHandlerFactory>());

  ecs::GameEntity *house = &contexts.Game().CreateEntity(), *shed = &contexts.Game().CreateEntity();
  DoorView* doors[2];
  // The index lives in the loop's own initializer and is raised as each door is handed to its
  // entity.
  for (int i = 0; ecs::GameEntity * entity : {house, shed}) {
    doors[i] = &NewElement("Door").AddComponent<DoorView>();
    entity->AddUiViews({engine::Ref<IUiView>(doors[i++])});
  }
  system.Update();
  EXPECT_EQ(DoorViewHandler::Count(), 2);
  // A view starts hidden once its handler is set up.
  EXPECT_FALSE(doors[0]->Owner().ActiveSelf());
  // Tries both ways a handler can end: the house goes together with its door, while the shed lives
  // on and loses only its door.
  house->Destroy();
  engine::Destroy(doors[0]->Owner());
  engine::Destroy(doors[1]->Owner());
  app.Step(0.1f);
  EXPECT_EQ(DoorViewHandler::Count(), 0);

  // Showing it makes room.
  auto& handler = container->Resolve<DoorViewHandler>();
  // The cast reaches the interface's Initialize, which the handler's own function of that name
  // hides. The shed is still alive to be used here.
  static_cast<core::IEntityViewHandler&>(handler).Initialize(
      *shed, NewElement("Gate").AddComponent<DoorView>());
  const float height = pad.touchPadRect->Size().y;
  EXPECT_TRUE(handler.Show());
  // Show answers whether it changed anything, so the second call gives false and must not shrink
  // the pad again.
  EXPECT_FALSE(handler.Show());
  EXPECT_LT(pad.touchPadRect->Size().y, height);
  EXPECT_TRUE(handler.Hide());
  // The exact height has to come back; a small remainder would add up with each showing.
  EXPECT_EQ(pad.touchPadRect->Size().y, height);
}

TEST_F(EntityViewsTest, CanvasesOfTheWorldArePaintedWhileTheyAreSeen) {
  auto& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
  // The camera looks down by 20 and sideways by 30 degrees, so the two turns can be told apart in
  // a sign that follows only one.
  camera.Transform().Rotation(engine::Quaternion::Euler(20, 30, 0));
  WorldCanvasMonitor monitor;
  const auto add = [&](engine::Vector3 place) -> WorldCanvasInspector& {
    engine::SceneObject& object = NewElement("Sign");
    auto& inspector = object.AddComponent<WorldCanvasInspector>();
    inspector.canvas = object.AddComponent<engine::Canvas>();
    inspector.canvas->InWorld(true);
    inspector.rotationType = ERotationType::AroundY;
    inspector.updateEveryFrame = true;
    // The size matters: it decides whether a part of a sign is in sight when its middle is not.
    engine::RectOf(object).Size({2, 1});
    object.Transform().Position(place);
    return inspector;
  };
  // Ten units along the view. The third sign lies at 0.3 - 0.5 = -0.2 along the same line, so its
  // middle is just behind the camera.
  const engine::Vector3 ahead = camera.Transform().Forward() * 10;
  const auto &seen = add(ahead), &behind = add(ahead * -1);
  // Its middle lies outside, a part of it not.
  const auto& atTheEdge = add(ahead / 10 * 0.3f - camera.Transform().Forward() * 0.5f);
  app.Step(0.2f);
  monitor.LateUpdate();
  EXPECT_TRUE(seen.canvas->Enabled());
  EXPECT_FALSE(behind.canvas->Enabled());
  EXPECT_TRUE(atTheEdge.canvas->Enabled());
  // Turning around Y takes over the camera's 30 degrees and leaves its tilt of 20 out.
  EXPECT_NEAR(seen.Transform().EulerAngles().y, 30, 0.01f);
  EXPECT_NEAR(seen.Transform().EulerAngles().x, 0, 0.01f);
  // A canvas that was switched off is still watched, and comes back when it is in sight.
  behind.Transform().Position(ahead);
  app.Step(0.2f);
  monitor.LateUpdate();
  EXPECT_TRUE(behind.canvas->Enabled());
}

}  // namespace
}  // namespace ui
