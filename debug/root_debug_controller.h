// Opens the debug panel, with three fingers that touch down together or the right mouse button.
#pragma once

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/services.h"

namespace debug {

class DebugCategoryView;
class RootDebugView;

class RootDebugController final : public di::IInitializable,
                                  public di::ILateUpdatable,
                                  public di::INonLazy {
 public:
  RootDebugController(di::Container& container, RootDebugView& view)
      : _container(container), _view(view) {}

  void Initialize() override;
  void LateUpdate() override;

 private:
  void CreateCategoryButton(DebugCategoryView& category);
  void OnShowDebugButtonsClick();

  di::Container& _container;
  RootDebugView& _view;
};

// Makes the panel, but not in release builds.
class DebugUiInstaller final : public engine::Component, public di::IInstaller {
 public:
  void InstallBindings(di::ContainerBuilder& builder) override;
};

}  // namespace debug
