/*
 * Answers the game's requests for shared saves from a map in memory, through a local HTTP server.
 * Creating a store writes the settings file that points the game to the server's port, so the
 * application must exist first. Requests are answered from the server's callback while the test
 * reads and fills the map, so both sides take the same lock.
 */
#pragma once

#include <map>
#include <mutex>

#include "engine/json.h"
#include "engine/storage.h"
#include "tests/engine/local_server.h"

// The database of shared saves, on this machine. The game is told where it is.
class SaveStore {
 public:
  SaveStore() {
    // Keeps the colon, so the text can be appended directly to the host name.
    const std::string port = _server.url.substr(_server.url.rfind(':'));
    engine::ReplaceFile(
        engine::DataFolder().parent_path() / "saveStore.json",
        R"({"projectId": "saves", "domain": "localhost)" + port + R"(", "token": "Secret"})");
  }

  // By their names.
  std::map<std::string, std::string> Saves() {
    const std::lock_guard lock(_mutex);
    return _saves;
  }
  void Put(const std::string& name, const std::string& json) {
    const std::lock_guard lock(_mutex);
    _saves[name] = json;
  }

 private:
  std::string Answer(const std::string& request) {
    const std::lock_guard lock(_mutex);
    const std::string method = request.substr(0, 4), node = " /debug-saves-v2-Secret/";
    const size_t end = request.find(" HTTP/1.1\r\n"), begin = request.find(node) + node.size();
    const std::string child = request.substr(begin, end - begin);
    // The path must follow directly after a method of three letters. A wrong path or token is
    // refused, and so is a slash inside the name, which means the game has to escape it.
    if (begin != 3 + node.size() || child.find('/') != child.npos) {
      return LocalServer::Answer("401 Unauthorized", "");
    }
    if (child == ".json?shallow=true") {
      engine::Json::Object names;
      for (const auto& [name, _] : _saves) names.emplace_back(name, true);
      return LocalServer::Answer("200 OK", names.empty() ? "null" : engine::Json(names).Write());
    }
    // The map is sorted by name, so its last entry is the greatest key, not the latest upload. It
    // must hold at least one save.
    if (child == ".json?orderBy=%22$key%22&limitToLast=1") {
      const auto& [name, save] = *_saves.rbegin();
      return LocalServer::Answer(
          "200 OK", engine::Json(engine::Json::Object{{name, engine::Json::Parse(save)}}).Write());
    }
    // Searching from the end keeps a name whole that itself contains ".json".
    const std::string name = Unescape(child.substr(0, child.rfind(".json")));
    // The body begins after the blank line, four characters past its start. A PUT stores it and
    // then gets the same answer as a GET: the stored text, or null for an unknown name.
    if (method == "PUT ") _saves[name] = request.substr(request.find("\r\n\r\n") + 4);
    return LocalServer::Answer("200 OK", _saves.contains(name) ? _saves[name] : "null");
  }

  static std::string Unescape(const std::string& text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
      // Turns %2F back into a slash, for example, and the line below skips the two digits just
      // read.
      result += text[i] == '%' ? static_cast<char>(std::stoi(text.substr(i + 1, 2), nullptr, 16))
                               : text[i];
      if (text[i] == '%') i += 2;
    }
    return result;
  }

  std::mutex _mutex;
  std::map<std::string, std::string> _saves;
  // Declared last, so the lock and the map exist before the first request and outlive the server.
  LocalServer _server{[this](const std::string& request) { return Answer(request); }};
};
