/*
 * Supplies a recorder that records nothing: its calls become lines in the engine's log, so the
 * code that drives a recorder runs the same way without a plugin. The class is hidden in this
 * file, and callers get it, with ownership, from the factory at the end.
 */
#include "services/session_recording_bridge.h"

#include "engine/log.h"
#include "engine/text.h"

namespace services {
namespace {

class SessionRecordingBridgeStub final : public ISessionRecordingBridge {
 public:
  // The key is nobody's business.
  void Init(const std::string&, int32_t frameRate) override { Log("Init -> {0}", frameRate); }
  void SetUserIdentifier(const std::string& value) override {
    Log("SetUserIdentifier -> {0}", value);
  }
  void SetUserProperty(const std::string& name, const std::string& value) override {
    Log("SetUserProperty -> {0}: {1}", name, value);
  }
  void StartRecord() override { Log("StartRecord"); }
  void StopRecord() override { Log("StopRecord"); }
  void TrackEvent(const std::string& key) override { Log("TrackEvent -> {0}", key); }
  void TrackEvent(const std::string& key, const std::string& param,
                  const std::string& value) override {
    Log("TrackEvent -> {0} ({1}, {2})", key, param, value);
  }

 private:
  // Fills the pattern and puts the class name in brackets before it, the form that
  // IRemoteLogger::AddCustomName can hold back. The call inside needs its engine:: prefix, since a
  // plain Log would find this member again.
  template <class... Args>
  static void Log(std::string_view pattern, const Args&... args) {
    engine::Log("[SessionRecordingBridgeStub] " + engine::Format(pattern, args...));
  }
};

}  // namespace

std::unique_ptr<ISessionRecordingBridge> CreateSessionRecordingBridge() {
  return std::make_unique<SessionRecordingBridgeStub>();
}

}  // namespace services
