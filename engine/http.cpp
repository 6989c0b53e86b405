/*
 * Runs HTTP transfers with libcurl on one worker thread and hands the answers back in the
 * application's input step. SendHttp queues a Transfer in HttpClient, whose worker wraps it in a
 * Connection, drives it through curl's multi interface and puts it into a second list, which
 * Deliver empties. A mutex guards both lists and the stop flag. The worker fills in the response
 * before the transfer enters the finished list, and Deliver reads it after that. The coroutine
 * form of SendHttp waits on top of the callback form.
 */
#include "engine/http.h"

#include <algorithm>
#include <cstring>
#include <curl/curl.h>
#include <mutex>
#include <thread>

#include "engine/application.h"

namespace engine {
namespace {

// Nobody sends the game more, and memory ends somewhere.
constexpr size_t LargestAnswer = 64 << 20;

// Writes spaces, control characters, a few marks and bytes from 0x7f up as %XX: "a b" becomes
// "a%20b". A percent sign passes unchanged, so what is already escaped isn't escaped twice.
std::string EscapeAddress(std::string_view url) {
  constexpr std::string_view hex = "0123456789ABCDEF";
  std::string escaped;
  for (const char c : url) {
    // As a signed char, a UTF-8 byte would be negative and index hex out of its range.
    const auto byte = static_cast<uint8_t>(c);
    if (byte > ' ' && byte < 0x7f && !std::strchr("\"<>\\^`{|}", c)) {
      escaped += c;
    } else {
      escaped += {'%', hex[byte >> 4], hex[byte & 15]};
    }
  }
  return escaped;
}

struct Transfer : SubscriptionState {
  HttpRequest request;
  std::function<void(const HttpResponse&)> onResponse;
  HttpResponse response;
};

// What curl holds of one running transfer.
class Connection {
 public:
  // The parameter is already moved from when the body runs, hence this->transfer. curl keeps plain
  // pointers to the request's and the response's body, so the Transfer has to outlive the handle;
  // the shared pointer held here sees to that.
  explicit Connection(std::shared_ptr<Transfer> transfer)
      : transfer(std::move(transfer)), handle(curl_easy_init()) {
    const HttpRequest& request = this->transfer->request;
    curl_easy_setopt(handle, CURLOPT_URL, EscapeAddress(request.url).c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // Whoever gives up waits for no name server either.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    // Covers the whole transfer, connecting included: 2.5 gives 2500 ms, and 0 sets no limit.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &this->transfer->response.body);
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION,
        +[](char* data, size_t size, size_t count, std::string* body) {
          // Returning another size than the one handed in makes curl stop with a write error,
          // which Finish puts into the response.
          if (body->size() + size * count > LargestAnswer) return size_t{0};
          body->append(data, size * count);
          return size * count;
        });
    if (request.method != HttpMethod::Get) {
      // The size is given because a body may hold zero bytes, where curl would otherwise take it
      // to end.
      curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE,
                       static_cast<curl_off_t>(request.body.size()));
      curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.c_str());
      // POSTFIELDS has made this a POST; here just the method's name changes and the body stays.
      if (request.method == HttpMethod::Put) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "PUT");
      const std::string type =
          request.contentType.empty() ? "application/octet-stream" : request.contentType;
      _headers = curl_slist_append(_headers, ("Content-Type: " + type).c_str());
      // Small bodies go at once instead of waiting for leave.
      _headers = curl_slist_append(_headers, "Expect:");
      curl_easy_setopt(handle, CURLOPT_HTTPHEADER, _headers);
    }
  }
  ~Connection() {
    // The handle goes first, since it still refers to the header list.
    curl_easy_cleanup(handle);
    curl_slist_free_all(_headers);
  }
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  // Runs on the worker. To curl an answer of 404 is a success, so it gets its error text here;
  // without an answer the status stays 0.
  void Finish(CURLcode result) {
    HttpResponse& response = transfer->response;
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    if (result != CURLE_OK) {
      response.error = curl_easy_strerror(result);
    } else if (status >= 400) {
      response.error = "HTTP status " + std::to_string(status);
    }
  }

  const std::shared_ptr<Transfer> transfer;
  CURL* const handle;

 private:
  curl_slist* _headers = nullptr;
};

