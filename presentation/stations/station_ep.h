/*
 * Presents a station, a workplace whose bought state is read from Complete instead of Locked.
 */
#pragma once

#include "presentation/presenters/building_ep.h"
#include "world/buildings.h"

namespace presentation {

// Bought when it is Complete.
class StationEp final : public AWorkplaceEp, public world::IStationView {
 public:
  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AWorkplaceEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsStationPresent(true);
  }
  // The base version isn't called, so Locked has no effect here. The sense is turned round too:
  // gaining Complete unlocks, where gaining Locked would lock.
  void SubscribeBought(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&StationEp::OnUnlocked>(this), true));
    unsubscribe.Add(
        entity.SubscribeCompleteRemoved(engine::Bind<&StationEp::OnLocked>(this), true));
  }
};

}  // namespace presentation
