#pragma once

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/time_provider.h"
#include "tests/persistence/temporary_data_folder.h"
#include "world/gameplay/frame_systems.h"

namespace world {

struct FakeTime : core::ITimeProvider {
  float delta = 0;
  float Time() const override { return 0; }
  float DeltaTime() const override { return delta; }
  float UnscaledDeltaTime() const override { return delta; }
  float FixedDeltaTime() const override { return 0; }
  float TimeScale() const override { return 1; }
  engine::UtcTime UtcNow() const override { return {}; }
};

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
