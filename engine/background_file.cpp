#include "engine/background_file.h"

#include <algorithm>
#include <exception>
#include <future>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct BackgroundFile::File {
  Write write;
  std::string content;
  std::string writing;  // belongs to the other thread
  bool isWritten = true;
  std::exception_ptr error;

  // What the two threads share, besides the files themselves.
  struct Queue {
    std::mutex mutex;
    std::vector<std::shared_ptr<File>> waiting;
    bool isWorking = false;
    // The last member: the process does not end before the files are written.
    std::shared_future<void> worker;

    void Work();
  };
  static Queue& SharedQueue() {
    static Queue queue;
    return queue;
  }
};

void BackgroundFile::File::Queue::Work() {
  std::unique_lock lock(mutex);
  while (!waiting.empty()) {
    const std::shared_ptr<File> file = std::move(waiting.front());
    waiting.erase(waiting.begin());
    file->writing.swap(file->content);
    lock.unlock();
    std::exception_ptr error;
    try {
      file->write(file->writing);
    } catch (...) {
      error = std::current_exception();
    }
    lock.lock();
    if (error) file->error = error;
    file->isWritten = !error && std::ranges::find(waiting, file) == waiting.end();
  }
  isWorking = false;
}

BackgroundFile::BackgroundFile(Write write) : _file(std::make_shared<File>()) {
  _file->write = std::move(write);
}

void BackgroundFile::Save(std::string_view content) {
  File::Queue& queue = File::SharedQueue();
  const std::lock_guard lock(queue.mutex);
  _file->content = content;
  _file->isWritten = false;
  // Behind the others: what they hold may be needed to make sense of it.
  std::erase(queue.waiting, _file);
  queue.waiting.push_back(_file);
  if (queue.isWorking) return;
  queue.worker = std::async(std::launch::async, [&queue] { queue.Work(); }).share();
  queue.isWorking = true;
}

bool BackgroundFile::IsWritten() {
  const std::lock_guard lock(File::SharedQueue().mutex);
  if (_file->error) std::rethrow_exception(std::exchange(_file->error, nullptr));
  return _file->isWritten;
}

void BackgroundFile::Finish() {
  FinishAll();
  IsWritten();
}

void BackgroundFile::FinishAll() {
  // Only the main thread gives work and waits, so none is added meanwhile.
  const auto& worker = File::SharedQueue().worker;
  if (worker.valid()) worker.wait();
}

}  // namespace engine
