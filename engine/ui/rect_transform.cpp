/*
 * Works out sizes and places from the parent's rectangle each time they are asked for. Size adds
 * the stretched part to a fixed one and may then be replaced by the content or limited by the
 * parent; LocalPosition takes its place from the parent's layout or else from the anchors. Both
 * climb to the parent as needed, so a change further up takes effect without a push downwards.
 * Setters raise TreeVersion, by which a layout knows that its stored places are old.
 */
#include "engine/ui/rect_transform.h"

#include "engine/particle_effect.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"

namespace engine {

SceneObject& NewElement(std::string name, SceneObject* parent) {
  return NewObject(std::move(name), parent, std::make_unique<RectTransform>());
}

RectTransform& RectOf(const SceneObject& object) {
  return dynamic_cast<RectTransform&>(object.Transform());
}

void RectTransform::Anchors(Vector2 min, Vector2 max) {
  _anchorMin = min;
  _anchorMax = max;
  ++TreeVersion();
}

void RectTransform::Pivot(Vector2 pivot) {
  _pivot = pivot;
  ++TreeVersion();
}

void RectTransform::AnchoredPosition(Vector2 position) {
  // Writing the same position again must not raise the version, or layouts would be arranged anew
  // for nothing.
  if (position == _anchoredPosition) return;
  _anchoredPosition = position;
  ++TreeVersion();
  Moved();
}

void RectTransform::Stretch(float left, float bottom, float right, float top) {
  Anchors({0, 0}, {1, 1});
  _sizeDelta = {-left - right, -bottom - top};
  // The pivot counts as it is now, so it must be set before stretching. With 10 left, 30 right, a
  // parent 200 wide and a pivot of 0.5, the width is 160 and the offset -10: the pivot lies at 90
  // and the left edge at 10.
  _anchoredPosition = {left - (left + right) * _pivot.x, bottom - (bottom + top) * _pivot.y};
}

void RectTransform::FillScreen() {
  _fillsScreen = true;
  Stretch();
}

void RectTransform::KeepFree(float height) {
  _freeHeight = height;
  ++TreeVersion();
}

void RectTransform::FitContent(bool width, bool height) {
  _fitsWidth = width;
  _fitsHeight = height;
  ++TreeVersion();
}

void RectTransform::IgnoresLayout(bool ignores) {
  _ignoresLayout = ignores;
  ++TreeVersion();
}

RectTransform* RectTransform::ParentRect() const {
  return dynamic_cast<RectTransform*>(Transform::Parent());
}

Rect RectTransform::OuterRect(const RectTransform& parent) const {
  Rect outer = parent.LocalRect();
  if (!_fillsScreen) return outer;
  if (const auto* canvas = Owner().GetComponentInParent<Canvas>()) {
    const Margins& insets = canvas->Insets();
    // Grows the rectangle outwards: with insets of 20 on the left and 0 on the right, a width of
    // 400 becomes 420 and the left edge moves by -20.
    outer = {outer.x - insets.left, outer.y - insets.bottom,
             outer.width + insets.left + insets.right, outer.height + insets.bottom + insets.top};
  }
  return outer;
}

Vector2 RectTransform::StretchedSize() const {
  const Vector2 share = _anchorMax - _anchorMin;
  // Where the anchors meet on both axes, the parent is not asked at all. This spares the climb and
  // keeps such children independent of a parent that is just measuring them.
  const RectTransform* parent = share.x == 0 && share.y == 0 ? nullptr : ParentRect();
  if (!parent) return {};
  const Rect outer = OuterRect(*parent);
  return {outer.width * share.x, outer.height * share.y};
}

// The order matters: a fitted axis replaces the stretched size, and the free height limits the
// result last, so it holds for fitted elements too. In a parent 500 high, keeping 120 free allows
// at most 380.
Vector2 RectTransform::Size() const {
  // A parent that fits its content asks the children that stretch with it: for them it has no size.
  if (_measuring) return _sizeDelta;
  Vector2 size = StretchedSize() + _sizeDelta;
  if (_fitsWidth || _fitsHeight) {
    if (const ContentSize* content = OwnParts().content) {
      // Measuring asks the children, and a stretched child asks back for this size. The flag
      // answers that call with _sizeDelta and so ends the circle.
      _measuring = true;
      const Vector2 preferred = content->PreferredSize();
      _measuring = false;
      if (_fitsWidth) size.x = preferred.x;
      if (_fitsHeight) size.y = preferred.y;
    }
  }
  if (const RectTransform* parent = _freeHeight ? ParentRect() : nullptr) {
    size.y = std::min(size.y, parent->Size().y - *_freeHeight);
  }
  return size;
}

void RectTransform::Size(Vector2 size) {
  // Stores only what the anchors don't give. Set to 260 in a parent 300 wide with anchors at 0 and
  // 1, the delta is -40, and the element becomes 360 when the parent grows to 400.
  const Vector2 delta = size - StretchedSize();
  if (delta == _sizeDelta) return;
  _sizeDelta = delta;
  ++TreeVersion();
}

Rect RectTransform::LocalRect() const {
  const Vector2 size = Size();
  return {-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
}

Bounds RectTransform::WorldBounds() const {
  const Rect rect = LocalRect();
  const Matrix4 toWorld = LocalToWorld();
  // Takes in all four corners, since a turned rectangle can have its extremes at any of them.
  Bounds bounds{toWorld.Point({rect.x, rect.y, 0}), {}};
  bounds.Encapsulate(toWorld.Point({rect.XMax(), rect.y, 0}));
  bounds.Encapsulate(toWorld.Point({rect.x, rect.YMax(), 0}));
  bounds.Encapsulate(toWorld.Point({rect.XMax(), rect.YMax(), 0}));
  return bounds;
}

Vector3 RectTransform::LocalPosition() const {
  const RectTransform* parent = ParentRect();
  if (!parent) return {_anchoredPosition.x, _anchoredPosition.y, _depth};
  // An arranged child gets both coordinates from the layout; its anchors and anchored position
  // have no say until it is left out again, for example by IgnoresLayout.
  if (const LayoutGroup* layout = parent->OwnParts().layout; layout && layout->Arranges(*this)) {
    const Vector2 place = layout->PlaceOf(*this);
    return {place.x, place.y, _depth};
  }
  const Rect outer = OuterRect(*parent);
  // The point between the anchors that corresponds to the pivot. With a size of 200, anchors at
  // 0.25 and 0.75 and a pivot of 0.5, it lies 100 from the start.
  const auto hold = [](float from, float size, float min, float max, float pivot) {
    return from + size * (min + (max - min) * pivot);
  };
  return {hold(outer.x, outer.width, _anchorMin.x, _anchorMax.x, _pivot.x) + _anchoredPosition.x,
          hold(outer.y, outer.height, _anchorMin.y, _anchorMax.y, _pivot.y) + _anchoredPosition.y,
          _depth};
}

void RectTransform::LocalPosition(Vector3 position) {
  const Vector3 now = LocalPosition();
  // The anchored position is moved by the difference, so the anchors stay as they are.
  const Vector2 anchored = _anchoredPosition + Vector2{position.x - now.x, position.y - now.y};
  // What is only written again stands still.
  if (anchored == _anchoredPosition && position.z == _depth) return;
  _anchoredPosition = anchored;
  _depth = position.z;
  ++TreeVersion();
  Moved();
}

const RectTransform::Parts& RectTransform::OwnParts() const {
  // Searches the components only after their version has changed. The parts are then overwritten
  // in place, so don't keep the reference or its pointers across such a change.
  if (_partsVersion == Owner().ComponentsVersion()) return _parts;
  _partsVersion = Owner().ComponentsVersion();
  _parts = {Owner().GetComponents<Graphic>(),      Owner().GetComponent<ContentSize>(),
            Owner().GetComponent<LayoutGroup>(),   Owner().GetComponent<CanvasGroup>(),
            Owner().GetComponent<ClipArea>(),      Owner().GetComponent<Canvas>(),
            Owner().GetComponent<ParticleEffect>()};
  return _parts;
}

}  // namespace engine
