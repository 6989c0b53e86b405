// The story of the yard from the first leaf to the last room, left and come back to on the way. The
// player here only stands where there is something to do, presses what can be pressed, and is given
// the money: whether it can be earned is for the tests of the design data.
#include <algorithm>
#include <gmock/gmock.h>
#include <map>

#include "config/design_text.h"
#include "content/scenes.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "presentation/constructions/construction_ep.h"
#include "progression/actions/action_args.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "ui/game/game_window_controller.h"
#include "ui/levels/player_level_window.h"
#include "ui/settings/settings_window.h"
#include "world/garbage/garbage_group.h"
#include "world/location/location_view.h"

namespace {

using config::EActionType;
using ecs::GameEntity;
using engine::Vector3;
using foundation::GlobalId;

struct Visit {
  explicit Visit(const TemporaryFolder& folder) : app({.dataFolder = folder.path}) {
    content::StartGame({});
    for (int i = 0; i < 600 && !(log.Has("game_start") && !engine::FindScene("Splash")); ++i) {
      Run(0.05f);
    }
    Run(1);
  }
  ~Visit() {
    for (const engine::LogMessage& line : log.Messages()) {
      EXPECT_NE(line.type, engine::LogType::Error) << line.message;
      EXPECT_NE(line.type, engine::LogType::Exception) << line.message;
    }
    app.Quit();
  }

  void Run(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
  }
  template <class T>
  T& Get() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  ecs::Contexts& Contexts() { return Get<ecs::Contexts>(); }
  ecs::ActionContext& Actions() { return Contexts().Action(); }

  void Stand(Vector3 place, float yaw = 0) {
    GameEntity& hero = *Contexts().Game().PlayerEntity();
    hero.NavMeshAgent()->Value->Warp(place);
    hero.Transform()->Value->Rotation(engine::Quaternion::Euler(0, yaw, 0));
  }
  static Vector3 Ahead(float yaw) {
    return engine::Quaternion::Euler(0, yaw, 0) * Vector3::Forward();
  }
  // All but what closes windows.
  void Press(int seconds) {
    for (; seconds > 0; --seconds) {
      Run(1);
      for (engine::SceneObject* root : engine::FindScene("Game")->Roots()) {
        for (engine::Button* button : root->GetComponentsInChildren<engine::Button>()) {
          const std::string& name = button->Owner().Name();
          if (name.find("lose") == std::string::npos && name.find("Back") == std::string::npos &&
              button->IsActive() && button->Interactable()) {
            button->Click();
          }
        }
      }
      // These would catch the joystick's drags.
      Get<ui::IGameWindowController>().Close<ui::PlayerLevelWindow>();
      Get<ui::IGameWindowController>().Close<ui::SettingsWindow>();
    }
  }

  void Give(const config::CurrencyAmount& amount) {
    auto& wallet = Get<economy::ICurrencyService>();
    if (!wallet.PlayerHas(amount)) wallet.PlayerAdd(amount);
  }
  void GiveAll() {
    for (const char* name :
         {"money", "wood", "stone", "metal", "food", "planks", "tiles", "paint"}) {
      Give({config::IdNamed(name), name == std::string("money") ? 400 : 60});
    }
  }
  void Pay(GameEntity& target) {
    if (target.HasPrice()) {
      for (const config::CurrencyAmount& amount : target.Price()->Value) Give(amount);
    }
    for (GameEntity& zone : GetEntitiesWithOwner(Contexts().Game(), target.Uid()->Value)) {
      if (!zone.IsCurrencyDropPlacePresent()) continue;
      Stand(zone.Transform()->Value->Position());
      Run(4);
    }
  }
  void Work(const world::IConstructionView::Parts& parts, Vector3 middle) {
    Stand(middle);
    Run(2);
    for (const auto& part : parts) {
      for (float yaw = 0; yaw < 360; yaw += 90) {
        if (!part || !part->Entity() || part->Entity()->IsComplete()) break;
        const Vector3 place = part->Transform().Position();
        Stand(place + (middle - place).Normalized() * 0.9f, yaw);
        Run(1.5f);
      }
    }
  }
  // The group goes with its last piece.
  void Break(const std::vector<engine::Ref<engine::SceneObject>> pieces) {
    // What a weaker tool didn't hurt is tried again after a step.
    engine::PlayInputFile("0 drag 50% 30% 50% 36% 0.2");
    Run(0.4f);
    for (const auto& piece : pieces) {
      for (int side = 0; side < 24 && piece; ++side) {
        const float yaw = 45.0f * static_cast<float>(side);
        Stand(piece->Transform().Position() - Ahead(yaw) * 1.1f, yaw);
        Run(2);
      }
    }
  }
  void Upgrade() {
    for (GameEntity& building :
         Contexts().Game().GetGroup(ecs::GameMatcher::WeaponUpgradePresent()).GetEntities()) {
      if (building.IsLocked()) continue;
      GiveAll();
      Stand(building.Transform()->Value->Position() - Vector3{0, 0, 1.6f});
      Press(4);
      Run(60);
      Press(4);
    }
  }

  // Its entity may be gone before this ends.
  void Do(const ecs::ActionEntity& action) {
    const GlobalId id = action.PrimaryGlobalId()->Value;
    const EActionType type = action.Type()->Value;
    if (type == EActionType::UpgradeWeapon) return Upgrade();
    if (type == EActionType::DestroyGarbage) {
      for (auto* group : Get<world::ILocationViewHolder>().Value()->All<world::GarbageGroup>()) {
        if (group->actionId == id) return Break(group->outsideGarbages);
      }
      return;
    }
    GameEntity* target =
        GetEntityWithPrimaryGlobalId(Contexts().Game(), progression::ArgsOf(action).id);
    ASSERT_TRUE(target) << config::NameOfId(id);
    if (auto* room = core::GetLinkableAs<presentation::ConstructionEp>(*target)) {
      const Vector3 middle = room->interactable.values->boxTrigger.point->Position();
      if (type == EActionType::CleanConstruction) return Work(room->DirtyParts(), middle);
      Pay(*target);
      return Work(room->FinishParts(), middle);
    }
    Pay(*target);
    if (type == EActionType::UnlockDecorSlot) GiveAll();
    for (float yaw = 0; yaw < 360 && !target->IsComplete(); yaw += 90) {
      Stand(target->Transform()->Value->Position() - Ahead(yaw) * 0.95f);
      Run(4);
      Press(3);
    }
    Run(30);
    Press(1);
  }

  engine::LogCapture log;
  engine::Application app;
};

TEST(Story, GoesOnToItsEnd) {
  const TemporaryFolder folder;
  auto visit = std::make_unique<Visit>(folder);
  std::map<std::string, int> tries;
  for (int step = 1;; ++step) {
    std::vector<std::string> open;
    for (const ecs::ActionEntity& action :
         visit->Actions().GetGroup(ecs::ActionMatcher::Started()).GetEntities()) {
      if (!action.IsComplete()) open.push_back(config::NameOfId(action.PrimaryGlobalId()->Value));
    }
    if (open.empty()) break;
    const std::string next =
        *std::ranges::min_element(open, {}, [&](const std::string& name) { return tries[name]; });
    ASSERT_LE(++tries[next], 4) << "stuck at " << testing::PrintToString(open);
    visit->Do(*GetEntityWithPrimaryGlobalId(visit->Actions(), config::IdNamed(next)));
    visit->Run(1);
    if (step % 8 == 0) {
      visit.reset();
      visit = std::make_unique<Visit>(folder);
    }
  }
  EXPECT_GT(visit->Actions().GlobalIdSet()->Value->Count(), 50u);
}

}  // namespace
