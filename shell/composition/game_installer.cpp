/*
 * Holds the two installers of the game scene. One makes the game and effects canvases in its own
 * scene and binds a window controller to each; the other binds the shared config singletons, then
 * initializes and checks the remote tables. Those tables come from the parent container, so they
 * must be bound before this scope is built.
 */
#include "shell/composition/game_installer.h"

#include "config/assets_base.h"
#include "config/camera_prefabs_base.h"
#include "config/currencies_setting.h"
#include "config/prefab_base.h"
#include "config/remote_base.h"
#include "config/table_check.h"
#include "config/vfx_base.h"
#include "engine/camera.h"
#include "engine/ui/canvas.h"
#include "foundation/scriptable_singleton.h"
#include "shell/composition/window_controller_binding.h"
#include "ui/fx/fx_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/game/j_pad_controller.h"

namespace shell {

void GameUiInstaller::InstallBindings(di::ContainerBuilder& builder) {
  auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("GameCanvas"),
                                     {.scene = &Owner().Scene()});
  // The binding keeps a reference to the canvas object and makes the controller from it later, so
  // the object must still exist when the controller is asked for.
  BindWindowController<ui::GameWindowController, ui::IGameWindowController>(builder,
                                                                            canvas.Owner());
  builder.AddInstance(canvas);
  auto& fxCanvas = engine::Instantiate(engine::Template<engine::Canvas>("FxCanvas"),
                                       {.scene = &Owner().Scene()});
  BindWindowController<ui::FxWindowController, ui::IFxWindowController>(builder, fxCanvas.Owner());
}

void GameInstaller::InstallBindings(di::ContainerBuilder& builder) {
  using foundation::ScriptableSingleton;
  builder.AddInstance<config::IPrefabBase>(ScriptableSingleton<config::PrefabBase>::Instance());
  builder.AddInstance<config::IVfxBase>(ScriptableSingleton<config::VfxBase>::Instance());
  builder.AddInstance<config::ICameraPrefabsBase>(
      ScriptableSingleton<config::CameraPrefabsBase>::Instance());
  builder.AddInstance(ScriptableSingleton<config::CurrenciesSetting>::Instance());

  const auto tables = builder.Parent()->All<config::IRemoteBase>();
  // Initializes the whole list first, because the check below is given all tables at once.
  for (config::IRemoteBase* table : tables) table->Initialize();
  config::RefuseUnfitRemoteTables(tables);
}

// The assets are held by the class and not by this component, so they would outlast the scene if
// they weren't cleared here.
void GameInstaller::OnDestroyed() {
  config::FurnitureAssets::Clear();
}

}  // namespace shell
