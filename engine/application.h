// The running program: owns the scenes, the clocks and every engine module, and steps the frame.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/events.h"
#include "engine/math.h"

namespace engine {

class World;

// One frame, in this order.
enum class FrameStep : uint8_t {
  Input,        // system events become input, clicks and drags; finished requests call back
  Scenes,       // requested loads and unloads
  Timers,       // due timers, then the every-frame callbacks
  Tweens,       // tweens that run by themselves
  Tasks,        // coroutines whose wait is over
  Started,      // first-frame hooks of new components
  FixedUpdate,  // none or several times
  Update,
  Navigation,  // agents move
  Animation,   // poses, then what bends them
  LateUpdate,
  Destroy,  // what was marked dies, its memory is freed
  Draw,
  End,
};

struct ApplicationOptions {
  // Where saves go; empty for the user's data folder.
  std::filesystem::path dataFolder;
  // Where assets/ lies; empty to look beside the program and the project.
  std::filesystem::path assetsFolder;
  bool headless = true;
  // How many real seconds of a frame a scene may take while it is built; at least one step of it is
  // done. With 0 it is built within one frame, so that runs that nobody watches repeat exactly.
  double loadingSlice = 0;
};

class Application {
 public:
  explicit Application(ApplicationOptions options = {});
  // Quits first if nobody did.
  ~Application();
  Application(const Application&) = delete;
  Application& operator=(const Application&) = delete;

  static Application& Current();
  static bool Exists();

  const ApplicationOptions& Options() const { return _options; }
  // Three parts: "2.0.0".
  static std::string Version();
  static std::string Platform();

  // One frame of this many real seconds.
  void Step(float seconds);
  // Engine modules hang themselves into the frame; they run after the core's own part of a step.
  Subscription OnStep(FrameStep step, std::function<void()> callback);

  // Ends the loop after this frame.
  void RequestQuit() { _quitRequested = true; }
  bool QuitRequested() const { return _quitRequested; }
  // Quit hooks, then OnQuitting, then every object dies, then memory is freed.
  void Quit();
  bool IsQuitting() const { return _quitting; }
  Signal<>& OnQuitting() { return _onQuitting; }
  // Raised when the player turns to something else. The system may end the game at any time after.
  Signal<>& OnPaused() { return _onPaused; }

  Vector2 ScreenSize() const { return _screenSize; }
  void ScreenSize(Vector2 pixels) { _screenSize = pixels; }
  int TargetFrameRate() const { return _targetFrameRate; }
  void TargetFrameRate(int framesPerSecond) { _targetFrameRate = framesPerSecond; }

  // The one T of this application, made at first use and freed with it, newest first: the place of
  // every engine module's state, so that nothing leaks from one run (or test) into the next.
  template <class T>
  T& Module() {
    static const size_t index = NextModuleIndex();
    if (index >= _modulesByIndex.size()) _modulesByIndex.resize(index + 1);
    if (!_modulesByIndex[index]) {
      auto module = std::make_shared<T>();
      _modulesByIndex[index] = module.get();
      _modules.push_back(std::move(module));
    }
    return *static_cast<T*>(_modulesByIndex[index]);
  }

 private:
  friend struct Time;
  friend class World;
  static constexpr double FixedStep = 0.02;
  struct Clock {
    double now = 0, sinceStartup = 0, fixedDebt = 0;
    float delta = 0, unscaledDelta = 0, scale = 1;
    int64_t frame = 0;
  };

  static size_t NextModuleIndex();
  void Run(FrameStep step);

  ApplicationOptions _options;
  Clock _clock;
  std::vector<std::shared_ptr<void>> _modules;
  std::vector<void*> _modulesByIndex;
  Signal<> _steps[static_cast<size_t>(FrameStep::End) + 1];
  Signal<> _onQuitting, _onPaused;
  std::unique_ptr<World> _world;
  Vector2 _screenSize{720, 1280};
  int _targetFrameRate = 60;
  bool _quitRequested = false, _quitting = false, _ended = false;
};

}  // namespace engine
