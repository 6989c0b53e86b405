// Steps that let time pass.
#pragma once

#include "engine/events.h"
#include "shell/startup/process.h"

namespace shell {

enum class EFrameType : uint8_t { Update = 0, LateUpdate = 1, FixedUpdate = 2, EndOfFrame = 3 };

// Done at the last of so many ticks.
class ScheduleIntervalFrameProcess final : public IProcess, public ui::IProgressable {
 public:
  ScheduleIntervalFrameProcess(EFrameType frameType, int32_t frameCount)
      : _frameType(frameType), _frameCount(frameCount) {}
  ~ScheduleIntervalFrameProcess() override { _ticks.Dispose(); }

  void Do(std::function<void()> complete) override;
  float Progress() const override {
    return static_cast<float>(_counter) / static_cast<float>(_frameCount);
  }

 private:
  void OnTick();

  EFrameType _frameType;
  int32_t _frameCount, _counter = 0;
  std::function<void()> _onComplete;
  engine::Subscription _ticks;
};

// The same for steps that are too short to count in the progress.
class WaitFramesProcessor : public IProcess {
 public:
  explicit WaitFramesProcessor(int32_t frames, EFrameType frameType = EFrameType::EndOfFrame)
      : _ticks(frameType, frames) {}
  void Do(std::function<void()> complete) final { _ticks.Do(std::move(complete)); }

 private:
  ScheduleIntervalFrameProcess _ticks;
};

class ScheduleNextFrameProcess final : public WaitFramesProcessor {
 public:
  explicit ScheduleNextFrameProcess(EFrameType frameType) : WaitFramesProcessor(1, frameType) {}
};

// Lets `count` ticks pass and is done at the one after them.
class WaitUpdateProcess final : public IProcess, public ui::IProgressable {
 public:
  WaitUpdateProcess(int32_t count, EFrameType frameType)
      : _count(count), _ticks(frameType, count + 1) {}
  void Do(std::function<void()> complete) override { _ticks.Do(std::move(complete)); }
  float Progress() const override {
    return _ticks.Progress() * static_cast<float>(_count + 1) / static_cast<float>(_count);
  }

 private:
  int32_t _count;
  ScheduleIntervalFrameProcess _ticks;
};

// Seconds of real time.
class ScheduleDelayProcess final : public IProcess, public ui::IProgressable {
 public:
  explicit ScheduleDelayProcess(float delayS) : _delayS(delayS) {}
  ~ScheduleDelayProcess() override { _ticks.Dispose(); }

  void Do(std::function<void()> complete) override;
  float Progress() const override { return _progress; }

 private:
  float _delayS, _progress = 0;
  engine::Subscription _ticks;
};

// Until the publisher's services are ready, or for a few seconds: the game goes on without them,
// and uses them from when they come.
class OrvaneWaitInitializeProcess final : public IProcess {
 public:
  ~OrvaneWaitInitializeProcess() override { _polling.Dispose(); }
  void Do(std::function<void()> complete) override;

 private:
  static constexpr double Patience = 5;

  engine::Subscription _polling;
};

}  // namespace shell
