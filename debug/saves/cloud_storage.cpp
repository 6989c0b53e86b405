/*
 * Turns each call into one HTTP request to the REST interface of a Firebase database. The address
 * is built from the settings file, a child name or a query is added, and Request sends it and
 * gives back the body or throws. The settings are read anew for each address, so an edit of the
 * file counts from the next call.
 */
#include "debug/saves/cloud_storage.h"

#include <cctype>

#include "engine/http.h"
#include "engine/storage.h"
#include "engine/text.h"

namespace debug {
namespace {

using engine::HttpMethod;
using engine::Task;

constexpr const char* DatabaseName = "debug-saves-v2";
constexpr float TimeoutSeconds = 5;

struct Settings {
  std::string projectId, domain, token;

  template <class V>
  void Fields(V& v) {
    v("projectId", projectId), v("domain", domain), v("token", token);
  }
};

Settings ReadSettings() {
  const std::filesystem::path path = engine::DataFolder().parent_path() / "saveStore.json";
  Settings settings;
  if (std::filesystem::exists(path)) {
    settings = engine::FromJson<Settings>(engine::ReadFile(path));
  }
  // A missing file leaves the fields empty and so ends here too. The message names the file but
  // none of its values.
  if (settings.projectId.empty() || settings.domain.empty() || settings.token.empty()) {
    throw std::runtime_error(engine::Format(
        "Not configured: {0} must hold projectId, domain and token.", path.string()));
  }
  return settings;
}

// As one part of an address's path, whatever it holds.
std::string Escape(std::string_view text) {
  constexpr std::string_view Hex = "0123456789ABCDEF";
  std::string escaped;
  for (const char c : text) {
    // A plain char may be negative, which neither isalnum nor the shift below could take.
    const auto byte = static_cast<uint8_t>(c);
    if (byte < 0x80 &&
        (std::isalnum(byte) || std::string_view("-_.~").find(c) != std::string_view::npos)) {
      escaped += c;
    } else {
      // One byte becomes three characters: '/' is 0x2F, so Hex[2] and Hex[15] give "%2F", and a
      // name with a slash stays a single part of the path.
      escaped += {'%', Hex[byte >> 4], Hex[byte & 15]};
    }
  }
  return escaped;
}

// Ends with a slash, to which callers add a child's name or ".json" for the node itself.
std::string NodeUrl() {
  const Settings settings = ReadSettings();
  // A server on this machine has no certificate.
  const bool isLocal = settings.domain.starts_with("localhost:");
  return engine::Format("{0}://{1}.{2}/{3}-{4}/", isLocal ? "http" : "https", settings.projectId,
                        settings.domain, DatabaseName, Escape(settings.token));
}

std::string ChildUrl(const std::string& id) {
  // It would stand for all of them.
  if (id.empty()) throw std::invalid_argument("A shared save needs a name");
  return NodeUrl() + Escape(id) + ".json";
}

// The texts are taken by value because a coroutine can outlive the temporaries its caller passed.
Task<std::string> Request(HttpMethod method, std::string url, std::string json = "") {
  engine::HttpRequest request{method, std::move(url), std::move(json), "application/json"};
  request.timeout = TimeoutSeconds;
  engine::HttpResponse response = co_await engine::SendHttp(std::move(request));
  if (!response.error.empty()) throw CloudStorageWebRequestException(response.error);
  co_return std::move(response.body);
}

}  // namespace

Task<> FirebaseCloudStorage::Save(const std::string& id, std::string json) {
  co_await Request(HttpMethod::Put, ChildUrl(id), std::move(json));
}

Task<std::string> FirebaseCloudStorage::Load(const std::string& id) {
  co_return co_await Request(HttpMethod::Get, ChildUrl(id));
}

Task<std::vector<std::string>> FirebaseCloudStorage::GetFileNames() {
  // A shallow answer holds the names of the children without their content, so no save is
  // downloaded for the list.
  const std::string answer = co_await Request(HttpMethod::Get, NodeUrl() + ".json?shallow=true");
  const engine::Json children = engine::Json::Parse(answer);
  std::vector<std::string> names;
  for (const auto& [name, _] : children.Members()) names.push_back(name);
  co_return names;
}

Task<engine::Json> FirebaseCloudStorage::LoadLast() {
  // The quotes belong to the query, as the database expects the sort key as a JSON string. With
  // children "a" and "b" the answer holds just "b".
  const std::string answer =
      co_await Request(HttpMethod::Get, NodeUrl() + ".json?orderBy=\"$key\"&limitToLast=1");
  engine::Json child = engine::Json::Parse(answer);
  child.Members();  // throws when it is no object
  co_return child;
}

}  // namespace debug
