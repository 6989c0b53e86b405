// Posts what is logged to a server, so that errors on players' devices reach those who can mend
// them. Losing a message is better than troubling a player: nothing waits, repeats or complains.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/events.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/text.h"
#include "runtime/di/services.h"

namespace services {

class IRemoteLogger {
 public:
  virtual ~IRemoteLogger() = default;
  // Keeps back plain log lines that begin with this name in brackets.
  virtual IRemoteLogger& AddCustomName(std::string name) = 0;
  template <class T>
  IRemoteLogger& AddDeniedType() {
    return AddCustomName(engine::TypeName<T>());
  }
  // A further member of every message, asked for its value each time.
  virtual void AddCustomProperty(std::string name, std::function<std::string()> valueGetter) = 0;
  virtual void RemoveCustomProperty(std::string_view name) = 0;
};

// From assets/Configs/RemoteLoggerSettings.json.
struct RemoteLoggerSettings {
  enum ELogLevel : uint8_t {
    None = 0,
    Exception = 1,
    Error = 2,
    Assert = 4,
    Warning = 8,
    Log = 16
  };

  std::string host;  // http or https; nothing is sent without one
  std::string source;
  int32_t logLevelsMask = Exception | Error | Assert;
  // Also from developers' machines.
  bool testInEditor = false;

  template <class V>
  void Fields(V& v) {
    v("host", host);
    v("source", source);
    v("logLevelsMask", logLevelsMask);
    v("testInEditor", testInEditor);
  }
};

class RemoteLogger final : public IRemoteLogger,
                           public di::IInitializable,
                           public di::IUpdatable,
                           public di::IDisposable {
 public:
  explicit RemoteLogger(RemoteLoggerSettings settings) : _settings(std::move(settings)) {}

  IRemoteLogger& AddCustomName(std::string name) override;
  void AddCustomProperty(std::string name, std::function<std::string()> valueGetter) override;
  void RemoveCustomProperty(std::string_view name) override;

  void Initialize() override;
  void Update() override;
  void Dispose() override { _subscriptions.Dispose(); }

 private:
  void LogCallback(const engine::LogMessage& message);
  bool IsWanted(const engine::LogMessage& message) const;
  std::string Write(const engine::LogMessage& message) const;

  RemoteLoggerSettings _settings;
  std::string _sessionNumber;
  engine::Json::Object _device;
  std::vector<std::pair<std::string, std::function<std::string()>>> _customParameters;
  std::vector<std::string> _deniedTypes;
  std::deque<std::string> _messagePool;
  engine::Subscription _sending;
  engine::SubscriptionSet _subscriptions;
  bool _hasException = false;
};

// Where nothing is sent.
class RemoteLoggerWrapper final : public IRemoteLogger {
 public:
  IRemoteLogger& AddCustomName(std::string) override { return *this; }
  void AddCustomProperty(std::string, std::function<std::string()>) override {}
  void RemoveCustomProperty(std::string_view) override {}
};

}  // namespace services
