#include "economy/blueprints.h"

#include "config/blueprint_base.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/di/binding.h"

namespace economy {

bool HasLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId) {
  return blueprints.GlobalIdSet()->Value->Contains(blueprintId);
}

void AddLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId) {
  blueprints.GlobalIdSet()->Value->Add(blueprintId);
}

void BlueprintInitializeSystem::Initialize() {
  if (!_blueprints.HasGlobalIdSet()) {
    _blueprints.SetGlobalIdSet(std::make_shared<foundation::OrderedSet<GlobalId>>());
  }
  for (const auto& [id, blueprint] : _blueprintBase.Blueprints()) {
    if (blueprint.isDefault) AddLearned(_blueprints, blueprint.id);
  }
}

BOUND_AS(BlueprintInitializeSystem, ecs::ISystem)

}  // namespace economy
