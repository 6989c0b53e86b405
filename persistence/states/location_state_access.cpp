/*
 * Turns the world of one location into a LocationStateVo and back. For each kind of record a small
 * class joins a matcher to the property accesses of its members, and overrides what these can't
 * express: which entities count, and which flags or corrections they need after loading. ForEach
 * is the one list that ties the accesses to the members of the record, so Read and Write go
 * through the same pairs in the same order. Write also gathers the Uids of what it recorded, and
 * settles the wallets last with that list.
 */
#include "persistence/states/location_state_access.h"

#include <cmath>

#include "persistence/dao/app_version_service.h"
#include "persistence/states/character_state_access.h"
#include "persistence/states/entity_access.h"
#include "persistence/states/location_state_vo.h"
#include "persistence/states/property_accesses.h"
#include "persistence/states/wallet_state_access.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"

namespace persistence {
namespace {

using ecs::GameContext;
using ecs::GameEntity;
using ecs::GameMatcher;

// One bad component is enough: (1, NaN, 0) is not finite, and neither is a vector with an infinity
// in it.
bool IsFinite(engine::Vector3 vector) {
  return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

// Kinds without a flag of their own here get it from their scene object, which finds them by their
// identifier.

class PlayerStateAccess : public ASingleEntityAccess<GameEntity, PlayerStateVo, UidPropertyAccess,
                                                     PositionPropertyAccess, RotationPropertyAccess,
                                                     LevelPropertyAccess, LevelUpPropertyAccess> {
 public:
  explicit PlayerStateAccess(GameContext& context)
      : ASingleEntityAccess(context, GameMatcher::Player()) {}

 protected:
  bool Filter(const GameEntity&) const override { return true; }
  // The Uid alone decides, as PlayerStateVo keeps 0 there when it holds no player. Level can't
  // tell, since its default is 0 as well.
  bool IsStateEmpty(const PlayerStateVo& record) const override {
    return record.Uid == core::Uid::Empty;
  }
  void OnEntitySetState(GameEntity& player) override {
    // Nobody gets away from nowhere: without a place he stands where the level puts him.
    if (player.HasPosition() && !IsFinite(player.Position()->Value)) player.RemovePosition();
    // The rotation is tried out on a vector instead of being looked at part by part. A NaN or an
    // infinity in the quaternion spreads through the products into the turned vector, where
    // IsFinite finds it.
    if (player.HasRotation() && !IsFinite(player.Rotation()->Value * engine::Vector3{1, 1, 1})) {
      player.RemoveRotation();
    }
    // Neither flag is in the record. They are set here so that the loaded entity counts as the
    // player, whom this access looks for by GameMatcher::Player() when it saves.
    player.IsCharacterPresent(true);
    player.IsPlayer(true);
  }
};

class BlockageStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, BlockageStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, LockedPropertyAccess,
                                        CompletePropertyAccess> {
 public:
  explicit BlockageStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::BlockagePresent()) {}

 protected:
  // A removed blockage must not come back.
  bool Filter(const GameEntity&) const override { return true; }
};

// Countdown is optional: a generator without the component is saved without a value, and reading
// such a record doesn't touch the component.
class GeneratorStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, GeneratorStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, CountdownPropertyAccess,
                                        LockedPropertyAccess> {
 public:
  explicit GeneratorStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::GeneratorPresent()) {}
};

// How far the building has come takes two optional members, the stage and the progress within it.
// Both are needed to go on at the same point.
class ConstructionStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, ConstructionStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, StageIndexPropertyAccess,
                                        StageProgressPropertyAccess, LockedPropertyAccess,
                                        CleanPropertyAccess, CompletePropertyAccess> {
 public:
  explicit ConstructionStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::ConstructionPresent()) {}

 protected:
  // Complete is saved with the rest, so a finished construction is let through too and is recorded
  // as finished.
  bool Filter(const GameEntity&) const override { return true; }
};

class RepairableStateAccess
    : public AMultipleEntityGroupAccess<
          GameEntity, RepairableStateVo, UidPropertyAccess, PrimaryGlobalIdPropertyAccess,
          InteractableProgressPropertyAccess, CompletePropertyAccess> {
 public:
  explicit RepairableStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::RepairablePresent()) {}
};

class FactoryStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, FactoryStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, LockedPropertyAccess,
                                        ProgressPropertyAccess> {
 public:
  explicit FactoryStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::FactoryPresent()) {}

 protected:
  // A loaded factory is marked at once, so the matcher finds it without waiting for a scene object
  // to set the flag.
  void OnEntitySetState(GameEntity& factory) override { factory.IsFactoryPresent(true); }
};

