// Log messages on their way to a server on this machine.
#include <cstdlib>
#include <fstream>
#include <gmock/gmock.h>
#include <mutex>

#include "engine/application.h"
#include "engine/device.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "services/remote_logger_custom_properties.h"
#include "tests/engine/local_server.h"
#include "tests/engine/temporary_folder.h"

namespace services {
namespace {

using engine::Json;
using testing::ElementsAre;

// Runs a logger against a local server that keeps every request it gets. The application and the
// logger move only when a test steps them, while requests arrive in their own time, so tests wait
// with Receive. The order of the members matters: the server's handler uses the mutex and both
// lists, which must be made before it and destroyed after it.
struct RemoteLoggerTest : testing::Test {
  // Keeps requests to this machine from going through a proxy that the environment may name.
  RemoteLoggerTest() { setenv("no_proxy", "127.0.0.1", 1); }

  void Start(int32_t levels = 31, std::string host = "") {
    logger.emplace(RemoteLoggerSettings{host.empty() ? server.url : host, "tests", levels});
    logger->Initialize();
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) {
      app->Step(0.01f);
      logger->Update();
    }
  }
  // Runs until so many have arrived, and gives a little time for more.
  std::vector<Json> Receive(size_t count) {
    // Gives up after 500 frames, at least one second. It then returns what there is, and the test
    // fails on the count instead of hanging.
    for (int i = 0; i < 500 && Count() < count; ++i) {
      Run(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    // Without these frames a message sent twice or wrongly could arrive after the test had looked.
    for (int i = 0; i < 5; ++i) {
      Run(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    const std::lock_guard lock(mutex);
    // Empties the list, so the next call returns only what is new. The raw requests are kept.
    return std::exchange(received, {});
  }
  size_t Count() {
    const std::lock_guard lock(mutex);
    return received.size();
  }
  static std::vector<std::string> Texts(const std::vector<Json>& messages) {
    std::vector<std::string> texts;
    for (const Json& message : messages) texts.push_back(message["shortMessage"].AsText());
    return texts;
  }

  std::mutex mutex;
  std::vector<Json> received;
  std::vector<std::string> requests;
  LocalServer server{[this](const std::string& request) {
    const std::lock_guard lock(mutex);
    requests.push_back(request);
    // The body starts after the empty line that ends the headers; the 4 skips its two line breaks.
    received.push_back(Json::Parse(request.substr(request.find("\r\n\r\n") + 4)));
    // Every message is answered with an error. The exact counts in the tests hold all the same, so
    // a refused message is not sent again.
    return LocalServer::Answer("500 Broken", "");
  }};
  TemporaryFolder folder;
  engine::LogCapture log;
  // Optional so that a test can end the application while the log is still being captured.
  std::optional<engine::Application> app{std::in_place,
                                         engine::ApplicationOptions{.dataFolder = folder.path}};
  std::optional<RemoteLogger> logger;
};

TEST_F(RemoteLoggerTest, PostsOneObjectForEachMessage) {
  Start();
  logger->AddCustomProperty("scene", [] { return "Old"; });
  logger->AddCustomProperty("mission", [] { return "3"; });
  // Takes over the value of the first "scene" but keeps its place, which is why scene comes before
  // mission in the list of names.
  logger->AddCustomProperty("scene", [] { return "Yard"; });
  logger->AddCustomProperty("gone", [] { return ""; });
  logger->RemoveCustomProperty("gone");
  engine::LogError("A \"bad\"\nline");
  const auto messages = Receive(1);
  ASSERT_EQ(messages.size(), 1u);
  EXPECT_THAT(requests[0], testing::StartsWith("POST / "));
  EXPECT_THAT(requests[0], testing::HasSubstr("Content-Type: application/json\r\n"));
  std::vector<std::string> names;
  for (const auto& [name, value] : messages[0].Members()) {
    // Every value is sent as text, also numbers such as level, session and memory size.
    EXPECT_TRUE(value.IsText()) << name;
    names.push_back(name);
  }
  EXPECT_THAT(names,
              ElementsAre("level", "shortMessage", "stackTrace", "session", "source", "platform",
                          "os", "device", "deviceUid", "resolution", "appVersion", "cpu", "opengl",
                          "memorySize", "gpuMemorySize", "scene", "mission"));
  EXPECT_EQ(messages[0]["level"].AsText(), "Error");
  EXPECT_EQ(messages[0]["shortMessage"].AsText(), "A \"bad\"\nline");
  EXPECT_EQ(messages[0]["session"].AsText(), "1");
  EXPECT_EQ(messages[0]["source"].AsText(), "tests");
  EXPECT_EQ(messages[0]["scene"].AsText(), "Yard");
}

TEST_F(RemoteLoggerTest, OnlyWhatIsWantedIsSent) {
  Start(RemoteLoggerSettings::Log | RemoteLoggerSettings::Error);
  // Denied by the bare type name, without its namespace, as it stands in brackets in the message
  // below.
  logger->AddDeniedType<core::BuildSetting>();
  engine::Log("[SceneService] Load");
  engine::Log("no name");
  // Brackets in the wrong order give no name, and neither do empty ones. Plain messages without a
  // name are left out; errors are sent without one.
  engine::Log("]a[ no name either");
  engine::Log("[] none");
  engine::Log("[BuildSetting] denied");
  engine::LogWarning("[SceneService] not in the mask");
  engine::LogError("needs no name");
  EXPECT_THAT(Texts(Receive(2)), ElementsAre("[SceneService] Load", "needs no name"));
}

TEST_F(RemoteLoggerTest, AnExceptionIsTheLastMessage) {
  Start();
  engine::LogException(std::runtime_error("the cause"));
  engine::LogError("what follows");
  // The type comes without its namespace. The error logged afterwards must not arrive, even in the
  // extra frames of Receive.
  EXPECT_THAT(Texts(Receive(1)), ElementsAre("runtime_error: the cause"));
}

TEST_F(RemoteLoggerTest, TheOldestOfTooManyAreLost) {
  Start();
  // All are logged before a frame runs, so they have to wait. There is room for 64, so 66 messages
  // lose the first two, "0" and "1".
  for (int i = 0; i < 66; ++i) engine::LogError(engine::ToText(i));
  const auto texts = Texts(Receive(64));
  ASSERT_EQ(texts.size(), 64u);
  EXPECT_EQ(texts.front(), "2");
  EXPECT_EQ(texts.back(), "65");
}

TEST_F(RemoteLoggerTest, LongTextsAreCutBetweenLetters) {
  // The number is the expected length in bytes, while the limit is 1024 UTF-16 units. In the
  // second case 1023 letters and one unit fill it, which makes 1023 + 2 bytes. In the third the
  // emoji would end at unit 1025 and is left out whole. In the last it ends exactly at 1024, which
  // makes 1022 + 4 bytes.
  const std::pair<std::string, size_t> cases[] = {
      {std::string(2000, 'a'), 1024},
      {std::string(1023, 'a') + "\u00e9b", 1025},      // two bytes, one unit
      {std::string(1023, 'a') + "\U0001F600b", 1023},  // would need two units
      {std::string(1022, 'a') + "\U0001F600b", 1026},
  };
  Start();
  for (const auto& [text, length] : cases) {
    engine::LogError(text);
    EXPECT_THAT(Texts(Receive(1)), ElementsAre(text.substr(0, length)));
  }
  engine::LogError("damaged \xff letter");
  // A byte that is not valid UTF-8 is replaced, so the request remains JSON that can be parsed.
  EXPECT_THAT(Texts(Receive(1)), ElementsAre("damaged \uFFFD letter"));
}

TEST_F(RemoteLoggerTest, NothingIsSaidWhenTheServerIsAway) {
  Start(31, "http://127.0.0.1:1");
  for (int i = 0; i < 5; ++i) engine::LogError("lost");
  // Removes the five errors of the test itself. A failure to send must not be logged, since that
  // message would have to be sent as well.
  log.Clear();
  const auto start = std::chrono::steady_clock::now();
  Run(100);
  // An unreachable server must not hold up the frames.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
  // Ending the application with messages unsent must be silent too. Run can't be called after
  // this.
  app.reset();
  EXPECT_TRUE(log.Messages().empty());
}

TEST_F(RemoteLoggerTest, TellsOfBuildAndVersionsButNotOfTheMachine) {
  core::BuildSetting build;
  build.storeType = core::EStoreType::GooglePlay;
  // Stored before the properties are initialized, so it is taken as the first version and not
  // overwritten by the current one.
  engine::preferences::SetString("Idle.First.Version", "1.0.3");
  Start();
  RemoteLoggerCustomProperties properties(build, *logger);
  properties.Initialize();
  engine::LogError("oh");
  const auto messages = Receive(1);
  ASSERT_EQ(messages.size(), 1u);
  const Json& message = messages[0];
  EXPECT_EQ(message["appVersionFirst"].AsText(), "1.0.3");
  // No earlier version was noted in this new data folder, so the current one stands in its place.
  EXPECT_EQ(message["appVersionPre"].AsText(), engine::Application::Version());
  EXPECT_EQ(message["store"].AsText(), "GooglePlay");
  EXPECT_EQ(message["ovConfig"].AsText(), "not initialized");
  std::ifstream file("/etc/machine-id");
  std::string machine;
  // The file exists on Linux systems with a machine ID. An empty text is left out because it is
  // contained in every request and would fail the check.
  if (std::getline(file, machine) && !machine.empty()) {
    EXPECT_THAT(requests[0], testing::Not(testing::HasSubstr(machine)));
  }
}

}  // namespace
}  // namespace services
