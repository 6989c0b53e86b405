/*
 * Handles the actions that open something in the world, with the differences between types kept as
 * rows of a table. Configure stores the arguments, whose id names the target entity; Start opens
 * the target, or completes the action if the target is done already; Update completes it once the
 * row's check holds. StartStage and CompleteStage form a pair around this, allowing and
 * withdrawing the crafting of the price, so both have to arrive at the same one.
 */
#include "progression/actions/world_action_handler.h"

#include "config/action_type.h"
#include "config/blockages_base.h"
#include "config/constructions_base.h"
#include "economy/crafting/craft_service.h"
#include "engine/text.h"
#include "progression/actions/action_args.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "world/camera/camera_action.h"
#include "world/camera/camera_service.h"
#include "world/payment/buy_zone_view.h"

namespace progression {

using config::EActionType;
using ecs::GameEntity;

// One row describes one type. The text in missing is what Start reports when no entity has the id,
// which takes the place of {0}.
struct WorldAction {
  EActionType type;
  const char* missing;
  bool (*isDone)(const GameEntity& target);
  void (*open)(GameEntity& target);
};

namespace {

bool IsClean(const GameEntity& target) {
  return target.IsClean();
}
bool IsComplete(const GameEntity& target) {
  return target.IsComplete();
}
bool IsBought(const GameEntity& target) {
  return !target.IsLocked();
}

void Unlock(GameEntity& target) {
  target.IsLocked(false);
}
void LetInteract(GameEntity& target) {
  target.IsIgnoreInteracting(false);
}
void LetClean(GameEntity& target) {
  if (target.IsLocked()) LetInteract(target);
}
void LetPay(GameEntity& target) {
  target.IsCurrencyDropActive(true);
}
void LetPayIfLocked(GameEntity& target) {
  if (target.IsLocked()) LetPay(target);
}
// Payment goes to a separate zone entity, reached through the target's linked view, and not to the
// target itself. Without a view or a zone nothing is activated.
void OpenBuyZone(GameEntity& target) {
  const auto* view = core::GetLinkableAs<world::IBuyZoneView>(target);
  if (GameEntity* zone = view ? view->BuyZone() : nullptr) LetPay(*zone);
}

// The check needn't test what the opening changes: UnlockBlockage clears the lock but is done when
// the target is complete, and UnlockFactory activates the currency drop of the buy zone but is
// done when the factory is no longer locked. The first row of a type wins, so a type should appear
// once.
constexpr WorldAction WorldActions[] = {
    {EActionType::UnlockBlockage, "No blockage entity: {0}", IsComplete, Unlock},
    {EActionType::CleanConstruction, "No construction: {0}", IsClean, LetClean},
    {EActionType::InstallConstruction, "No construction: {0}", IsComplete, LetPayIfLocked},
    {EActionType::RestoreRepairable, "No repairable: {0}", IsComplete, LetInteract},
    {EActionType::UnlockFactory, "No factory: {0}", IsBought, OpenBuyZone},
    {EActionType::UnlockCraft, "No station: {0}", IsComplete, LetPay},
    {EActionType::UnlockGenerator, "No generator: {0}", IsBought, LetPay},
    {EActionType::UnlockDecorSlot, "No decor slot: {0}", IsComplete, Unlock},
    {EActionType::UnlockWeaponUpgrade, "No weapon upgrade: {0}", IsBought, OpenBuyZone},
    {EActionType::UnlockWeaponLoot, "No weapon loot: {0}", IsComplete, LetInteract},
};

}  // namespace

// The pointer leads into the constant table and stays valid for the whole run. Null means that the
// type isn't a world action.
const WorldAction* FindWorldAction(EActionType type) {
  for (const WorldAction& action : WorldActions) {
    if (action.type == type) return &action;
  }
  return nullptr;
}

// Looked up anew on each call instead of being stored, so no pointer to an entity is held between
// updates.
GameEntity* WorldActionHandler::Target(const ecs::ActionEntity& action) const {
  return GetEntityWithPrimaryGlobalId(_game, ArgsOf(action).id);
}

void WorldActionHandler::Configure(const config::ActionVo& actionVo, ecs::ActionEntity& action) {
  AddArgs(action, actionVo);
}

namespace {

// What the player may have to craft for it.
std::span<const config::CurrencyAmount> PriceOf(EActionType type, foundation::GlobalId id,
                                                const config::IBlockagesBase& blockages,
                                                const config::IConstructionsBase& constructions) {
  // Only these two types have a price here. An id that its table doesn't know ends in the empty
  // span as well.
  if (type == EActionType::UnlockBlockage) {
    if (const auto* blockage = blockages.TryGet(id)) return blockage->requiredCurrencies;
  }
  if (type == EActionType::InstallConstruction) {
    if (const auto* construction = constructions.TryGet(id)) return construction->price;
  }
  return {};
}

}  // namespace

void WorldActionHandler::StartStage(ecs::ActionEntity& action) {
  // The craft service is optional; without it the stage has no effect on crafting.
  if (!_craftService) return;
  _craftService->AddAllowedCraft(
      PriceOf(_kind.type, ArgsOf(action).id, _blockagesBase, _constructionsBase));
}

void WorldActionHandler::CompleteStage(ecs::ActionEntity& action) {
  // After a failed Configure the action may have no arguments, yet CompleteStageActionSystem calls
  // this for it all the same. There is then no id to find a price by.
  if (!_craftService || !action.HasArgs()) return;
  _craftService->RemoveAllowedCraft(
      PriceOf(_kind.type, ArgsOf(action).id, _blockagesBase, _constructionsBase));
}

void WorldActionHandler::Start(ecs::ActionEntity& action) {
  GameEntity* target = Target(action);
  // CompleteOnError catches this around Start, logs it and completes the action, so a missing
  // target doesn't hold up what follows.
  if (!target) throw ActionHandlerException(engine::Format(_kind.missing, ArgsOf(action).id));
  // The target may have been done before the action began. A factory that is no longer locked
  // counts as bought, so its action ends here and the buy zone isn't activated.
  if (_kind.isDone(*target)) {
    action.IsComplete(true);
  } else {
    _kind.open(*target);
  }
}

void WorldActionHandler::Update(ecs::ActionEntity& action) {
  const GameEntity* target = Target(action);
  // HasShown comes last because it can begin the camera action, which must wait until the target
  // is done.
  if (target && _kind.isDone(*target) && HasShown(action, *target)) action.IsComplete(true);
}

// Before the story goes on, the player sees what a cleared blockage has opened.
bool WorldActionHandler::HasShown(ecs::ActionEntity& action, const GameEntity& target) {
  // For a blockage with a camera action this takes several updates: the first call creates the
  // operation and returns false, and later calls return whether it is completed. The operation
  // stored on the action keeps it from being created again.
  if (_kind.type != EActionType::UnlockBlockage || !target.HasCameraAction()) return true;
  if (action.HasCameraOperation()) return action.CameraOperation()->Value->IsCompleted();
  action.AddCameraOperation(_cameraService.CreateAction(*target.CameraAction()->Value));
  return false;
}

}  // namespace progression
