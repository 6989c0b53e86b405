// The random source that services are given. All providers draw from the game's one generator.
#pragma once

#include <cstdint>
#include <limits>

namespace foundation {

class IRandomProvider {
 public:
  virtual ~IRandomProvider() = default;
  // As last set, not the generator's state.
  virtual int32_t Seed() const = 0;
  virtual void Seed(int32_t seed) = 0;
  // Never max itself.
  virtual int32_t NextInt(int32_t min, int32_t max) = 0;
  // Both ends included.
  virtual float NextFloat(float min, float max) = 0;

  int32_t NextInt(int32_t max) { return NextInt(0, max); }
  int32_t NextInt() {
    return NextInt(std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max());
  }
  float NextFloat(float max) { return NextFloat(0, max); }
};

class RandomProvider : public IRandomProvider {
 public:
  RandomProvider();

  using IRandomProvider::NextFloat;
  using IRandomProvider::NextInt;
  int32_t Seed() const override { return _seed; }
  void Seed(int32_t seed) override;
  int32_t NextInt(int32_t min, int32_t max) override;
  float NextFloat(float min, float max) override;

 private:
  int32_t _seed = 0;
};

}  // namespace foundation
