// Processors of things that belong to no feature of their own.
#pragma once

#include "world/interaction/interacting_processor.h"

namespace ecs {
class WeaponContext;
class WeaponEntity;
}  // namespace ecs

namespace world {

class EquipWeaponValues;

class DestroyOnInteractedProcessor final : public AInteractingProcessor {
 protected:
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.IsDestroyOnInteracted();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity&) override {
    interactable.IsDestroyed(true);
  }
};

// The right tool comes into the hand by itself.
class EquipWeaponProcess final : public AInteractingProcessor {
 public:
  explicit EquipWeaponProcess(ecs::WeaponContext& weapons) : _weapons(weapons) {}

 protected:
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.HasEquipWeapon();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  ecs::WeaponContext& _weapons;
};

}  // namespace world
