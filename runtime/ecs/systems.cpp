/*
 * Sorts each added system into the lists of the phases it implements, then runs a phase by walking
 * its list. Run catches what a system throws and hands it to LogFailure, which shares one list of
 * failed systems among the phases. Initialize has its own loop because it must stop at the first
 * error.
 */
#include "runtime/ecs/systems.h"

#include <algorithm>

#include "engine/log.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

namespace {

template <class TPhase>
void AddTo(std::vector<TPhase*>& phase, ISystem& system) {
  // A system that implements several phases lands in several lists; one that implements none is
  // left out without notice.
  if (auto* member = dynamic_cast<TPhase*>(&system)) phase.push_back(member);
}

}  // namespace

// By position: a system may add others, which then run in the same pass.
template <auto Operation, class TPhase>
void Systems::Run(const std::vector<TPhase*>& phase) {
  // The size is read again each time and no iterator is kept, since an Add during the call may
  // reallocate the list.
  for (size_t i = 0; i < phase.size(); ++i) {
    try {
      (phase[i]->*Operation)();
    } catch (...) {
      LogFailure(*phase[i]);
    }
  }
}

void Systems::LogFailure(const ISystem& system) {
  // Compared by object and not by phase: a system that failed in Update is not logged again when
  // LateUpdate fails.
  if (std::ranges::find(_failed, &system) != _failed.end()) return;
  _failed.push_back(&system);
  engine::LogException(SystemException(typeid(system)));
}

Systems& Systems::Add(ISystem& system) {
  AddTo(_initializeSystems, system);
  AddTo(_fixedUpdateSystems, system);
  AddTo(_updateSystems, system);
  AddTo(_lateUpdateSystems, system);
  AddTo(_reactiveSystems, system);
  AddTo(_cleanupSystems, system);
  AddTo(_tearDownSystems, system);
  return *this;
}

Systems& Systems::Add(std::unique_ptr<ISystem> system) {
  // The list owns pointers, so its growth does not move the systems that the phase lists point to.
  return Add(*_owned.emplace_back(std::move(system)));
}

void Systems::Initialize() {
  // After a new start, a system that failed before is logged once more.
  _failed.clear();
  for (size_t i = 0; i < _initializeSystems.size(); ++i) {
    IInitializeSystem& system = *_initializeSystems[i];
    try {
      system.Initialize();
    } catch (...) {
      // Thrown within the handler, so that the original exception is nested in this one.
      throw SystemException(typeid(system));
    }
  }
}
void Systems::FixedUpdate() {
  Run<&IFixedUpdateSystem::FixedUpdate>(_fixedUpdateSystems);
}
void Systems::Update() {
  Run<&IUpdateSystem::Update>(_updateSystems);
}
void Systems::LateUpdate() {
  Run<&ILateUpdateSystem::LateUpdate>(_lateUpdateSystems);
}
void Systems::Activate() {
  Run<&IReactiveSystem::Activate>(_reactiveSystems);
}
void Systems::Deactivate() {
  Run<&IReactiveSystem::Deactivate>(_reactiveSystems);
}
void Systems::Cleanup() {
  Run<&ICleanupSystem::Cleanup>(_cleanupSystems);
}
void Systems::TearDown() {
  Run<&ITearDownSystem::TearDown>(_tearDownSystems);
}

}  // namespace ecs
