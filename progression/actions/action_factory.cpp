/*
 * Chooses the handler for each type of action and defines those that need logic of their own.
 * Create first asks the table of world actions, whose kinds all share one handler class, and then
 * turns to the switch. The handlers here find their object in the location by the action's id, or
 * compare the player's weapon with the action's arguments. Each ends its action by setting
 * Complete, either directly in Start or from Update once the condition holds.
 */
#include "progression/actions/action_factory.h"

#include "combat/weapons/weapon_service.h"
#include "config/blockages_base.h"
#include "config/constructions_base.h"
#include "config/weapons_base.h"
#include "economy/crafting/craft_service.h"
#include "engine/text.h"
#include "progression/actions/action_args.h"
#include "progression/actions/world_action_handler.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"
#include "world/camera/camera_service.h"
#include "world/garbage/garbage_group.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"
#include "world/location/unlock_zone.h"

namespace progression {
namespace {

// Goes through all views of the type and returns the first with the action's id, or null. Views
// waiting to be destroyed are passed over, so an object on its way out is not picked up again.
template <class T>
T* FindOfAction(world::ILocationViewHolder& location, const ecs::ActionEntity& action) {
  for (T* view : location.Value()->All<T>()) {
    if (view->actionId == action.PrimaryGlobalId()->Value && !view->IsDestroyPending()) return view;
  }
  return nullptr;
}

// Start finds the group and keeps it, Update waits until it is completed and then removes it from
// the level.
class DestroyGarbageActionGroup final : public IActionHandler {
 public:
  explicit DestroyGarbageActionGroup(world::ILocationViewHolder& location) : _location(location) {}

  void Start(ecs::ActionEntity& action) override {
    auto* group = FindOfAction<world::GarbageGroup>(_location, action);
    if (!group) throw ActionHandlerException("No garbage group");
    _groups.Set(action.PrimaryGlobalId()->Value, *group);
  }
  void Update(ecs::ActionEntity& action) override {
    Group group;
    _groups.TryGetValue(action.PrimaryGlobalId()->Value, group);
    // A group that is gone, or about to go, counts as cleared. Otherwise its action would wait for
    // ever.
    const bool isThere = group && !group->IsDestroyPending();
    if (isThere && !group->IsCompleted()) return;
    action.IsComplete(true);
    if (!isThere) return;
    // Has to come before Destroy, while the group can still undo its highlight.
    group->OnUnhighlighted();
    engine::Destroy(group->Owner());
  }

 private:
  using Group = engine::Ref<world::GarbageGroup>;

  world::ILocationViewHolder& _location;
  // By action, as searching the whole level takes longer than the rest of a frame.
  foundation::OrderedMap<foundation::GlobalId, Group> _groups;
};

// Does all its work in Start and so needs no Update. A location without the zone still completes
// the action, where a missing garbage group is an exception.
class UnlockZoneActionHandler final : public IActionHandler {
 public:
  UnlockZoneActionHandler(world::ILocationViewHolder& location,
                          world::INavigationService& navigationService)
      : _location(location), _navigationService(navigationService) {}

  void Start(ecs::ActionEntity& action) override {
    if (auto* zone = FindOfAction<world::UnlockZone>(_location, action)) {
      zone->SetUnlocked();
      // After the unlocking, so that the new mesh can take the opened zone into account.
      _navigationService.UpdatePlayerNavMesh();
    }
    action.IsComplete(true);
  }

 private:
  world::ILocationViewHolder& _location;
  world::INavigationService& _navigationService;
};

// Upgrades nothing itself: it waits until the player's weapon has reached the level that the
// action names.
class UpgradeWeaponActionHandler final : public IActionHandler {
 public:
  UpgradeWeaponActionHandler(ecs::GameContext& game, combat::IWeaponService& weaponService,
                             const config::IWeaponsBase& weaponsBase)
      : _game(game), _weaponService(weaponService), _weaponsBase(weaponsBase) {}

  // Start and Update read these arguments, so this has to run before them.
  void Configure(const config::ActionVo& actionVo, ecs::ActionEntity& action) override {
    AddArgs(action, actionVo);
  }
  void Start(ecs::ActionEntity& action) override {
    const ActionArgs& args = ArgsOf(action);
    // Asks the configuration, not the player. A level that does not exist is refused here, as
    // Update would wait for it in vain.
    if (_weaponsBase.TryGetWeapon(args.id, args.level)) return;
    throw ActionHandlerException(
        engine::Format("No weapon {0} with level {1}", args.id, args.level));
  }
  void Update(ecs::ActionEntity& action) override {
    const ecs::GameEntity* player = _game.PlayerEntity();
    // Without a player the action stays open and is tried again at the next Update.
    if (!player) return;
    const ActionArgs& args = ArgsOf(action);
    const ecs::WeaponEntity* weapon = _weaponService.GetWeapon(player->Uid()->Value, args.id);
    // At least the level, not exactly it: if 3 is asked and the weapon is already at 4, the action
    // is done at the first Update. A weapon the player lacks, or one without a level, keeps it
    // waiting.
    if (weapon && weapon->HasLevel() && weapon->Level()->Value >= args.level) {
      action.IsComplete(true);
    }
  }

 private:
  ecs::GameContext& _game;
  combat::IWeaponService& _weaponService;
  const config::IWeaponsBase& _weaponsBase;
};

}  // namespace

std::unique_ptr<IActionHandler> ActionFactory::Create(config::EActionType type) {
  using enum config::EActionType;
  // Has to come before the switch, which has no handler for these kinds.
  if (const WorldAction* kind = FindWorldAction(type)) {
    return std::make_unique<WorldActionHandler>(*kind, _container.Resolve<ecs::GameContext>(),
                                                _container.Resolve<world::ICameraService>(),
                                                _container.ResolveOrNull<economy::ICraftService>(),
                                                _container.Resolve<config::IBlockagesBase>(),
                                                _container.Resolve<config::IConstructionsBase>());
  }
  switch (type) {
    case None:
      return std::make_unique<AutoCompleteActionHandler>();
    case DestroyGarbage:
      return _container.Construct<DestroyGarbageActionGroup>();
    case UnlockZone:
      return _container.Construct<UnlockZoneActionHandler>();
    case UpgradeWeapon:
      return _container.Construct<UpgradeWeaponActionHandler>();
    // Reached only if FindWorldAction did not know the kind; the result is then null. Named one by
    // one instead of under a default, so that a compiler can warn when a new type is left out.
    case UnlockBlockage:
    case CleanConstruction:
    case InstallConstruction:
    case RestoreRepairable:
    case UnlockFactory:
    case UnlockCraft:
    case UnlockGenerator:
    case UnlockDecorSlot:
    case UnlockWeaponUpgrade:
    case UnlockWeaponLoot:
      break;  // actions on the world
  }
  return nullptr;
}

BOUND_AS(ActionFactory, IActionFactory)

}  // namespace progression
