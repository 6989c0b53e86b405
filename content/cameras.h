#pragma once

namespace content {

// The virtual cameras that CameraPrefabsBase names, and "GameCamera", which shows what they see.
void RegisterCameras();

}  // namespace content
