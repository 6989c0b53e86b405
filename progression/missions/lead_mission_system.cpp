/*
 * At each interval this picks one thing for the current mission and hands it to LeadTo. A step
 * towards a missing currency wins, then a step at the building that owns the target's stock, and
 * the target itself is the fallback. Only the transform he is led to changes here; the mission's
 * target uid stays as it was.
 */
#include "progression/missions/lead_mission_system.h"

#include "economy/currency_service.h"
#include "economy/sources/next_step_service.h"
#include "progression/missions/mission.h"
#include "progression/missions/mission_operations.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/binding.h"
#include "world/entity_queries.h"

namespace progression {

using config::CurrencyAmount;
using ecs::GameEntity;
using ecs::MissionEntity;

// With 100 required, 30 paid to the payee and 50 held by the player, 20 are missing. Without a
// payee nothing counts as paid.
CurrencyAmount LeadMissionSystem::FindMissing(const MissionEntity& mission) const {
  const auto required = mission.RequiredCurrencies();
  if (!required) return {};
  const GameEntity* payee = GetEntityWithUid(_game, required->TargetWalletUid);
  CurrencyAmount first;
  for (const auto& [id, value] : required->Currencies) {
    const int64_t paid = payee ? _currencyService.Get(*payee, id) : 0;
    const int64_t missing = value - paid - _currencyService.PlayerGet(id);
    if (missing <= 0) continue;
    // The first shortage found is kept, unless a later one is the currency he asked for, which
    // then replaces it.
    if (first.IsEmpty() || (mission.HasAskedFor() && mission.AskedFor()->Id == id)) {
      first = {id, missing};
    }
  }
  return first;
}

void LeadMissionSystem::UpdateInterval() {
  MissionEntity* mission = _missions.CurrentEntity();
  // An initialized mission has its Mission component, which the call of Wanted below reads.
  if (!mission || !mission->IsInitialized() || mission->IsComplete()) return;
  const GameEntity* player = _game.PlayerEntity();
  GameEntity* target =
      mission->HasTargetUid() ? GetEntityWithUid(_game, mission->TargetUid()->Value) : nullptr;
  if (!player || !target) return;

  const GameEntity* step = nullptr;
  if (mission->IsTargetShown()) {
    const CurrencyAmount missing = FindMissing(*mission);
    if (!missing.IsEmpty()) step = _nextSteps.GetNextStep(*player, missing.id, missing.value);
  }
  // Its stock may have nothing to offer yet.
  if (!step && target->IsStockPresent()) {
    GameEntity* building = GetEntityWithUid(_game, target->Owner()->Uid);
    const CurrencyAmount wanted = mission->Mission()->Value->Wanted();
    if (building) step = &_nextSteps.GetNextStepAt(*player, *building, wanted);
  }
  LeadTo(_game, *mission, step ? *step : *target);
}

BOUND_AS(LeadMissionSystem, ecs::ISystem)

}  // namespace progression
