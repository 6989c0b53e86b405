/*
 * Sends real requests to small servers on this machine and checks what arrives there, what comes
 * back and when. Answers are handed over only while the application steps, so the tests alternate
 * short sleeps with steps and give up after a limited number of rounds. The name lookup of the
 * system is replaced for one name to imitate a server that doesn't respond. A last test covers the
 * description of the device.
 */
#include "engine/http.h"

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <dlfcn.h>
#include <netdb.h>

#include "engine/application.h"
#include "engine/device.h"
#include "engine/log.h"
#include "tests/engine/local_server.h"

// Stands before the system's: for this name the server takes its time.
constexpr const char* SlowName = "slow.name.test";
// Being defined in the program itself, it is found by the dynamic linker before the one in the
// system library. It blocks the calling thread for three seconds, then reports a temporary
// failure.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints,
                           addrinfo** found) {
  if (name && std::strcmp(name, SlowName) == 0) {
    std::this_thread::sleep_for(std::chrono::seconds(3));
    return EAI_AGAIN;
  }
  // RTLD_NEXT finds the next definition after this one; a plain call would end up here again.
  // Being static, it is looked up once.
  static const auto system =
      reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  return system(name, service, hints, found);
}

namespace engine {
namespace {

struct HttpTest : testing::Test {
  // Keeps requests to the local servers from going through a proxy set in the environment.
  HttpTest() { setenv("no_proxy", "127.0.0.1", 1); }

  // Waits up to about ten seconds. The steps are needed, since without them the task would never
  // be done; giving up yields a response with an error, so a test fails instead of hanging.
  HttpResponse Await(HttpRequest request) {
    const Task<HttpResponse> task = SendHttp(std::move(request));
    for (int i = 0; i < 1000 && !task.IsDone(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      application.Step(0.01f);
    }
    return task.IsDone() ? task.Result() : HttpResponse{.error = "the test gave up"};
  }

  Application application;
};

TEST_F(HttpTest, SendsMethodBodyAndType) {
  std::string seen;
  LocalServer server([&](const std::string& request) {
    seen = request;
    // The length is given because the text holds a zero byte, which must come through in the body
    // and not end it.
    return LocalServer::Answer("200 OK", std::string("a\0b", 3));
  });
  HttpResponse response = Await({.url = server.url + "/my save.json?key=\"$key\""});
  EXPECT_EQ(response.error, "");
  EXPECT_EQ(response.status, 200);
  EXPECT_EQ(response.body, std::string("a\0b", 3));
  // The space and the quotes are escaped, while characters with a meaning in an address, such as ?
  // and =, are left alone.
  EXPECT_TRUE(seen.starts_with("GET /my%20save.json?key=%22$key%22 HTTP/1.1\r\n")) << seen;

  for (const auto& [method, name] :
       {std::pair{HttpMethod::Put, "PUT"}, {HttpMethod::Post, "POST"}}) {
    response = Await({method, server.url + "/x", "{\"a\":1}", "application/json"});
    EXPECT_EQ(response.error, "");
    EXPECT_TRUE(seen.starts_with(std::string(name) + " /x HTTP/1.1\r\n")) << seen;
    EXPECT_NE(seen.find("Content-Type: application/json\r\n"), std::string::npos);
    EXPECT_TRUE(seen.ends_with("\r\n\r\n{\"a\":1}"));
  }
}

TEST_F(HttpTest, FailuresTellNeitherAddressNorLog) {
  LocalServer refusing([](auto&) { return LocalServer::Answer("404 Not Found", "gone"); });
  LocalServer silent([](auto&) { return ""; });
  LogCapture log;
  struct Case {
    std::string url;
    int status;
  };
  // A refusal keeps its status 404 and is still an error. The others get no answer, hence 0: a
  // server that stays silent past the timeout, a port where nobody listens, and two schemes that
  // aren't for the web.
  for (const auto& [url, status] :
       {Case{refusing.url + "/secret", 404}, Case{silent.url + "/secret", 0},
        Case{"http://127.0.0.1:1/secret", 0}, Case{"file:///etc/secret", 0},
        Case{"secret://", 0}}) {
    const HttpResponse response = Await({.url = url, .timeout = 0.2f});
    EXPECT_EQ(response.status, status) << url;
    EXPECT_NE(response.error, "") << url;
    // The word stands in the tested addresses, so finding it would mean that the message repeats
    // part of one.
    EXPECT_EQ(response.error.find("secret"), std::string::npos) << response.error;
    EXPECT_EQ(response.error.find("127.0"), std::string::npos) << response.error;
  }
  EXPECT_TRUE(log.Messages().empty());
}

TEST_F(HttpTest, AnswersComeWithAFrameUnlessGivenUp) {
  LocalServer server([](auto&) { return LocalServer::Answer("200 OK", ""); });
  int answers = 0, unwanted = 0;
  (void)SendHttp({.url = server.url}, [&](const HttpResponse&) { ++answers; });
  Subscription dropped = SendHttp({.url = server.url}, [&](const HttpResponse&) { ++unwanted; });
  // Time enough for both answers to arrive, yet without a step no callback may run. The second is
  // given up in between and must not be called later, even if its answer is already there.
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  EXPECT_EQ(answers, 0);
  dropped.Dispose();
  for (int i = 0; i < 500 && answers == 0; ++i) {
    application.Step(0.01f);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(unwanted, 0);
  // Quitting doesn't wait for what is under way.
  LocalServer silent([](auto&) { return ""; });
  (void)SendHttp({.url = silent.url}, [&](const HttpResponse&) { ++unwanted; });
}

TEST(Http, NobodyWaitsForASilentNameServer) {
  const auto start = std::chrono::steady_clock::now();
  const std::string url = Format("http://{0}", SlowName);
  {
    Application application;
    std::string error;
    (void)SendHttp({.url = url, .timeout = 0.2f},
                   [&](const HttpResponse& response) { error = response.error; });
    (void)SendHttp({.url = url}, [](const HttpResponse&) {});
    // The short timeout must end the request although the lookup itself can't be interrupted.
    for (int i = 0; i < 200 && error.empty(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      application.Step(0.01f);
    }
    EXPECT_NE(error, "");
  }
  // Measured after the application is gone, with the second request still stuck in its lookup.
  // Staying below the three seconds of that lookup shows that neither the timeout nor quitting
  // waits for it.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(2500));
}

TEST(Device, IsDescribedWithoutNamingIt) {
  // The longer text has 56 bytes: with the end mark and the 8 bytes of length it no longer fits
  // into one block of 64, so the padding needs a second.
  for (const auto& [text, digest] :
       {std::pair{"", "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855"},
        {"abcdbcdecdefdefgefghfghighijhijkijkljklmklmnlmnomnopnopq",
         "248d6a61d20638b8e5c026930c3e6039a33ce45964ff2167f6ecedd419db06c1"}}) {
    EXPECT_EQ(Sha256(text), digest);
  }
  EXPECT_FALSE(Device().operatingSystem.empty() || Device().processor.empty());
  EXPECT_GT(Device().memoryMegabytes, 100);
  EXPECT_FALSE(Device().id.empty());
}

}  // namespace
}  // namespace engine
