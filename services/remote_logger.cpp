/*
 * Collects log messages and posts them to a server as JSON. Initialize counts the session,
 * describes the device and then starts listening. LogCallback filters each message, writes it out
 * in full and puts it into a bounded queue, which Update empties one request at a time. The queue
 * holds finished texts, so later changes of properties don't touch messages that wait.
 */
#include "services/remote_logger.h"

#include "engine/application.h"
#include "engine/device.h"
#include "engine/http.h"
#include "engine/storage.h"

namespace services {
namespace {

using engine::LogType;

// The most messages that wait. With 64 in the queue, the next one pushes out the oldest.
constexpr size_t MessagePoolSize = 64;
// Counted in UTF-16 units by FirstUnits, so the bytes may be more.
constexpr size_t LongestMessage = 1024, LongestStackTrace = 4096;

// Turns the type into a flag that can be tested against the mask of the settings.
RemoteLoggerSettings::ELogLevel ToLogLevel(LogType type) {
  switch (type) {
    case LogType::Error:
      return RemoteLoggerSettings::Error;
    case LogType::Assert:
      return RemoteLoggerSettings::Assert;
    case LogType::Warning:
      return RemoteLoggerSettings::Warning;
    case LogType::Log:
      return RemoteLoggerSettings::Log;
    case LogType::Exception:
      return RemoteLoggerSettings::Exception;
  }
  return RemoteLoggerSettings::None;
}

// Limits count as UTF-16 does, where letters beyond the first 65536 take two units. None is cut in
// the middle.
std::string_view FirstUnits(std::string_view text, size_t limit) {
  size_t units = 0;
  for (size_t i = 0; i < text.size();) {
    const auto lead = static_cast<uint8_t>(text[i]);
    // The first byte of a UTF-8 letter tells its length. With a limit of 3, "ab" and a four-byte
    // letter count 1 + 1 + 2 = 4, so only "ab" is returned.
    const size_t length = lead < 0xC0 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
    units += length == 4 ? 2 : 1;
    if (units > limit) return text.substr(0, i);
    i += length;
  }
  return text;
}

// "SceneService" of "[SceneService] Loaded".
std::string_view ExtractTypeFromLogMessage(std::string_view message) {
  const size_t start = message.find('['), end = message.find(']');
  // The first brackets of each kind count: "a] [b]" has them in the wrong order and gives nothing.
  if (start == message.npos || end == message.npos || end < start) return {};
  return message.substr(start + 1, end - start - 1);
}

engine::Json::Object DescribeDevice() {
  // Read once, in Initialize. A resolution that changes later is not noticed.
  const engine::DeviceInformation& device = engine::Device();
  return {{"platform", engine::Application::Platform()},
          {"os", device.operatingSystem},
          {"device", device.name},
          {"deviceUid", device.id},
          {"resolution", engine::ScreenResolution()},
          {"appVersion", engine::Application::Version()},
          {"cpu", device.processor},
          {"opengl", device.graphicsVersion},
          {"memorySize", engine::ToText(device.memoryMegabytes)},
          {"gpuMemorySize", engine::ToText(device.graphicsMemoryMegabytes)}};
}

}  // namespace

IRemoteLogger& RemoteLogger::AddCustomName(std::string name) {
  // Silences plain logs whose bracketed name equals this one. Warnings and errors with that name
  // still pass. Returns itself so that calls can be chained.
  _deniedTypes.push_back(std::move(name));
  return *this;
}

void RemoteLogger::AddCustomProperty(std::string name, std::function<std::string()> valueGetter) {
  const auto found = std::ranges::find_if(
      _customParameters, [&](const auto& parameter) { return parameter.first == name; });
  if (found != _customParameters.end()) {
    // A known name gets the new getter and keeps its place, so no property is written twice.
    found->second = std::move(valueGetter);
  } else {
    _customParameters.emplace_back(std::move(name), std::move(valueGetter));
  }
}

void RemoteLogger::RemoveCustomProperty(std::string_view name) {
  std::erase_if(_customParameters, [&](const auto& parameter) { return parameter.first == name; });
}

void RemoteLogger::Initialize() {
  constexpr std::string_view SessionNumber = "Logger.Session.Number";
  const int32_t session = engine::preferences::GetInt(SessionNumber) + 1;
  engine::preferences::SetInt(SessionNumber, session);
  // Saved at once, so that the next run counts on even if this one ends abruptly.
  engine::preferences::Save();
  _sessionNumber = engine::ToText(session);
  _device = DescribeDevice();
  // Comes last, because Write needs the session number and the device for the first message
  // already.
  _subscriptions.Add(engine::OnLogMessage().Subscribe(
      [this](const engine::LogMessage& message) { LogCallback(message); }));
}

// What follows an exception tells little about its cause.
void RemoteLogger::LogCallback(const engine::LogMessage& message) {
  if (_hasException) return;
  // Set before the filter, so even an exception that the mask leaves out ends the collecting.
  // Messages already in the queue are still sent.
  if (message.type == LogType::Exception) _hasException = true;
  if (!IsWanted(message)) return;
  if (_messagePool.size() == MessagePoolSize) _messagePool.pop_front();
  _messagePool.push_back(Write(message));
}

bool RemoteLogger::IsWanted(const engine::LogMessage& message) const {
  if (!(ToLogLevel(message.type) & _settings.logLevelsMask)) return false;
  if (message.type != LogType::Log) return true;
  // A plain log needs a name in brackets that is not denied: "[SceneService] Loaded" passes unless
  // SceneService was added, while "Loaded" alone does not.
  const std::string_view type = ExtractTypeFromLogMessage(message.message);
  return !type.empty() && std::ranges::find(_deniedTypes, type) == _deniedTypes.end();
}

std::string RemoteLogger::Write(const engine::LogMessage& message) const {
  engine::Json::Object members = {{"level", engine::ToText(message.type)},
                                  {"shortMessage", FirstUnits(message.message, LongestMessage)},
                                  {"stackTrace", FirstUnits(message.stackTrace, LongestStackTrace)},
                                  {"session", _sessionNumber},
                                  {"source", _settings.source}};
  members.insert(members.end(), _device.begin(), _device.end());
  // The getters are asked when the message is logged, not when it is sent, so their values fit
  // that moment.
  for (const auto& [name, valueGetter] : _customParameters)
    members.emplace_back(name, valueGetter());
  return engine::Json(std::move(members)).Write();
}

// One after the other. How it went is not asked: a lost message is lost.
void RemoteLogger::Update() {
  // A request under way holds back the next one, which keeps the messages in order.
  if (_sending.IsActive() || _messagePool.empty()) return;
  engine::HttpRequest request;
  request.method = engine::HttpMethod::Post;
  request.url = _settings.host;
  // The text is moved out before pop_front destroys its place in the queue.
  request.body = std::move(_messagePool.front());
  request.contentType = "application/json";
  request.timeout = 5;
  _messagePool.pop_front();
  _sending = engine::SendHttp(std::move(request), [](const engine::HttpResponse&) {});
}

}  // namespace services
