// Binds a view that is made from the template named as its class, when first asked for.
#pragma once

#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"

namespace shell {

template <class TView>
void BindView(di::ContainerBuilder& builder) {
  builder.AddSingleton<TView>([](di::Container& container) -> TView& {
    return di::InstantiateTemplate(container, engine::Template<TView>(engine::TypeName<TView>()));
  });
}

// A controller for the windows on this canvas.
template <class TController, class TContract>
void BindWindowController(di::ContainerBuilder& builder, engine::SceneObject& canvas) {
  builder.AddSingleton<TController, TContract>([&canvas](di::Container& container) {
    return std::make_unique<TController>(container, canvas);
  });
}

}  // namespace shell
