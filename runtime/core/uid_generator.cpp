/*
 * Hands out rising uids from a counter that lives in memory and is saved to a small file. Init
 * reads the file, Next advances the counter, and WriteChanges saves it in the background when it
 * has moved. Uids met while loading are first collected by UpdateMaxLoadedUid;
 * RewriteUidIfLoadedGreater then lifts the counter past them.
 */
#include "runtime/core/uid_generator.h"

#include <algorithm>
#include <limits>
#include <system_error>

#include "engine/background_file.h"
#include "engine/log.h"
#include "engine/storage.h"

namespace core {
namespace {

// Only damage leads past it; the game could not go on for long from there.
constexpr uint32_t HighestSound = std::numeric_limits<uint32_t>::max() - 1'000'000;

std::filesystem::path UidFile() {
  return engine::DataFolder() / "uid";
}

struct State {
  uint32_t current = 0;
  uint32_t maxLoaded = 0;
  bool hasChanges = false;
  // What it holds may be more than what loading tells.
  bool isFileUnreadable = false;
  bool lastWriteFailed = false;
  std::optional<engine::BackgroundFile> file;
};
State& Current() {
  static State state;
  return state;
}

uint32_t Read() {
  if (!engine::PrepareFile(UidFile())) return 0;
  const std::string bytes = engine::ReadFile(UidFile());
  uint32_t value = 0;
  if (bytes.size() == 4) {
    // The lowest byte comes first, as BytesOf writes it: bytes 1, 2, 0, 0 give 2 * 256 + 1 = 513.
    for (int i = 4; i-- > 0;) value = value << 8 | static_cast<uint8_t>(bytes[i]);
    if (value <= HighestSound) return value;
  }
  engine::LogException(std::runtime_error("[UidGenerator] Uid data corrupted"));
  return 0;
}

std::string BytesOf(uint32_t value) {
  std::string bytes;
  for (int i = 0; i < 4; ++i) bytes += static_cast<char>(value >> 8 * i);
  return bytes;
}

}  // namespace

void UidGenerator::Init() {
  // Earlier writes must end before the file is read, or an old counter could come back.
  engine::BackgroundFile::FinishAll();
  State& state = Current() = {};
  try {
    state.current = Read();
  } catch (const std::system_error& error) {
    state.isFileUnreadable = true;
    engine::LogException(error);
  }
  // A fresh or damaged file is replaced at once.
  state.hasChanges = state.current == 0;
  WriteChanges();
  engine::BackgroundFile::FinishAll();
}

Uid UidGenerator::Next() {
  State& state = Current();
  constexpr uint32_t max = std::numeric_limits<uint32_t>::max();
  // One more increment would wrap to 0, the empty uid, and then repeat used ones.
  if (state.current == max) {
    throw std::runtime_error(
        engine::Format("[{0}] Uid reached max value: {1}", "UidGenerator", max));
  }
  state.hasChanges = true;
  return Uid(++state.current);
}

void UidGenerator::UpdateMaxLoadedUid(Uid uid) {
  const auto value = static_cast<uint32_t>(uid);
  // A damaged uid in a save must not push the counter near its end.
  if (value <= HighestSound) Current().maxLoaded = std::max(Current().maxLoaded, value);
}

void UidGenerator::RewriteUidIfLoadedGreater() {
  State& state = Current();
  if (state.current >= state.maxLoaded) return;
  // With current 10 and maxLoaded 25, Next gives 26.
  state.current = state.maxLoaded;
  state.hasChanges = true;
}

void UidGenerator::WriteChanges() {
  State& state = Current();
  // The counter started from 0 here, so writing would replace a possibly higher value.
  if (state.isFileUnreadable) return;
  try {
    // After a success, a new failure is logged again.
    if (state.file && state.file->IsWritten()) state.lastWriteFailed = false;
    if (!state.hasChanges) return;
    if (!state.file) {
      state.file.emplace(
          [path = UidFile()](std::string_view bytes) { engine::ReplaceFile(path, bytes); });
    }
    state.file->Save(BytesOf(state.current));
    state.hasChanges = false;
  } catch (const std::system_error& error) {
    // Makes the next call try again.
    state.hasChanges = true;
    // Said once, not in every frame of a full disk.
    if (!std::exchange(state.lastWriteFailed, true)) engine::LogException(error);
  }
}

}  // namespace core
