/*
 * Records the input of a run frame by frame, or feeds a recording back in place of the device.
 * Initialize chooses the mode: a file to replay goes before recording, and without either the
 * service stays idle. When recording, LateUpdate appends one frame and SaveProgress writes the
 * whole list. When replaying, PlayFrame turns the frame at _replayFrameIndex into input events,
 * and Replay, later in the same frame, corrects the player's place and moves the index on. Dispose
 * gives the device back.
 */
#include "debug/auto_save/replay_input_service.h"

#include <algorithm>
#include <charconv>

#include "debug/auto_save/auto_save_settings.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/random.h"
#include "engine/replay.h"
#include "engine/storage.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/transform.h"
#include "persistence/serializer/bytes.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"

namespace debug {
namespace {

using engine::Input;
using engine::InputEvent;

// The first frame to play, if this is the name of a recording.
std::optional<size_t> StartIndexOf(std::string_view fileName) {
  const std::string prefix = std::string(ReplayInputService::FILE_NAME) + "_";
  if (!fileName.starts_with(prefix)) return std::nullopt;
  fileName.remove_prefix(prefix.size());
  size_t index = 0;
  const auto [end, error] =
      std::from_chars(fileName.data(), fileName.data() + fileName.size(), index);
  // The whole rest of the name must be a number: "replay_input.data_1520" gives 1520, while
  // "replay_input.data_15x" and "replay_input.data_" give nothing.
  if (error != std::errc{} || end != fileName.data() + fileName.size()) return std::nullopt;
  return index;
}

}  // namespace

// Before the systems, which already leave some things to chance.
void ReplayInputService::Initialize() {
  const auto settings = engine::Load<AutoSaveSettings>(AutoSaveSettings::ASSET);
  if (LoadReplay()) {
    if (_replayFrameIndex == 0) {
      StartReplay();
    } else {
      // The subscription is kept so that Dispose can cancel the wait, whose callback uses this
      // object.
      _delay = engine::After(
          settings ? settings->delayBeforeReplay : 0,
          [this] {
            // For a file ending in 1520 the index becomes 1519, the last frame recorded before
            // that copy was made. It can't go below zero, since index 0 took the other branch.
            --_replayFrameIndex;  // was played before the save
            StartReplay();
          },
          engine::TimeBase::Real);
    }
  } else if (settings && settings->isEnable) {
    _mode = Mode::Recording;
  } else {
    return;
  }
  // Recording and replay both get here and so draw the same random numbers. An idle service has
  // already returned and leaves chance alone.
  engine::Random::Seed(0);
}

bool ReplayInputService::LoadReplay() {
  std::vector<std::filesystem::path> files;
  std::error_code ignored;
  // With the error code, a folder that can't be opened gives an empty loop instead of an
  // exception.
  for (const auto& entry : std::filesystem::directory_iterator(engine::DataFolder(), ignored)) {
    if (StartIndexOf(entry.path().filename().string())) files.push_back(entry.path());
  }
  if (files.empty()) return false;
  // One file is taken for each start and the others wait. Names are compared as text, so "_10"
  // comes before "_9".
  const std::filesystem::path& path = *std::ranges::min_element(files);
  try {
    const std::string bytes = engine::ReadFile(path);
    persistence::ByteReader reader(persistence::AsBytes(bytes));
    persistence::FromByte(_recording, reader);
  } catch (const std::exception& exception) {
    engine::LogError(engine::Format("[ReplayInputService] {0} can't be played: {1}",
                                    path.filename().string(), exception.what()));
    // Reading may have filled a part of it. Initialize can go on to record after this, and that
    // must begin with an empty list.
    _recording = {};
    return false;
  }
  // Removed once it has been read, so the next start doesn't play it again.
  std::filesystem::remove(path);
  // There is a value, because only names that passed StartIndexOf were collected.
  _replayFrameIndex = *StartIndexOf(path.filename().string());
  // A recording of 1520 frames can start at 0 to 1519. From 1520 on nothing is left to play.
  if (_replayFrameIndex < _recording.SaveInput.size()) return true;
  _recording = {};
  return false;
}

void ReplayInputService::LateUpdate() {
  if (_mode == Mode::Recording) Record();
  if (_mode == Mode::Replaying) Replay();
}

void ReplayInputService::Record() {
  SaveInputData frame;
  frame.ScreenSize = engine::Application::Current().ScreenSize();
  frame.DeltaTime = engine::Time::UnscaledDelta();
  frame.GetMouseButtonDown0 = Input::PointerPressed();
  frame.GetMouseButtonDown1 = Input::MousePressed(1);
  frame.GetMouseButtonUp0 = Input::PointerReleased();
  frame.GetMouseButtonUp1 = Input::MouseReleased(1);
  // Drags are measured from there.
  frame.MousePosition =
      Input::PointerPressed() ? Input::PointerPressPosition() : Input::PointerPosition();
  if (const ecs::GameEntity* player = _game.PlayerEntity(); player && player->HasTransform()) {
    frame.PlayerPosition = player->Transform()->Value->Position();
  }
  // Added even when there is no player, so that an index into the list is a count of recorded
  // frames.
  _recording.SaveInput.push_back(frame);
}

void ReplayInputService::SaveProgress(const std::filesystem::path& folder) {
  if (!_file) {
    // The path is fixed by the first call. Later calls use the same writer, whatever folder they
    // name, so a run has to keep to one folder.
    _file.emplace([path = folder / FILE_NAME](std::string_view bytes) {
      if (std::filesystem::exists(path.parent_path())) engine::ReplaceFile(path, bytes);
    });
  }
  persistence::ByteWriter writer;
  // The list is written from its beginning each time, and the file is replaced rather than
  // extended.
  persistence::ToByte(_recording, writer);
  _file->Save(persistence::AsText(writer.AsSpan()));
}

// The present frame stands for the first one, whose input came before the game was there.
void ReplayInputService::StartReplay() {
  _mode = Mode::Replaying;
  // The device must be remembered before the next line replaces it, or Dispose would have nothing
  // to restore.
  _device = Input::Source();
  Input::Source([this](std::vector<InputEvent>& events) { PlayFrame(events); });
}

void ReplayInputService::PlayFrame(std::vector<InputEvent>& events) {
  // The index is in range here: LoadReplay checked the start, and Replay ends the playback before
  // the index reaches the size.
  const SaveInputData& frame = _recording.SaveInput[_replayFrameIndex];
  // A place recorded at x 480 on a width of 960 is played at 480 * (1920 / 960) = 960 on a width
  // of 1920. The lower bound of 1 avoids a division by zero.
  const engine::Vector2 screen = engine::Application::Current().ScreenSize();
  InputEvent event;
  // On a screen of the same size the very same place.
  event.position = {frame.MousePosition.x * (screen.x / std::max(frame.ScreenSize.x, 1.0f)),
                    frame.MousePosition.y * (screen.y / std::max(frame.ScreenSize.y, 1.0f))};
  // The place is sent before any button, and in a frame without buttons it is all that is sent.
  events.push_back(event);
  const auto addButton = [&](int64_t button, bool isDown, bool isUp) {
    event.id = button;
    const auto add = [&](bool happened, InputEvent::Type type) {
      event.type = type;
      if (happened) events.push_back(event);
    };
    // What was held can only be pressed again once it is released.
    const bool wasHeld = Input::MouseHeld(static_cast<int>(button));
    if (wasHeld) add(isUp, InputEvent::Type::MouseUp);
    add(isDown, InputEvent::Type::MouseDown);
    // With both flags set, a button that was up gets down and then up, a short click. One that was
    // held gets up and then down and stays pressed.
    if (!wasHeld) add(isUp, InputEvent::Type::MouseUp);
  };
  addButton(0, frame.GetMouseButtonDown0, frame.GetMouseButtonUp0);
  addButton(1, frame.GetMouseButtonDown1, frame.GetMouseButtonUp1);
}

void ReplayInputService::Replay() {
  constexpr float Tolerance = 0.01f;
  const engine::Vector3 place = _recording.SaveInput[_replayFrameIndex].PlayerPosition;
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (player && player->HasNavMeshAgent() &&
      Distance(player->Transform()->Value->Position(), place) > Tolerance) {
    // Small differences are left alone, but larger ones are corrected at once so that they can't
    // add up over the frames.
    player->NavMeshAgent()->Value->Warp(place);
  }
  // The index moves on first, because the length set below belongs to the coming frame. After the
  // last frame there is none, and the replay ends.
  if (++_replayFrameIndex < _recording.SaveInput.size()) {
    engine::NextFrameSeconds(_recording.SaveInput[_replayFrameIndex].DeltaTime);
  } else {
    EndReplay();
  }
}

void ReplayInputService::EndReplay() {
  // This leaves the recording in place, so the count in the log is still right.
  Dispose();
  engine::Log(engine::Format("[ReplayInputService] Replay complete InputData.Count = {0}",
                             SaveInputDataCount()));
  // Nobody could play on.
  engine::Application& application = engine::Application::Current();
  if (application.Options().headless) application.RequestQuit();
}

void ReplayInputService::Dispose() {
  _delay.Dispose();
  // Only a running replay has replaced the source. While one is still waiting to start, _device is
  // empty and must not be installed.
  if (_mode == Mode::Replaying) Input::Source(std::exchange(_device, nullptr));
  _mode = Mode::Idle;
}

BOUND_AS(ReplayInputService)

}  // namespace debug
