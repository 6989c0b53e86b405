/*
 * Measures a row or column of children and gives each the place of its pivot. Arrange works out
 * the places of all arranged children in one pass and keeps them in _slots. PlaceOf repeats that
 * pass only after TreeVersion has moved on, so a change that affects places must raise that
 * version or the old ones stay in use.
 */
#include "engine/ui/layout.h"

namespace engine {

bool LayoutGroup::Arranges(const RectTransform& child) const {
  return Enabled() && !child.IgnoresLayout() && child.Owner().ActiveSelf() &&
         !child.IsDestroyPending();
}

template <class Found>
void LayoutGroup::EachChild(Found found) const {
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    const auto* child = dynamic_cast<const RectTransform*>(&Owner().Child(i).Transform());
    if (child && Arranges(*child)) found(*child);
  }
}

Vector2 LayoutGroup::PreferredSize() const {
  Vector2 size;
  int count = 0;
  EachChild([&](const RectTransform& child) {
    const Vector2 own = child.Size();
    if (axis == LayoutAxis::Horizontal) {
      size = {size.x + own.x, std::max(size.y, own.y)};
    } else {
      size = {std::max(size.x, own.x), size.y + own.y};
    }
    ++count;
  });
  // Three children with a spacing of 10 have two gaps and add 20. Without the test, an empty group
  // would lose one spacing.
  if (count > 1) {
    (axis == LayoutAxis::Horizontal ? size.x : size.y) += spacing * static_cast<float>(count - 1);
  }
  return {size.x + left + right, size.y + bottom + top};
}

void LayoutGroup::Arrange() const {
  _slots.clear();
  const Rect outer = RectOf(*this).LocalRect();
  // Negative when the children need more than there is; the alignment then shares out the
  // overflow. With 300 of width, 200 needed and an alignment of 0.5, the row starts 50 after the
  // left margin.
  const Vector2 free = outer.Size() - PreferredSize();
  Vector2 at{outer.x + left + free.x * alignment.x,
             outer.YMax() - top - free.y * (1 - alignment.y)};
  const Vector2 room{outer.width - left - right, outer.height - bottom - top};
  EachChild([&](const RectTransform& child) {
    const Vector2 size = child.Size();
    const Vector2 pivot = child.Pivot();
    if (axis == LayoutAxis::Horizontal) {
      const float low = outer.y + bottom + (room.y - size.y) * alignment.y;
      _slots.push_back({&child, {at.x + size.x * pivot.x, low + size.y * pivot.y}});
      at.x += size.x + spacing;
    } else {
      const float start = outer.x + left + (room.x - size.x) * alignment.x;
      // Here at.y is the child's upper edge, as a column runs downwards while y grows upwards. A
      // child 40 high with its pivot at 0.5 gets its place 20 below that edge.
      _slots.push_back({&child, {start + size.x * pivot.x, at.y - size.y * (1 - pivot.y)}});
      at.y -= size.y + spacing;
    }
  });
}

Vector2 LayoutGroup::PlaceOf(const RectTransform& child) const {
  if (_version != TreeVersion()) {
    _version = TreeVersion();
    Arrange();
  }
  const auto slot = std::ranges::find(_slots, &child, &Slot::child);
  return slot == _slots.end() ? Vector2{} : slot->place;
}

}  // namespace engine
