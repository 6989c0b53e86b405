// Small questions and changes of mission entities.
#pragma once

#include <span>

#include "config/currency_amount.h"
#include "runtime/contexts/mission_context.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace progression {

// From now on it is the current one.
ecs::MissionEntity& CreateMission(ecs::MissionContext& missions, int index);
// 0 without a mission.
int GetCurrentIndex(ecs::MissionContext& missions);
// Counted from 1.
int GetMissionNumber(const ecs::MissionEntity& mission);

// What the mission is about now. Things without a place change nothing.
void SetTarget(ecs::GameContext& game, ecs::MissionEntity& mission, const ecs::GameEntity& target);
// Where the player is led for it.
void LeadTo(ecs::GameContext& game, ecs::MissionEntity& mission, const ecs::GameEntity& thing);
void TryRemoveTarget(ecs::MissionEntity& mission);

// Listeners hear it at once, as a mission may leave its panel in the same frame.
void UpdateProgress(ecs::MissionEntity& mission, int current, int required);
// How many that were, as only their share is saved.
int RestoreProgress(ecs::MissionEntity& mission, int required);

// Asks for what the work uses up as soon as it has run out, until there is enough for the rest.
struct Supplies {
  core::Uid payee;  // who uses it up, if not the player
  config::CurrencyAmount portion, rest;
  int64_t held = 0;
};
void AskForSupplies(ecs::MissionEntity& mission, const Supplies& supplies);

// Null when there are none, or no player.
ecs::GameEntity* GetNearestEntity(ecs::GameContext& game,
                                  std::span<ecs::GameEntity* const> entities);

}  // namespace progression
