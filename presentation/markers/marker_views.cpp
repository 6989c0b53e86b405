/*
 * Binds a marker entity to its pin on the screen and keeps pins for reuse. The controller wakes a
 * sleeping pin of the wanted type or instantiates one, then links it to the marker. From there a
 * new position only moves the pin, while a new rotation makes it choose between pointing, standing
 * upright and leaning, by the room that the HUD, the ceiling and the taken places leave.
 * Visibility is settled apart from that, by the marker's own flag and by whether the pin has to
 * give way.
 */
#include "presentation/markers/marker_views.h"

#include <algorithm>

#include "presentation/free_place.h"
#include "runtime/di/binding.h"
#include "ui/game/hud_part.h"

namespace presentation {

void MarkerItemUiView::Subscribe(ecs::MarkerEntity& marker, engine::SubscriptionSet& unsubscribe) {
  using ecs::MarkerEntity;
  marker.AddView(*this);
  _marker = ecs::EntityRef(marker);
  // Pins are reused, so the giving way of the last marker must not hide the next one.
  _givesWay = false;
  // Both events end here and the state is read anew, because giving way counts as well as the
  // marker's flag.
  const auto showOrHide = [this](MarkerEntity& changed) { ShowOrHide(changed); };
  unsubscribe.Add(marker.SubscribeVisible(showOrHide, true));
  unsubscribe.Add(marker.SubscribeVisibleRemoved(showOrHide, true));
  unsubscribe.Add(marker.SubscribeOnScreen([this](MarkerEntity&) { onScreen.Invoke(); }, true));
  unsubscribe.Add(
      marker.SubscribeOnScreenRemoved([this](MarkerEntity&) { offScreen.Invoke(); }, true));
  unsubscribe.Add(marker.SubscribePosition(
      [this](MarkerEntity&, const engine::Vector3& place) { Transform().Position(place); }, true));
  // Only this weighs the room again, and from where the pin stands now, so a new position has to
  // be set before the rotation that belongs to it.
  unsubscribe.Add(marker.SubscribeRotation(
      [this](MarkerEntity&, const engine::Quaternion& turn) { Turn(turn); }, true));
}

void MarkerItemUiView::ShowOrHide(const ecs::MarkerEntity& marker) {
  (marker.IsVisible() && !_givesWay ? onVisible : onInvisible).Invoke();
}

void MarkerItemUiView::GivesWay(bool givesWay) {
  // The same answer twice fires no event, so this may be called in every frame.
  if (std::exchange(_givesWay, givesWay) == givesWay) return;
  if (const ecs::MarkerEntity* marker = _marker.Get()) ShowOrHide(*marker);
}

std::optional<engine::Rect> MarkerItemUiView::WantedRoom() const {
  if (_givesWay || _points) return std::nullopt;
  const engine::Vector3 tip = Transform().Position();
  const float scale = Transform().WorldScale().x;
  // With the tip at (100, 50), radius 20, height 60 and scale 2 this is x 60, y 50, width 80 and
  // height 120.
  return engine::Rect{tip.x - radius * scale, tip.y, 2 * radius * scale, height * scale};
}

// What a wall hides is not on the screen for the player, but the marker lies over it all the same;
// elsewhere it is turned. Only straight down at the lower border that turns nothing.
void MarkerItemUiView::Turn(engine::Quaternion turn) {
  Transform().Rotation(turn);
  const float border = engine::RectOf(*Owner().Parent()).LocalRect().y;
  // Within 1 of the border counts as on it: with the border at -300, a pin at -299.5 points.
  _points = turn != engine::Quaternion() || Transform().LocalPosition().y <= border + 1;
  if (_points) return onPointing.Invoke();
  const float room = RoomAbove();
  // The disc reaches length + radius above the tip. With 40 and 20, room of 60 lets it stand
  // upright and 59 makes it lean. Upright sets the lean to 0, so FindLean has no old side to keep
  // next time.
  _lean = room < length + radius ? FindLean() : 0;
  _lean == 0 ? onRoomAbove.Invoke(room) : onLeaning.Invoke(_lean);
}

float MarkerItemUiView::FindLean() const {
  const engine::RectTransform& area = engine::RectOf(*Owner().Parent());
  const float scale = area.WorldScale().x, size = 2 * radius * scale;
  const engine::Bounds bounds = area.WorldBounds();
  const auto isFree = [&](float lean) {
    // The disc's middle turns about the tip, which stays on the target.
    const engine::Vector3 middle =
        Transform().Position() +
        engine::Quaternion::Euler(0, 0, lean) * engine::Vector3{0, length * scale, 0};
    const engine::Rect box{middle.x - size / 2, middle.y - size / 2, size, size};
    const auto isCovered = [&box](const engine::Rect& part) { return Overlap(box, part); };
    return middle.x > bounds.Min().x && middle.x < bounds.Max().x && middle.y > bounds.Min().y &&
           std::ranges::none_of(taken, isCovered) &&
           std::ranges::none_of(ui::CoveredByHud(), isCovered);
  };
  // Not to and fro.
  if (_lean != 0 && isFree(_lean)) return _lean;
  constexpr float Below = 180;
  // Nearest to upright first, and at each angle the left before the right.
  for (const float lean : {60.0f, -60.0f, 100.0f, -100.0f, 140.0f, -140.0f}) {
    if (isFree(lean)) return lean;
  }
  // Straight down is taken untested, so there is an answer even when everything is covered.
  return Below;
}

float MarkerItemUiView::RoomAbove() const {
  const engine::RectTransform& area = engine::RectOf(*Owner().Parent());
  constexpr float HalfWidth = 36;
  const float half = HalfWidth * area.WorldScale().x;
  const engine::Vector3 place = Transform().Position();
  float top = std::min(area.WorldBounds().Max().y, ceiling);
  for (const engine::Rect& part : ui::CoveredByHud()) {
    // Only parts whose lower edge is above the tip count, widened by half on both sides; the
    // lowest of those edges wins.
    const bool isAbove =
        part.x - half < place.x && place.x < part.XMax() + half && part.y > place.y;
    if (isAbove) top = std::min(top, part.y);
  }
  // From pixels back to the units of the area: 100 pixels at scale 2 are 50. It is negative when
  // the ceiling is below the tip.
  return (top - place.y) / area.WorldScale().y;
}

foundation::Ellipse MarkerUiView::VisibilityEllipse() const {
  const engine::Bounds area = containerRoot->WorldBounds();
  return {area.center.x, area.center.y, area.Size().x, area.Size().y};
}

void MarkerUiController::Create(ecs::MarkerEntity& marker) {
  MarkerItemUiView* item = GetOrCreate(marker.Type()->Value);
  if (!item) return;
  // Being active is also what marks the pin as in use, so GetOrCreate won't hand it out again.
  item->Owner().SetActive(true);
  item->Link(marker);
}

MarkerItemUiView* MarkerUiController::GetOrCreate(EMarkerType type) {
  for (const auto& item : _items) {
    if (item && item->markerType == type && !item->Owner().ActiveSelf()) return item.Get();
  }
  for (const engine::Template<MarkerItemUiView>& source : View().templates) {
    // The type is read from the template itself, so nothing is instantiated for a type that
    // doesn't match.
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
