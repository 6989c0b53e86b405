/*
 * Takes the player from the splash scene into the game by building one chain of steps and running
 * it behind the loading window. LoadGameFromSplash turns down a second call, then picks the plain
 * chain or the one with the intro. Both start with BeginChain, which publishes the chain as
 * loading progress, and end with RunChain, which adds the closing steps and sets it going. That
 * order is needed, since RunChain appends to the processor that BeginChain made. _processor is
 * also the sign that a load is under way, until EndProcessor or Dispose clears it.
 */
#include "shell/startup/scene_service.h"

#include <stdexcept>

#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/text.h"
#include "persistence/states/general_state.h"
#include "runtime/core/command_buffers.h"
#include "runtime/di/binding.h"
#include "runtime/di/scene_containers.h"
#include "services/analytic_events.h"
#include "shell/startup/intro.h"
#include "shell/startup/level_scene_provider.h"
#include "shell/startup/project_configs.h"
#include "shell/startup/scene_processes.h"
#include "shell/startup/wait_processes.h"
#include "shell/startup/window_process.h"
#include "ui/startup/loading_window.h"

namespace shell {

using engine::SceneLoadMode;
using services::AnalyticEvents;

SceneService::SceneService(ui::IProjectWindowController& projectWindowController,
                           ui::ILoadingProgressHolder& loadingProgressHolder,
                           const ILevelSceneProvider& levelSceneProvider,
                           const persistence::GeneralState& generalState,
                           core::IProjectCommandBuffer& projectCommandBuffer,
                           const IProjectConfigs& projectConfigs)
    : _projectWindowController(projectWindowController),
      _loadingProgressHolder(loadingProgressHolder),
      _levelSceneProvider(levelSceneProvider),
      _generalState(generalState),
      _projectCommandBuffer(projectCommandBuffer),
      _projectConfigs(projectConfigs),
      _intro(std::make_shared<engine::Ref<IntroManager>>()) {
  // Dropping the chain here also clears the way for another LoadGameFromSplash, which would
  // otherwise be refused.
  _subscriptions.Add(di::OnStartFailed().Subscribe([this] {
    EndProcessor();
    // The message about it must be seen.
    if (*_intro) engine::Destroy((*_intro)->Owner());
  }));
}

SceneService::~SceneService() = default;

void SceneService::LoadGameFromSplash() {
  engine::Log("[SceneService] LoadGameFromSplash");
  // The error is logged and not thrown, so the running chain goes on undisturbed and the caller
  // gets no sign of the refusal.
  if (_processor) {
    return engine::LogException(std::logic_error(engine::Format(
        "[SceneService] Execute load before previous load '{0}' completed", _processName)));
  }
  const std::string levelSceneName = _levelSceneProvider.Get(_generalState.LocationName());
  engine::Log("[SceneService] Load game scene: " + levelSceneName);
  // The intro needs both a first launch and SkipIntro off; either one failing leads to the plain
  // load.
  if (_projectConfigs.SkipIntro() || !_generalState.IsFirstLaunch()) {
    LoadBasic(levelSceneName);
  } else {
    LoadWithIntro(levelSceneName);
  }
}

void SceneService::LoadBasic(const std::string& levelSceneName) {
  engine::Log("[SceneService] LoadGameFromSplashBasic");
  // The level must be loaded before it can be made active, and the splash goes last, so that a
  // loaded scene is there throughout.
  auto loading = std::make_unique<ProgressProcessor>();
  loading->Add<LoadingProcess>(SceneNames::GAME, SceneLoadMode::Additive)
      .Add<LoadingProcess>(levelSceneName, SceneLoadMode::Additive)
      .Add<SetActiveSceneProcess>(levelSceneName)
      .Add<SceneUnloadProcess>(SceneNames::SPLASH);

  // The wait for the publisher runs beside the loading, so its seconds overlap with those of the
  // scenes instead of adding to them.
  BeginChain("LoadGameFromSplash")
      .Add<ParallelProcess>(std::make_unique<OrvaneWaitInitializeProcess>(), std::move(loading))
      .Add<RunActiveSceneScopesProcess>(SceneNames::GAME, std::vector{levelSceneName});
  RunChain();
}

void SceneService::LoadWithIntro(const std::string& levelSceneName) {
  engine::Log("[SceneService] LoadGameFromSplashWithIntro");
  auto intro = std::make_unique<ProgressProcessor>();
  // The step shares the holder _intro, which is still empty now. RunChain's last callback and the
  // failed-start handler look into the same holder later.
  intro->Add<OrvaneWaitInitializeProcess>().Add<StartPlayableIntroProcess>(_intro).AddAction(
      AnalyticEvents::TutorialComplete);
  // Unlike in LoadBasic, the two scenes load side by side, and all of it happens while the intro
  // is played.
  auto loading = std::make_unique<ProgressProcessor>();
  loading
      ->Add<ParallelProcess>(
          std::make_unique<LoadingProcess>(SceneNames::GAME, SceneLoadMode::Additive),
          std::make_unique<LoadingProcess>(levelSceneName, SceneLoadMode::Additive))
      .Add<SetActiveSceneProcess>(levelSceneName)
      .Add<SceneUnloadProcess>(SceneNames::SPLASH);

  BeginChain("LoadGameFromSplashWithIntro")
      .Add<ParallelProcess>(std::move(intro), std::move(loading))
      .AddAction([] { engine::Publisher().trackTutorialCompleted(); })
      .Add<ResourceUnloadProcess>()
      .Add<RunActiveSceneScopesProcess>(SceneNames::GAME, std::vector{levelSceneName});
  // Runs after the loading window has closed, so the intro object is told to leave first and the
  // game's own intro command follows.
  RunChain([this] {
    if (*_intro) (*_intro)->Leave();
    _projectCommandBuffer.Create<core::StartIntroCmd>();
  });
}

ProgressProcessor& SceneService::BeginChain(const char* processName) {
  _processName = processName;
  _processor = std::make_shared<ProgressProcessor>();
  // The holder gets the chain before the first step opens the window, so progress is there to read
  // from the start.
  _loadingProgressHolder.Value(_processor);
  return _processor->Add<OpenWindowProcess<ui::LoadingWindow>>(_projectWindowController)
      .Add<SetBackgroundPriorityProcess>(engine::LoadingPriority::High);
}

// Callers must have added their own steps by now, as the ones added here close the window and undo
// the priority that BeginChain raised.
void SceneService::RunChain(std::function<void()> whenOpen) {
  // The first frames of the game are slow and not yet worth looking at.
  _processor->Add<ScheduleIntervalFrameProcess>(EFrameType::Update, 5)
      .Add<ScheduleDelayProcess>(2.0f)
      .Add<CloseWindowProcess<ui::LoadingWindow>>(_projectWindowController)
      .Add<SetBackgroundPriorityProcess>(engine::LoadingPriority::Low);
  // The rest are no steps, so that the progress is complete when the window closes.
  _processor->Do([this, whenOpen = std::move(whenOpen)] {
    // EndProcessor comes last, so a load requested from whenOpen would still be refused.
    if (whenOpen) whenOpen();
    TrackApplicationLoaded();
    EndProcessor();
  });
}

void SceneService::TrackApplicationLoaded() {
  // The exchange sets the flag and returns its old value: false the first time, so the events go
  // out, and true at later loads, which return here.
  if (std::exchange(_isApplicationLoaded, true)) return;
  AnalyticEvents::ApplicationLoad();
  AnalyticEvents::GameStart(_generalState.SessionCount());
}

// _processor is null at once, so a new load may begin in the same frame, while the old chain lives
// on until the frame ends.
void SceneService::EndProcessor() {
  _loadingProgressHolder.Value(nullptr);
  // This call comes from it.
  engine::KeepUntilFrameEnd(std::exchange(_processor, nullptr));
}

// Lets go of the chain right away, unlike EndProcessor. The waiting steps cancel their timers when
// they are destroyed.
void SceneService::Dispose() {
  _loadingProgressHolder.Value(nullptr);
  _processor.reset();
}

BOUND_AS(SceneService, ISceneService)

}  // namespace shell
