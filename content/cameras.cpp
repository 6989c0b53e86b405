#include "content/cameras.h"

#include "engine/camera.h"
#include "engine/template.h"

namespace content {
namespace {

struct CameraView {
  const char* name;
  float pitch, yaw, distance;
  engine::Vector3 point;  // from what it follows
  float leastWidth, leftWhenWide = 0;
};

// All look the same way, so that the joystick's directions never change. On an upright screen one
// wants to see more of what lies ahead, which is up.
constexpr CameraView Views[] = {
    {"PlayerCamera", 46, 0, 17, {0, 0.6f, 1.0f}, 7.8f},
    {"PreviewCamera", 46, 0, 14, {0, 0.5f, 0.3f}, 6},
    {"GlanceCamera", 46, 0, 15, {0, 0.6f, 0.6f}, 7},
    {"FocusCamera", 40, 0, 9.5f, {0, 0.7f, -0.6f}, 3.5f, 0.45f},  // beside the window
};

}  // namespace

void RegisterCameras() {
  for (const CameraView& view : Views) {
    engine::RegisterTemplate(view.name, [&view]() -> engine::VirtualCamera& {
      auto& camera = engine::NewObject(view.name).AddComponent<engine::VirtualCamera>();
      camera.LookFrom(view.pitch, view.yaw, view.distance, view.point);
      camera.FieldOfView(36);
      camera.LeastWidth(view.leastWidth);
      camera.LeftWhenWide(view.leftWhenWide);
      return camera;
    });
  }
  engine::RegisterTemplate("GameCamera", []() -> engine::Camera& {
    engine::SceneObject& object = engine::NewObject("GameCamera");
    auto& camera = object.AddComponent<engine::Camera>();
    object.AddComponent<engine::CameraBrain>().BlendSeconds(0.9f);
    return camera;
  });
}

}  // namespace content
