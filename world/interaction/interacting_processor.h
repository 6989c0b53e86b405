// What it means for a thing that a character interacts with it. Every processor sees every
// interaction and acts on the things it knows by their components; several may act on one.
//
//   class DestroyOnInteractedProcessor final : public AInteractingProcessor { ... };
//   BOUND_AS(DestroyOnInteractedProcessor, IInteractingProcessor)
//
// The order in game_services.inc is the order in which they run. A thing that is to be served again
// in the next interaction gets ReplaceInteractCompleted(interactor's uid), never Add: the last one
// may still be there.
#pragma once

#include "runtime/contexts/game_entity.h"

namespace world {

class IInteractingProcessor {
 public:
  virtual ~IInteractingProcessor() = default;
  virtual void Process(ecs::GameEntity& interactable, ecs::GameEntity& interactor) = 0;
};

class AInteractingProcessor : public IInteractingProcessor {
 public:
  void Process(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override {
    if (Filter(interactable, interactor)) OnInteracting(interactable, interactor);
  }

 protected:
  virtual bool Filter(const ecs::GameEntity& interactable,
                      const ecs::GameEntity& interactor) const = 0;
  virtual void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) = 0;
};

}  // namespace world
