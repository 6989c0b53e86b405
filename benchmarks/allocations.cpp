/*
 * Replaces the global operator new and delete so that allocations through them are counted before
 * malloc serves them. One total is shared by all threads, another belongs to each thread. A thread
 * can also arm a pointer that receives the stack trace of its next allocation.
 */
#include "benchmarks/allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>
#include <utility>

#include "engine/log.h"

namespace {
std::atomic<uint64_t> allocations = 0;
thread_local uint64_t ownAllocations = 0;
thread_local std::string* firstAllocation = nullptr;

void Count() {
  allocations.fetch_add(1, std::memory_order_relaxed);
  ++ownAllocations;
  // Disarmed first, since building the trace may itself allocate and enter Count again.
  if (std::string* trace = std::exchange(firstAllocation, nullptr)) *trace = engine::StackTrace();
}
}  // namespace

namespace bench {
uint64_t Allocations() {
  return allocations;
}
uint64_t OwnAllocations() {
  return ownAllocations;
}
std::string FirstAllocationIn(const std::function<void()>& run) {
  std::string trace;
  firstAllocation = &trace;
  run();
  firstAllocation = nullptr;
  return trace;
}
}  // namespace bench

void* operator new(size_t size) {
  Count();
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
  Count();
  return std::malloc(size ? size : 1);
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}
