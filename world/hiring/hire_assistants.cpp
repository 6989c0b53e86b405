/*
 * Binds the hiring spots of a location to entities and takes them from a price to a worker.
 * Initialize finds or creates the entity for a view; the configuring system then gives spots that
 * are not Complete their price from the table. Payment swaps Price for Complete, and that change
 * makes the last system provide the worker. A saved spot that is Complete skips the price and goes
 * straight to that last step. The steps share no state but the spot's components and its linked
 * view, so a spot without a view is passed over.
 */
#include "world/hiring/hire_assistants.h"

#include "config/hire_assistants_base.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "world/entity_factory.h"
#include "world/entity_queries.h"
#include "world/location/location_view.h"

namespace world {

using ecs::GameEntity;

namespace {

// By which a save finds the spot of a character again, so this never changes.
foundation::UGuid IdOf(std::string_view characterId) {
  // A 64-bit FNV-1a hash: xor the character in, then multiply. Constants, order of steps and the
  // byte picked below all shape the id, so changing one of them cuts saved spots off from their
  // views.
  uint64_t hash = 0xcbf29ce484222325;
  foundation::UGuid::Bytes bytes{};
  // Runs at least once per byte of the id, so a short name still fills it. For "abc", rounds 0 to
  // 2 mix in a character and later rounds just multiply.
  for (size_t i = 0; i < std::max(characterId.size(), bytes.size()); ++i) {
    if (i < characterId.size()) hash ^= static_cast<uint8_t>(characterId[i]);
    hash *= 0x100000001b3;
    // Takes bits 32 to 39 of the hash. Names longer than the id wrap round to its start, and xor
    // keeps what earlier rounds put there.
    bytes[i % bytes.size()] ^= static_cast<uint8_t>(hash >> 32);
  }
  return bytes;
}

}  // namespace

void HiringAssistantsInitializeSystem::Initialize() {
  for (IHireAssistantView* view : _locationViewHolder.Value()->All<IHireAssistantView>()) {
    const auto id = IdOf(view->CharacterId());
    GameEntity* saved = GetEntityWithUGuid(_game, id);
    // An entity that is linked already has its view, so a second view with the same character id
    // ends up here. The first keeps the spot, the second is logged and left unbound.
    if (saved && saved->HasLinkable()) {
      engine::LogError(engine::Format("[HiringAssistantsInitializeSystem] {0} waits at two places",
                                      view->CharacterId()));
      continue;
    }
    GameEntity& spot = saved ? *saved : _game.CreateEntity();
    // Set before the next view is looked at, so that a duplicate finds this entity by its id. A
    // saved spot was found by that id and has it already.
    if (!saved) spot.AddUGuid(id);
    core::Initialize(view->Present(), spot, _game);
    // A spot restored as Complete gets the same flag that OnCurrencySubtracted leaves after a
    // purchase.
    spot.IsCurrencyDropActive(!spot.IsComplete());
  }
}

void ConfigureHireAssistantSystem::Execute(const ecs::Entities<GameEntity>& spots) {
  for (GameEntity& spot : spots) {
    const auto* view = core::GetLinkableAs<IHireAssistantView>(spot);
    // A price on a Complete spot would offer a worker that is hired already.
    if (spot.IsComplete() || !view) continue;
    const config::HireAssistantVo* config = _hireAssistantsBase.TryGet(view->CharacterId());
    if (config) {
      // Replaces instead of adding, because a saved spot may bring a Price along; the one from the
      // table wins.
      spot.ReplacePrice({config->price});
    } else {
      engine::LogError(engine::Format("[ConfigureHireAssistantSystem] No assistant with id {0}",
                                      view->CharacterId()));
    }
  }
}

void CompleteByPriceHireAssistantSystem::OnCurrencySubtracted(GameEntity& spot) {
  spot.RemovePrice();
  spot.IsCurrencyDropActive(false);
  // This wakes CompleteHireAssistantSystem, so it comes last, when the spot is no longer for sale.
  spot.IsComplete(true);
}

void CompleteHireAssistantSystem::Execute(const ecs::Entities<GameEntity>& spots) {
  for (const GameEntity& spot : spots) {
    const auto* view = core::GetLinkableAs<IHireAssistantView>(spot);
    if (!view) continue;
    // Workers can be there before the spot reports Complete, for instance when both come from a
    // save.
    const EntityList workers = GetOwnedEntities(_game, spot, ecs::GameMatcher::CharacterType());
    bool isFirst = true;
    for (GameEntity* worker : workers) {
      // With three workers the first stays and the other two are marked for destruction. With
      // none, isFirst is still true after the loop, and that is the one case in which a worker is
      // created below.
      if (!isFirst) worker->IsDestroyed(true);
      worker->ReplaceCharacterId(view->CharacterId());
      isFirst = false;
    }
    if (!isFirst) continue;
    const engine::Transform& place = *spot.Transform()->Value;
    // The spot's Uid goes along as the owner, by which GetOwnedEntities finds this worker next
    // time instead of a second one being made.
    CreateVersatileWorker(_game, spot.Uid()->Value, view->CharacterId(), place.Position(),
                          place.Rotation());
  }
}

GameEntity* HireAssistantService::GetHireAssistant(std::string_view characterId) const {
  for (GameEntity& spot : _group.GetEntities()) {
    const auto* view = core::GetLinkableAs<IHireAssistantView>(spot);
    // Compares with the linked view, since the character id is not kept on the spot entity here.
    // When several spots match, the first one in the group is returned.
    if (view && view->CharacterId() == characterId) return &spot;
  }
  return nullptr;
}

BOUND_AS(HiringAssistantsInitializeSystem, ecs::ISystem)
BOUND_AS(ConfigureHireAssistantSystem, ecs::ISystem)
BOUND_AS(CompleteByPriceHireAssistantSystem, ecs::ISystem)
BOUND_AS(CompleteHireAssistantSystem, ecs::ISystem)
BOUND_AS(HireAssistantService, IHireAssistantService)

}  // namespace world
