#pragma once

#include <benchmark/benchmark.h>

#include "benchmarks/allocations.h"

namespace bench {

// Runs the step for every iteration, once before as a warm-up, and prints what it allocated.
template <class Step>
void Measure(benchmark::State& state, Step step) {
  for (int i = 0; i < 100; ++i) step();
  const uint64_t before = bench::OwnAllocations();
  for (auto _ : state) step();
  state.counters["allocations"] = static_cast<double>(bench::OwnAllocations() - before);
}

}  // namespace bench
