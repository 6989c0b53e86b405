/*
 * Binds the level's garbage to its saved entities, works out what each piece can drop, and opens
 * the ground as tools are gained or pieces break. The first system gives entities the attribute id
 * by which the walkable system later finds the weapon level they ask for. Ground is opened by
 * switching off navigation volumes and then bringing the mesh up to date, once for a whole batch.
 * A walkable piece that still stands loses only its trajectory volume; the player volume goes when
 * it breaks.
 */
#include "world/garbage/outside_garbage_systems.h"

#include <algorithm>

#include "config/attributes_base.h"
#include "config/garbage_base.h"
#include "config/weapons_base.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "world/entity_queries.h"
#include "world/garbage/garbage_group.h"
#include "world/garbage/outside_garbage_view.h"
#include "world/garbage/spilled_currency.h"
#include "world/interaction/equip_weapon_values.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"

namespace world {

using ecs::GameEntity;
using ecs::GameMatcher;

namespace {

ecs::Entities<GameEntity> AllGarbage(ecs::GameContext& game) {
  return game.GetGroup(GameMatcher::OutsideGarbagePresent()).GetEntities();
}

// The volumes go with the scene object, before the entity.
void OpenPlayerGround(const GameEntity& garbage) {
  if (!garbage.HasNavMeshPlayerModifier()) return;
  if (auto* volume = garbage.NavMeshPlayerModifier()->Value.Get()) volume->Enabled(false);
}
void OpenTrajectoryGround(const GameEntity& garbage) {
  if (!garbage.HasNavMeshTrajectoryModifier()) return;
  if (auto* volume = garbage.NavMeshTrajectoryModifier()->Value.Get()) volume->Enabled(false);
}

}  // namespace

void OutsideGarbageInitializeSystem::Initialize() {
  const auto views = _locationViewHolder.Value()->All<IOutsideGarbageView>();
  const std::vector<const engine::SceneObject*> tidy = TidyPieces();
  // Stays null where nothing was saved. The views must come in the same order at each start, or a
  // saved entity would be bound to another piece.
  std::vector<GameEntity*> byIndex(views.size());
  for (GameEntity& saved : AllGarbage(_game)) {
    // -1 stands for no index. With 5 views only 0 to 4 fit, so entities saved when the level had
    // more pieces are passed over.
    const int index = saved.HasIndex() ? saved.Index()->Value : -1;
    if (index >= 0 && index < std::ssize(byIndex)) byIndex[index] = &saved;
  }
  for (size_t i = 0; i < views.size(); ++i) {
    core::EntityPresent& present = views[i]->Present();
    GameEntity* garbage = byIndex[i];
    // Only asked for pieces without a saved entity; a saved one goes by its own state. No entity
    // is made for a tidy piece, so the next start decides the same way from the done actions.
    if (!garbage && std::ranges::count(tidy, &present.Owner()) > 0) {
      present.Owner().SetActive(false);
      engine::Destroy(present.Owner());
      continue;
    }
    if (!garbage) {
      garbage = &_game.CreateEntity();
      // By this the next start finds the entity again.
      garbage->AddIndex(static_cast<int>(i));
    }
    // The entity itself is kept: its complete flag is what removes the piece again at the next
    // start.
    if (garbage->IsComplete()) {
      // Asleep, so that the ground is free before it is gone.
      present.Owner().SetActive(false);
      engine::Destroy(present.Owner());
    } else if (const config::GarbageVo* kind = _garbageBase.TryGet(views[i]->Id())) {
      core::Initialize(present, *garbage, _game);
      Configure(*garbage, kind->attributeId);
    } else {
      engine::LogError(engine::Format("[{0}] Cannot initialize garbage with id '{1}'",
                                      "OutsideGarbageInitializeSystem", views[i]->Id()),
                       &present);
    }
  }
  // Once, after the fate of all the pieces is settled.
  _navigationService.BuildAllNavMesh();
}

// What a later version adds to a place doesn't lie where the player has tidied up already.
std::vector<const engine::SceneObject*> OutsideGarbageInitializeSystem::TidyPieces() const {
  std::vector<const engine::SceneObject*> pieces;
  // Without a set of done actions no piece counts as tidy.
  const auto done = _actions.GlobalIdSet();
  if (!done) return pieces;
  for (const GarbageGroup* group : _locationViewHolder.Value()->All<GarbageGroup>()) {
    if (!done->Value->Contains(group->actionId)) continue;
    // A null among these does no harm, as they are only compared with the address of a living
    // owner.
    for (const auto& piece : group->outsideGarbages) pieces.push_back(piece.Get());
  }
  return pieces;
}

void OutsideGarbageInitializeSystem::Configure(GameEntity& garbage,
                                               foundation::GlobalId attributeId) {
  // Replaced rather than added, since a saved entity may have one already; the id from the tables
  // wins.
  garbage.ReplaceAttributeId(attributeId);
  const config::AttributesVo* attributes = _attributesBase.TryGet(attributeId);
  if (!attributes) return;
  // The zones get the same two values that the walkable system compares with a tool, so both ask
  // for the same weapon.
  for (GameEntity* zone : GetOwnedEntities(_game, garbage, GameMatcher::EquipWeapon())) {
    zone->EquipWeapon()->Value->SetTargetGroup(attributes->targetGroup, attributes->weaponLevel);
  }
}

void OutsideGarbageDropInitializeSystem::Initialize() {
  for (GameEntity& garbage : AllGarbage(_game)) {
    if (garbage.IsComplete() || !garbage.HasLinkable() || !garbage.HasGlobalId()) continue;
    const config::GarbageVo* kind = _garbageBase.TryGet(garbage.GlobalId()->Value);
    const ecs::AttributeEntity* attributes = GetEntityWithUid(_attributes, garbage.Uid()->Value);
    const auto healthShare = attributes ? HealthShare(*attributes) : std::nullopt;
    // Without a share of health to measure by, neither drop component is added.
    if (!kind || !healthShare) continue;

    using economy::CurrencyUtils;
    // With 100 coins and a final share of 0.3, 30 wait for the end and 70 spill with the damage. A
    // piece loaded at half health still holds 35 of those 70.
    auto atTheEnd = CurrencyUtils::GetPercents(kind->currencies, kind->finalDropPercent);
    auto total = CurrencyUtils::Subtract(kind->currencies, atTheEnd);
    auto remainder = Kept(total, *healthShare);
    garbage.AddDropCurrencyByHealth(kind->regularDropMax, std::move(total), std::move(remainder));
    // Without this component, DropCurrencyByHealthSystem drops the remainder itself when health
    // reaches zero.
    if (CurrencyUtils::IsEmpty(atTheEnd)) continue;
    garbage.AddDropCurrencyOnDead(kind->finalDropMax, std::move(atTheEnd));
  }
}

void OutsideGarbageWalkableInitializeSystem::Execute(
    const ecs::Entities<ecs::WeaponEntity>& weapons) {
  bool hasOpened = false;
  for (const ecs::WeaponEntity& weapon : weapons) {
    // Filter has made sure that there is a level.
    const int level = weapon.Level()->Value;
    const config::WeaponLevelVo* tool = _weaponsBase.TryGetWeapon(weapon.WeaponId()->Value, level);
    if (!tool) continue;
    for (GameEntity& garbage : AllGarbage(_game)) {
      hasOpened = true;
      if (garbage.IsComplete()) {
        OpenTrajectoryGround(garbage);
        OpenPlayerGround(garbage);
        continue;
      }
      // The flag stays, so a piece that an earlier tool opened isn't measured against this one,
      // which may be weaker.
      if (!garbage.IsWalkable()) {
        const config::AttributesVo* attributes =
            garbage.HasAttributeId() ? _attributesBase.TryGet(garbage.AttributeId()->Value)
                                     : nullptr;
        // The level is a minimum: a piece that asks for 3 stays shut to a tool of level 2 and
        // opens to 3 or 4, provided the tool's target groups include its own.
        if (!attributes || level < attributes->weaponLevel) continue;
        if (std::ranges::count(tool->targetGroups, attributes->targetGroup) == 0) continue;
        garbage.IsWalkable(true);
      }
      // Ways may now lead through the piece, but its player volume stays on while it stands.
      OpenTrajectoryGround(garbage);
    }
  }
  if (hasOpened) _navigationService.BuildAllNavMesh();
}

void DeadOutsideGarbageSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& garbage : entities) {
    // Comes before the check of the id, so that a piece without one frees the ground too.
    OpenPlayerGround(garbage);
    if (!garbage.HasGlobalId()) continue;
    if (const config::GarbageVo* kind = _garbageBase.TryGet(garbage.GlobalId()->Value)) {
      services::AnalyticEvents::GarbageDestroyed(kind->name);
    }
  }
  // The player's mesh is enough, as only player volumes were switched off above.
  _navigationService.UpdatePlayerNavMesh();
  // Asked for once, however many pieces broke together.
  _adsService.ShowInterstitial(services::AdPlaces::GARBAGE_BREAK_INTER);
}

BOUND_AS(OutsideGarbageInitializeSystem, ecs::ISystem)
BOUND_AS(OutsideGarbageDropInitializeSystem, ecs::ISystem)
BOUND_AS(OutsideGarbageWalkableInitializeSystem, ecs::ISystem)
BOUND_AS(DeadOutsideGarbageSystem, ecs::ISystem)

}  // namespace world
