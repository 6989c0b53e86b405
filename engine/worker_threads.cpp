/*
 * Runs queued jobs on threads that are started on demand, up to one fewer than the cores, and that
 * end once the queue is empty.
 */
#include "engine/worker_threads.h"

#include <thread>

namespace engine {

WorkerThreads::~WorkerThreads() {
  // The lock is gone before the members die. _threads, declared last, dies first, and each
  // std::async future waits there for its thread.
  const std::lock_guard lock(_mutex);
  _waiting.clear();
}

void WorkerThreads::Add(Job job) {
  // The frame keeps a core for itself.
  static const size_t most = std::max(2u, std::thread::hardware_concurrency()) - 1;
  const std::lock_guard lock(_mutex);
  _waiting.push_back(std::move(job));
  if (_working == most) return;
  ++_working;
  std::erase_if(_threads, [](const std::future<void>& thread) {
    return thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  _threads.push_back(std::async(std::launch::async, [this] { Work(); }));
}

void WorkerThreads::Work() {
  std::unique_lock lock(_mutex);
  while (!_waiting.empty()) {
    Job job = std::move(_waiting.front());
    _waiting.pop_front();
    lock.unlock();
    job();
    job = {};  // its result may be freed with it
    lock.lock();
  }
  // Still under the lock that saw the queue empty, so Add() cannot count on a thread that is about
  // to end.
  --_working;
}

}  // namespace engine
