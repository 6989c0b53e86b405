// Letters are drawn into their font's atlas when first used, in the middle of a frame.
#include <benchmark/benchmark.h>

#include "engine/assets.h"
#include "engine/ui/font.h"

namespace {

void FirstUseOfALetter(benchmark::State& state) {
  constexpr char32_t First = '!', Last = '~';
  const std::string file = (engine::AssetsFolder() / "Fonts/Baloo2-Bold.ttf").string();
  for (auto _ : state) {
    state.PauseTiming();
    const engine::Font font(file);
    state.ResumeTiming();
    for (char32_t letter = First; letter <= Last; ++letter) font.Letter(letter);
  }
  state.counters["letter"] =
      benchmark::Counter(Last - First + 1, benchmark::Counter::kIsIterationInvariantRate |
                                               benchmark::Counter::kInvert);
}
BENCHMARK(FirstUseOfALetter)->Unit(benchmark::kMillisecond);

}  // namespace
