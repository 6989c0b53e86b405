// Loads the game behind the loading window.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/events.h"
#include "engine/ref.h"
#include "runtime/di/services.h"

namespace core {
class IProjectCommandBuffer;
}
namespace persistence {
class GeneralState;
}
namespace ui {
class ILoadingProgressHolder;
class IProjectWindowController;
}  // namespace ui

namespace shell {

class ILevelSceneProvider;
class IntroManager;
class IProjectConfigs;
class ProgressProcessor;

// The level's scene has no name here, because it depends on the saved location and comes from
// ILevelSceneProvider.
struct SceneNames {
  static constexpr const char* SPLASH = "Splash";
  static constexpr const char* GAME = "Game";
};

class ISceneService {
 public:
  virtual ~ISceneService() = default;
  // Refused while it is loading already.
  virtual void LoadGameFromSplash() = 0;
};

// Keeps plain references to what it is given, so those objects must outlive it. It runs one chain
// at a time.
class SceneService final : public ISceneService, public di::IDisposable {
 public:
  SceneService(ui::IProjectWindowController& projectWindowController,
               ui::ILoadingProgressHolder& loadingProgressHolder,
               const ILevelSceneProvider& levelSceneProvider,
               const persistence::GeneralState& generalState,
               core::IProjectCommandBuffer& projectCommandBuffer,
               const IProjectConfigs& projectConfigs);
  ~SceneService() override;

  void LoadGameFromSplash() override;
  // Ends a chain that still runs.
  void Dispose() override;

 private:
  void LoadBasic(const std::string& levelSceneName);
  void LoadWithIntro(const std::string& levelSceneName);
  // The returned chain already opens the window and raises the loading priority; the reference is
  // good as long as _processor holds the chain.
  ProgressProcessor& BeginChain(const char* processName);
  // Call it after BeginChain. An empty whenOpen means that nothing extra happens once the window
  // has closed.
  void RunChain(std::function<void()> whenOpen = nullptr);
  void TrackApplicationLoaded();
  void EndProcessor();

  ui::IProjectWindowController& _projectWindowController;
  ui::ILoadingProgressHolder& _loadingProgressHolder;
  const ILevelSceneProvider& _levelSceneProvider;
  const persistence::GeneralState& _generalState;
  core::IProjectCommandBuffer& _projectCommandBuffer;
  const IProjectConfigs& _projectConfigs;
  // Null while nothing is loading. The progress holder shares it.
  std::shared_ptr<ProgressProcessor> _processor;
  std::string _processName;
  // Filled while the intro is on the screen.
  std::shared_ptr<engine::Ref<IntroManager>> _intro;
  // Stays true once set, so later loads don't report the start again.
  bool _isApplicationLoaded = false;
  // Declared last and so destroyed first, while the members its handler uses still exist.
  engine::SubscriptionSet _subscriptions;
};

}  // namespace shell
