/*
 * Groups the container's category systems by category, so that a whole group can be switched on or
 * off with one call.
 */
#include "runtime/core/system_category_service.h"

#include "runtime/di/binding.h"
#include "runtime/di/container.h"

namespace core {

void SystemCategoryService::Initialize() {
  // Initialize runs again when the game is reset.
  _categories.clear();
  for (ecs::ISystem* system : _container.All<ecs::ISystem>()) {
    // Systems that are not an ICategorySystem give null and are passed over.
    auto* member = dynamic_cast<ICategorySystem*>(system);
    if (member) _categories[member->Category()].push_back(member);
  }
}

void SystemCategoryService::Activate(ESystemCategory category) {
  // A category without systems gets an empty list, so nothing happens.
  for (ICategorySystem* system : _categories[category]) system->Activate();
}

void SystemCategoryService::Deactivate(ESystemCategory category) {
  for (ICategorySystem* system : _categories[category]) system->Deactivate();
}

BOUND_AS(SystemCategoryService, ecs::ISystem, ISystemCategoryService)

}  // namespace core
