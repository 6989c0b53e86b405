// Whether what the design data names can be built.
#include <gmock/gmock.h>

#include "benchmarks/allocations.h"
#include "config/assets_base.h"
#include "config/camera_prefabs_base.h"
#include "config/character_type.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/prefab_base.h"
#include "config/vfx_base.h"
#include "config/weapon_visual_data.h"
#include "content/cameras.h"
#include "content/characters.h"
#include "content/currency_models.h"
#include "content/effects.h"
#include "content/level/zones.h"
#include "content/payment/pay_zone.h"
#include "content/tools/tools.h"
#include "content/ui/ui_templates.h"
#include "economy/currency_loot_view.h"
#include "economy/currency_pool_service.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/display.h"
#include "engine/log.h"
#include "engine/render.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/behaviours/animator_extensions.h"
#include "media/effects/vfx_object.h"
#include "presentation/characters/player_ep.h"
#include "presentation/interaction/interact_handler_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/weapons/weapon_model_view.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_systems.h"

namespace content {
namespace {

// Registers what the tests build and checks the log at the end of each of them, so a template that
// complains fails its test even if all else is right. The UI templates and zones aren't among
// them; tests that need those register them.
struct GameTemplatesTest : testing::Test {
  GameTemplatesTest() {
    RegisterCharacters();
    RegisterCurrencyModels();
    RegisterCameras();
    RegisterEffects();
    RegisterTools();
  }
  ~GameTemplatesTest() override {
    EXPECT_EQ(log.Errors(), 0);
    EXPECT_FALSE(log.Has("[Animator]")) << "a clip moves what isn't there";
  }

