// Threads for work that no frame should wait for.
#pragma once

#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// Jobs begin in the order given, a few at a time. The threads end when nothing is left to do; what
// has begun is finished before this dies, the rest is dropped.
class WorkerThreads {
 public:
  using Job = std::packaged_task<std::shared_ptr<void>()>;

  WorkerThreads() = default;
  ~WorkerThreads();
  WorkerThreads(const WorkerThreads&) = delete;
  WorkerThreads& operator=(const WorkerThreads&) = delete;

  void Add(Job job);

 private:
  void Work();

  std::mutex _mutex;
  std::deque<Job> _waiting;
  size_t _working = 0;
  std::vector<std::future<void>> _threads;
};

}  // namespace engine
