// Requests to servers. They never block; answers come at the frame's start. Addresses may hold
// secrets, so nothing here logs, and no error text names one.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/events.h"
#include "engine/task.h"

namespace engine {

enum class HttpMethod : uint8_t { Get, Put, Post };

struct HttpRequest {
  HttpMethod method = HttpMethod::Get;
  // http or https; characters that an address can't hold are escaped.
  std::string url;
  std::string body;
  std::string contentType;  // throws std::invalid_argument if it holds a line's end
  float timeout = 30;       // seconds for everything; 0 is none
};

struct HttpResponse {
  int status = 0;
  std::string body;
  // Empty on success. Set when there was no connection, no answer in time, or a status of 400 or
  // more.
  std::string error;
};

// Disposing the subscription gives the request up.
Subscription SendHttp(HttpRequest request, std::function<void(const HttpResponse&)> onResponse);
Task<HttpResponse> SendHttp(HttpRequest request);

}  // namespace engine
