// A tester's run is recorded, and played again by nobody.
#include <filesystem>
#include <gmock/gmock.h>

#include "debug/auto_save/auto_save_service.h"
#include "debug/auto_save/auto_save_settings.h"
#include "debug/auto_save/replay_input_service.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/background_file.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/storage.h"
#include "engine/transform.h"
#include "persistence/serializer/bytes.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"

namespace {

namespace fs = std::filesystem;
using debug::AutoSaveSettings;
using engine::Vector3;

constexpr const char* SAVES = "renovation/data";

// One run of the game in a given data folder. The recording setting is changed before the game
// starts, since the start is when it takes effect. The settings asset is declared after the
// application because loading it needs the engine.
struct Session {
  Session(const TemporaryFolder& folder, bool isRecorded) : app({.dataFolder = folder.path}) {
    settings->isEnable = isRecorded;
    StartGameIn("Yard");
  }
  ecs::GameContext& Game() {
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<ecs::GameContext>();
  }
  ecs::Entities<ecs::GameEntity> Garbage() {
    return Game().GetGroup(ecs::GameMatcher::OutsideGarbagePresent()).GetEntities();
  }
  // Finished heaps stay in the group, so they are counted by their complete flag and not by what
  // is gone.
  int Cleared() {
    int count = 0;
    for (const ecs::GameEntity& garbage : Garbage()) count += garbage.IsComplete();
    return count;
  }
  Vector3 Place() { return Game().PlayerEntity()->Transform()->Value->Position(); }

