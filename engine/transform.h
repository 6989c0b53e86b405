// Place, rotation and size of a scene object, relative to its parent.
#pragma once

#include <cstring>

#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {

class MoveWatcher;

class Transform : public Component {
 public:
  ~Transform() override;

  // A transform on a canvas derives its place from its parent's rectangle.
  virtual Vector3 LocalPosition() const { return _position; }
  virtual void LocalPosition(Vector3 position) { Set(_position, position); }
  Quaternion LocalRotation() const { return _rotation; }
  void LocalRotation(Quaternion rotation) { Set(_rotation, rotation); }
  Vector3 LocalScale() const { return _scale; }
  void LocalScale(Vector3 scale) { Set(_scale, scale); }
  Vector3 LocalEulerAngles() const { return _rotation.EulerAngles(); }
  void LocalEulerAngles(Vector3 degrees) { LocalRotation(Quaternion::Euler(degrees)); }

  Vector3 Position() const;
  void Position(Vector3 position);
  Quaternion Rotation() const;
  void Rotation(Quaternion rotation);
  void Place(Vector3 position, Quaternion rotation);
  Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
  // Exact only without a turned object between unequal scales.
  Vector3 WorldScale() const;

  Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
  void Forward(Vector3 direction) { Rotation(Quaternion::LookRotation(direction)); }
  Vector3 Right() const { return Rotation() * Vector3::Right(); }
  Vector3 Up() const { return Rotation() * Vector3::Up(); }

  Matrix4 LocalToWorld() const;
  Vector3 ToWorld(Vector3 localPoint) const { return LocalToWorld().Point(localPoint); }
  Vector3 ToLocal(Vector3 worldPoint) const { return LocalToWorld().Inverse().Point(worldPoint); }
  // Directions turn, they don't scale.
  Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }
  Vector3 DirectionToLocal(Vector3 world) const { return Rotation().Inverse() * world; }

  // Null for a root.
  Transform* Parent() const;

 protected:
  // Tells whoever watches this or something below it. After the first time it costs nothing until
  // somebody has taken note.
  void Moved() {
    if (_movedInTurn != MoveTurn()) TellMoved();
  }

 private:
  friend class MoveList;
  friend class MoveWatcher;
  friend class World;

  // Grows whenever somebody takes note of what has moved.
  static uint32_t& MoveTurn() {
    static uint32_t turn = 1;
    return turn;
  }
  // What is only written again stands still.
  template <class T>
  void Set(T& place, const T& value) {
    if (std::memcmp(&place, &value, sizeof(T)) == 0) return;
    place = value;
    Moved();
  }
  void TellMoved();

  Vector3 _position;
  Quaternion _rotation;
  Vector3 _scale{1, 1, 1};
  uint32_t _movedInTurn = 0;
  MoveWatcher* _watchers = nullptr;
};

}  // namespace engine
