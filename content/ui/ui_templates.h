// The templates of canvases and views, each named as its class.
#pragma once

namespace content {

// "ProjectCanvas", "SplashCanvas", "GameCanvas", "FxCanvas", "DebugCanvas", and the views below.
// Views sleep until their window shows them.
void RegisterUiTemplates();

void RegisterStartViews();
void RegisterHudViews();
void RegisterCurrenciesViews();
void RegisterFloatingViews();
void RegisterMarkerViews();
void RegisterBuildingPanels();
void RegisterDecorViews();
void RegisterCraftViews();
void RegisterWeaponViews();
void RegisterLevelViews();
void RegisterSettingsViews();
void RegisterFxViews();
void RegisterTutorialViews();
void RegisterIntro();
// Not in release builds.
void RegisterDebugFloatingPanels();
void RegisterDebugViews();
void RegisterDebugSavesViews();

}  // namespace content
