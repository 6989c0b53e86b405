// Place and size of an element on a canvas, held by its parent's rectangle.
//
// The anchors are a part of the parent's rectangle (0..1): where they meet, the element keeps its
// size and its distance to them; where they lie apart, it stretches with the parent.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/transform.h"

namespace engine {

class Canvas;
class CanvasGroup;
class ClipArea;
class Graphic;
class LayoutGroup;
class ParticleEffect;

// Something that knows how much room it needs.
class ContentSize {
 public:
  virtual ~ContentSize() = default;
  virtual Vector2 PreferredSize() const = 0;
};

class RectTransform final : public Transform {
 public:
  void Anchors(Vector2 min, Vector2 max);
  void Anchor(Vector2 at) { Anchors(at, at); }
  // The point of its own rectangle that is placed, turned and scaled.
  Vector2 Pivot() const { return _pivot; }
  void Pivot(Vector2 pivot);
  Vector2 AnchoredPosition() const { return _anchoredPosition; }
  void AnchoredPosition(Vector2 position);
  Vector2 Size() const;
  void Size(Vector2 size);
  // Fills the parent but for these margins.
  void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);
  // With what its canvas leaves free at the screen's edges: for pictures and what lies under
  // fingers. Its parents fill the canvas.
  void FillScreen();
  // Gets lower than its size says when its parent is too low to keep this much free.
  void KeepFree(float height);
  // As large as what it holds: its text or its layout.
  void FitContent(bool width, bool height);

  // In its own coordinates, whose origin is the pivot.
  Rect LocalRect() const;
  // The box around it on its canvas or in the world.
  Bounds WorldBounds() const;

  Vector3 LocalPosition() const override;
  void LocalPosition(Vector3 position) override;

  RectTransform* ParentRect() const;
  // Ignored by a layout of its parent.
  bool IgnoresLayout() const { return _ignoresLayout; }
  void IgnoresLayout(bool ignores);

  // What of its object matters to drawing and layout.
  struct Parts {
    std::vector<Graphic*> graphics;
    ContentSize* content = nullptr;
    LayoutGroup* layout = nullptr;
    CanvasGroup* group = nullptr;
    ClipArea* clip = nullptr;
    Canvas* canvas = nullptr;
    ParticleEffect* particles = nullptr;
  };
  const Parts& OwnParts() const;

  // Scales what is drawn and leaves all places as they are: a button's give.
  float drawScale = 1;

 private:
  // What the anchors refer to.
  Rect OuterRect(const RectTransform& parent) const;
  // What the parent's size adds between the anchors.
  Vector2 StretchedSize() const;

  Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
  Vector2 _anchoredPosition, _sizeDelta{100, 100};
  float _depth = 0;
  std::optional<float> _freeHeight;
  bool _fitsWidth = false, _fitsHeight = false, _ignoresLayout = false, _fillsScreen = false;
  mutable bool _measuring = false;
  mutable Parts _parts;
  mutable uint32_t _partsVersion = 0;
};

// An element for canvases.
SceneObject& NewElement(std::string name, SceneObject* parent = nullptr);
// Throws when the object is no element.
RectTransform& RectOf(const SceneObject& object);
inline RectTransform& RectOf(const Component& component) {
  return RectOf(component.Owner());
}

}  // namespace engine
