// Records how a tester plays, and plays it again.
//
// A file "replay_input.data_0" in the data folder is played from its first frame at the next start
// of the game, "replay_input.data_1520" from a later one, and is gone then. Each frame takes as
// long as it did and chance begins with the same number, so the same saves lead to the same end.
// Fingers beyond the first and keys are not recorded; the player is put where he was all the same.
#pragma once

#include <filesystem>
#include <optional>

#include "debug/auto_save/input_recording.h"
#include "engine/background_file.h"
#include "engine/events.h"
#include "engine/input.h"
#include "runtime/di/services.h"

namespace ecs {
class GameContext;
}

namespace debug {

class ReplayInputService final : public di::INonLazy,
                                 public di::IInitializable,
                                 public di::ILateUpdatable,
                                 public di::IDisposable {
 public:
  static constexpr const char* FILE_NAME = "replay_input.data";

  explicit ReplayInputService(ecs::GameContext& game) : _game(game) {}

  bool IsRecording() const { return _mode == Mode::Recording; }
  int32_t SaveInputDataCount() const { return static_cast<int32_t>(_recording.SaveInput.size()); }
  // Writes all that was recorded into this folder.
  void SaveProgress(const std::filesystem::path& folder);

  void Initialize() override;
  void LateUpdate() override;
  void Dispose() override;

 private:
  enum class Mode : uint8_t { Idle, Recording, Replaying };

  bool LoadReplay();
  void StartReplay();
  void EndReplay();
  void Record();
  void Replay();
  void PlayFrame(std::vector<engine::InputEvent>& events);

  ecs::GameContext& _game;
  SaveInputDataStateVo _recording;
  std::optional<engine::BackgroundFile> _file;
  size_t _replayFrameIndex = 0;
  engine::InputSource _device;
  engine::Subscription _delay;
  Mode _mode = Mode::Idle;
};

}  // namespace debug
