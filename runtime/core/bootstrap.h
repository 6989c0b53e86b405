// Runs the game's systems: all that are bound in the game's own container, phase by phase, in the
// order of binding.
#pragma once

#include <vector>

#include "runtime/di/construct.h"
#include "runtime/di/services.h"
#include "runtime/ecs/systems.h"

namespace ecs {
class Contexts;
}

namespace core {

class IResetable {
 public:
  virtual ~IResetable() = default;
  virtual void Reset() = 0;
};

class Bootstrap final : public di::IInitializable,
                        public di::IDisposable,
                        public di::IUpdatable,
                        public di::ILateUpdatable,
                        public di::IFixedUpdatable,
                        public di::INonLazy {
 public:
  Bootstrap(di::Local<ecs::Contexts&> contexts, di::Local<std::vector<ecs::ISystem*>> systems,
            di::Local<std::vector<IResetable*>> resetables);

  // Stops and continues the three phases below.
  void Pause(bool isPaused) { _isPaused = isPaused; }
  // Starts the game over: destroys all entities and initializes the systems again.
  void Reset();

  // Throws when called twice. When a system fails, no phase runs.
  void Initialize() override;
  void Update() override;
  // Then cleans up.
  void LateUpdate() override;
  void FixedUpdate() override;
  // When the application quits, everything is left as it is.
  void Dispose() override;

 private:
  bool IsRunning() const { return _isInitialized && !_isPaused; }

  ecs::Contexts& _contexts;
  ecs::Systems _feature;
  std::vector<IResetable*> _resetables;
  bool _isInitialized = false;
  bool _isPaused = false;
};

}  // namespace core
