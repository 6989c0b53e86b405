// Characters that act by themselves.
#pragma once

#include "config/character_type.h"
#include "presentation/characters/character_ep.h"
#include "world/stackable_currency_values.h"

namespace presentation {

class NotificationWorldUiView;

// Gives its subclasses one navigation area. CharacterEp keeps their agent disabled until it finds
// ground of that area or its wait runs out.
class AiEp : public CharacterEp {
 public:
  std::string_view NavigationAreaName() const override { return "Ai"; }
};

class TenantEp final : public AiEp {
 public:
  core::CpInit<ecs::StackableCurrencyComponent> stackableCurrency{*this};
  engine::Ref<NotificationWorldUiView> notificationWorldUiView;

  // Taken only by an entity that has no type yet, as CharacterEp passes it to TryAddCharacterType.
  config::ECharacterType CharacterType() const override { return config::ECharacterType::Tenant; }
};

class VersatileWorkerEp final : public AiEp {
 public:
  config::ECharacterType CharacterType() const override {
    return config::ECharacterType::VersatileWorker;
  }
};

}  // namespace presentation
