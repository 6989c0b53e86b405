#pragma once

#include <memory>
#include <vector>

namespace ecs {

// A piece of game logic. It takes part in a phase by implementing the phase's interface.
class ISystem {
 public:
  virtual ~ISystem() = default;
};

class IInitializeSystem : public virtual ISystem {
 public:
  virtual void Initialize() = 0;
};

class IFixedUpdateSystem : public virtual ISystem {
 public:
  virtual void FixedUpdate() = 0;
};

class IUpdateSystem : public virtual ISystem {
 public:
  virtual void Update() = 0;
};

class ILateUpdateSystem : public virtual ISystem {
 public:
  virtual void LateUpdate() = 0;
};

// Collects changes while active; deactivating forgets the collected ones.
class IReactiveSystem : public virtual ISystem {
 public:
  virtual void Activate() = 0;
  virtual void Deactivate() = 0;
};

class ICleanupSystem : public virtual ISystem {
 public:
  virtual void Cleanup() = 0;
};

class ITearDownSystem : public virtual ISystem {
 public:
  virtual void TearDown() = 0;
};

// Runs systems phase by phase, each phase in the order of adding. Being a system of every phase
// itself, it can be added to another.
//
// What a system throws is logged, the first time only, and the next one runs. Except while they
// initialize: a half-started game must not run, so the first error ends that and is passed on.
class Systems : public IInitializeSystem,
                public IFixedUpdateSystem,
                public IUpdateSystem,
                public ILateUpdateSystem,
                public IReactiveSystem,
                public ICleanupSystem,
                public ITearDownSystem {
 public:
  Systems& Add(ISystem& system);
  // Keeps the system.
  Systems& Add(std::unique_ptr<ISystem> system);

  void Initialize() override;
  void FixedUpdate() override;
  void Update() override;
  void LateUpdate() override;
  void Activate() override;
  void Deactivate() override;
  void Cleanup() override;
  void TearDown() override;

 private:
  template <auto Operation, class TPhase>
  void Run(const std::vector<TPhase*>& phase);
  void LogFailure(const ISystem& system);

  std::vector<std::unique_ptr<ISystem>> _owned;
  std::vector<const ISystem*> _failed;
  std::vector<IInitializeSystem*> _initializeSystems;
  std::vector<IFixedUpdateSystem*> _fixedUpdateSystems;
  std::vector<IUpdateSystem*> _updateSystems;
  std::vector<ILateUpdateSystem*> _lateUpdateSystems;
  std::vector<IReactiveSystem*> _reactiveSystems;
  std::vector<ICleanupSystem*> _cleanupSystems;
  std::vector<ITearDownSystem*> _tearDownSystems;
};

}  // namespace ecs
