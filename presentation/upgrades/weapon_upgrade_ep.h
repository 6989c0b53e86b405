/*
 * Presents a workplace for upgrading weapons: it flags its entity as such and tells the world
 * which entity is the zone where the price is paid.
 */
#pragma once

#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/presenters/building_ep.h"
#include "world/buildings.h"

namespace presentation {

class WeaponUpgradeEp final : public AWorkplaceEp, public world::IWeaponUpgradeView {
 public:
  // Among the ownedPresents.
  engine::Ref<CurrencyDropPlaceEp> buyCurrencyDropEp;

  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }
  // Null without a drop place, so callers have to check.
  ecs::GameEntity* BuyZone() const override {
    return buyCurrencyDropEp ? buyCurrencyDropEp->Entity() : nullptr;
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AWorkplaceEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsWeaponUpgradePresent(true);
  }
};

}  // namespace presentation
