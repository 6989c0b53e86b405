// The recorder of the screen, which players' devices have as a plugin of its maker. Its operations
// keep the names of the plugin.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace services {

class ISessionRecordingBridge {
 public:
  virtual ~ISessionRecordingBridge() = default;
  virtual void Init(const std::string& projectKey, int32_t frameRate) = 0;
  virtual void SetUserIdentifier(const std::string& value) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
  virtual void StartRecord() = 0;
  virtual void StopRecord() = 0;
  virtual void TrackEvent(const std::string& key) = 0;
  virtual void TrackEvent(const std::string& key, const std::string& param,
                          const std::string& value) = 0;
};

// Where there is no plugin, one that only logs.
std::unique_ptr<ISessionRecordingBridge> CreateSessionRecordingBridge();

}  // namespace services
