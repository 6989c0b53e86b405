// Tells the player that the game can't start, and ends it.
#pragma once

#include "engine/events.h"
#include "runtime/di/services.h"

namespace ui {
class IProjectWindowController;
}

namespace shell {

class FailedStart final : public di::INonLazy, public di::IUpdatable {
 public:
  explicit FailedStart(ui::IProjectWindowController& windows);
  // Quits once the message is closed: there is nothing to go on with.
  void Update() override;

 private:
  void Tell();

  ui::IProjectWindowController& _windows;
  engine::SubscriptionSet _subscriptions;
  bool _isTold = false;
};

}  // namespace shell
