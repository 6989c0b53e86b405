// In which record an entity is saved.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

namespace core {

enum class EEntityScopeType : uint8_t { General = 0, Location = 1 };

template <class TEntity>
EEntityScopeType GetScope(const TEntity& entity) {
  return entity.IsGeneralScope() ? EEntityScopeType::General : EEntityScopeType::Location;
}

// Leaves the other scope's flag as it is.
template <class TEntity>
void SetScope(TEntity& entity, EEntityScopeType scope) {
  switch (scope) {
    case EEntityScopeType::General:
      return entity.IsGeneralScope(true);
    case EEntityScopeType::Location:
      return entity.IsLocationScope(true);
  }
  throw std::out_of_range("scope: " + std::to_string(static_cast<int>(scope)));
}

}  // namespace core
