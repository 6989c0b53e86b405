/*
 * Passes seeding and ranged draws on to the engine's generator. Constructing a provider draws a
 * number and reseeds that generator with it.
 */
#include "foundation/random_provider.h"

#include "engine/random.h"

namespace foundation {

RandomProvider::RandomProvider() {
  RandomProvider::Seed(NextInt());
}

void RandomProvider::Seed(int32_t seed) {
  _seed = seed;
  engine::Random::Seed(static_cast<uint32_t>(seed));
}

int32_t RandomProvider::NextInt(int32_t min, int32_t max) {
  return engine::Random::Range(min, max);
}

float RandomProvider::NextFloat(float min, float max) {
  return engine::Random::Range(min, max);
}

}  // namespace foundation
