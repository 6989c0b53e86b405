/*
 * Gives the world access to a factory on the scene: its id, its presenter and the entities of its
 * two drop places.
 */
#pragma once

#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/presenters/building_ep.h"
#include "world/buildings.h"

namespace presentation {

// While idle a factory is Complete; onCompleteProduce and onStartProduce follow that.
class FactoryEp final : public ABuildingEp, public world::IFactoryView {
 public:
  // Both are among the ownedPresents.
  engine::Ref<CurrencyDropPlaceEp> buyFactoryCurrencyDrop, inCurrencyDrop;
  // completeSound belongs to Complete being set, startProduceSound to its removal.
  std::shared_ptr<media::AudioData> startProduceSound, completeSound;

  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }
  // Null when no drop place is assigned, so callers have to check. The entity is asked for at each
  // call and not kept here.
  ecs::GameEntity* BuyZone() const override {
    return buyFactoryCurrencyDrop ? buyFactoryCurrencyDrop->Entity() : nullptr;
  }
  ecs::GameEntity* InputZone() const override {
    return inCurrencyDrop ? inCurrencyDrop->Entity() : nullptr;
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&);
};

}  // namespace presentation
