/*
 * Checks that saving returns at once while a slow write is under way, and that only the latest
 * content of a file is then written. Two files share one write function, which the test blocks and
 * releases through promises.
 */
#include "engine/background_file.h"

#include <future>
#include <gmock/gmock.h>
#include <string>
#include <vector>

namespace engine {
namespace {

TEST(BackgroundFile, NobodyWaitsForASlowDisk) {
  std::promise<void> isBusy, isFree;
  std::vector<std::string> written;
  const auto write = [&](std::string_view content) {
    if (content == "first") {
      isBusy.set_value();
      isFree.get_future().wait();
    }
    written.emplace_back(content);
    if (content == "bad") throw std::runtime_error("no place");
  };
  BackgroundFile state(write), uids(write);

  state.Save("first");
  // Waits until the write of "first" has begun; before that, the next Save could replace it.
  isBusy.get_future().wait();
  for (const char* content : {"second", "bad", "third"}) state.Save(content);
  uids.Save("1");
  uids.Save("2");
  state.Save("fourth, which knows of 2");
  EXPECT_FALSE(state.IsWritten());
  isFree.set_value();
  state.Finish();
  EXPECT_TRUE(uids.IsWritten());
  // "second", "bad" and "third" were replaced while waiting, so "bad" never throws. The last state
  // goes behind "2", although that file was saved to earlier: content that refers to another file
  // reaches the disk after it.
  EXPECT_THAT(written, testing::ElementsAre("first", "2", "fourth, which knows of 2"));

  state.Save("bad");
  // Here "bad" is really written, and its exception comes out of Finish in the calling thread.
  EXPECT_THROW(state.Finish(), std::runtime_error);
  EXPECT_FALSE(state.IsWritten()) << "told once, but not written";
}

}  // namespace
}  // namespace engine
