/*
 * Computes world position, rotation and scale by walking up the parents on each call, and turns
 * world values given to it into local ones. Nothing is cached, so the cost grows with depth. A
 * move is passed to the watchers and down to all children.
 */
#include "engine/transform.h"

#include "engine/moves.h"

namespace engine {

Transform::~Transform() {
  for (MoveWatcher* watcher = _watchers; watcher; watcher = watcher->_next) {
    // Watchers aren't owned here and may outlive the transform, so each is told that it is gone.
    watcher->_transform = nullptr;
  }
}

void Transform::TellMoved() {
  // Marked first; further moves in the same turn then end in Moved().
  _movedInTurn = MoveTurn();
  for (MoveWatcher* watcher = _watchers; watcher; watcher = watcher->_next) watcher->Note();
  for (size_t i = 0; i < Owner().ChildCount(); ++i) Owner().Child(i).Transform().Moved();
}

Transform* Transform::Parent() const {
  SceneObject* parent = Owner().Parent();
  return parent ? &parent->Transform() : nullptr;
}

Matrix4 Transform::LocalToWorld() const {
  const Matrix4 local = Matrix4::Place(LocalPosition(), _rotation, _scale);
  const Transform* parent = Parent();
  return parent ? parent->LocalToWorld() * local : local;
}

Vector3 Transform::Position() const {
  Vector3 point = LocalPosition();
  for (const Transform* parent = Parent(); parent; parent = parent->Parent()) {
    // Scale, turn, shift: the order in which the parent's matrix works.
    point = parent->_rotation * Scale(parent->_scale, point) + parent->LocalPosition();
  }
  return point;
}

void Transform::Position(Vector3 position) {
  const Transform* parent = Parent();
  LocalPosition(parent ? parent->ToLocal(position) : position);
}

Quaternion Transform::Rotation() const {
  Quaternion rotation = _rotation;
  for (const Transform* parent = Parent(); parent; parent = parent->Parent()) {
    rotation = parent->_rotation * rotation;
  }
  return rotation;
}

void Transform::Rotation(Quaternion rotation) {
  const Transform* parent = Parent();
  // World is parent times local, so the parent's inverse goes on the left.
  LocalRotation((parent ? parent->Rotation().Inverse() * rotation : rotation).Normalized());
}

void Transform::Place(Vector3 position, Quaternion rotation) {
  Position(position);
  Rotation(rotation);
}

Vector3 Transform::WorldScale() const {
  Vector3 scale = _scale;
  for (const Transform* parent = Parent(); parent; parent = parent->Parent()) {
    scale = Scale(scale, parent->_scale);
  }
  return scale;
}

}  // namespace engine
