/*
 * Gathers the unbound presents below a house part when that part is bound, and numbers the places
 * among them from 0 in the order they are found.
 */
#include "presentation/houses/house_ep.h"

#include "presentation/houses/house_places.h"

namespace presentation {
namespace {

void FindUnbound(const engine::SceneObject& below,
                 std::vector<engine::Ref<core::EntityPresent>>& found) {
  for (size_t i = 0; i < below.ChildCount(); ++i) {
    auto* present = below.Child(i).GetComponent<core::EntityPresent>();
    if (!present) {
      // Only an object without a present is searched deeper, so what stands below a present is
      // left to that one.
      FindUnbound(below.Child(i), found);
    } else if (!present->Entity()) {
      found.push_back(*present);
    }
  }
}

}  // namespace

void AHousePartEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                     engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  ownedPresents.clear();
  FindUnbound(Owner(), ownedPresents);
  int index = 0;
  for (const auto& present : ownedPresents) {
    // Must be set before the place is bound, as its own OnBeforeSubscribe copies index to its
    // entity.
    if (auto* place = dynamic_cast<AHousePlaceEp*>(present.Get())) place->index = index++;
  }
}

}  // namespace presentation
