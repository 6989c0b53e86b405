/*
 * Follows one target of the world until it is bought, cleared or repaired. A table row picks the
 * test for that; Initialize sets target and price, and Execute polls the test until it holds, then
 * completes the mission.
 */
#include "progression/missions/build_mission.h"

#include "engine/text.h"
#include "progression/missions/mission_operations.h"

namespace progression {

using config::EMissionType;
using ecs::GameEntity;

namespace {

bool IsComplete(const GameEntity& target) {
  return target.IsComplete();
}
bool IsBought(const GameEntity& target) {
  return !target.IsLocked();
}

// Missions keep a reference to their row, so the table has to outlive them.
constexpr BuildKind BuildKinds[] = {
    {EMissionType::BuildStation, "station", IsComplete},
    {EMissionType::BuildFactory, "factory", IsBought},
    {EMissionType::BuildGenerator, "generator", IsBought},
    {EMissionType::BuildWeaponUpgrade, "weapon upgrade", IsBought},
    {EMissionType::UnlockBlockage, "blockage", IsComplete},
    {EMissionType::RestoreRepairable, "repairable", IsComplete},
};

}  // namespace

const BuildKind* FindBuildKind(EMissionType type) {
  for (const BuildKind& kind : BuildKinds) {
    if (kind.type == type) return &kind;
  }
  return nullptr;
}

void BuildMission::Initialize() {
  GameEntity* target = GetEntityWithPrimaryGlobalId(_game, Id());
  if (!target) throw MissionInitializationException(engine::Format("No {0} entity", _kind.name));
  // Tested before the price is looked up, so a target that is done already needs no settings.
  if (_kind.isDone(*target)) return Complete();
  Price price;
  if (!_findPrice(Id(), price)) {
    throw MissionInitializationException(engine::Format("No {0} settings", _kind.name));
  }
  _target = ecs::EntityRef(*target);
  SetTarget(_game, Mission(), *target);
  if (price) Mission().ReplaceRequiredCurrencies(target->Uid()->Value, price);
  UpdateProgress(Mission(), 0, 1);
}

void BuildMission::Execute() {
  const GameEntity* target = _target.Get();
  // A target that has left the world counts as done.
  if (target && !_kind.isDone(*target)) return;
  UpdateProgress(Mission(), 1, 1);
  Mission().TryRemoveRequiredCurrencies();
  Complete();
}

}  // namespace progression