  // Declared before the app, so it is there first and goes last, and hears the app from its start
  // to its end.
  engine::LogCapture log;
  engine::Application app;
};

TEST_F(GameTemplatesTest, CataloguesNameWhatExists) {
  const auto cameras = engine::LoadSingle<config::CameraPrefabsBase>();
  ASSERT_TRUE(cameras);
  const config::CameraSettingsVo& settings = cameras->Settings();
  for (const std::string& id :
       {settings.playerCameraId, settings.previewCameraId, settings.focusOnCameraId}) {
    // A camera must hang above what it looks at. One without an offset would sit inside its
    // target.
    EXPECT_GT(engine::Instantiate(cameras->Get(id)).Offset().y, 1) << id;
  }
  EXPECT_TRUE(cameras->cameraStub);

  const auto effects = engine::LoadSingle<config::VfxBase>();
  ASSERT_TRUE(effects);
  for (const config::VfxInfo& info : effects->VfxInfos()) {
    // Building alone isn't enough: playing also reaches the parts that an effect starts.
    engine::Instantiate(engine::Template<media::VfxObject>(info.prefab)).Play();
  }
  const auto prefabs = engine::LoadSingle<config::PrefabBase>();
  ASSERT_TRUE(prefabs);
  for (const config::ECharacterType type :
       {config::ECharacterType::Tenant, config::ECharacterType::VersatileWorker}) {
    const engine::Template<presentation::CharacterEp> person(prefabs->Get(ToText(type)));
    // The prefab is found by the text of the type, and the person built from it must name the same
    // type again.
    EXPECT_EQ(engine::Instantiate(person).CharacterType(), type);
  }
  // Lets everything built above live for one step, so that its complaints get into the log before
  // the fixture looks there.
  app.Step(0.1f);
}

TEST_F(GameTemplatesTest, CurrenciesCanLieOnTheGroundAndInStacks) {
  for (const auto& currency : engine::LoadAll<config::CurrencyData>("Content/Currencies")) {
    const std::string name = currency->Id();
    // Only currencies that are hidden as well may lack a view. One that the UI shows goes on and
    // has to have a pile.
    if (!currency->view && currency->hideInUi) continue;
    auto& pile = engine::Instantiate(engine::Template<core::EntityPresent>(currency->view));
    EXPECT_TRUE(dynamic_cast<economy::ICurrencyLootView*>(&pile)) << name;
    // What was a pile would have an entity there.
    EXPECT_FALSE(currency->StackModel().Specimen().GetComponent<core::EntityPresent>()) << name;
    EXPECT_FALSE(currency->StockZoneModel().Specimen().GetComponent<core::EntityPresent>()) << name;
  }
}

// Whoever pays throws one after the other.
TEST_F(GameTemplatesTest, CoinsFlyWithoutAllocating) {
  constexpr float Frame = 1.0f / 60;
  config::CurrencyAssets::Preload(1, "Money");
  economy::CurrencyPoolService pools;
  economy::CurrencyLootPool& coins = *pools.Get(1);
  int arrived = 0;
  uint64_t before = 0;
  // Four seconds in all. The first two fill pools and buffers, and from frame 120 on not a single
  // allocation is allowed.
  for (int frame = 0; frame < 240; ++frame) {
    if (frame == 120) before = bench::Allocations();
    // At first more than ever later, so that there are piles enough.
    if (frame % (frame < 60 ? 3 : 4) == 0) {
      economy::CurrencyLootPresent& coin = *coins.Spawn();
      dynamic_cast<economy::ICurrencyLootView&>(coin).PlayDropSpent({3, 0, 2}, [&coin, &arrived] {
        ++arrived;
        // Gives the coin back to the pool. Without this each Spawn would need a new one and the
        // count below would grow.
        dynamic_cast<foundation::IPoolable&>(coin).Dispose();
      });
    }
    app.Step(Frame);
    engine::StepManualTweens(Frame, Frame);
  }
  EXPECT_EQ(bench::Allocations(), before);
  EXPECT_GT(arrived, 50);
}

// Closed until somebody opens them.
TEST_F(GameTemplatesTest, PayZonesShowThePriceAndWhatIsMissing) {
  RegisterUiTemplates();
  config::CurrencyAssets::Preload(1, "Money");
  // The zone is part of a house here, so it has to work as a child and not only on its own.
  engine::RegisterTemplate(
      "House", []() -> auto& {
        engine::SceneObject& house = engine::NewObject("House");
        AddPayZone(house, {1, 0, 2});
        return house;
      });
  ecs::Contexts contexts;
  ecs::GameEventSystems events(contexts.Game());
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  entity.AddUid(core::Uid(1));
  auto& zone = *engine::Instantiate(engine::Template<>("House"))
                    .GetComponentInChildren<presentation::CurrencyDropPlaceEp>();
  core::Initialize(zone, entity, contexts.Game());
  EXPECT_TRUE(entity.IsIgnoreInteracting());
  // As long as the zone is closed it has no canvas at all, not merely a hidden one.
  EXPECT_TRUE(zone.Owner().GetComponentsInChildren<engine::Canvas>().empty());

  entity.IsIgnoreInteracting(false);
  // Only this tells the zone that it was opened. The price is set afterwards, and the label has to
  // follow it without another update.
  events.Update();
  entity.RemainingPrice()->Value->SetRemaining({1, 120});
  std::vector<std::string> shown;
  for (auto* label : zone.Owner().GetComponentsInChildren<engine::Label>()) {
    shown.push_back(label->Text());
  }
  // Exactly one label: with nothing paid yet the price and what is missing are not shown twice.
  EXPECT_THAT(shown, testing::ElementsAre("120"));
  zone.ShowLockedByDistrictLevel(3);
  EXPECT_TRUE(zone.districtLevelLockGo->ActiveInHierarchy());
  EXPECT_EQ(zone.districtLevelText->Text(), "3");
}

TEST_F(GameTemplatesTest, CharactersCanUseEveryTool) {
  auto& player = engine::Instantiate(engine::Template<presentation::PlayerEp>("Player"));
  engine::Animator& animator = *player.animator;
  EXPECT_GT(media::GetClipDuration(animator, "Sweep"), 0);
  // Clips are found by their exact name, with case, and an unknown one lasts 0. The search by
  // animation is content with a part of the name, as "weep" shows.
  EXPECT_EQ(media::GetClipDuration(animator, "sweep"), 0);
  EXPECT_GT(media::GetAnimationDuration(animator, "weep"), 0);

  const auto tools = engine::LoadAll<config::WeaponVisualData>("Content/Weapons");
  // Without any tools the loop would check nothing and pass.
  EXPECT_FALSE(tools.empty());
  for (const auto& tool : tools) {
    EXPECT_TRUE(media::HasParameter(animator, tool->equipAnimationBool)) << tool->Id();
    EXPECT_TRUE(media::HasParameter(animator, tool->attackAnimationBool)) << tool->Id();
    for (const config::WeaponModelVo& model : tool->models) {
      const engine::Template<presentation::WeaponModelView> held(model.model);
      // Hung on the limb that the model names, so this also needs the player to have such a limb.
      engine::Instantiate(held, {.parent = &player.limbs->GetLimb(model.limbType)->Owner()}).Show();
    }
    for (const config::ComboAttack& combo : tool->comboAttacks) {
      for (size_t i = 0; i < combo.hits.size(); ++i) {
        const config::HitSetting& hit = combo.hits[i];
        app.Step(0.02f);
        animator.SetBool(tool->equipAnimationBool, true);
        animator.SetBool(tool->attackAnimationBool, true);
        // Index and speed are set before the trigger, so that the transition it starts finds them
        // in place.
        animator.SetInteger(media::AnimatorParams::ComboIndex, static_cast<int32_t>(i));
        animator.SetFloat(media::AnimatorParams::AttackSpeed,
                          media::GetClipRequiredSpeed(animator, hit.animClip, hit.duration));
        animator.SetTrigger(hit.animTrigger);
        app.Step(0.02f);
        // The states of layer 3 bear the names of their clips, which is why the two can be
        // compared.
        EXPECT_EQ(animator.CurrentState(3), hit.animClip) << tool->Id();
        // A hit of 0.5 seconds gets about 0.6. By then the arms must be back in "Ready", or the
        // next hit couldn't start from there.
        for (float time = 0; time < hit.duration + 0.1f; time += 0.05f) app.Step(0.05f);
        EXPECT_EQ(animator.CurrentState(3), "Ready") << tool->Id();
      }
    }
    // All tools share one player and one animator, so the flags of this tool mustn't stay on for
    // the next.
    animator.SetBool(tool->equipAnimationBool, false);
    animator.SetBool(tool->attackAnimationBool, false);
  }
}

TEST_F(GameTemplatesTest, HandlingSomethingTakesTheWholeBody) {
  auto& player = engine::Instantiate(engine::Template<presentation::PlayerEp>("Player"));
  engine::Animator& animator = *player.animator;
  app.Step(0.02f);
  animator.SetBool(media::AnimatorParams::Interact, true);
  app.Step(0.02f);
  EXPECT_EQ(animator.CurrentState(), "Interact");
  // Layer 2 has to give way completely while the base layer plays "Interact", and within a single
  // step. Afterwards it returns just as fast.
  EXPECT_EQ(animator.LayerWeight(2), 0);
  animator.SetBool(media::AnimatorParams::Interact, false);
  app.Step(0.02f);
  EXPECT_EQ(animator.LayerWeight(2), 1);
}

TEST_F(GameTemplatesTest, LeaveHouseZonesNameTheirHandlerAndCamera) {
  RegisterZones();
  auto& zone =
      engine::Instantiate(engine::Template<presentation::LeaveHouseZoneEp>("LeaveHouseZone"));
  // The camera is read before the zone is tied to the entity, which then receives it as its
  // CameraId.
  zone.Configure(engine::Json::Parse(R"({"camera": "player"})"));
  ecs::Contexts contexts;
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  entity.AddUid(core::Uid(1));
  core::Initialize(zone, entity, contexts.Game());
  EXPECT_EQ(entity.InteractHandler()->Value->handlerType, world::EInteractHandler::LeaveHouseZone);
  EXPECT_EQ(entity.CameraId()->Value->cameraId, "player");
  // The contexts end with this function while the zone lives on in the app, so their tie is cut
  // first.
  zone.Unlink();
}

TEST_F(GameTemplatesTest, ThePlayerWalksWithoutAllocating) {
  engine::SceneObject& ground = engine::NewObject("Ground");
  ground.AddComponent<engine::NavMeshSource>().size = {20, 0.1f, 20};
  // Built after the source has its size, as the mesh is made from what is there at that moment.
  ground.AddComponent<engine::NavMeshSurface>().Build();
  ecs::Contexts contexts;
  ecs::GameEventSystems events(contexts.Game());
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  entity.AddUid(core::Uid(1));
  auto& player = engine::Instantiate(engine::Template<presentation::PlayerEp>("Player"));
  core::Initialize(player, entity, contexts.Game());
  // A point ahead of where he gets to, so turning to a target is part of what is measured.
  player.focusOnTargetIKVb.FocusOn({0, 1, 9});

  uint64_t before = 0;
  for (int frame = 0; frame < 120; ++frame) {
    if (frame == 60) before = bench::Allocations();
    player.animator->LayerWeight(1, 1);
    // Replaced in every frame although the value stays the same, so telling of the change is
    // measured as well.
    entity.ReplaceVelocity({0, 0, 3});
    events.Update();
    app.Step(1.0f / 60);
  }
  EXPECT_EQ(bench::Allocations(), before);
  // 120 frames are 2 seconds, which at a speed of 3 makes 6 at most. Asking for 5 leaves room for
  // the start and still proves that he walked.
  EXPECT_GT(player.Transform().Position().z, 5);
  player.Unlink();
}

TEST_F(GameTemplatesTest, AQuietFrameIsDrawnWithoutAllocating) {
  std::unique_ptr<engine::Display> display;
  try {
    display = engine::Display::Offscreen({180, 320});
  } catch (const engine::DisplayError& error) {
    // A machine that can't draw skips the test instead of failing it.
    GTEST_SKIP() << error.what();
  }
  engine::NewObject("Camera").AddComponent<engine::Camera>();
  // Main finds the camera made in the line above, so the two can't change places.
  engine::Camera::Main()->Transform().Place({0, 10, -10}, engine::Quaternion::Euler(45, 0, 0));
  engine::Instantiate(engine::Template<presentation::PlayerEp>("Player"));
  engine::SceneObject& canvas = engine::NewElement("Canvas");
  canvas.AddComponent<engine::Canvas>();
  engine::NewElement("Text", &canvas).AddComponent<engine::Label>("Some words");
  auto& clock = engine::NewElement("Clock", &canvas).AddComponent<engine::Image>();
  clock.FillAmount(0.3f);
  clock.Fill(engine::FillMethod::Radial);

  uint64_t before = 0;
  // Nothing changes from frame to frame. After 20 frames to settle, the other 20 must get by with
  // what they have.
  for (int frame = 0; frame < 40; ++frame) {
    if (frame == 20) before = bench::Allocations();
    app.Step(1.0f / 60);
  }
  EXPECT_EQ(bench::Allocations(), before);
  // Proves that something was drawn at all. An empty picture would need no allocations either.
  EXPECT_GT(engine::GetRenderCounters().triangles, 500);
}

}  // namespace
}  // namespace content
