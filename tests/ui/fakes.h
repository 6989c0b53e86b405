// What windows under test talk to.
#pragma once

#include "engine/ui/rect_transform.h"
#include "services/ads_service.h"
#include "ui/game/game_window_controller.h"
#include "ui/startup/project_window_controller.h"

namespace ui {

// Gives each part a child object of its own, so several parts of one type can sit under one parent
// and be switched separately.
template <class T>
T& AddPart(engine::SceneObject& parent) {
  return engine::NewElement("Part", &parent).AddComponent<T>();
}

// Opening does nothing, so the list of open windows holds just what a test puts there. Closings
// are counted whatever window is named.
struct FakeWindows : IGameWindowController {
  const std::vector<AGameWindow*>& OpenedWindows() const override { return opened; }
  void Reset() override {}
  void OpenWindow(const WindowType&, const void*) override {}
  void CloseWindow(di::TypeKey) override {
    ++closed;
    // Runs after the count is raised, so a test's callback already sees the new number.
    if (onClose) onClose();
  }

  std::vector<AGameWindow*> opened;
  int closed = 0;
  std::function<void()> onClose;
};

struct FakeProjectWindows : IProjectWindowController {
  const std::vector<AProjectWindow*>& OpenedWindows() const override { return opened; }
  void Reset() override {}
  void OpenWindow(const WindowType&, const void*) override {}
  void CloseWindow(di::TypeKey) override {}

  std::vector<AProjectWindow*> opened;
};

// A window without controllers, whose one trait of interest is chosen by the test.
struct FakeWindow : AGameWindow {
  explicit FakeWindow(bool hidesWorld) : hidesWorld(hidesWorld) {}
  std::string Name() const override { return "Fake"; }
  bool HidesWorld() const override { return hidesWorld; }
  void AddControllers() override {}

  bool hidesWorld;
};

// The test decides when the advertisement ends.
struct FakeAds : services::IAdsService {
  // Counts the request and drops its callback, which is never run.
  void ShowInterstitial(std::string_view, std::function<void()>) override { ++interstitials; }
  void ShowRewarded(std::string_view, std::function<void()> rewarded,
                    std::function<void()> fail) override {
    // A later request replaces both callbacks. They stay after a call, so a test can run one
    // twice.
    onRewarded = std::move(rewarded);
    onFail = std::move(fail);
  }

  int interstitials = 0;
  std::function<void()> onRewarded, onFail;
};

}  // namespace ui
