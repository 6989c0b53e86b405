/*
 * Drives all bound systems as one feature. Update, LateUpdate and FixedUpdate reach it only once
 * Initialize has succeeded and while the game is not paused. Reset takes the feature down, empties
 * the contexts and runs Initialize again on the same systems.
 */
#include "runtime/core/bootstrap.h"

#include <stdexcept>

#include "engine/application.h"
#include "runtime/contexts/contexts.h"
#include "runtime/ecs/context.h"

namespace core {

Bootstrap::Bootstrap(di::Local<ecs::Contexts&> contexts,
                     di::Local<std::vector<ecs::ISystem*>> systems,
                     di::Local<std::vector<IResetable*>> resetables)
    : _contexts(contexts.value), _resetables(std::move(resetables.value)) {
  for (ecs::ISystem* system : systems.value) _feature.Add(*system);
}

void Bootstrap::Initialize() {
  if (_isInitialized) {
    throw std::logic_error("[MainBootstrap] Bootstrap already is initialized");
  }
  _feature.Initialize();
  // Set only after the feature returns, so an exception above keeps IsRunning false.
  _isInitialized = true;
}

void Bootstrap::Update() {
  if (IsRunning()) _feature.Update();
}

void Bootstrap::LateUpdate() {
  if (!IsRunning()) return;
  _feature.LateUpdate();
  _feature.Cleanup();
}

void Bootstrap::FixedUpdate() {
  if (IsRunning()) _feature.FixedUpdate();
}

void Bootstrap::Reset() {
  // Holds the three phases back until the last line; if a step in between throws, they stay
  // stopped. A pause set earlier does not survive a completed reset.
  _isPaused = true;
  _feature.Deactivate();
  _feature.TearDown();
  for (ecs::ContextBase* context : _contexts.AllContexts()) {
    context->DestroyAllEntities();
    context->ResetCreationIndex();
  }
  for (IResetable* resetable : _resetables) resetable->Reset();
  _feature.Activate();
  // Initialize throws while this flag is set.
  _isInitialized = false;
  Initialize();
  _isPaused = false;
}

void Bootstrap::Dispose() {
  if (engine::Application::Exists() && engine::Application::Current().IsQuitting()) return;
  _feature.Deactivate();
  _feature.TearDown();
  _contexts.Reset();
}

}  // namespace core
