#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>

namespace ecs {

// Which components there are, by index: a set of small numbers.
class ComponentMask {
 public:
  // The largest context has 164 components. Each further word is compared for every group.
  static constexpr int Capacity = 192;

  bool Has(size_t index) const { return _words[index / 64] >> index % 64 & 1; }
  // Throws beyond the capacity.
  void Add(size_t index) { _words.at(index / 64) |= Bit(index); }
  void Remove(size_t index) { _words[index / 64] &= ~Bit(index); }

  bool HasAll(const ComponentMask& other) const {
    uint64_t missing = 0;
    for (size_t i = 0; i < _words.size(); ++i) missing |= other._words[i] & ~_words[i];
    return missing == 0;
  }
  bool HasAny(const ComponentMask& other) const {
    uint64_t common = 0;
    for (size_t i = 0; i < _words.size(); ++i) common |= other._words[i] & _words[i];
    return common != 0;
  }

  // The first index from this one on, or -1.
  int Next(size_t index) const {
    for (size_t word = index / 64; word < _words.size(); index = ++word * 64) {
      const uint64_t left = _words[word] >> index % 64;
      if (left) return static_cast<int>(index) + std::countr_zero(left);
    }
    return -1;
  }

 private:
  static uint64_t Bit(size_t index) { return uint64_t{1} << index % 64; }

  std::array<uint64_t, Capacity / 64> _words{};
};

}  // namespace ecs
