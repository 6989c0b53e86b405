/*
 * Requests wait in one queue of the current application and run first in, first out, at the end of
 * a frame. Enqueue schedules a batch, and a batch that runs out of time schedules the next for
 * what remains.
 */
#include "foundation/queued_instantiate.h"

#include <chrono>
#include <deque>
#include <optional>

#include "engine/application.h"
#include "engine/timers.h"

namespace foundation {
namespace {

using Clock = std::chrono::steady_clock;
constexpr std::chrono::milliseconds InstanceBatchTime{2};

struct InstanceQueue {
  std::deque<std::shared_ptr<IInstanceInfo>> requests;
  std::optional<Clock::time_point> batchStart;
  bool isScheduled = false;

  static InstanceQueue& Current() { return engine::Application::Current().Module<InstanceQueue>(); }

  void Schedule() {
    if (isScheduled || requests.empty()) return;
    isScheduled = true;
    // The end of the next frame: this one has had its share of work.
    (void)engine::AtNextUpdate([] { (void)engine::AtFrameEnd([] { Current().RunBatch(); }); });
  }

  // At least one request, however long it takes.
  void RunBatch() {
    batchStart = Clock::now();
    while (!requests.empty() && !QueuedInstantiate::IsInstanceLimitReached()) {
      // Off the queue before it runs, so whatever Instantiate does, the same request is not run
      // twice.
      const std::shared_ptr<IInstanceInfo> request = std::move(requests.front());
      requests.pop_front();
      if (!request->IsDisposed()) engine::Guarded([&] { request->Instantiate(); });
    }
    // Reset only after the loop: a request enqueued by a running one joins the queue without
    // scheduling a second batch.
    isScheduled = false;
    Schedule();
  }
};

}  // namespace

void QueuedInstantiate::Enqueue(std::shared_ptr<IInstanceInfo> request) {
  InstanceQueue::Current().requests.push_back(std::move(request));
  InstanceQueue::Current().Schedule();
}

bool QueuedInstantiate::IsInstanceLimitReached() {
  const auto& batchStart = InstanceQueue::Current().batchStart;
  // Before the first batch there is no start time, and the limit counts as not reached.
  return batchStart && Clock::now() - *batchStart > InstanceBatchTime;
}

}  // namespace foundation
