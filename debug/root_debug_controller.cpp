/*
 * Builds the debug panel and opens and closes it. The installer registers the controller and a
 * factory for the view; the controller then fills the view with categories, each with a toggle
 * that shows or hides it, and watches for the opening gesture after each update.
 */
#include "debug/root_debug_controller.h"

#include <algorithm>

#include "debug/debug_views.h"
#include "engine/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "runtime/core/build_setting.h"
#include "runtime/di/scene_injection.h"

namespace debug {
namespace {

bool IsOpenGesture() {
  // Pressed and released within one frame counts too.
  if (engine::Input::MouseHeld(1) || engine::Input::MousePressed(1)) return true;
  // Counts only touches that begin in this frame: a third finger that joins two resting ones gives
  // 1 and does not open the panel.
  return std::ranges::count(engine::Input::Touches(), engine::TouchPhase::Began,
                            &engine::Touch::phase) == 3;
}

}  // namespace

void RootDebugController::Initialize() {
  engine::SubscriptionSet& lifetime = _view.Lifetime();
  lifetime.Add(_view.closeBtn->OnClick().Subscribe([this] { _view.body->SetActive(false); }));
  for (const auto& category : _view.categoryViews) {
    CreateCategoryButton(
        di::InstantiateTemplate(_container, category, {.parent = _view.panelsRoot.Get()}));
  }
  const auto toggles = _view.toggleGroup->Members();
  // Comes after the loop, so that the category already listens when its toggle goes on.
  if (!toggles.empty()) toggles.front()->IsOn(true);
  lifetime.Add(_view.activePanelBtn->OnClick().Subscribe([this] { OnShowDebugButtonsClick(); }));
  _view.body->SetActive(false);
}

void RootDebugController::CreateCategoryButton(DebugCategoryView& category) {
  auto& button = engine::Instantiate(_view.togglePrefab, {.parent = _view.buttonsRoot.Get()});
  button.toggle->Group(_view.toggleGroup);
  // The handler keeps a reference to the category, which must therefore live as long as the view.
  _view.Lifetime().Add(
      button.toggle->State().Subscribe([&category](bool isOn) { category.SetActive(isOn); }));
  button.icon->Sprite(category.categoryIcon);
}

void RootDebugController::LateUpdate() {
  // The gesture only opens; while the panel is shown it does nothing.
  if (IsOpenGesture() && !_view.body->ActiveSelf()) OnShowDebugButtonsClick();
}

void RootDebugController::OnShowDebugButtonsClick() {
  _view.body->SetActive(!_view.body->ActiveSelf());
}

void DebugUiInstaller::InstallBindings(di::ContainerBuilder& builder) {
  // In a release build neither canvas nor controller comes into being.
  if (builder.Parent()->Resolve<core::IBuildSetting>().BuildType() == core::EBuildType::Release) {
    return;
  }
  auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("DebugCanvas"),
                                     {.scene = &Owner().Scene()});
  builder.AddSingleton<RootDebugController>();
  // Runs when the view is first asked for, after this method has returned. The capture refers to
  // the canvas object itself, so it stays valid.
  builder.AddSingleton<RootDebugView>([&canvas](di::Container& container) -> RootDebugView& {
    return di::InstantiateTemplate(container, engine::TemplateOf<RootDebugView>(),
                                   {.parent = &canvas.Owner()});
  });
}

}  // namespace debug
