/*
 * Connects things to the behaviour they name and holds two such behaviours. When a thing gains an
 * InteractHandler component, the system looks up the handler for its type and lets it subscribe to
 * that entity; from then on events drive the handler directly, without the system. One handler
 * moves building materials to the house when a character leaves its zone, the other shows the
 * broken places of a house with the camera. Subscriptions are kept in the handler, so they end
 * with it at the latest.
 */
#include "world/interaction/interact_handlers.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/currency_trait.h"
#include "economy/currency_service.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/camera/camera_service.h"
#include "world/entity_operations.h"
#include "world/entity_queries.h"

namespace world {

using ecs::GameEntity;

namespace {

// A currency without an asset counts as no material and so stays with the character.
bool IsMaterial(foundation::GlobalId currencyId) {
  const auto& currency = config::CurrencyAssets::Get(currencyId);
  return currency && currency->Vo.currencyTrait == config::ECurrencyTrait::Material;
}

}  // namespace

void InteractHandlerSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    const EInteractHandler type = entity.InteractHandler()->Value->handlerType;
    // Find gives a pointer to the stored handler pointer, or null when no handler is registered
    // for the type. The thing then stays without behaviour and the rest go on.
    if (IInteractHandler** handler = _handlers.Find(type)) {
      (*handler)->Initialize(entity);
    } else {
      engine::LogError(engine::Format("[{0}] No handler of type '{1}' for entity {2}",
                                      "IInteractHandler", type, entity));
    }
  }
}

void RetrieveHouseMaterialsInteractHandler::Initialize(GameEntity& zone) {
  // Leaving shows as the removal of BeginInteract. The removed component is handed to the
  // callback, and the character's Uid is taken from it.
  _subscriptions.Add(SubscribeOnComponentRemoved<ecs::BeginInteractComponent>(
      zone,
      [this](GameEntity& left, ecs::BeginInteractComponent& begun) { HandOver(left, begun.Uid); }));
}

void RetrieveHouseMaterialsInteractHandler::HandOver(const GameEntity& zone,
                                                     core::Uid characterUid) {
  if (!zone.HasOwner()) return;
  const GameEntity* character = core::TryGetNotDestroyedEntity(_game, characterUid);
  const GameEntity* house = core::TryGetNotDestroyedEntity(_game, zone.Owner()->Uid);
  // Either side may be gone by the time the zone is left, as when the removal is part of a
  // teardown; nothing is moved then.
  if (!character || !house) return;
  // The amounts are collected first because Move changes the wallet, which must not happen while
  // its currencies are being walked through.
  ecs::TemporaryList<config::CurrencyAmount> materials;
  for (const auto& [id, held] :
       _currencyService.GetOrCreateWallet(*character).Currencies()->Value) {
    if (IsMaterial(id)) materials->push_back({id, held});
  }
  for (const config::CurrencyAmount& amount : materials) {
    // Moves the full amount held. A character with 5 of a material and 20 of another kind of
    // currency hands over the 5 and keeps the 20.
    _currencyService.Move(characterUid, house->Uid()->Value, amount);
  }
}

void ShowHouseIssueInteractHandler::Initialize(GameEntity& zone) {
  _subscriptions.Add(zone.SubscribeInteracted(
      engine::Bind<&ShowHouseIssueInteractHandler::OnInteracted>(this), true));
}

void ShowHouseIssueInteractHandler::OnInteracted(GameEntity& zone, const core::Uid&) {
  const GameEntity* house = FindParentHouseEntity(_game, zone);
  if (!house) return;
  for (const GameEntity& place : GetEntitiesWithOwner(_game, house->Uid()->Value)) {
    // The house owns other entities too, so just breakage places with an index and a position are
    // shown.
    if (!place.IsBreakagePlacePresent() || !place.HasIndex() || !place.HasTransform()) continue;
    // A place marked as destroyed can still be listed among the owned entities, but is no longer
    // worth a look.
    if (!place.IsDestroyed()) _cameraService.CreatePreview(place.Transform()->Value, 1);
  }
}

BOUND_AS(InteractHandlerSystem, ecs::ISystem)
BOUND_AS(RetrieveHouseMaterialsInteractHandler, IInteractHandler)
BOUND_AS(ShowHouseIssueInteractHandler, IInteractHandler)

}  // namespace world
