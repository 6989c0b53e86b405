#pragma once

#include "engine/scene_object.h"
#include "engine/template.h"
#include "runtime/di/container_builder.h"

namespace shell {

// A controller for the windows on this canvas.
template <class TController, class TContract>
void BindWindowController(di::ContainerBuilder& builder, engine::SceneObject& canvas) {
  builder.AddSingleton<TController, TContract>([&canvas](di::Container& container) {
    return std::make_unique<TController>(container, canvas);
  });
}

}  // namespace shell
