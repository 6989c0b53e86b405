/*
 * Switches the player's camera as zones are entered and left. Initialize gives the level's zones
 * their entities; the handler then listens to each zone it is handed, and BeginInteract coming or
 * going picks the camera.
 */
#include "world/camera/camera_zones.h"

#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "world/camera/camera_service.h"
#include "world/location/location_view.h"

namespace world {

void InitializeCameraZoneSystem::Initialize() {
  for (ICameraZoneView* zone : _locationViewHolder.Value()->All<ICameraZoneView>()) {
    core::Initialize(zone->Present(), _game);
  }
}

void CameraZoneInteractHandler::Initialize(ecs::GameEntity& zone) {
  using Self = CameraZoneInteractHandler;
  _subscriptions.Add(zone.SubscribeBeginInteract(engine::Bind<&Self::OnBegin>(this), true));
  _subscriptions.Add(zone.SubscribeBeginInteractRemoved(engine::Bind<&Self::OnEnd>(this), false));
}

void CameraZoneInteractHandler::OnBegin(ecs::GameEntity& zone, const core::Uid&) {
  // The zone entered last wins, even while the player still stands in another.
  _cameraService.SetPlayerCamera(zone.CameraId()->Value->cameraId);
}
void CameraZoneInteractHandler::OnEnd(ecs::GameEntity&) {
  // One may step from zone to zone.
  for (const ecs::GameEntity& zone : _occupied.GetEntities()) {
    // The group also holds objects of other handlers, which need not have a CameraId.
    if (zone.InteractHandler()->Value->handlerType != Type()) continue;
    return _cameraService.SetPlayerCamera(zone.CameraId()->Value->cameraId);
  }
  // No camera zone is occupied any more.
  _cameraService.ResetPlayerCamera();
}

BOUND_AS(InitializeCameraZoneSystem, ecs::ISystem)
BOUND_AS(CameraZoneInteractHandler, IInteractHandler)

}  // namespace world
