// How far the start of the game has come. Whoever loads puts it here.
#pragma once

#include <memory>

#include "foundation/holder.h"

namespace ui {

class IProgressable {
 public:
  virtual ~IProgressable() = default;
  // 0..1
  virtual float Progress() const = 0;
};

class ILoadingProgressHolder : public foundation::IHolder<std::shared_ptr<IProgressable>> {};
class LoadingProgressHolder final
    : public foundation::AHolder<std::shared_ptr<IProgressable>, ILoadingProgressHolder> {};

}  // namespace ui
