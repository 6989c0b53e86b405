// The cameras, known once the scene that carries them has been loaded.
#pragma once

#include "engine/math.h"
#include "engine/ref.h"
#include "foundation/holder.h"

namespace engine {
class Camera;
class CameraBrain;
}  // namespace engine

namespace foundation {

class ICameraHolder : public IHolder<engine::Ref<engine::Camera>> {
 public:
  // In pixels. Both need the camera to be set.
  virtual engine::Vector2 GetScreenPosition(engine::Vector3 worldPosition) const = 0;
  virtual engine::Vector3 GetWorldPosition(engine::Vector2 screenPosition) const = 0;
};

// The two are told apart by their interface.
class IGameCameraHolder : public ICameraHolder {};
class IUiCameraHolder : public ICameraHolder {};

template <class Interface>
class ACameraHolder : public AHolder<engine::Ref<engine::Camera>, Interface> {
 public:
  using AHolder<engine::Ref<engine::Camera>, Interface>::AHolder;
  engine::Vector2 GetScreenPosition(engine::Vector3 worldPosition) const final;
  engine::Vector3 GetWorldPosition(engine::Vector2 screenPosition) const final;
};

class GameCameraHolder : public ACameraHolder<IGameCameraHolder> {};

class UiCameraHolder : public ACameraHolder<IUiCameraHolder> {
 public:
  explicit UiCameraHolder(engine::Ref<engine::Camera> camera) : ACameraHolder(camera) {}
};

class ICameraBrainHolder : public IHolder<engine::Ref<engine::CameraBrain>> {};
class CameraBrainHolder : public AHolder<engine::Ref<engine::CameraBrain>, ICameraBrainHolder> {};

}  // namespace foundation
