// How far the start of the game has come. Whoever loads puts it here.
#pragma once

#include <memory>
#include <vector>

#include "foundation/holder.h"

namespace ui {

class IProgressable {
 public:
  virtual ~IProgressable() = default;
  // 0..1
  virtual float Progress() const = 0;
};

// Several that count alike. One that isn't there yet has not begun.
class MultipleProgressable final : public IProgressable {
 public:
  explicit MultipleProgressable(size_t count) : _progressables(count) {}

  void SetAt(size_t index, std::shared_ptr<IProgressable> progressable) {
    _progressables.at(index) = std::move(progressable);
  }
  float Progress() const override {
    float sum = 0;
    for (const auto& part : _progressables) sum += part ? part->Progress() : 0;
    return _progressables.empty() ? 0 : sum / static_cast<float>(_progressables.size());
  }

 private:
  std::vector<std::shared_ptr<IProgressable>> _progressables;
};

class ILoadingProgressHolder : public foundation::IHolder<std::shared_ptr<IProgressable>> {};
class LoadingProgressHolder final
    : public foundation::AHolder<std::shared_ptr<IProgressable>, ILoadingProgressHolder> {};

}  // namespace ui
