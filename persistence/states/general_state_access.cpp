/*
 * Carries the progress that belongs to no single location between a GeneralStateVo and the
 * entities of several contexts. Each small class here joins a record type to a matcher and to the
 * property accesses that copy its members, and its Filter narrows down what the matcher finds.
 * GeneralStateAccess owns one access for each list and hands it its own part of the record, in the
 * same order for Read and Write. Other members of the record are left as they are.
 */
#include "persistence/states/general_state_access.h"

#include "persistence/states/entity_access.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/property_accesses.h"
#include "persistence/states/wallet_state_access.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/weapon_context.h"

namespace persistence {
namespace {

class DistrictStateAccess
    : public AMultipleEntityGroupAccess<ecs::LocationEntity, DistrictStateVo, UidPropertyAccess,
                                        LocationNamePropertyAccess, LocationLevelPropertyAccess> {
 public:
  explicit DistrictStateAccess(ecs::LocationContext& context)
      : AMultipleEntityGroupAccess(context, ecs::LocationMatcher::Name()) {}

 protected:
  // The matcher asks only for a name, but Uid is a required property: writing a location without
  // one would throw.
  bool Filter(const ecs::LocationEntity& district) const override { return district.HasUid(); }
  // The scope flag is not in the record, so it is set again at each load.
  void OnEntitySetState(ecs::LocationEntity& district) override { district.IsGeneralScope(true); }
};

class BlueprintStateAccess : public ASingleEntityAccess<ecs::BlueprintEntity, BlueprintsStateVo,
                                                        GlobalIdSetPropertyAccess> {
 public:
  explicit BlueprintStateAccess(ecs::BlueprintContext& context)
      : ASingleEntityAccess(context, ecs::BlueprintMatcher::GlobalIdSet()) {}

 protected:
  bool Filter(const ecs::BlueprintEntity&) const override { return true; }
};

// Only the player's weapons are kept.
class WeaponStateAccess
    : public AMultipleEntityGroupAccess<ecs::WeaponEntity, WeaponStateVo, UidPropertyAccess,
                                        OwnerPropertyAccess, LevelPropertyAccess,
                                        WeaponIdPropertyAccess> {
 public:
  WeaponStateAccess(ecs::GameContext& game, ecs::WeaponContext& context)
      : AMultipleEntityGroupAccess(context, ecs::WeaponMatcher::WeaponId()), _game(game) {}

 protected:
  bool Filter(const ecs::WeaponEntity& weapon) const override {
    // Owner is an optional component, so it is checked before the comparison below goes through
    // it.
    if (weapon.IsDestroyed() || !weapon.HasOwner()) return false;
    const ecs::GameEntity* player = _game.PlayerEntity();
    // Without a player no weapon passes. With a player of Uid 7, a weapon owned by 7 passes and
    // one owned by 9 doesn't.
    return player && player->HasUid() && weapon.Owner()->Uid == player->Uid()->Value;
  }

 private:
  ecs::GameContext& _game;
};

}  // namespace

// Built as an aggregate, so the constructor's list must follow the order of these members.
struct GeneralStateAccess::Accesses {
  GeneralWalletStateAccess wallets;
  DistrictStateAccess districts;
  BlueprintStateAccess blueprints;
  WeaponStateAccess weapons;
};

GeneralStateAccess::GeneralStateAccess(ecs::GameContext& game, ecs::WalletContext& wallets,
                                       ecs::LocationContext& locations,
                                       ecs::BlueprintContext& blueprints,
                                       ecs::WeaponContext& weapons)
    : _accesses(new Accesses{GeneralWalletStateAccess(wallets), DistrictStateAccess(locations),
                             BlueprintStateAccess(blueprints), WeaponStateAccess(game, weapons)}) {}
// Defaulted here because unique_ptr needs the complete Accesses to delete it, and the header only
// declares it.
GeneralStateAccess::~GeneralStateAccess() = default;

void GeneralStateAccess::Read(const GeneralStateVo& record) {
  _accesses->wallets.Read(record.Wallets);
  _accesses->districts.Read(record.Districts);
  _accesses->blueprints.Read(record.Blueprints);
  _accesses->weapons.Read(record.Weapons);
}

void GeneralStateAccess::Write(GeneralStateVo& record) const {
  _accesses->wallets.Write(record.Wallets);
  _accesses->districts.Write(record.Districts);
  _accesses->blueprints.Write(record.Blueprints);
  _accesses->weapons.Write(record.Weapons);
}

}  // namespace persistence
