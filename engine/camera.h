// What shows the world: the camera, the virtual cameras that want it, and the brain that decides.
#pragma once

#include <array>

#include "engine/events.h"
#include "engine/math.h"
#include "engine/ref.h"
#include "engine/scene_object.h"

namespace engine {

class Transform;

// Width by height. Wider ones have more room beside things than above and below.
inline constexpr float WideScreen = 1.2f;

class Camera : public Component {
 public:
  // The enabled camera that draws the world: the one enabled first. Null when there is none.
  static Camera* Main();

  float FieldOfView() const { return _fieldOfView; }  // vertical, degrees
  void FieldOfView(float degrees) { _fieldOfView = degrees; }
  // Half the height that it sees when it draws without perspective; 0 with perspective.
  float OrthographicSize() const { return _orthographicSize; }
  void OrthographicSize(float size) { _orthographicSize = size; }
  float Near() const { return _near; }
  float Far() const { return _far; }
  void Range(float near, float far) { _near = near, _far = far; }

  // Pixels from the lower left; z is the distance along the view, negative behind the camera, where
  // x and y are mirrored.
  Vector3 WorldToScreen(Vector3 world) const;
  Vector3 ScreenToWorld(Vector3 screenAndDistance) const;
  Ray ScreenRay(Vector2 screen) const;
  // Left, right, bottom, top, near, far; inside is in front of all.
  std::array<Plane, 6> FrustumPlanes() const;

  Matrix4 View() const;
  Matrix4 Projection(float aspect) const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  float _fieldOfView = 40, _orthographicSize = 0, _near = 0.3f, _far = 300;
};

// A wish for a view. It keeps its own transform's rotation, and stands at an offset from what it
// follows.
class VirtualCamera : public Component {
 public:
  int Priority() const { return _priority; }
  void Priority(int priority) { _priority = priority; }
  const Ref<engine::Transform>& Follow() const { return _follow; }
  // None, or one that is gone: it stays where it is.
  void Follow(Ref<engine::Transform> target) { _follow = target; }
  Vector3 Offset() const { return _offset; }  // in world directions
  void Offset(Vector3 offset) { _offset = offset; }
  // Looks at the followed point from this far, turned by these angles.
  void LookFrom(float pitch, float yaw, float distance, Vector3 pointOffset = {0, 1, 0});
  // Sees at least this much from left to right, at the point it looks at: on a narrow screen it
  // stands further back.
  void LeastWidth(float width) { _leastWidth = width; }
  // On a wide screen it shows the point it looks at left of the middle, by this part of the
  // screen's height: something lies over the right.
  void LeftWhenWide(float part) { _leftWhenWide = part; }
  float FieldOfView() const { return _fieldOfView; }
  void FieldOfView(float degrees) { _fieldOfView = degrees; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  int _priority = 0;
  Ref<engine::Transform> _follow;
  friend class CameraBrain;
  Vector3 FittedOffset() const;

  Vector3 _offset;
  float _fieldOfView = 40, _distance = 0, _leastWidth = 0, _leftWhenWide = 0;
};

// On the camera's object. Moves only in ManualUpdate.
class CameraBrain : public Component {
 public:
  // Highest priority wins, the present one on a tie. A change blends.
  void ManualUpdate();
  // Shown, or being blended to. Null before the first update, or when it is gone.
  VirtualCamera* ActiveVirtualCamera() const { return _active.Get(); }
  bool IsBlending() const { return _blendTime < _blendSeconds; }
  float BlendSeconds() const { return _blendDuration; }
  void BlendSeconds(float seconds) { _blendDuration = seconds; }
  // Jolts the view, which calms down within this time.
  void Shake(float strength, float seconds);
  // The new one, and the previous one or null.
  Signal<VirtualCamera*, VirtualCamera*>& OnActivated() { return _onActivated; }

 private:
  Ref<VirtualCamera> _active;
  Signal<VirtualCamera*, VirtualCamera*> _onActivated;
  float _blendDuration = 1, _blendSeconds = 0, _blendTime = 0;
  // How far the view stood from the new camera's when the blend began. It fades out, so the view
  // never jumps or halts, also when a blend is cut short or the target moves.
  Vector3 _positionGap;
  Quaternion _rotationGap;
  float _fieldOfViewGap = 0;
  float _shakeStrength = 0, _shakeSeconds = 0, _shakeTime = 0;
};

}  // namespace engine
