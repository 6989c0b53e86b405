// The program: reads its options, opens a display if one is wanted, and runs the frames.
#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "content/scenes.h"
#include "engine/application.h"
#include "engine/data_lock.h"
#include "engine/display.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/safe_area.h"
#include "engine/storage.h"
#include "engine/time.h"
#include "shell/options.h"

namespace {

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

// The step of headless runs, which ties the number of frames to the seconds asked for and not to
// the machine's speed.
constexpr float FixedFrame = 1.0f / 60;
// Leaves time to draw the loading window.
constexpr double LoadingSlice = 0.008;

// The input file is read before the game starts. A failure there becomes an OptionsError with the
// file's name, so main answers with 2, as for a wrong option.
void Start(const shell::Options& options) {
  if (!options.inputFile.empty()) {
    try {
      engine::PlayInputFile(engine::ReadFile(options.inputFile));
    } catch (const std::exception& error) {
      throw shell::OptionsError(options.inputFile.string() + ": " + error.what());
    }
  }
  content::StartGame({.isVerbose = options.verbose});
}

// As fast as it goes; only the last frame is ever drawn.
void RunHeadless(const shell::Options& options, engine::Display* display) {
  engine::Application& app = engine::Application::Current();
  if (display) display->Drawing(false);
  // Expects seconds to be set. 2 seconds make 120 frames, and the lower bound of 1 leaves a frame
  // to draw even for 0 seconds.
  const auto frames = std::max<int64_t>(1, std::llround(*options.seconds / FixedFrame));
  for (int64_t frame = 1; frame <= frames && !app.QuitRequested(); ++frame) {
    // Must come before the step, so that the last frame is drawn and can be captured.
    if (display && frame == frames) display->Drawing(true);
    app.Step(FixedFrame);
  }
}

void RunInWindow(const shell::Options& options) {
  engine::Application& app = engine::Application::Current();
  Clock::time_point last = Clock::now();
  double played = 0;
  // Without a limit in seconds only a request to quit ends the loop.
  while (!app.QuitRequested() && (!options.seconds || played < *options.seconds)) {
    const Clock::time_point now = Clock::now();
    const float delta = static_cast<float>(Seconds(now - last).count());
    last = now;
    app.Step(delta);
    // Adds up the engine's own delta, not the measured one, so the limit is in the game's time.
    played += engine::Time::Delta();
    // Usually the screen sets the pace; this is for lower rates and for screens that don't.
    const int rate = app.TargetFrameRate();
    // Counted from the start of the frame, so the time spent in Step is part of the wait: at a
    // rate of 60 the thread wakes about 15.7 ms after now, or goes on at once if the step took
    // longer. The millisecond taken off allows for sleeps that end late. A rate of 0 or less means
    // no wait.
    if (rate > 0) std::this_thread::sleep_until(now + Seconds(1.0 / rate - 0.001));
  }
}

void Run(const shell::Options& options) {
  engine::ApplicationOptions appOptions;
  appOptions.dataFolder = options.dataFolder;
  appOptions.headless = options.headless;
  if (!options.headless) appOptions.loadingSlice = LoadingSlice;
  // Outlives the application, whose last files are written as it goes.
  std::optional<engine::DataLock> lock;
  engine::Application app(appOptions);
  // Filled only now, when the application exists, though declared before it: locals are destroyed
  // in reverse order, so the lock is released last.
  lock.emplace();
  if (!lock->Held()) {
    constexpr const char* Message = "The game runs already. Close it before you start it again";
    if (!options.headless) engine::ShowMessage("Renovation", std::string(Message) + ".");
    throw std::runtime_error(Message);
  }
  // Has to precede the display, which is opened with the application's screen size.
  if (options.screen) {
    app.ScreenSize(options.screen->size);
    engine::ScreenInsets(options.screen->insets);
  }
  // Stays null in a headless run without a screenshot, which RunHeadless allows for. Declared
  // after the application, so it is closed before it.
  std::unique_ptr<engine::Display> display;
  if (!options.headless) {
    display = engine::Display::OpenWindow("Renovation", app.ScreenSize());
  } else if (!options.screenshot.empty()) {
    display = engine::Display::Offscreen(app.ScreenSize());
  }
  Start(options);
  options.headless ? RunHeadless(options, display.get()) : RunInWindow(options);
  // A path implies a display: a windowed run opens one anyway, and a headless run makes an
  // offscreen one for this.
  if (!options.screenshot.empty()) {
    if (const auto picture = display->Capture()) engine::SavePng(*picture, options.screenshot);
  }
  app.Quit();
}

}  // namespace

// Returns 0 for help or a run without errors, 2 for wrong options and 1 for other failures. The
// handler for std::exception stands last, because the first one that fits is taken.
int main(int argc, char** argv) {
  try {
    const shell::Options options = shell::ParseOptions(std::span(argv + 1, argv + argc));
    if (options.help) {
      std::fputs(shell::HelpText().data(), stdout);
      return 0;
    }
    Run(options);
  } catch (const shell::OptionsError& error) {
    std::fprintf(stderr, "renovation: %s\n", error.what());
    return 2;
  } catch (const engine::DisplayError& error) {
    std::fprintf(
        stderr,
        "renovation: %s. Without a screen try --headless --seconds 5 --screenshot frame.png\n",
        error.what());
    return 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "renovation: %s\n", error.what());
    return 1;
  }
  // Errors that were only logged count too: the run ends in the normal way but still returns 1.
  return engine::LoggedErrors() == 0 ? 0 : 1;
}
