// Music and sound can be switched off, and stay so.
#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "persistence/dao/app_version_service.h"
#include "runtime/di/container_builder.h"
#include "services/audio_settings.h"
#include "tests/engine/temporary_folder.h"
#include "tests/ui/fakes.h"
#include "ui/settings/settings_window.h"

namespace ui {
namespace {

// One run of the application over a data folder. A second Visit to the same folder acts as a
// restart: the settings, view and controller are built anew and take over what was stored there.
// The application is the first member, so it is there before the others and goes after them.
struct Visit {
  explicit Visit(const TemporaryFolder& folder) : app({.dataFolder = folder.path}) {
    // Audio starts before the settings are read, and the controller comes last, when the view has
    // its parts and the toggles can take the stored values.
    media::KelmAudio::Init();
    settings.Initialize();
    engine::SceneObject& root = view.Owner();
    for (auto* button : {&view.buttonClose, &view.buttonCloseBack}) {
      *button = AddPart<engine::Button>(root);
    }
    for (auto* toggle : {&view.musicToggle, &view.soundToggle}) {
      *toggle = AddPart<engine::Toggle>(root);
    }
    for (auto* text : {&view.textBuild, &view.textConfig}) *text = AddPart<engine::Label>(root);
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    container = builder.Build();
    container->Inject(controller);
    controller.Initialize();
  }

  engine::Application app;
  persistence::AppVersionService version;
  services::AudioSettingsDao dao{version};
  services::AudioSettingsState settings{dao};
  FakeWindows windows;
  FakeAds ads;
  SettingsUiView& view = engine::NewElement("View").AddComponent<SettingsUiView>();
  SettingsUiViewController controller{windows, ads, settings};
  std::shared_ptr<di::Container> container;
};

TEST(SettingsTest, WhatIsSwitchedOffIsSilentAndStaysSo) {
  const TemporaryFolder folder;
  {
    // The inner scope ends this visit before the next one opens the folder.
    Visit visit(folder);
    EXPECT_TRUE(visit.view.musicToggle->IsOn());
    visit.view.musicToggle->IsOn(false);
    EXPECT_TRUE(media::KelmAudio::GetMute(media::AudioLayers::MUSIC));
    EXPECT_FALSE(media::KelmAudio::GetMute(media::AudioLayers::SFX));
    // One step passes between the switch and the end of the application, which gives the change a
    // frame to be stored in.
    visit.app.Step(0.1f);
  }
  Visit visit(folder);
  EXPECT_FALSE(visit.view.musicToggle->IsOn());
  EXPECT_TRUE(visit.view.soundToggle->IsOn());
  // The mute is back without a toggle having been touched in this visit.
  EXPECT_TRUE(media::KelmAudio::GetMute(media::AudioLayers::MUSIC));
  visit.view.musicToggle->IsOn(true);
  EXPECT_FALSE(media::KelmAudio::GetMute(media::AudioLayers::MUSIC));
}

}  // namespace
}  // namespace ui
