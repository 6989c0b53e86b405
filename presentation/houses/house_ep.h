// Houses, their rooms and furniture. Each owns what stands below it in the level and has no rules
// of its own:
//
//   {"template": "House", "id": "cabin"},
//   {"template": "Room", "id": "cabinRoom", "parent": "cabin"},
//   {"template": "BreakagePlace", "parent": "cabin", "position": [2, 0, 1]}
#pragma once

#include "presentation/presenters/object_ep.h"
#include "world/houses/house_view.h"

namespace presentation {

class AHousePartEp : public AObjectEp {
 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
};

class HouseEp final : public AHousePartEp, public world::IHouseView {
 public:
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    entity.IsHousePresent(true);
  }
};

// Finished from the start.
class RoomEp final : public AHousePartEp {
 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    entity.IsRoomPresent(true);
    entity.IsComplete(true);
  }
};

class RoomFurnitureEp final : public AHousePartEp {
 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    entity.IsRoomFurniturePresent(true);
    entity.IsComplete(true);
  }
};

}  // namespace presentation
