// What leads the player to his goal: markers on the screen and the arrow on the ground.
#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/navigation.h"
#include "engine/ui/canvas.h"
#include "foundation/camera_holder.h"
#include "foundation/nav_mesh_utility.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/markers/marker_service.h"
#include "presentation/markers/marker_systems.h"
#include "presentation/markers/marker_views.h"
#include "presentation/presenters/object_ep.h"
#include "presentation/trajectories/trajectory_ep.h"
#include "presentation/trajectories/trajectory_systems.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/marker_systems.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/container_builder.h"
#include "ui/game/hud_part.h"
#include "world/location/location_view.h"

namespace presentation {
namespace {

using engine::NewElement;
using engine::NewObject;
using engine::RectOf;
using engine::Vector3;

// An 800 x 600 screen where a unit of the world is 100 pixels, around its middle. Markers keep 100
// pixels from its edges. The ground lies flat; a wall runs through it at z = 2, up to x = 4.
struct GuideTest : testing::Test {
  // Sets things up in the order in which they are needed: camera and canvas, the marker view, the
  // service made from them, the ground with its navigation surfaces, the arrow, the player, and
  // last the systems, which refer to the rest. Members are initialized before this body runs, so
  // contexts and player are there already.
  GuideTest() {
    app.ScreenSize({800, 600});
    auto& camera = NewObject("Camera").AddComponent<engine::Camera>();
    camera.OrthographicSize(3);
    camera.Transform().Position({0, 10, 0});
    // Turned to look straight down, so the world's x runs to the right on the screen and its z
    // upwards: (1, 0, 1) is seen at (500, 400).
    camera.Transform().Rotation(engine::Quaternion::Euler(90, 0, 0));
    cameraHolder.Value(camera);

    engine::SceneObject& canvas = NewElement("Canvas");
    auto& screen = canvas.AddComponent<engine::Canvas>();
    screen.ReferenceSize({800, 600});
    screen.FitScreen();
    engine::RegisterTemplate([]() -> MarkerItemUiView& {
      engine::SceneObject& object = NewElement("Item");
      object.AddComponent<core::EntityLink>();
      return object.AddComponent<MarkerItemUiView>();
    });
    area = RectOf(NewElement("Markers", &canvas));
    // Leaves the markers x from 100 to 700 and y from 100 to 500.
    area->Stretch(100, 100, 100, 100);
    auto& view = area->Owner().AddComponent<MarkerUiView>();
    view.containerRoot = area;
    view.templates = {engine::TemplateOf<MarkerItemUiView>()};
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    scene = builder.Build();
    scene->Inject(controller);
    // Cannot be built with the other members, because the view it takes is made only in this body.
    service.emplace(cameraHolder, view, contexts.Game(), contexts.FloatingUi());

    engine::SceneObject& ground = NewObject("Location");
    ground.AddComponent<engine::NavMeshSource>().size = {40, 0.1f, 40};
    auto& wall = ground.AddComponent<engine::NavMeshSource>();
    wall.isObstacle = true;
    // With a width of 24 around -8 it reaches from -20, the edge of the ground, to 4, so the way
    // past it is at its right end.
    wall.center = {-8, 0.5f, 2};
    wall.size = {24, 1, 0.5f};
    auto& location = ground.AddComponent<world::LocationView>();
    // Two surfaces over one ground, one for each area. A source can be limited to some of them,
    // which the test of the arrow uses to block the one and not the other.
    for (const auto& [area, place] : {std::pair{"Walkable", &location.playerNavMeshSurface},
                                      std::pair{"Trajectory", &location.trajectoryNavigation}}) {
      auto& surface = ground.AddComponent<engine::NavMeshSurface>();
      surface.area = engine::NavMesh::AreaFromName(area);
      surface.Build();
      *place = surface;
    }
    locationHolder.Value(location);
    engine::SceneObject& trajectory = NewObject("Trajectory");
    trajectory.AddComponent<core::EntityLink>();
    arrow = trajectory.AddComponent<TrajectoryEp>();
    arrow->arrowTransform = NewObject("Direction", &trajectory).Transform();
    arrow->arrowGo = NewObject("Arrow", &trajectory);
    arrow->arrowGo->SetActive(false);
    // Hiding is left to whoever listens. Here the arrow goes off at once, so the tests can read
    // its state from ActiveSelf.
    arrow->onHide.Bind([this] { arrow->arrowGo->SetActive(false); });

    player.AddUid(core::Uid(7));
    player.IsPlayer(true);
    player.IsVisible(true);
    player.AddPosition({});
    player.AddNavMeshAgent(NewObject("Player").AddComponent<engine::NavMeshAgent>());

    systems.Add(std::make_unique<DestroyMissionMarkerSystem>(missions, markers));
    systems.Add(std::make_unique<TrajectoryInitializeSystem>(trajectories, contexts.Game(),
                                                             locationHolder));
    systems.Add(std::make_unique<PingRemovedMarkerSystem>(markers));
    systems.Add(std::make_unique<ReplaceTargetTrajectorySystem>(missions, markers, trajectories,
                                                                contexts.Game()));
    systems.Add(std::make_unique<CreateMarkerSystem>(markers, controller));
    systems.Add(std::make_unique<MarkerPositionSystem>(
        contexts.Game(), markers, contexts.FloatingUi(), *service, cameraHolder));
    systems.Add(std::make_unique<TrajectoryUpdateSystem>(trajectories, markers, contexts.Game()));
    systems.Add(std::make_unique<VisibleTrajectorySystem>(trajectories));
    systems.Initialize();
    app.Step(0.1f);
  }
  // The body of a destructor runs before the members are destroyed, so the systems are torn down
  // while contexts and views still exist.
  ~GuideTest() override { systems.TearDown(); }