class HttpClient {
 public:
  HttpClient() {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (started != CURLE_OK) throw std::runtime_error("The HTTP client can't start");
    _multi = curl_multi_init();
    // Started in the body because the mutex, the lists and the flag are declared after the thread
    // and must exist before Work uses them.
    _worker = std::thread([this] { Work(); });
    (void)Application::Current().OnStep(FrameStep::Input, [this] { Deliver(); });
  }

  // The worker must have ended before its multi handle goes. Requests still waiting or running are
  // dropped without an answer.
  ~HttpClient() {
    {
      const std::lock_guard lock(_mutex);
      _stopping = true;
    }
    curl_multi_wakeup(_multi);
    _worker.join();
    curl_multi_cleanup(_multi);
  }

  void Send(std::shared_ptr<Transfer> transfer) {
    {
      const std::lock_guard lock(_mutex);
      _waiting.push_back(std::move(transfer));
    }
    curl_multi_wakeup(_multi);
  }

 private:
  // Swaps the list out and calls back without the lock: a callback that sends another request
  // takes the same mutex, which isn't recursive.
  void Deliver() {
    std::vector<std::shared_ptr<Transfer>> finished;
    {
      const std::lock_guard lock(_mutex);
      finished.swap(_finished);
    }
    for (const auto& transfer : finished) {
      if (std::exchange(transfer->active, false)) {
        Guarded([&] { transfer->onResponse(transfer->response); });
      }
    }
  }

  void Work() {
    std::vector<std::unique_ptr<Connection>> connections;
    for (;;) {
      std::vector<std::shared_ptr<Transfer>> waiting;
      {
        const std::lock_guard lock(_mutex);
        if (_stopping) break;
        waiting.swap(_waiting);
      }
      for (auto& transfer : waiting) {
        connections.push_back(std::make_unique<Connection>(std::move(transfer)));
        curl_multi_add_handle(_multi, connections.back()->handle);
      }
      int running = 0, left = 0;
      curl_multi_perform(_multi, &running);
      while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Copied now, because the message is no longer valid once its handle leaves the multi
        // handle.
        const CURLcode result = message->data.result;
        const auto connection = std::ranges::find(connections, message->easy_handle,
                                                  [](const auto& c) { return c->handle; });
        (*connection)->Finish(result);
        // A handle has to leave the multi handle before it is cleaned up, which the erase below
        // does through the Connection's destructor.
        curl_multi_remove_handle(_multi, (*connection)->handle);
        const std::lock_guard lock(_mutex);
        _finished.push_back((*connection)->transfer);
        connections.erase(connection);
      }
      curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
    }
    for (const auto& connection : connections) curl_multi_remove_handle(_multi, connection->handle);
  }

  CURLM* _multi = nullptr;
  std::thread _worker;
  std::mutex _mutex;
  std::vector<std::shared_ptr<Transfer>> _waiting, _finished;
  bool _stopping = false;
};

}  // namespace

Subscription SendHttp(HttpRequest request, std::function<void(const HttpResponse&)> onResponse) {
  // It would add headers of its own.
  if (std::ranges::any_of(request.contentType, [](uint8_t c) { return c < ' ' || c == 0x7f; })) {
    throw std::invalid_argument("A content type can't hold control characters");
  }
  auto transfer = std::make_shared<Transfer>();
  transfer->request = std::move(request);
  transfer->onResponse = std::move(onResponse);
  // Passed as a copy, so that the client and the returned Subscription share one Transfer and its
  // active flag.
  Application::Current().Module<HttpClient>().Send(transfer);
  return Subscription(std::move(transfer));
}

Task<HttpResponse> SendHttp(HttpRequest request) {
  std::optional<HttpResponse> result;
  Subscription sending =
      SendHttp(std::move(request), [&result](const HttpResponse& response) { result = response; });
  // Ends with this coroutine, whose variable the answer goes to.
  struct Ending {
    Subscription& sending;
    // Declared last, so it runs before result is destroyed, also when the coroutine is destroyed
    // while it waits. A late answer would otherwise be written through a dangling reference.
    ~Ending() { sending.Dispose(); }
  } ending{sending};
  co_await WaitUntil([&result] { return result.has_value(); });
  co_return std::move(*result);
}

}  // namespace engine
