#pragma once

#include <string>

#include "foundation/global_id.h"

namespace config {
class IBlueprintBase;
class IDecorSlotBase;
}  // namespace config
namespace core {
class EntityPresent;
}
namespace ecs {
class GameEntity;
}
namespace services {
enum class ECraftAction : uint8_t;
}

namespace world {

// A place for a piece of furniture, as its rules see it.
class IDecorSlotView {
 public:
  virtual ~IDecorSlotView() = default;
  virtual foundation::GlobalId DecorSlotId() const = 0;
  virtual core::EntityPresent& Present() = 0;
  // Furniture is named by its look.
  virtual void Place(const std::string& visualId) = 0;
  // What one can choose there, by an icon.
  virtual void ShowKind(const std::string& icon) = 0;
};

// Tells the analytics what the player did with his order.
void ReportDecor(const ecs::GameEntity& slot, services::ECraftAction action,
                 const config::IDecorSlotBase& decorSlotBase,
                 const config::IBlueprintBase& blueprintBase);

}  // namespace world