// No Uid is copied here. A craft is known by its PrimaryGlobalId, which is also what the matcher
// asks for, so the required property is there when it is written.
class CraftStateAccess
    : public AMultipleEntityGroupAccess<ecs::CraftEntity, CraftStateVo,
                                        PrimaryGlobalIdPropertyAccess, CompletePropertyAccess,
                                        ProgressPropertyAccess> {
 public:
  explicit CraftStateAccess(ecs::CraftContext& context)
      : AMultipleEntityGroupAccess(context, ecs::CraftMatcher::PrimaryGlobalId()) {}
};

class StationAccess
    : public AMultipleEntityGroupAccess<GameEntity, StationStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, CompletePropertyAccess> {
 public:
  explicit StationAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::StationPresent()) {}
};

class DecorSlotStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, DecorSlotStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, CountdownPropertyAccess,
                                        ProgressPropertyAccess, BlueprintIdPropertyAccess,
                                        CompletePropertyAccess> {
 public:
  explicit DecorSlotStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::DecorSlotPresent()) {}

  // What was ordered may be missing in the tables, and its slot is free meanwhile. It is paid, so
  // it comes back with them unless something else is ordered there.
  void Write(std::vector<DecorSlotStateVo>& records) const {
    // The usual copy comes first, because the loop below mends its result. ForEach passes each
    // access by its own type, so this Write is the one that runs for the slots.
    AMultipleEntityGroupAccess::Write(records);
    for (DecorSlotStateVo& record : records) {
      // A record that has a blueprint is passed over, so a new order wins over the loaded one.
      // Only an empty slot is looked up among the loaded records.
      const DecorSlotStateVo* loaded = record.BlueprintId ? nullptr : LoadedWithSameId(record);
      if (!loaded) continue;
      // The three go together, as progress and countdown mean nothing without their blueprint. If
      // the slot was loaded with blueprint 12 at progress 0.4 and its entity has no BlueprintId
      // now, the record says 12 and 0.4 again instead of an empty slot. Complete stays as the
      // entity had it.
      record.BlueprintId = loaded->BlueprintId;
      record.Progress = loaded->Progress;
      record.Countdown = loaded->Countdown;
    }
  }

 protected:
  // Like the factories, a loaded slot gets its flag here and not from a scene object.
  void OnEntitySetState(GameEntity& slot) override { slot.IsDecorSlotPresent(true); }
};

// All done actions share one entity, whose set of identifiers is the whole record. The entity has
// no Uid in the record, so CollectUids takes nothing from it.
class ActionStateAccess
    : public ASingleEntityAccess<ecs::ActionEntity, ActionStateVo, GlobalIdSetPropertyAccess> {
 public:
  explicit ActionStateAccess(ecs::ActionContext& context)
      : ASingleEntityAccess(context, ecs::ActionMatcher::GlobalIdSet()) {}
};

class WeaponUpgradeStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, WeaponUpgradeStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, LockedPropertyAccess,
                                        CountdownPropertyAccess, CompletePropertyAccess> {
 public:
  explicit WeaponUpgradeStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::WeaponUpgradePresent()) {}

 protected:
  // The flag is what the matcher above looks for, so an upgrade that was loaded is found again at
  // the next save.
  void OnEntitySetState(GameEntity& upgrade) override { upgrade.IsWeaponUpgradePresent(true); }
};

class MissionStateAccess
    : public ASingleEntityAccess<ecs::MissionEntity, MissionStateVo, UidPropertyAccess,
                                 IndexPropertyAccess, ProgressPropertyAccess,
                                 CompletePropertyAccess, TutorialCompletePropertyAccess,
                                 CelebratedPropertyAccess> {
 public:
  explicit MissionStateAccess(ecs::MissionContext& context)
      : ASingleEntityAccess(context, ecs::MissionMatcher::Current()) {}

 protected:
  // Uid is a required property and writing without it would throw. A mission already marked as
  // destroyed is over and must not get into the save.
  bool Filter(const ecs::MissionEntity& mission) const override {
    return mission.HasUid() && !mission.IsDestroyed();
  }
  void OnEntitySetState(ecs::MissionEntity& mission) override {
    // The properties are set by now, so a missing Index means that the record had none, which is
    // how it says that no mission is going on. With Index 3 the entity becomes the current
    // mission. Without one it is marked as destroyed, and the filter above keeps it out of later
    // saves.
    if (mission.HasIndex()) {
      mission.IsCurrent(true);
    } else {
      mission.IsDestroyed(true);
    }
  }
};

