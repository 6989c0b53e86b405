// Gives the UI views on Game entities the handlers that serve them.
#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "runtime/ecs/reactive_system.h"

namespace engine {
class Object;
}

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace core {

class IEntityViewHandler {
 public:
  virtual ~IEntityViewHandler() = default;
  virtual void Initialize(ecs::Entity& entity, engine::Object& view) = 0;
};

class IEntityViewHandlerFactory {
 public:
  virtual ~IEntityViewHandlerFactory() = default;
  // Exactly this class, none derived from it.
  virtual const std::type_info& ViewType() const = 0;
  // Belongs to the factory's container.
  virtual IEntityViewHandler& Create() = 0;
};

class GameUiViewInitializeSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  GameUiViewInitializeSystem(ecs::GameContext& game,
                             std::vector<IEntityViewHandlerFactory*> factories);

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  std::unordered_map<std::type_index, IEntityViewHandlerFactory*> _entityViewHandlerFactories;
};

}  // namespace core
