/*
 * Fills the game scope's container with the contexts, the systems and what runs them.
 * InstallBindings first lets the supplied callback bind the game's own systems, then adds the
 * cleanup and event groups behind them, and finally makes single contexts resolvable by their own
 * types. Both groups are composites whose constructors take the shared Contexts and add one
 * subsystem per listed context. Groups and services draw on one Contexts singleton, so they work
 * on the same entities.
 */
#include "runtime/core/game_ecs_installer.h"

#include "runtime/contexts/action_systems.h"
#include "runtime/contexts/ai_systems.h"
#include "runtime/contexts/attribute_systems.h"
#include "runtime/contexts/blueprint_systems.h"
#include "runtime/contexts/buff_systems.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/craft_systems.h"
#include "runtime/contexts/damage_systems.h"
#include "runtime/contexts/floating_ui_systems.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/contexts/input_systems.h"
#include "runtime/contexts/location_systems.h"
#include "runtime/contexts/marker_systems.h"
#include "runtime/contexts/mission_systems.h"
#include "runtime/contexts/offer_systems.h"
#include "runtime/contexts/trajectory_systems.h"
#include "runtime/contexts/wallet_systems.h"
#include "runtime/contexts/weapon_systems.h"
#include "runtime/core/bootstrap.h"
#include "runtime/core/build_setting.h"

namespace core {
namespace {

// The caller names TSystems, while TContext is deduced from the argument, so a pair that does not
// fit fails to compile. The group takes ownership of the new system.
template <class TSystems, class TContext>
void AddTo(ecs::Systems& systems, TContext& context) {
  systems.Add(std::make_unique<TSystems>(context));
}

// Services ask for the one context they work on.
template <class... TContexts>
void BindContexts(di::ContainerBuilder& builder, TContexts& (ecs::Contexts::*... get)() const) {
  (builder.AddSingleton<TContexts>([get](di::Container& container) -> TContexts& {
    // Runs when the container calls the factory, not during binding. It returns a reference into
    // the shared Contexts, so no second context of that type comes into being.
    return (container.Resolve<ecs::Contexts>().*get)();
  }),
   ...);
}

}  // namespace

// Input, Offer and Trajectory have no entry here or in EventSystems.
CleanupSystems::CleanupSystems(ecs::Contexts& contexts) {
  AddTo<ecs::ActionCleanupSystems>(*this, contexts.Action());
  AddTo<ecs::AttributeCleanupSystems>(*this, contexts.Attribute());
  AddTo<ecs::BuffCleanupSystems>(*this, contexts.Buff());
  AddTo<ecs::WalletCleanupSystems>(*this, contexts.Wallet());
  AddTo<ecs::AiCleanupSystems>(*this, contexts.Ai());
  AddTo<ecs::MissionCleanupSystems>(*this, contexts.Mission());
  AddTo<ecs::WeaponCleanupSystems>(*this, contexts.Weapon());
  AddTo<ecs::DamageCleanupSystems>(*this, contexts.Damage());
  AddTo<ecs::MarkerCleanupSystems>(*this, contexts.Marker());
  AddTo<ecs::LocationCleanupSystems>(*this, contexts.Location());
  AddTo<ecs::GameCleanupSystems>(*this, contexts.Game());
  AddTo<ecs::CraftCleanupSystems>(*this, contexts.Craft());
  AddTo<ecs::BlueprintCleanupSystems>(*this, contexts.Blueprint());
  AddTo<ecs::FloatingUiCleanupSystems>(*this, contexts.FloatingUi());
}

// The order is not that of CleanupSystems: Game stands fifth here, before Mission and Ai, but
// eleventh there.
EventSystems::EventSystems(ecs::Contexts& contexts) {
  AddTo<ecs::ActionEventSystems>(*this, contexts.Action());
  AddTo<ecs::AttributeEventSystems>(*this, contexts.Attribute());
  AddTo<ecs::BuffEventSystems>(*this, contexts.Buff());
  AddTo<ecs::WalletEventSystems>(*this, contexts.Wallet());
  AddTo<ecs::GameEventSystems>(*this, contexts.Game());
  AddTo<ecs::MissionEventSystems>(*this, contexts.Mission());
  AddTo<ecs::AiEventSystems>(*this, contexts.Ai());
  AddTo<ecs::WeaponEventSystems>(*this, contexts.Weapon());
  AddTo<ecs::DamageEventSystems>(*this, contexts.Damage());
  AddTo<ecs::LocationEventSystems>(*this, contexts.Location());
  AddTo<ecs::FloatingUiEventSystems>(*this, contexts.FloatingUi());
  AddTo<ecs::CraftEventSystems>(*this, contexts.Craft());
  AddTo<ecs::BlueprintEventSystems>(*this, contexts.Blueprint());
  AddTo<ecs::MarkerEventSystems>(*this, contexts.Marker());
}

void GameEcsInstaller::InstallBindings(di::ContainerBuilder& builder) {
  // This container is still being built, so the setting is resolved from the parent scope, which
  // must exist and have IBuildSetting bound.
  const auto buildType = builder.Parent()->Resolve<IBuildSetting>().BuildType();
  // Has to stay ahead of the two groups below, or the game's systems would no longer come first.
  // Every build type except Release counts as debug.
  _installSystems(builder, buildType != EBuildType::Release);

  builder.AddSingleton<CleanupSystems, ecs::ISystem>();
  // Unlike CleanupSystems, this group can also be resolved by its own class.
  builder.AddSingleton<EventSystems, ecs::ISystem, EventSystems>();
  builder.AddSingleton<Bootstrap>();
  builder.AddSingleton<ecs::Contexts>(
      [](di::Container&) { return std::make_unique<ecs::Contexts>(); });
  using ecs::Contexts;
  // The return type of each getter decides the type it is bound under.
  BindContexts(builder, &Contexts::Action, &Contexts::Ai, &Contexts::Attribute,
               &Contexts::Blueprint, &Contexts::Buff, &Contexts::Craft, &Contexts::Damage,
               &Contexts::FloatingUi, &Contexts::Game, &Contexts::Input, &Contexts::Location,
               &Contexts::Marker, &Contexts::Mission, &Contexts::Offer, &Contexts::Trajectory,
               &Contexts::Wallet, &Contexts::Weapon);
}

}  // namespace core