// Health in the record is tied to the component SavedHealth, not to the health that changes in
// play. That one belongs to the entity with the same Uid in the attribute context, which is why
// this access needs a second context.
class OutsideGarbageStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, OutsideGarbageStateVo, UidPropertyAccess,
                                        IndexPropertyAccess, CompletePropertyAccess,
                                        WalkablePropertyAccess, HealthPropertyAccess> {
 public:
  OutsideGarbageStateAccess(GameContext& context, ecs::AttributeContext& attributes)
      : AMultipleEntityGroupAccess(context, GameMatcher::OutsideGarbagePresent()),
        _attributes(attributes) {}

  void Write(std::vector<OutsideGarbageStateVo>& records) const {
    // Fills in SavedHealth first, as the value to fall back on.
    AMultipleEntityGroupAccess::Write(records);
    for (OutsideGarbageStateVo& record : records) {
      const ecs::AttributeEntity* attributes = GetEntityWithUid(_attributes, record.Uid);
      // The present health replaces the loaded one. If 50 was loaded and the attributes say 30,
      // then 30 is saved. While there are no attributes for this Uid, or they have no health, the
      // 50 stays and isn't lost by an early save.
      if (attributes && attributes->HasHealth()) record.Health = attributes->Health()->Value;
    }
  }

 protected:
  void OnEntitySetState(GameEntity& garbage) override { garbage.IsOutsideGarbagePresent(true); }

 private:
  // Only a reference, so the context must outlive this access.
  ecs::AttributeContext& _attributes;
};

class ConverterStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, ConverterStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, LockedPropertyAccess,
                                        CountPropertyAccess, CountdownPropertyAccess,
                                        CompletePropertyAccess> {
 public:
  explicit ConverterStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::ConverterPresent()) {}

 protected:
  // Set on loading for the same reason as with the factories: the matcher goes by this flag.
  void OnEntitySetState(GameEntity& converter) override { converter.IsConverterPresent(true); }
};

class WeaponLootStateAccess
    : public AMultipleEntityGroupAccess<GameEntity, WeaponLootStateVo, UidPropertyAccess,
                                        PrimaryGlobalIdPropertyAccess, CompletePropertyAccess> {
 public:
  explicit WeaponLootStateAccess(GameContext& context)
      : AMultipleEntityGroupAccess(context, GameMatcher::WeaponLootPresent()) {}
};

// Shares its context with CraftStateAccess. The two are told apart by their matchers: a single
// craft has a PrimaryGlobalId, and the entity meant here has a GlobalIdSet.
class CraftedStateAccess
    : public ASingleEntityAccess<ecs::CraftEntity, CraftedStateVo, GlobalIdSetPropertyAccess> {
 public:
  explicit CraftedStateAccess(ecs::CraftContext& context)
      : ASingleEntityAccess(context, ecs::CraftMatcher::GlobalIdSet()) {}

 protected:
  bool Filter(const ecs::CraftEntity&) const override { return true; }
};

// Those that last until somebody takes them back are given anew by who gave them.
class BuffStateAccess
    : public AMultipleEntityGroupAccess<ecs::BuffEntity, BuffStateVo, UidPropertyAccess,
                                        OwnerPropertyAccess, BuffIdPropertyAccess,
                                        DurationCountdownPropertyAccess> {
 public:
  // Matching by the countdown leaves out the buffs without an end. It also makes sure that the
  // component is there, which DurationCountdown needs as a required property.
  explicit BuffStateAccess(ecs::BuffContext& context)
      : AMultipleEntityGroupAccess(context, ecs::BuffMatcher::DurationCountdown()) {}
};

}  // namespace

// The type of the member picks the branch at compile time. A list is walked record by record, so
// one with the Uids 4 and 9 adds both. A single record with a Uid adds that one, even if it is 0
// for a missing player. A record with neither, such as ActionStateVo, adds nothing. Nothing nested
// deeper inside a record is searched.
void CollectUids(const auto& member, std::vector<core::Uid>& uids) {
  if constexpr (requires { member.begin(); }) {
    for (const auto& record : member) CollectUids(record, uids);
  } else if constexpr (requires { member.Uid; }) {
    uids.push_back(member.Uid);
  }
}

