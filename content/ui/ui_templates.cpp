/*
 * Registers builders for five canvases, then calls the registration functions of the views, three
 * of which run only when NDEBUG is not defined.
 */
#include "content/ui/ui_templates.h"

#include "content/ui/mission_views.h"
#include "engine/template.h"
#include "engine/ui/canvas.h"

namespace content {
namespace {

void RegisterCanvas(const char* name, int order) {
  // order is captured by value, as the builder can run after RegisterCanvas has returned, when a
  // reference to it would dangle.
  engine::RegisterTemplate(name, [order]() -> engine::Canvas& {
    auto& canvas = engine::NewElement("Canvas").AddComponent<engine::Canvas>();
    canvas.Order(order);
    return canvas;
  });
}

}  // namespace

void RegisterUiTemplates() {
  // No two canvases share an order, so none of them tie.
  RegisterCanvas("GameCanvas", 0);
  RegisterCanvas("FxCanvas", 10);
  RegisterCanvas("SplashCanvas", 20);
  RegisterCanvas("DebugCanvas", 25);
  RegisterCanvas("ProjectCanvas", 30);
  RegisterStartViews();
  RegisterHudViews();
  RegisterCurrenciesViews();
  RegisterFloatingViews();
  RegisterMarkerViews();
  RegisterBuildingPanels();
  RegisterDecorViews();
  RegisterCraftViews();
  RegisterWeaponViews();
  RegisterLevelViews();
  RegisterSettingsViews();
  RegisterFxViews();
  RegisterTutorialViews();
  RegisterMissionViews();
  RegisterIntro();
#ifndef NDEBUG
  RegisterDebugFloatingPanels();
  RegisterDebugViews();
  RegisterDebugSavesViews();
#endif
}

}  // namespace content
