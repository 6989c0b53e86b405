// The virtual cameras by id.
#pragma once

#include "engine/template.h"
#include "foundation/serialized_map.h"

namespace engine {
class VirtualCamera;
}

namespace config {

// Holds ids, not cameras; ICameraPrefabsBase::Get turns an id into its template.
struct CameraSettingsVo {
  std::string playerCameraId;
  std::string previewCameraId;
  std::string focusOnCameraId;

  template <class V>
  void Fields(V& v) {
    v("playerCameraId", playerCameraId);
    v("previewCameraId", previewCameraId);
    v("focusOnCameraId", focusOnCameraId);
  }
};

class ICameraPrefabsBase {
 public:
  virtual ~ICameraPrefabsBase() = default;
  virtual const CameraSettingsVo& Settings() const = 0;
  // An unknown id is logged and answered with a stub.
  virtual engine::Template<engine::VirtualCamera> Get(std::string_view id) const = 0;
};

// Its data comes through Fields into public members. It isn't an ARemoteBase, so it is not among
// the remote tables.
class CameraPrefabsBase : public ICameraPrefabsBase {
 public:
  CameraSettingsVo settings;
  // Answers unknown ids. If it is empty too, Get falls back on the template named PlayerCamera.
  engine::Template<engine::VirtualCamera> cameraStub;
  // An id found here is answered with its entry as it stands; the stub steps in only when the id
  // is absent.
  foundation::SerializedMap<std::string, engine::Template<engine::VirtualCamera>> cameraById;

  const CameraSettingsVo& Settings() const override { return settings; }
  engine::Template<engine::VirtualCamera> Get(std::string_view id) const override;

  template <class V>
  void Fields(V& v) {
    v("settings", settings);
    v("cameraStub", cameraStub);
    v("cameraById", cameraById);
  }
};

}  // namespace config