  engine::LogCapture log;
  engine::Application app;
  std::shared_ptr<AutoSaveSettings> settings =
      engine::Load<AutoSaveSettings>(AutoSaveSettings::ASSET);
};

fs::path RunFolder(const fs::path& data) {
  for (const auto& entry : fs::directory_iterator(data)) {
    if (entry.path().filename().string().starts_with("AutoSave_")) return entry.path();
  }
  return {};
}

// No frame takes as long as the one before. A replay only needs them until the game has begun.
float FrameSeconds(int frame) {
  // Runs from 0.012 to 0.036 seconds and starts over after seven frames.
  return 0.012f + 0.004f * static_cast<float>(frame % 7);
}

// Walks from heap to heap.
void PlayForAWhile(Session& session) {
  int frame = 0;
  // Steps until the given time is used up, going over by less than one frame. The frame counter
  // lives outside, so the pattern of lengths continues from one call to the next.
  const auto pass = [&](float seconds) {
    while (seconds > 0) {
      const float delta = FrameSeconds(frame++);
      session.app.Step(delta);
      seconds -= delta;
    }
  };
  while (!session.log.Has("game_start")) pass(0.1f);
  pass(2);
  for (int step = 0; step < 60; ++step) {
    const Vector3 place = session.Place();
    // The starting target lies 100 units ahead. It is kept when no unfinished heap is nearer than
    // that, and the player then walks straight on.
    Vector3 nearest = place + Vector3::Forward() * 100;
    for (const ecs::GameEntity& garbage : session.Garbage()) {
      const Vector3 heap = garbage.Position()->Value;
      if (!garbage.IsComplete() && Distance(place, heap) < Distance(place, nearest)) nearest = heap;
    }
    // Close enough to a heap, no drag is sent, and the player stands there while the half second
    // passes.
    if (Distance(place, nearest) > 1.3f) {
      // The drag is given in percent of the screen. The upward share is scaled by 720 / 1280 so
      // that both directions cover equal pixels: 20 percent of the width and 11.25 percent of the
      // height are both 144.
      const Vector3 way = (nearest - place).Normalized() * 20;
      engine::PlayInputFile(
          engine::Format("0 drag 50% 30% {0}% {1}% 0.3", 50 + way.x, 30 + way.z * 720 / 1280));
    }
    pass(0.5f);
  }
}

// Records one run, then plays it twice in fresh folders: from the beginning, and from a save made
// midway. Both must end at the same place with as many heaps cleared, although the frames have
// other lengths than when recorded.
TEST(Replay, EndsAsTheRecordedRun) {
  const TemporaryFolder played;
  const fs::path saves = played.path / SAVES;
  Vector3 end;
  int cleared = 0;
  {
    // The block ends this session before the next one creates its own application.
    Session session(played, true);
    PlayForAWhile(session);
    end = session.Place();
    cleared = session.Cleared();
    session.app.Quit();
    EXPECT_EQ(session.log.Errors(), 0);
  }
  // Guards against a recording in which the player hardly did anything, which a replay would match
  // too easily.
  EXPECT_GT(cleared, 2);
  // Saves are written in the background, so they have to be finished before the folder is read.
  engine::BackgroundFile::FinishAll();
  const fs::path run = RunFolder(saves);
  ASSERT_FALSE(run.empty());
  std::string middle;
  for (const auto& entry : fs::directory_iterator(run)) {
    const std::string name = entry.path().filename().string();
    // The prefix is 21 characters long, so what remains is the suffix that marks the moment of the
    // save. The general state and the copied recording are then addressed by the same suffix.
    if (name.starts_with("Yard.data_AutoSave_4_")) middle = name.substr(21);
  }
  ASSERT_NE(middle, "");

  for (const std::string& start : {std::string("0"), middle}) {
    const TemporaryFolder replayed;
    const fs::path copies = replayed.path / SAVES;
    fs::create_directories(copies);
    // The suffix of the recording tells the game where in it to begin. For 0 no saved state is
    // copied, and the game starts as new.
    fs::copy_file(run / "replay_input.data", copies / ("replay_input.data_" + start));
    if (start != "0") {
      fs::copy_file(run / ("Yard.data_AutoSave_4_" + start), copies / "Yard.data");
      fs::copy_file(run / ("generalState.data_AutoSave_5_" + start), copies / "generalState.data");
    }
    Session session(replayed, true);
    // The replay asks to quit by itself when it is complete; the limit of 20000 frames ends the
    // loop if it does not.
    for (int frame = 0; frame < 20000 && !session.app.QuitRequested(); ++frame) {
      session.app.Step(FrameSeconds(frame));
    }
    EXPECT_TRUE(session.log.Has("[ReplayInputService] Replay complete"));
    EXPECT_LT(Distance(session.Place(), end), 0.02f);
    EXPECT_EQ(session.Cleared(), cleared);
    session.app.Quit();
    EXPECT_EQ(session.log.Errors(), 0);
    engine::BackgroundFile::FinishAll();
    // A recording that was played is removed, so the next start of the game is an ordinary one.
    EXPECT_FALSE(fs::exists(copies / ("replay_input.data_" + start)));
    EXPECT_TRUE(RunFolder(copies).empty()) << "a replay is no new run";
    // The saved files are compared byte for byte just for the replay from the beginning.
    if (start != "0") continue;
    for (const char* file : {"Yard.data", "generalState.data", "uid"}) {
      EXPECT_TRUE(engine::ReadFile(saves / file) == engine::ReadFile(copies / file)) << file;
    }
  }
}

TEST(Replay, ADamagedRecordingIsLeftAlone) {
  const TemporaryFolder folder;
  engine::Application app({.dataFolder = folder.path});
  engine::LogCapture log;
  ecs::Contexts contexts;
  const fs::path file = engine::DataFolder() / "replay_input.data_7";
  engine::ReplaceFile(file, "no recording");
  // A suffix that is not a number means the file is no candidate at all: it is passed over without
  // an error, so the total below stays at 1.
  engine::ReplaceFile(engine::DataFolder() / "replay_input.data_last", "no number");
  debug::ReplayInputService service(contexts.Game());
  service.Initialize();
  EXPECT_EQ(log.Errors("replay_input.data_7"), 1);
  EXPECT_EQ(log.Errors(), 1);
  EXPECT_TRUE(fs::exists(file));
}

TEST(Replay, ARecordingThatIsOverIsNotRecordedAgain) {
  const TemporaryFolder folder;
  engine::Application app({.dataFolder = folder.path});
  engine::Load<AutoSaveSettings>(AutoSaveSettings::ASSET)->isEnable = true;
  persistence::ByteWriter writer;
  // Three frames are stored, but the file name says to begin at 3, so nothing is left to play. The
  // service goes over to recording and starts with no frames of its own.
  persistence::ToByte(debug::SaveInputDataStateVo{std::vector<debug::SaveInputData>(3)}, writer);
  engine::ReplaceFile(engine::DataFolder() / "replay_input.data_3",
                      persistence::AsText(writer.AsSpan()));
  ecs::Contexts contexts;
  debug::ReplayInputService service(contexts.Game());
  service.Initialize();
  EXPECT_TRUE(service.IsRecording());
  EXPECT_EQ(service.SaveInputDataCount(), 0);
}

TEST(Replay, RecordingsKeepTheirForm) {
  debug::SaveInputDataStateVo recording;
  for (const size_t frames : {0, 1, 5}) {
    recording.SaveInput.resize(frames);
    persistence::ByteWriter writer;
    persistence::ToByte(recording, writer);
    // Recordings are 12 bytes plus 86 for each frame: 12, 98 and 442 bytes here. A field added or
    // resized changes these numbers, and recordings made earlier would no longer fit.
    EXPECT_EQ(writer.Position(), 12 + 86 * frames);
  }
}

TEST(AutoSave, KeepsTheNewestRuns) {
  const TemporaryFolder folder;
  const engine::Application app;
  for (const char* name : {"AutoSave_2024-05-01--15-04-05", "AutoSave_2024-05-01--03-04-05",
                           "AutoSave_2023-12-31--23-59-59", "Screenshots"}) {
    // The inner folder makes sure that old runs are removed along with their contents.
    fs::create_directories(folder.path / name / "inner");
  }
  engine::ReplaceFile(folder.path / "AutoSave_0000.txt", "no folder");
  // The limit of 2 includes the run being created, so one older run survives: that of 15:04 on the
  // latest day. The folder without the prefix and the plain file with it are not runs and stay.
  const fs::path run = debug::CreateSessionFolder(folder.path, 2);
  std::vector<std::string> names;
  for (const auto& entry : fs::directory_iterator(folder.path)) {
    names.push_back(entry.path().filename().string());
  }
  EXPECT_THAT(names,
              testing::UnorderedElementsAre(run.filename().string(), "Screenshots",
                                            "AutoSave_0000.txt", "AutoSave_2024-05-01--15-04-05"));
}

}  // namespace