  // As the mission systems will do it.
  ecs::MissionEntity& AddMission(engine::Transform& target) {
    ecs::MissionEntity& mission = missions.CreateEntity();
    mission.AddUid(core::Uid(100));
    // The link goes both ways: the marker gets the mission's uid as its owner, and the mission
    // keeps the uid of the marker.
    mission.AddIndicator(
        world::CreateIndicator(markers, target, mission.Uid()->Value).Uid()->Value);
    return mission;
  }
  // A frame is 0.1 seconds, so Run(40) gives 4 seconds to what turns or moves gradually. Events go
  // out after each of the two updates, and cleanup comes last so that it does not take away what
  // they still have to tell.
  void Run(int frames = 2) {
    for (int i = 0; i < frames; ++i) {
      app.Step(0.1f);
      systems.Update();
      events.Update();
      systems.LateUpdate();
      events.LateUpdate();
      cleanup.Cleanup();
    }
  }

  engine::Application app;
  ecs::Contexts contexts;
  ecs::MarkerContext& markers = contexts.Marker();
  ecs::MissionContext& missions = contexts.Mission();
  ecs::TrajectoryContext& trajectories = contexts.Trajectory();
  ecs::MarkerEventSystems events{markers};
  ecs::MarkerCleanupSystems cleanup{markers};
  foundation::GameCameraHolder cameraHolder;
  world::LocationViewHolder locationHolder;
  std::shared_ptr<di::Container> scene;
  MarkerUiController controller;
  std::optional<MarkerService> service;
  engine::Ref<engine::RectTransform> area;
  engine::Ref<TrajectoryEp> arrow;
  // Made from contexts, so it has to be declared below it.
  ecs::GameEntity& player = contexts.Game().CreateEntity();
  ecs::Systems systems;
};

TEST_F(GuideTest, PlacesOnTheScreen) {
  // Outside the area a marker lies where the line from the middle to its target crosses the
  // border: (-12, 0, 4) is 1200 pixels left and 400 up, which shrinks to 300 and 100 and gives
  // (100, 400). The turn is 0 for down, 90 for right and 180 for up, and negative to the left. The
  // target at 3.1 is at pixel 710, past the area but still on the screen, so its marker moves in
  // to 596 and does not sit at 700, close to it.
  const struct {
    Vector3 target;
    engine::Vector2 place;
    float turn;
    bool isOnScreen;
  } cases[] = {
      {{1, 0, 1}, {500, 400}, 0, true},      {{-2.9f, 0, -1.9f}, {110, 110}, 0, true},
      {{3.1f, 0, 0}, {596, 300}, 90, false},  // beside what is still seen
      {{12, 0, 0}, {700, 300}, 90, false},   {{-12, 0, 4}, {100, 400}, -108.4349f, false},
      {{0, 0, 9}, {400, 500}, 180, false},   {{0, 0, -9}, {400, 100}, 0, false},
      {{6, 0, -6}, {600, 100}, 45, false},
  };
  for (const auto& [target, place, turn, isOnScreen] : cases) {
    SCOPED_TRACE(target.ToString());
    const ScreenPositionResult result = service->CalculateScreenPosition(target);
    EXPECT_EQ(result.IsOnScreen, isOnScreen);
    EXPECT_NEAR(result.Position.x, place.x, 0.1f);
    EXPECT_NEAR(result.Position.y, place.y, 0.1f);
    // Measured as the angle between two rotations, so it does not matter whether a turn is written
    // as 180 or -180.
    EXPECT_LT(Angle(result.Rotation, engine::Quaternion::Euler(0, 0, turn)), 0.1f);
  }
  // Seen from a point, what lies behind the camera is on the side where it is.
  cameraHolder.Value()->OrthographicSize(0);
  // The target is 20 above a camera that looks down, so it lies behind it. Plain perspective would
  // mirror it to the left, while here it has to come out at the right border.
  EXPECT_NEAR(service->CalculateScreenPosition({50, 30, 0}).Position.x, 700, 0.1f);
  // Without a camera nothing can be projected, and the target that was off the screen above now
  // counts as on it.
  cameraHolder.Value({});
  EXPECT_TRUE(service->CalculateScreenPosition({12, 0, 0}).IsOnScreen);
}

TEST_F(GuideTest, PlacesInTheEllipseAndWithoutAnyLimit) {
  // The ellipse fits into the area, 300 to the sides and 200 up and down from its middle. For
  // (-2.4, 0, 1.8) the offset is (-240, 180); squared parts of 0.64 and 0.81 add up to more than
  // 1, so it is outside. Its x stays and its y comes down to 120, where 0.64 + 0.36 = 1.
  const struct {
    Vector3 target;
    engine::Vector2 clamped, unclamped;
    bool isInEllipse, isWellAhead;
  } cases[] = {
      {{1, 0, 1}, {500, 400}, {100, 100}, true, true},
      {{-2.4f, 0, 1.8f}, {160, 420}, {-240, 180}, false, true},  // in a corner of the area
      {{0, 0, -9}, {400, 100}, {0, -900}, false, true},
      {{60, 0, 0}, {700, 300}, {6000, 0}, false, false},  // almost beside the camera
      {{1, 20, 0}, {700, 300}, {100, 0}, false, false},   // behind it
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.target.ToString());
    // What lies behind the camera goes out to the border as well: the last target has an offset of
    // only 100, but its marker is at 700 and not at 500.
    const auto clamped = service->GetMarkerScreenPositionClampByEllipse(one.target);
    EXPECT_LT(Distance(clamped.Position, one.clamped), 0.1f) << clamped.Position.ToString();
    EXPECT_EQ(clamped.IsOnScreen, one.isInEllipse);
    // These places are offsets from the middle and may be far off the screen. Being in front is
    // not enough for IsOnScreen: 60 to the side at a depth of 10 is about 80 degrees off the view
    // and fails, while 9 to the side is about 42 and passes.
    const auto unclamped = service->GetMarkerScreenPositionWithoutClamp(one.target);
    EXPECT_LT(Distance(unclamped.Position, one.unclamped), 0.1f) << unclamped.Position.ToString();
    EXPECT_EQ(unclamped.IsOnScreen, one.isWellAhead);
  }
  // Halved, the area reaches 150 pixels from its middle to the side, and the points are 140 and
  // 160 away. Its unscaled half width of 300 would let both in.
  area->LocalScale(Vector3::One() * 0.5f);
  EXPECT_TRUE(service->MarkerInFocus({540, 300, 0}));
  EXPECT_FALSE(service->MarkerInFocus({560, 300, 0})) << "it goes by pixels";
}

TEST_F(GuideTest, MarkersKeepClearOfWhatCoversThem) {
  engine::SceneObject& goods = NewElement("Goods", area->Owner().Parent());
  // Covers x from 0 to 200 and y from 300 to 600. The targets in the loop are at (150, 400), under
  // it, and at (-500, 400), whose place on the left border would be covered too. The limits of 240
  // and 260 ask for 40 pixels of distance from its sides.
  RectOf(goods).Stretch(0, 300, 600, 0);
  goods.AddComponent<ui::HudPart>();
  const auto place = [&](Vector3 target) { return service->CalculateScreenPosition(target); };
  // Under it, and at the border.
  for (const Vector3 target : {Vector3{-2.5f, 0, 1}, {-9, 0, 1}}) {
    EXPECT_FALSE(place(target).IsOnScreen);
    const engine::Vector2 at = place(target).Position;
    EXPECT_TRUE(at.x > 240 || at.y < 260) << at.ToString();
  }
  // At (150, 200) the target is below the covered part, so nothing has to move.
  EXPECT_TRUE(place({-2.5f, 0, -1}).IsOnScreen);
}

TEST_F(GuideTest, AMarkerFollowsItsTargetAndGoesWithItsMission) {
  engine::Transform& target = NewObject("Target").Transform();
  target.Position({0, 0, 1});
  ecs::MissionEntity& mission = AddMission(target);
  ecs::MarkerEntity& marker =
      *world::GetTargetMarkerWithOwner(markers, mission.Uid()->Value, target);
  Run();
  EXPECT_TRUE(marker.IsOnScreen());
  const engine::Ref<MarkerItemUiView> item = marker.View()->Value;
  EXPECT_LT((item->Transform().Position() - Vector3{400, 400, 0}).Magnitude(), 0.1f);

  // Who is served there reads the panel.
  int pins = 1;
  // Counted and not kept as a flag, so that an event sent twice would show as 2 or -1.
  item->onVisible.Bind([&] { ++pins; });
  item->onInvisible.Bind([&] { --pins; });
  ecs::GameEntity& shop = contexts.Game().CreateEntity();
  shop.AddUid(core::Uid(8));
  // The shop has the marker's target as its transform and the panel has the shop as its owner,
  // which is what ties the panel to the pin.
  shop.AddTransform(target);
  ecs::FloatingUiEntity& panel = contexts.FloatingUi().CreateEntity();
  panel.AddOwner(core::Uid(8));
  auto& panelView = NewElement("Panel", area->Owner().Parent()).AddComponent<FloatingUiView>();
  panelView.takesRoom = true;
  panel.AddView(panelView);
  panel.IsShowed(true);
  panel.IsVisible(true);
  Run();
  EXPECT_EQ(pins, 1) << "it always hangs there";
  player.AddTransform(NewObject("Hero").Transform());
  player.Transform()->Value->Position(target.Position() + Vector3{2, 0, 0});
  Run();
  EXPECT_EQ(pins, 1) << "not yet there";
  // A panel on show and a player 2 units away do not move the pin. It goes when the shop is being
  // used under the player's own uid, and comes back when the panel is no longer shown.
  shop.AddBeginInteract(player.Uid()->Value);
  Run();
  EXPECT_EQ(pins, 0);
  panel.IsShowed(false);
  Run();
  EXPECT_EQ(pins, 1);

  // It ends below who stands behind its target, and hangs over who stands at it.
  for (const auto& [behind, isShort] : {std::pair{1.0f, true}, {0.0f, false}}) {
    // Seen from above, 1 unit behind the target is 100 pixels higher on the screen. A ceiling
    // below 600, the height of the screen, means that the marker is kept short for him.
    player.Transform()->Value->Position(target.Position() + Vector3{0, 0, behind});
    Run();
    EXPECT_EQ(item->ceiling < 600, isShort) << behind;
  }

  // Behind the wall it counts as out of sight, unless it is pinged.
  target.Position({-1, 0, 2.9f});
  // The target is now at pixel 590, above the area's old border at 500. With the area widened to
  // the whole screen that no longer rules it out, and the wall alone decides.
  area->Stretch();
  Run();
  EXPECT_FALSE(marker.IsOnScreen());
  marker.IsPing(true);
  Run();
  EXPECT_TRUE(marker.IsOnScreen());
  marker.IsPing(false);
  Run();
  // The marker still belongs to the mission, so the end of a ping does not take it away.
  EXPECT_FALSE(marker.IsDestroyed());

  mission.Destroy();
  Run();
  EXPECT_EQ(markers.GetGroup(ecs::MarkerMatcher::Type()).Count(), 0);
  // The item is switched off and not destroyed, so that the next marker can have the same one.
  EXPECT_FALSE(item->Owner().ActiveSelf());

  // The next one takes over the item; nobody's goes when its ping ends.
  ecs::MarkerEntity& ping = world::CreateIndicator(markers, target);
  ping.IsPing(true);
  Run();
  EXPECT_EQ(ping.View()->Value, item);
  EXPECT_TRUE(item->Owner().ActiveSelf());
  ping.IsPing(false);
  Run();
  EXPECT_EQ(markers.GetGroup(ecs::MarkerMatcher::Type()).Count(), 0);
}

TEST_F(GuideTest, APinStaysForWhoStandsBesideItsPlate) {
  engine::SceneObject& object = NewObject("Plate");
  object.AddComponent<core::EntityLink>();
  ecs::GameEntity& plate = contexts.Game().CreateEntity();
  plate.AddUid(core::Uid(8));
  // Ties the object to the entity, so that the target of the mission and the plate are one thing.
  core::Initialize(object.AddComponent<AObjectEp>(), plate, contexts.Game());
  plate.IsCurrencyDropActive(true);
  const ecs::MissionEntity& mission = AddMission(object.Transform());
  Run();
  auto& item = *world::GetTargetMarkerWithOwner(markers, mission.Uid()->Value, object.Transform())
                    ->View()
                    ->Value;
  bool isSeen = true;
  item.onVisible.Bind([&] { isSeen = true; });
  item.onInvisible.Bind([&] { isSeen = false; });
  // This player has a Position but no Transform. At 0.7 beside the plate he is close and the pin
  // stays; being in its trigger, and not the distance, is what hides it.
  object.Transform().Position(player.Position()->Value + Vector3{0.7f, 0, 0});
  Run();
  EXPECT_TRUE(isSeen);
  plate.AddInTriggerInteract(player.Uid()->Value);
  Run();
  EXPECT_FALSE(isSeen) << "he stands on it";
}

TEST_F(GuideTest, TheArrowLeadsToWhatIsOutOfSight) {
  Run();
  EXPECT_FALSE(arrow->arrowGo->ActiveSelf());
  engine::Transform& target = NewObject("Target").Transform();
  // At 800 pixels right of the middle the target is off the screen, which ends at 400. Nothing is
  // in the way yet, so the arrow has to point straight along x.
  target.Position({8, 0, 0});
  ecs::MissionEntity& mission = AddMission(target);
  Run(40);
  EXPECT_TRUE(arrow->arrowGo->ActiveSelf());
  EXPECT_LT(Angle(arrow->arrowTransform->Forward(), Vector3{1, 0, 0}), 2);

  // Junk can be broken, but not always. It lies more to the north.
  auto& junk = NewObject("Junk").AddComponent<engine::NavMeshSource>();
  junk.isObstacle = true;
  // Only the walkable surface takes this source, so the two surfaces disagree about the way ahead.
  junk.surfaces = foundation::NavMeshAreas::WalkableMask();
  // It blocks z from -0.5 to 1.5 across the straight way at z = 0. The shorter way round is to the
  // south, hence the negative z expected below.
  junk.center = {3, 0.5f, 0.5f};
  junk.size = {1, 1, 2};
  // A surface keeps the sources as they were at its last Build, so it is built anew here and again
  // once the junk is switched off.
  locationHolder.Value()->playerNavMeshSurface->Build();
  Run(40);
  EXPECT_GT(Angle(arrow->arrowTransform->Forward(), Vector3{1, 0, 0}), 10);
  EXPECT_LT(arrow->arrowTransform->Forward().z, 0) << "around it";
  junk.Enabled(false);
  locationHolder.Value()->playerNavMeshSurface->Build();
  player.IsVisible(false);
  Run(3);
  EXPECT_FALSE(arrow->arrowGo->ActiveSelf()) << "while he chooses furniture";
  player.IsVisible(true);

  // At pixel (600, 200) the target is in sight, so the arrow stays off although the player is
  // visible again.
  target.Position({2, 0, -1});
  Run(3);
  EXPECT_FALSE(arrow->arrowGo->ActiveSelf());

  // Around the wall's end, not through it.
  target.Position({0, 0, 5});
  Run(40);
  EXPECT_TRUE(arrow->arrowGo->ActiveSelf());
  // The near corner of the wall is at (4, 1.75), and the way there has an x of about 0.92.
  // Straight to the target it would be 0.
  EXPECT_GT(arrow->arrowTransform->Forward().x, 0.7f);

  mission.Destroy();
  Run(3);
  EXPECT_FALSE(arrow->arrowGo->ActiveSelf());
  // The object goes after its mission, and the frames that follow have to get by without it.
  engine::Destroy(target.Owner());
  Run(3);
}

TEST_F(GuideTest, TheArrowComesOutFromBehindThePlayer) {
  engine::Transform& eye = cameraHolder.Value()->Transform();
  // Looks from the south, 45 degrees down, and is moved along with start below, so that the player
  // stays in the middle of the view.
  eye.Position({0, 100, -100});
  eye.Rotation(engine::Quaternion::Euler(45, 0, 0));
  arrow->groundDistance = 0;
  arrow->nearest = 1;
  arrow->beside = 0.8f;
  arrow->farthest = 3;
  engine::Transform& target = NewObject("Target").Transform();
  AddMission(target);
  const Vector3 start{15, 0, -8};
  player.NavMeshAgent()->Value->Warp(start);
  eye.Position(eye.Position() + start);
  // The distances follow from beside, which is the room to keep at the player's side. At -30
  // degrees 0.8 / 0.5 gives 1.6; at 0 there is no way to the side, and farthest stops it at 3; at
  // -90 it would be 0.8 and nearest makes it 1. At 180 the arrow is on the camera's side of him,
  // where he does not hide it, so 1 is enough.
  for (const auto& [heading, distance] :
       {std::pair{0.0f, 3.0f}, {-30.0f, 1.6f}, {-90.0f, 1.0f}, {180.0f, 1.0f}}) {
    const Vector3 way = engine::Quaternion::Euler(0, heading, 0) * Vector3::Forward();
    target.Position(start + way * 9);
    Run(10);
    const auto seen = [&](Vector3 place) {
      const Vector3 screen = cameraHolder.Value()->WorldToScreen(place);
      return engine::Vector2{screen.x, screen.y};
    };
    const Vector3 place = arrow->arrowGo->Transform().Position();
    const Vector3 ground = arrow->Transform().Position() + way * distance;
    // Compared on the screen and not in the world: further out than 1 the arrow is raised, yet it
    // has to be seen over the same point of the ground. The 4 pixels allowed are 0.04 units.
    EXPECT_LT(Distance(seen(place), seen(ground)), 4) << heading;
    EXPECT_EQ(place.y > ground.y + 0.3f, distance > 1) << "over what lies there, " << heading;
  }
}

}  // namespace
}  // namespace presentation
