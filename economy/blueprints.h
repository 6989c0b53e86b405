// The designs of furniture that the player has learned and can order.
#pragma once

#include "foundation/global_id.h"
#include "runtime/ecs/systems.h"

namespace config {
class IBlueprintBase;
}
namespace ecs {
class BlueprintContext;
}

namespace economy {

using foundation::GlobalId;

bool HasLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId);
void AddLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId);

// Some designs everybody knows, also players whose save is older than the design.
class BlueprintInitializeSystem final : public ecs::IInitializeSystem {
 public:
  BlueprintInitializeSystem(ecs::BlueprintContext& blueprints,
                            const config::IBlueprintBase& blueprintBase)
      : _blueprints(blueprints), _blueprintBase(blueprintBase) {}

  void Initialize() override;

 private:
  ecs::BlueprintContext& _blueprints;
  const config::IBlueprintBase& _blueprintBase;
};

}  // namespace economy
