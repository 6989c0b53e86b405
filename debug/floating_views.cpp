/*
 * Runs the small debug windows that float over the game. PanelsDebugView makes one from each
 * template, hides it and adds a button that shows it; the buttons set up in
 * FloatingDebugView::OnStarted hide it again. A window with an OnStarted of its own must call that
 * one too, or it can't be closed. Subscriptions are handed to Lifetime(), which ties them to their
 * component. The statistics are text getters that their rows call at intervals.
 */
#include "debug/floating_views.h"

#include <array>
#include <chrono>

#include "engine/application.h"
#include "engine/device.h"
#include "engine/render.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_injection.h"

namespace debug {

void FloatingDebugView::OnStarted() {
  for (const auto& button : {backgroundButton, closableButton}) {
    // A window may have one of the two buttons, both or none.
    if (button) Lifetime().Add(button->OnClick().Subscribe([this] { SetActive(false); }));
  }
}

// By the game's clock, as the game feels it.
void FpsFloatingView::OnUpdate() {
  constexpr float Interval = 0.5f;
  const float now = engine::Time::Now(), delta = engine::Time::Delta();
  // At a stopped clock delta is 0, and the division below must not be reached.
  if (now - _prevUpdateTimeS < Interval || delta <= 0) return;
  _prevUpdateTimeS = now;
  // This is the rate of the latest frame, not an average: a delta of 0.016 gives 62.5 and is shown
  // as 62.
  fpsTmp->Text(engine::Format("FPS: {0}", engine::ToInt32(std::floor(1 / delta))));
}

void WorldSpeedFloatingView::OnStarted() {
  FloatingDebugView::OnStarted();
  Lifetime().Add(worldSpeedSlider->OnChanged().Subscribe([this](float speed) {
    engine::Time::Scale(speed);
    // The text is rounded while the speed is not: at 1.5 the game runs at 1.5 and the label says
    // 2.
    speedText->Text(engine::ToText(std::lround(speed)));
  }));
}

// The next game begins with a new slider.
void WorldSpeedFloatingView::OnDestroyed() {
  // The scale is global and would otherwise outlive this window.
  engine::Time::Scale(1);
}

void SysStatParameterItemView::Configure(std::string name, std::function<std::string()> getter,
                                         double updateFrequency) {
  nameText->Text(std::move(name));
  const auto updateValue = [this, getter = std::move(getter)] { valueText->Text(getter()); };
  // Called once by hand, or the row would stay without a value until the first interval is over.
  updateValue();
  // Real time keeps the rows fresh at the same pace whatever the world speed is.
  Lifetime().Add(engine::Every(updateFrequency, updateValue, engine::TimeBase::Real));
}

namespace {

// How long the main thread is busy with a frame.
class MainThreadRecorder {
 public:
  // Measures from the input step to the end step of a frame. The callbacks hold a bare pointer to
  // this object, so it must not be copied or moved and has to live as long as they do.
  explicit MainThreadRecorder(engine::SubscriptionSet& lifetime) {
    engine::Application& application = engine::Application::Current();
    lifetime.Add(application.OnStep(engine::FrameStep::Input, [this] { _start = Clock::now(); }));
    lifetime.Add(application.OnStep(engine::FrameStep::End, [this] {
      // The array is a ring: the sixteenth sample, with _next at 15, goes to slot 0 and replaces
      // the oldest.
      _samples[_next++ % _samples.size()] = Milliseconds(Clock::now() - _start).count();
    }));
  }
  double FrameAverage() const {
    double sum = 0;
    for (const double sample : _samples) sum += sample;
    // Slots not yet filled count as zero, so the value starts low: after three frames of 10 ms it
    // is 30 / 15 = 2 ms.
    return sum / static_cast<double>(_samples.size());
  }

 private:
  using Clock = std::chrono::steady_clock;
  using Milliseconds = std::chrono::duration<double, std::milli>;

  Clock::time_point _start = Clock::now();
  std::array<double, 15> _samples{};
  size_t _next = 0;
};

std::string Megabytes(int64_t bytes) {
  // Whole megabytes, rounded down: 1572864 bytes are shown as 1 MB.
  return engine::Format("{0} MB", bytes / (1 << 20));
}

}  // namespace

void SysStatsFloatingView::OnStarted() {
  FloatingDebugView::OnStarted();
  const auto createStat = [this](const char* name, std::function<std::string()> getter) {
    statParameterCollection->Create().Configure(name, std::move(getter), 0.5);
  };
  // The getter below shares ownership, which keeps the recorder alive after this method returns.
  const auto mainThread = std::make_shared<MainThreadRecorder>(Lifetime());
  createStat("Main Thread:", [mainThread] {
    // Rounded to tenths as a whole number and then split: 8.26 ms becomes 83 and is shown as 8.3.
    const int64_t tenths = std::llround(mainThread->FrameAverage() * 10);
    return engine::Format("{0}.{1} ms", tenths / 10, tenths % 10);
  });
  createStat("Heap Memory:", [] { return Megabytes(engine::GetMemoryUse().heap); });
  createStat("System Memory:", [] { return Megabytes(engine::GetMemoryUse().resident); });
  const auto createRenderStat = [&](const char* name, int64_t engine::RenderCounters::*counter) {
    // The pointer to the member picks the counter, and the value is fetched anew at each refresh.
    createStat(name, [counter] { return engine::ToText(engine::GetRenderCounters().*counter); });
  };
  createStat("Graphics Memory:", [] { return Megabytes(engine::GetRenderCounters().memoryBytes); });
  createRenderStat("Render Textures Count:", &engine::RenderCounters::renderTextures);
  createRenderStat("Triangles Count:", &engine::RenderCounters::triangles);
  createRenderStat("Draw Calls Count:", &engine::RenderCounters::drawCalls);
}

void ButtonDebugItemView::Subscribe(std::string text, std::function<void()> onClick) {
  tmp->Text(std::move(text));
  Lifetime().Add(button->OnClick().Subscribe(std::move(onClick)));
}

void PanelsDebugView::InjectMembers(di::Container& container) {
  engine::SceneObject& root = *container.Resolve<RootDebugView>().floatingPanels;
  for (const auto& floatingView : floatingViews) {
    auto& panel = di::InstantiateTemplate(container, floatingView, {.parent = &root});
    panel.SetActive(false);
    // The capture refers to the panel itself and not to the loop's variable, so it is good for as
    // long as the panel exists.
    buttonDebugCollection->Create().Subscribe(panel.Name(), [&panel] { panel.SetActive(true); });
  }
}

}  // namespace debug