// An aggregate: the constructor of LocationStateAccess fills it by position, so a new member has
// to be put at the same place in both.
struct LocationStateAccess::Accesses {
  // Not owned. The service is asked at every save and must live as long as this object.
  const IAppVersionService& appVersionService;
  PlayerStateAccess player;
  LocationWalletStateAccess wallets;
  BlockageStateAccess blockages;
  GeneratorStateAccess generators;
  ConstructionStateAccess constructions;
  RepairableStateAccess repairables;
  FactoryStateAccess factories;
  CraftStateAccess crafts;
  StationAccess stations;
  DecorSlotStateAccess decorSlots;
  ActionStateAccess actions;
  WeaponUpgradeStateAccess weaponUpgrades;
  MissionStateAccess mission;
  OutsideGarbageStateAccess outsideGarbage;
  WeaponLootStateAccess weaponLoot;
  CraftedStateAccess crafted;
  ConverterStateAccess converters;
  BuffStateAccess buffs;
  HireAssistantAccess hireAssistants;
  std::vector<core::Uid> recorded;  // kept for its memory

  // Which access serves which member of the record, in the order of loading and saving.
  void ForEach(auto& record, auto&& visit) {
    // Each call is compiled for its own pair of types, so an access can't be given the wrong kind
    // of record. A new member of the record is neither loaded nor saved until it has a line here.
    // AppVersion and Revision are missing because Write sets them itself, and General is left as
    // it is.
    visit(player, record.Player);
    visit(wallets, record.Wallets);
    visit(blockages, record.Blockages);
    visit(generators, record.Generators);
    visit(constructions, record.Constructions);
    visit(repairables, record.RepairsObjects);
    visit(factories, record.FactoriesObjects);
    visit(crafts, record.Crafts);
    visit(stations, record.Stations);
    visit(decorSlots, record.DecorSlots);
    visit(actions, record.Actions);
    visit(weaponUpgrades, record.WeaponUpgradeObjects);
    visit(mission, record.Mission);
    visit(outsideGarbage, record.OutsideGarbage);
    visit(weaponLoot, record.WeaponLoot);
    visit(crafted, record.Crafted);
    visit(converters, record.Converters);
    visit(buffs, record.Buffs);
    visit(hireAssistants, record.HireAssistants);
  }
};

LocationStateAccess::LocationStateAccess(ecs::GameContext& game, ecs::WalletContext& wallets,
                                         ecs::CraftContext& crafts, ecs::ActionContext& actions,
                                         ecs::MissionContext& missions,
                                         ecs::LocationContext& locations,
                                         ecs::AttributeContext& attributes, ecs::BuffContext& buffs,
                                         const IAppVersionService& appVersionService)
    : _accesses(new Accesses{appVersionService,
                             PlayerStateAccess(game),
                             LocationWalletStateAccess(wallets, game, locations),
                             BlockageStateAccess(game),
                             GeneratorStateAccess(game),
                             ConstructionStateAccess(game),
                             RepairableStateAccess(game),
                             FactoryStateAccess(game),
                             CraftStateAccess(crafts),
                             StationAccess(game),
                             DecorSlotStateAccess(game),
                             ActionStateAccess(actions),
                             WeaponUpgradeStateAccess(game),
                             MissionStateAccess(missions),
                             OutsideGarbageStateAccess(game, attributes),
                             WeaponLootStateAccess(game),
                             CraftedStateAccess(crafts),
                             ConverterStateAccess(game),
                             BuffStateAccess(buffs),
                             HireAssistantAccess(game),
                             {}}) {}
// Must stand where Accesses is complete, since unique_ptr deletes it from here.
LocationStateAccess::~LocationStateAccess() = default;

void LocationStateAccess::Read(const LocationStateVo& record) {
  // The record is const, so ForEach passes its members as const too and the same list serves both
  // directions. IsLoaded isn't raised here.
  _accesses->ForEach(record, [](auto& access, const auto& member) { access.Read(member); });
}

void LocationStateAccess::Write(LocationStateVo& record) const {
  record.AppVersion = _accesses->appVersionService.Version().ToString();
  // Set at every save, because what is written now has the current form. A record that came with
  // Revision 0 and is written again says 1 afterwards.
  record.Revision = LocationStateVo::CurrentRevision;
  std::vector<core::Uid>& recorded = _accesses->recorded;
  // Drops the Uids of the save before but keeps the memory, so saving often doesn't allocate each
  // time.
  recorded.clear();
  _accesses->ForEach(record, [&](const auto& access, auto& member) {
    access.Write(member);
    // The wallets are left out, as the list is to tell what was recorded besides them. The members
    // have different types, so their addresses can only be compared as void pointers.
    if (static_cast<const void*>(&member) != &record.Wallets) CollectUids(member, recorded);
  });
  // Has to wait until the loop is done. The wallets are visited second, when the list holds no
  // more than the player's Uid.
  _accesses->wallets.LeaveToPlayer(record.Wallets, recorded);
}

}  // namespace persistence
