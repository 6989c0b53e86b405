/*
 * Plays several starts of the game against one data folder. Start loads the general state through
 * the dao, runs the migrations and counts the session, while application.Step ends a frame and
 * thereby writes what has changed. CountingDao counts these writes, and the tests compare what the
 * next start finds.
 */
#include "persistence/states/general_state.h"

#include <fstream>

#include "engine/application.h"
#include "persistence/states/general_migrations.h"
#include "persistence/states/state_daos.h"
#include "tests/persistence/temporary_data_folder.h"

namespace persistence {
namespace {

struct FixedVersion : IAppVersionService {
  persistence::Version version{2, 3, 0};
  persistence::Version Version() const override { return version; }
};

struct CountingDao : GeneralStateDao {
  using GeneralStateDao::GeneralStateDao;
  void Save(const GeneralStateVo& value) override {
    ++saves;
    GeneralStateDao::Save(value);
  }
  int saves = 0;
};

class GeneralStateTest : public testing::Test {
 protected:
  // What happens at each start of the game.
  GeneralState& Start() {
    state = std::make_unique<GeneralState>(dao, "Yard");
    state->Initialize();
    MigrateGeneralState(migrations, {*state, locations, version});
    state->SessionCount(state->SessionCount() + 1);
    return *state;
  }

  engine::Application application;
  TemporaryDataFolder folder;
  FixedVersion version;
  CountingDao dao{version};
  std::vector<std::string> locations{"Yard", "Harbour"};
  std::vector<GeneralMigration> migrations;
  // Declared after dao and version, so it is destroyed before them.
  std::unique_ptr<GeneralState> state;
  engine::LogCapture log;
};

TEST_F(GeneralStateTest, ChangesAreWrittenOnceAtTheFramesEnd) {
  Start();
  EXPECT_TRUE(state->IsDefault());
  EXPECT_TRUE(state->IsFirstLaunch());
  EXPECT_EQ(dao.saves, 0);
  application.Step(0.02f);
  // Nothing has changed since the last frame, so this one adds no save.
  application.Step(0.02f);
  EXPECT_EQ(dao.saves, 1);
  state->LocationName("Harbour");
  application.Step(0.02f);
  EXPECT_EQ(dao.saves, 2);

  Start();
  EXPECT_FALSE(state->IsDefault());
  EXPECT_FALSE(state->IsFirstLaunch());
  // One session was stored and Start adds another. This change is still pending when the state is
  // dropped below, which is why the count of saves stays at 2.
  EXPECT_EQ(state->SessionCount(), 2);
  EXPECT_EQ(state->AppVersion(), "2.3.0");
  // Harbour was saved, but the name given to the constructor wins.
  EXPECT_EQ(state->LocationName(), "Yard");

  state->LocationName("Harbour");
  state.reset();  // takes its pending save along
  application.Step(0.02f);
  EXPECT_EQ(dao.saves, 2);
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(GeneralStateTest, DamagedFilesStartTheGameAfresh) {
  std::ofstream(engine::DataFolder() / "generalState.data") << "damaged";
  Start();
  EXPECT_TRUE(state->IsDefault());
  EXPECT_EQ(log.Errors("[CountingDao] Cannot load file because data is corrupted."), 1);
  application.Step(0.02f);
  EXPECT_EQ(dao.Load().SessionCount, 1);
  EXPECT_EQ(engine::ReadFile(engine::DataFolder() / "generalState.data.damaged"), "damaged");
}

TEST_F(GeneralStateTest, FilesOfTheFirstVersionsBeginAnew) {
  // The stored 5 sessions survive only from version 2.0.0 on: 5 + 1 = 6. Under 1.9.9 they are
  // dropped, which leaves 0 + 1 = 1.
  for (const auto& [written, sessions] : {std::pair{Version{1, 9, 9}, 1}, {Version{2, 0, 0}, 6}}) {
    version.version = written;
    GeneralStateVo old;
    old.SessionCount = 5;
    dao.Save(old);
    version.version = {2, 3, 0};
    EXPECT_EQ(Start().SessionCount(), sessions) << written.ToString();
    EXPECT_FALSE(state->IsDefault());
  }
}

TEST_F(GeneralStateTest, MigrationsRunWhenTheirVersionIsPassed) {
  // An active migration runs if its version is above the last one and not above the current 2.3.0.
  // So from 2.1.0 both 2.2.0 and 2.3.0 run, but neither 2.1.0 nor 2.3.1. Without a last version
  // none runs.
  const struct {
    const char* last;
    const char* migration;
    bool isActive;
    bool runs;
  } cases[] = {
      {"2.1.0", "2.2.0", true, true},   {"2.1.0", "2.3.0", true, true},
      {"2.1.0", "2.1.0", true, false},  {"2.1.0", "2.3.1", true, false},
      {"2.1.0", "2.2.0", false, false}, {"", "2.2.0", true, false},
      {"2.4.0", "2.2.0", true, false},  {"2.3.0", "2.3.0", true, false},
  };
  for (const auto& [last, migration, isActive, runs] : cases) {
    SCOPED_TRACE(std::string(last) + " " + migration);
    GeneralStateVo stored;
    stored.AppVersion = last;
    dao.Save(stored);
    // Saved anew for each case, since the case before may have removed it.
    LocationStateDao harbour("Harbour", version);
    harbour.Save({});
    migrations = {{isActive, migration, GeneralMigrationType::RemoveAllLocationSaves}};
    EXPECT_EQ(Start().AppVersion(), "2.3.0");
    EXPECT_EQ(harbour.Exists(), !runs);
    EXPECT_TRUE(dao.Exists());
  }
  GeneralStateVo stored;
  // The escape \1 is a control character, not the digit, so this is no readable version. The rest
  // of the state must still be kept: 5 + 1 = 6 sessions.
  stored.AppVersion = "2.\1.0";
  stored.SessionCount = 5;
  dao.Save(stored);
  EXPECT_EQ(Start().SessionCount(), 6);
  EXPECT_EQ(state->AppVersion(), "2.3.0");
}

}  // namespace
}  // namespace persistence
