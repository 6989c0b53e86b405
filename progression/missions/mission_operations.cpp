/*
 * Helpers that the mission systems and the missions use to change a mission entity in a consistent
 * way. The target uid says what the mission is about, and the target transform says where the
 * player is led, which may be somewhere else. Changes of the transform drive the systems that make
 * and remove the indicator, so the functions here avoid replacing it with the same value.
 */
#include "progression/missions/mission_operations.h"

#include <cmath>
#include <limits>

#include "config/missions_base.h"
#include "engine/math.h"
#include "engine/text.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/uid_generator.h"
#include "world/entity_queries.h"

namespace progression {

using config::CurrencyAmount;
using ecs::GameEntity;
using ecs::MissionEntity;

MissionEntity& CreateMission(ecs::MissionContext& missions, int index) {
  MissionEntity& mission = missions.CreateEntity();
  mission.AddUid(core::UidGenerator::Next());
  mission.AddIndex(index);
  mission.AddProgress(0);
  // ConfigureMissionSystem reacts to this flag and reads the index, which is therefore set before
  // it.
  mission.IsCurrent(true);
  return mission;
}

int GetCurrentIndex(ecs::MissionContext& missions) {
  const MissionEntity* current = missions.CurrentEntity();
  return current ? current->Index()->Value : 0;
}

int GetMissionNumber(const MissionEntity& mission) {
  return mission.Index()->Value + 1;
}

void SetTarget(ecs::GameContext& game, MissionEntity& mission, const GameEntity& target) {
  const core::Uid uid = target.Uid()->Value;
  // Setting the same target again does nothing, so it does not undo a detour that LeadTo has made
  // since.
  if (!target.HasTransform() || (mission.HasTargetUid() && mission.TargetUid()->Value == uid)) {
    return;
  }
  mission.ReplaceTargetUid(uid);
  LeadTo(game, mission, target);
}

void LeadTo(ecs::GameContext& game, MissionEntity& mission, const GameEntity& thing) {
  const GameEntity& place = world::GetStandingPlace(game, thing);
  if (!place.HasTransform()) return;
  const engine::Ref<engine::Transform>& transform = place.Transform()->Value;
  // Replacing an equal transform would count as a change and have the indicator destroyed and
  // built anew.
  if (mission.HasTargetTransform() && mission.TargetTransform()->Value == transform) return;
  mission.ReplaceTargetTransform(transform);
  mission.IsShowIndicator(mission.Data()->Value->showIndicator);
}

void TryRemoveTarget(MissionEntity& mission) {
  mission.TryRemoveTargetUid();
  mission.TryRemoveTargetTransform();
  mission.IsShowIndicator(false);
}

void UpdateProgress(MissionEntity& mission, int current, int required) {
  const std::string text = engine::Format("{0}/{1}", current, required);
  // With nothing required the share is 1, which also avoids a division by zero.
  const float share =
      required > 0 ? static_cast<float>(current) / static_cast<float>(required) : 1.0f;
  mission.ReplaceProgress(share);
  mission.ReplaceProgressText(text);
  if (const auto listener = mission.MissionProgressListener()) listener->Invoke(mission, share);
  if (const auto listener = mission.ProgressTextListener()) listener->Invoke(mission, text);
}

int RestoreProgress(MissionEntity& mission, int required) {
  const float product = mission.Progress()->Value * static_cast<float>(required);
  // The share is a float, so 3 of 7 may come back as slightly less than 3; rounding restores the 3
  // where cutting off would give 2.
  const int current = engine::ToInt32(std::nearbyint(static_cast<double>(product)));
  UpdateProgress(mission, current, required);
  return current;
}

void AskForSupplies(MissionEntity& mission, const Supplies& supplies) {
  const auto asked = mission.RequiredCurrencies();
  const CurrencyAmount before = asked ? asked->Currencies[0] : CurrencyAmount::Empty;
  // Asking starts below one portion but ends only at the whole rest. With a portion of 10 and a
  // rest of 50, holding 5 asks for 50, holding 30 leaves that request standing, and holding 50
  // removes it.
  if (supplies.held < std::min(supplies.portion.value, supplies.rest.value)) {
    if (before != supplies.rest) {
      mission.ReplaceRequiredCurrencies(supplies.payee, {supplies.rest});
    }
  } else if (supplies.held >= std::min(before.value, supplies.rest.value)) {
    mission.TryRemoveRequiredCurrencies();
  }
}

GameEntity* GetNearestEntity(ecs::GameContext& game, std::span<GameEntity* const> entities) {
  const GameEntity* player = game.PlayerEntity();
  if (!player || !player->HasTransform()) return nullptr;
  const engine::Vector3 from = player->Transform()->Value->Position();
  GameEntity* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (GameEntity* entity : entities) {
    if (!entity->HasTransform()) continue;
    const float distance = (entity->Transform()->Value->Position() - from).SqrMagnitude();
    // Squared distances sort like real ones and need no root. On a tie the later entity wins.
    if (distance > least) continue;
    least = distance;
    nearest = entity;
  }
  return nearest;
}

}  // namespace progression
