// Where elements are drawn and touched: on the screen, where a unit is a pixel times the canvas's
// scale, or standing in the world.
#pragma once

#include <functional>

#include "engine/gfx/draw_list.h"
#include "engine/safe_area.h"
#include "engine/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

class Camera;

class Canvas : public Component {
 public:
  // On an element; stands in the world only when told so.
  bool InWorld() const { return _inWorld; }
  void InWorld(bool inWorld) { _inWorld = inWorld; }
  // Canvases on the screen lie over lower ones.
  int Order() const { return _order; }
  void Order(int order) { _order = order; }
  // A screen of this size shows the canvas unscaled; others keep its height on wide screens, its
  // width on narrow ones. On a phone held sideways it gets lower instead, so that fingers still
  // find what is on it.
  Vector2 ReferenceSize() const { return _referenceSize; }
  void ReferenceSize(Vector2 size) { _referenceSize = size; }
  // Which camera sees and touches a canvas in the world; the main one unless set.
  engine::Camera* Camera() const;
  void Camera(Ref<engine::Camera> camera) { _camera = camera; }
  // Which elements catch touches; all of them when empty.
  std::function<bool(const SceneObject&)> touchFilter;

  // Fits a screen canvas to the screen.
  void OnCreated() override;
  void FitScreen();
  // What the device covers at the screen's edges, in units: the canvas keeps clear of it.
  const Margins& Insets() const { return _insets; }
  void OnDisabled() override;

 private:
  bool _inWorld = false;
  int _order = 0;
  Vector2 _referenceSize{720, 1280};
  Margins _insets;
  Ref<engine::Camera> _camera;
};

// Fades or switches off everything below it.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return _alpha; }
  void Alpha(float alpha) { _alpha = Clamp01(alpha); }
  bool Interactable() const { return _interactable; }
  void Interactable(bool interactable) { _interactable = interactable; }
  // Without, touches fall through to what lies behind.
  bool BlocksTouches() const { return _blocksTouches; }
  void BlocksTouches(bool blocks) { _blocksTouches = blocks; }

 private:
  float _alpha = 1;
  bool _interactable = true, _blocksTouches = true;
};

// Shows its children only within its own rectangle.
class ClipArea : public Component {};

// No group above it is switched off.
bool IsInteractable(const Component& component);

// The element at a place on the screen that catches touches there; the one drawn last wins.
RectTransform* ElementAt(Vector2 screen);
// The first that is wanted, from there to the back.
RectTransform* ElementAt(Vector2 screen, const std::function<bool(RectTransform&)>& wanted);

// A place on the screen, in the element's own coordinates or in the world, on its plane. False when
// the camera doesn't look at that plane there.
bool ScreenToLocal(const RectTransform& element, Vector2 screen, Vector2& local);
bool ScreenToWorld(const RectTransform& element, Vector2 screen, Vector3& world);

// All that lie on the screen, to its present size.
void FitCanvases();

// For the renderer: everything that is shown now.
void PaintCanvases(std::vector<CanvasLayer>& layers);

}  // namespace engine
