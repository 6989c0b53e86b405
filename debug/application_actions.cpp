// What concerns the application rather than the game.
#include "debug/action_handler.h"
#include "debug/canvas_switch.h"
#include "engine/background_file.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "foundation/data_helper.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "shell/startup/scene_service.h"

namespace debug {

class InterstitialActionHandler final : public ADebugActionHandler {
 public:
  // The service is held by reference, so it must outlive this handler.
  explicit InterstitialActionHandler(services::IAdsService& adsService) : _adsService(adsService) {}
  EActionGroup Group() const override { return EActionGroup::Ads; }

 protected:
  std::string GetName() const override { return "Show Interstitial"; }
  void Handle() override { _adsService.ShowInterstitial(services::AdPlaces::DEBUG_INTER); }

 private:
  services::IAdsService& _adsService;
};

class HideUiActionHandler final : public ADebugActionHandler {
 public:
  EActionGroup Group() const override { return EActionGroup::Debugging; }
  void Initialize() override {
    UpdateName();
    // The canvases are gathered once, so a canvas loaded after this is not touched by a later
    // press.
    _canvases.Collect();
  }

 protected:
  // The name tells what the next press does, so it is derived from the state. IsShown starts true,
  // which gives "Hide UI"; after one Flip it gives "Show UI".
  std::string GetName() const override { return _canvases.IsShown() ? "Hide UI" : "Show UI"; }
  void Handle() override { _canvases.Flip(); }

 private:
  CanvasSwitch _canvases;
};

class ExceptionActionHandler final : public ADebugActionHandler {
 public:
  EActionGroup Group() const override { return EActionGroup::Debugging; }

 protected:
  std::string GetName() const override { return "Throw exception"; }
  void Handle() override {
    // The exception is built and handed to the log but not thrown, so Handle returns normally and
    // the caller has nothing to catch.
    engine::LogException(
        std::runtime_error("Test exception event. This exception doesn't break project work."));
  }
};

class DeleteAllProgressActionHandler final : public ADebugActionHandler {
 public:
  EActionGroup Group() const override { return EActionGroup::Debugging; }

 protected:
  std::string GetName() const override { return "Delete All Progress"; }
  // Once the game is gone: it saves until its end.
  void Handle() override {
    engine::LoadScene(shell::SceneNames::SPLASH, engine::SceneLoadMode::Single, [] {
      // Writes still waiting in the background come first. In the other order a late one could put
      // a save file back after the deletion.
      engine::BackgroundFile::FinishAll();
      foundation::DataHelper::DeleteAll();
    });
  }
};

// The handlers are registered under the interface, so a new action needs its own line here as well
// as its class.
BOUND_AS(InterstitialActionHandler, IActionHandler)
BOUND_AS(HideUiActionHandler, IActionHandler)
BOUND_AS(ExceptionActionHandler, IActionHandler)
BOUND_AS(DeleteAllProgressActionHandler, IActionHandler)

}  // namespace debug
