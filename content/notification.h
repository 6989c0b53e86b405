#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace presentation {
class NotificationWorldUiView;
}

namespace content {

// A bubble over something, hidden until it is shown with a picture.
presentation::NotificationWorldUiView& AddNotification(engine::SceneObject& parent,
                                                       engine::Vector3 place);

}  // namespace content
