/*
 * Serves HTTP on the loopback address from a thread of its own, so that a test can talk to a real
 * socket. The constructor binds and listens before it starts the thread, hence url can be used as
 * soon as the object exists. Serve then takes one connection at a time, gathers the request and
 * sends what the callback returns. The callback runs on the server's thread, so state it shares
 * with the test needs synchronisation.
 */
#pragma once

#include <arpa/inet.h>
#include <functional>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

// A web server on this machine that answers one request after the other.
class LocalServer {
 public:
  // Gets the whole request, gives the whole answer; an empty one closes the connection only when
  // the server ends.
  explicit LocalServer(std::function<std::string(const std::string&)> answer)
      : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    listen(_socket, 8);
    // The port was left at 0, which lets the system pick a free one; it has to be asked for before
    // url can name it.
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    _thread = std::thread([this] { Serve(); });
  }
  ~LocalServer() {
    // Makes the waiting accept fail, which ends the loop in Serve. Only after the join may
    // _unanswered be read and the socket closed, as the thread uses both until then.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    for (const int client : _unanswered) close(client);
    close(_socket);
  }

  std::string url;

  static std::string Answer(const std::string& status, const std::string& body) {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n\r\n" + body;
  }

 private:
  void Serve() {
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
      std::string request;
      char buffer[4096];
      while (!IsWhole(request)) {
        // A request may arrive in several pieces. If the client hangs up or an error occurs, the
        // callback gets what has come so far.
        const ssize_t count = recv(client, buffer, sizeof buffer, 0);
        if (count <= 0) break;
        request.append(buffer, count);
      }
      const std::string answer = _answer(request);
      if (answer.empty()) {
        _unanswered.push_back(client);
        continue;
      }
      (void)!send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
      close(client);
    }
  }

  // Without a Content-Length in the headers the request ends at the blank line; npos counts as
  // beyond the end too. Otherwise the body must be there as well: with the blank line at 100 and a
  // length of 20, the request is whole from 124 bytes on. The 16 skips the header's name, colon
  // and space.
  static bool IsWhole(const std::string& request) {
    const size_t end = request.find("\r\n\r\n");
    if (end == std::string::npos) return false;
    const size_t length = request.find("Content-Length: ");
    return length > end || request.size() >= end + 4 + std::stoul(request.substr(length + 16));
  }

  std::function<std::string(const std::string&)> _answer;
  int _socket;
  std::vector<int> _unanswered;
  std::thread _thread;
};
