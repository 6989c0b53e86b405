// What the game runs on, as far as reports need it.
#pragma once

#include <cstdint>
#include <string>

namespace engine {

struct DeviceInformation {
  std::string operatingSystem;
  std::string name;  // the model, not what its owner calls it
  std::string processor;
  std::string graphicsVersion;  // empty without a display
  int32_t memoryMegabytes = 0;
  int32_t graphicsMemoryMegabytes = 0;  // 0 when unknown
  // The same at each start, and of no use to find the machine.
  std::string id;
};

const DeviceInformation& Device();

// What this program takes of it now, in bytes.
struct MemoryUse {
  int64_t heap = 0;
  int64_t resident = 0;
};
MemoryUse GetMemoryUse();

// "1280 x 720"
std::string ScreenResolution();
// Told by the renderer once it knows.
void DescribeGraphics(std::string version, int32_t memoryMegabytes);

// The digest as hexadecimal digits.
std::string Sha256(std::string_view text);

}  // namespace engine
