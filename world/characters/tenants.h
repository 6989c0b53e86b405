// Those who will live in the houses. They have no stages yet, so nothing binds these.
#pragma once

#include "config/character_type.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/stages_processor.h"
#include "runtime/ecs/reactive_system.h"
#include "world/entity_operations.h"

namespace world {

// Lets ConfigureTenantSystem start a tenant without knowing which stages it goes through.
class ITenantStagesFactory {
 public:
  virtual ~ITenantStagesFactory() = default;
  // Goes on from the tenant's stage.
  virtual std::shared_ptr<core::StagesProcessor> Create(ecs::GameEntity& tenant) = 0;
};

class TenantStagesFactory final : public ITenantStagesFactory {
 public:
  std::shared_ptr<core::StagesProcessor> Create(ecs::GameEntity& tenant) override {
    // Gives a first stage to a tenant that has none; one that already has an index keeps it, and
    // the processor starts from there.
    tenant.TryAddStageIndex(0);
    return std::make_shared<core::StagesProcessor>(tenant.StageIndex()->Value);
  }
};

// Starts a tenant's stages when it becomes Linkable, that is, when the component is added to its
// entity.
class ConfigureTenantSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ConfigureTenantSystem(ecs::GameContext& game, ITenantStagesFactory& stagesFactory)
      : ReactiveSystem(game, {ecs::GameMatcher::Linkable().Added()}),
        _stagesFactory(stagesFactory) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // A tenant that gets Linkable again keeps the processor it has, and with it its progress.
    return ReactiveSystem::Filter(entity) && !entity.HasStagesProcessor() &&
           IsCharacter(entity, config::ECharacterType::Tenant);
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& tenants) override {
    for (ecs::GameEntity& tenant : tenants) {
      tenant.AddStagesProcessor(_stagesFactory.Create(tenant));
    }
  }

  ITenantStagesFactory& _stagesFactory;
};

}  // namespace world
