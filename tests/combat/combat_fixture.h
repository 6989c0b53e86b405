// A hero with tools, things to hit, and all systems that make the one act on the other.
#pragma once

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

#include "combat/aims/aim_service.h"
#include "combat/attributes.h"
#include "config/assets_base.h"
#include "config/weapon_visual_data.h"
#include "config/weapons_base.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/damage_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/input_context.h"
#include "runtime/contexts/weapon_context.h"
#include "tests/persistence/temporary_data_folder.h"
#include "tests/runtime/core/fake_time.h"

namespace combat {

// Answers no to both switches, whatever the surroundings; weaponsBase below is built on it.
struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// Gives each test a folder of its own, an application that reads its assets from there, and fresh
// contexts. Member order matters: the folder must exist before app takes its path, contexts before
// the references into it, and appConfig before weaponsBase. The visual assets are shared static
// state, so they are cleared on both sides of a test, and a visual written by one is not found by
// the next.
struct CombatTest : testing::Test {
  CombatTest() { config::WeaponVisualAssets::Clear(); }
  ~CombatTest() override { config::WeaponVisualAssets::Clear(); }

  // How tools of that visualId behave.
  void WriteVisual(const std::string& name, const std::string& json) {
    const auto path = folder.path / "assets/Content/Weapons" / (name + ".json");
    // An output stream does not create folders, so without this the write would fail silently.
    std::filesystem::create_directories(path.parent_path());
    // The stream is a temporary, so the text is flushed and the file closed before the function
    // returns.
    std::ofstream(path) << json;
  }

  // Makes two entities in two contexts that are joined by nothing but their equal uid.
  ecs::GameEntity& Thing(engine::Vector3 position, float health = 10) {
    ecs::GameEntity& thing = game.CreateEntity();
    // Counts up before use, so the first thing gets uid 1. Uids that tests choose by hand must
    // stay clear of this run.
    const core::Uid uid(++lastUid);
    thing.AddUid(uid);
    thing.AddPosition(position);
    thing.AddRotation({});
    engine::Transform& transform = engine::NewObject("Thing").Transform();
    transform.Position(position);
    thing.AddTransform(transform);
    ecs::AttributeEntity& numbers = attributes.CreateEntity();
    numbers.AddUid(uid);
    numbers.AddHealth(health);
    numbers.AddWeaponLevel(1);
    Add(numbers, EAttributeType::HealthMax, health);
    // Damage and attack speed of 1 are neutral factors: dps and hit durations pass through
    // unchanged until a test sets another base.
    Add(numbers, EAttributeType::Damage, 1);
    Add(numbers, EAttributeType::AttackSpeed, 1);
    return thing;
  }
  ecs::AttributeEntity& NumbersOf(const ecs::GameEntity& thing) {
    // Needs a thing whose numbers still exist; the result is dereferenced unchecked.
    return *GetEntityWithUid(attributes, thing.Uid()->Value);
  }
  float HealthOf(const ecs::GameEntity& thing) { return NumbersOf(thing).Health()->Value; }

  TemporaryDataFolder folder;
  engine::Application app{{.assetsFolder = folder.path / "assets"}};
  engine::LogCapture log;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  ecs::AttributeContext& attributes = contexts.Attribute();
  ecs::DamageContext& damages = contexts.Damage();
  ecs::WeaponContext& weapons = contexts.Weapon();
  core::FakeTime time;
  PackagedOnly appConfig;
  config::WeaponsBase weaponsBase{appConfig};
  AimService aims{game, weaponsBase};
  uint32_t lastUid = 0;
};

}  // namespace combat
