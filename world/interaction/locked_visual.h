// Lets a thing start locked, and shows whether it is.
#pragma once

#include <optional>

#include "runtime/core/component_view.h"

namespace world {

class LockedVisualCv final : public core::GameCpView<ecs::LockedVisualComponent> {
 public:
  engine::TemplateEvent<> onLocked, onUnlocked;

 protected:
  void OnSubscribe(ecs::GameEntity& entity) override;

 private:
  void OnLocked(ecs::GameEntity&) { Show(true); }
  void OnUnlocked(ecs::GameEntity&) { Show(false); }
  void Show(bool isLocked);

  std::optional<bool> _shown;
};

class LockedVisualValues final : public core::CpViewHolder<LockedVisualCv> {
 public:
  bool lockedByDefault = true;
};

}  // namespace world
