// Puts the active children of an element in a row or a column, by their sizes.
#pragma once

#include "engine/ui/rect_transform.h"

namespace engine {

enum class LayoutAxis : uint8_t { Horizontal, Vertical };

class LayoutGroup : public Component, public ContentSize {
 public:
  LayoutGroup(LayoutAxis axis = LayoutAxis::Vertical, float spacing = 0)
      : axis(axis), spacing(spacing) {}

  LayoutAxis axis;
  float spacing;
  float left = 0, bottom = 0, right = 0, top = 0;  // margins
  // Where the row lies when there is room left, and each child across it: 0 left or bottom, 1 right
  // or top.
  Vector2 alignment{0.5f, 0.5f};

  bool Arranges(const RectTransform& child) const;
  // Of the child's pivot, in this element's coordinates.
  Vector2 PlaceOf(const RectTransform& child) const;
  Vector2 PreferredSize() const override;

 private:
  struct Slot {
    const RectTransform* child;
    Vector2 place;
  };
  // Calls `found(child)` for each that it arranges.
  template <class Found>
  void EachChild(Found found) const;
  void Arrange() const;

  mutable std::vector<Slot> _slots;
  mutable uint64_t _version = 0;
};

}  // namespace engine
