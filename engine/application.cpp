#include "engine/application.h"

#include <algorithm>
#include <optional>

#include "engine/assets.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/replay.h"
#include "engine/storage.h"
#include "engine/world.h"

namespace engine {
namespace {

// A hitch must not start a storm of fixed steps.
constexpr float LongestFrame = 1.0f / 3;
// Whoever was asleep for hours wakes up as after a minute.
constexpr float LongestPause = 60;

Application* current = nullptr;
std::optional<float> nextFrameSeconds;

}  // namespace

Application::Application(ApplicationOptions options) : _options(std::move(options)) {
  if (current) throw std::logic_error("An application is already running");
  current = this;
  if (!_options.dataFolder.empty()) DataLocation(_options.dataFolder);
  if (!_options.assetsFolder.empty()) AssetsFolder(_options.assetsFolder);
  _world = std::make_unique<World>();
}

Application::~Application() {
  Quit();
  while (!_modules.empty()) {
    void* module = _modules.back().get();
    _modules.pop_back();
    // An older one that still asks for it gets a fresh one, not freed memory.
    std::ranges::replace(_modulesByIndex, module, nullptr);
  }
  _world.reset();
  nextFrameSeconds.reset();
  if (!_options.dataFolder.empty()) DataLocation({});
  if (!_options.assetsFolder.empty()) AssetsFolder({});
  current = nullptr;
}

Application& Application::Current() {
  if (!current) throw std::logic_error("No application is running");
  return *current;
}

bool Application::Exists() {
  return current != nullptr;
}
std::string Application::Version() {
  return GAME_VERSION;
}
std::string Application::Platform() {
  return "Linux";
}

size_t Application::NextModuleIndex() {
  static size_t count = 0;
  return count++;
}

Subscription Application::OnStep(FrameStep step, std::function<void()> callback) {
  return _steps[static_cast<size_t>(step)].Subscribe(std::move(callback));
}

void Application::Run(FrameStep step) {
  _steps[static_cast<size_t>(step)].Raise();
}

void NextFrameSeconds(float seconds) {
  nextFrameSeconds = seconds;
}

void Application::Step(float seconds) {
  seconds = std::exchange(nextFrameSeconds, std::nullopt).value_or(seconds);
  seconds = seconds > 0 ? std::min(seconds, LongestPause) : 0;  // also for no number
  ++_clock.frame;
  _clock.sinceStartup += seconds;
  _clock.unscaledDelta = seconds;
  _clock.delta = std::min(seconds, LongestFrame) * _clock.scale;
  _clock.now += _clock.delta;

  Input::Update();
  Run(FrameStep::Input);
  _world->RunSceneRequests();
  Run(FrameStep::Scenes);
  Run(FrameStep::Timers);
  Run(FrameStep::Tweens);
  Run(FrameStep::Tasks);
  _world->RunStarted();
  Run(FrameStep::Started);
  for (_clock.fixedDebt += _clock.delta; _clock.fixedDebt >= FixedStep;
       _clock.fixedDebt -= FixedStep) {
    _world->RunFixedUpdate();
    Run(FrameStep::FixedUpdate);
  }
  _world->RunUpdate();
  Run(FrameStep::Update);
  Run(FrameStep::Navigation);
  Run(FrameStep::Animation);
  _world->RunLateUpdate();
  Run(FrameStep::LateUpdate);
  _world->RunDestroy();
  Run(FrameStep::Destroy);
  Run(FrameStep::Draw);
  Run(FrameStep::End);
}

void Application::Quit() {
  if (std::exchange(_quitting, true)) return;
  _world->RunQuitHooks();
  _onQuitting.Raise();
  _world->DestroyEverything();
}

}  // namespace engine
