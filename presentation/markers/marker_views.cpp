#include "presentation/markers/marker_views.h"

#include "runtime/di/binding.h"

namespace presentation {

void MarkerItemUiView::Subscribe(ecs::MarkerEntity& marker, engine::SubscriptionSet& unsubscribe) {
  using ecs::MarkerEntity;
  marker.AddView(*this);
  unsubscribe.Add(marker.SubscribeVisible([this](MarkerEntity&) { onVisible.Invoke(); }, true));
  unsubscribe.Add(
      marker.SubscribeVisibleRemoved([this](MarkerEntity&) { onInvisible.Invoke(); }, true));
  unsubscribe.Add(marker.SubscribeOnScreen([this](MarkerEntity&) { onScreen.Invoke(); }, true));
  unsubscribe.Add(
      marker.SubscribeOnScreenRemoved([this](MarkerEntity&) { offScreen.Invoke(); }, true));
  unsubscribe.Add(marker.SubscribePosition(
      [this](MarkerEntity& marker, const engine::Vector3& place) { Move(marker, place); }, true));
  unsubscribe.Add(marker.SubscribeRotation(
      [this](MarkerEntity&, const engine::Quaternion& turn) { Transform().Rotation(turn); }, true));
}

void MarkerItemUiView::Move(const ecs::MarkerEntity& marker, engine::Vector3 place) {
  Transform().Position(place);
  if (!marker.IsOnScreen()) return;
  const engine::Rect area = engine::RectOf(*Owner().Parent()).LocalRect();
  onRoomAbove.Invoke(area.YMax() - Transform().LocalPosition().y);
}

void MarkerUiController::Create(ecs::MarkerEntity& marker) {
  MarkerItemUiView* item = GetOrCreate(marker.Type()->Value);
  if (!item) return;
  item->Owner().SetActive(true);
  item->Link(marker);
}

MarkerItemUiView* MarkerUiController::GetOrCreate(EMarkerType type) {
  for (const auto& item : _items) {
    if (item && item->markerType == type && !item->Owner().ActiveSelf()) return item.Get();
  }
  for (const engine::Template<MarkerItemUiView>& source : View().templates) {
    if (source.Specimen().markerType != type) continue;
    MarkerItemUiView& item =
        engine::Instantiate(source, {.parent = &View().containerRoot->Owner()});
    _items.emplace_back(item);
    return &item;
  }
  return nullptr;
}

BOUND_AS(MarkerUiController)
BOUND_VIEW(MarkerUiView)

}  // namespace presentation
