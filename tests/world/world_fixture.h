/*
 * Sets up a temporary data folder, an application and a game context, and starts gameUid before a
 * test makes its first entity, so that OwnedBy can tie a new entity to its owner by Uid; running
 * systems is left to each test.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "tests/persistence/temporary_data_folder.h"
#include "tests/runtime/core/fake_time.h"
#include "world/frame_systems.h"

namespace world {

using core::FakeTime;

struct WorldTest : testing::Test {
  WorldTest() { gameUid.Initialize(); }

  ecs::GameEntity& OwnedBy(const ecs::GameEntity& owner) {
    ecs::GameEntity& entity = game.CreateEntity();
    entity.AddOwner(owner.Uid()->Value);
    return entity;
  }

  TemporaryDataFolder folder;
  engine::Application app;
  engine::LogCapture log;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  GameUidEntitySystem gameUid{game};
  FakeTime time;
};

}  // namespace world
