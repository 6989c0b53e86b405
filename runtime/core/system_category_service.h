// Silences reactive systems while changes are no real events, as when saved state is loaded.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "runtime/ecs/systems.h"

namespace di {
class Container;
}

namespace core {

// The key under which the service groups systems.
enum class ESystemCategory : uint16_t { GrantDistrictXp = 0 };

// Joins its group by being bound as ecs::ISystem; Category is read during Initialize, so a later
// change goes unnoticed until the next one.
class ICategorySystem : public ecs::IReactiveSystem {
 public:
  virtual ESystemCategory Category() const = 0;
};

// Calls reach only systems collected by Initialize, so they have no effect before it.
class ISystemCategoryService {
 public:
  virtual ~ISystemCategoryService() = default;
  virtual void Activate(ESystemCategory category) = 0;
  virtual void Deactivate(ESystemCategory category) = 0;
};

class SystemCategoryService final : public ISystemCategoryService, public ecs::IInitializeSystem {
 public:
  explicit SystemCategoryService(di::Container& container) : _container(container) {}

  void Initialize() override;
  void Activate(ESystemCategory category) override;
  void Deactivate(ESystemCategory category) override;

 private:
  di::Container& _container;
  // Does not own the systems; Initialize rebuilds the lists.
  std::map<ESystemCategory, std::vector<ICategorySystem*>> _categories;
};

}  // namespace core
