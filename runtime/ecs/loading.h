// While saved state is read, entities change though nothing happens to them.
#pragma once

#include <utility>

namespace ecs {

class Loading {
 public:
  Loading() : _outer(std::exchange(Running(), true)) {}
  ~Loading() { Running() = _outer; }
  Loading(const Loading&) = delete;
  Loading& operator=(const Loading&) = delete;

  static bool IsRunning() { return Running(); }

 private:
  static bool& Running() {
    static bool running = false;
    return running;
  }

  const bool _outer;
};

}  // namespace ecs
