// Make the panels that templates of the world ask for, keep them at their objects, and end them
// with those.
#pragma once

#include "engine/template.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"

namespace di {
class Container;
}
namespace foundation {
class IGameCameraHolder;
}

namespace presentation {

class FloatingUiRootController;
class FloatingUiView;

// The panel hangs at an offset from the pivot, and belongs to the Game entity with this uid.
ecs::FloatingUiEntity& CreateFloatingUi(ecs::FloatingUiContext& context, core::Uid ownerUid,
                                        const std::string& view, engine::Transform& pivot,
                                        engine::Vector3 offset, int32_t order);

class ConfigureFloatingUiSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ConfigureFloatingUiSystem(ecs::GameContext& game, ecs::FloatingUiContext& floatingUi)
      : ReactiveSystem(game, {ecs::GameMatcher::FloatingUi().Added()}), _floatingUi(floatingUi) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::FloatingUiContext& _floatingUi;
};

class InstantiateFloatingUiSystem final : public ecs::ReactiveSystem<ecs::FloatingUiEntity> {
 public:
  InstantiateFloatingUiSystem(ecs::FloatingUiContext& floatingUi, FloatingUiRootController& root,
                              di::Container& container, ecs::GameContext& game)
      : ReactiveSystem(floatingUi, {ecs::FloatingUiMatcher::Template().Added()}),
        _root(root),
        _container(container),
        _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::FloatingUiEntity>& entities) override;
  void Instantiate(ecs::FloatingUiEntity& entity);

  FloatingUiRootController& _root;
  di::Container& _container;
  ecs::GameContext& _game;
};

class DestroyAfterSecondsFloatingUiSystem final
    : public core::ADestroyAfterSecondsSystem<ecs::FloatingUiEntity,
                                              ecs::DestroyAfterSecondsComponent> {
 public:
  DestroyAfterSecondsFloatingUiSystem(ecs::FloatingUiContext& floatingUi,
                                      core::ITimeProvider& timeProvider)
      : ADestroyAfterSecondsSystem(floatingUi, timeProvider,
                                   ecs::FloatingUiComponentsLookup::DestroyAfterSeconds) {}
};

class DestroyFloatingUiSystem final
    : public core::ADestroyMultipleWithGameEntitySystem<ecs::FloatingUiEntity> {
 public:
  DestroyFloatingUiSystem(ecs::GameContext& game, ecs::FloatingUiContext& floatingUi)
      : ADestroyMultipleWithGameEntitySystem(game), _floatingUi(floatingUi) {}

 private:
  ecs::Entities<ecs::FloatingUiEntity> GetDestroyableEntity(core::Uid uid) override {
    return GetEntitiesWithOwner(_floatingUi, uid);
  }

  ecs::FloatingUiContext& _floatingUi;
};

// With this frame's camera, so it runs after that has moved.
class UpdatePositionFloatingUiSystem final : public ecs::ILateUpdateSystem {
 public:
  UpdatePositionFloatingUiSystem(ecs::FloatingUiContext& floatingUi,
                                 foundation::IGameCameraHolder& gameCameraHolder)
      : _group(floatingUi.GetGroup(ecs::FloatingUiMatcher::AllOf(
            ecs::FloatingUiMatcher::Pivot(), ecs::FloatingUiMatcher::Showed()))),
        _gameCameraHolder(gameCameraHolder) {}
  void LateUpdate() override;

 private:
  ecs::Group<ecs::FloatingUiEntity>& _group;
  foundation::IGameCameraHolder& _gameCameraHolder;
};

// Of what the system above has just placed. A panel is moved wholly onto the screen, clear of the
// HUD, and one that takes room also of the player and of others that do. Only who has come to its
// thing needs it at any place; else it goes when it would be moved far, or when it can only be read
// and lies at the HUD, as it would seem to be a part of that.
class DetectVisibleFloatingUiSystem final : public ecs::ILateUpdateSystem {
 public:
  DetectVisibleFloatingUiSystem(ecs::FloatingUiContext& floatingUi, ecs::GameContext& game,
                                foundation::IGameCameraHolder& gameCameraHolder)
      : _group(floatingUi.GetGroup(ecs::FloatingUiMatcher::Showed())),
        _game(game),
        _gameCameraHolder(gameCameraHolder) {}
  void LateUpdate() override;

 private:
  void Place(ecs::FloatingUiEntity& entity, bool isPlayerThere, size_t hudParts);
  bool IsAnotherNearer(const ecs::FloatingUiEntity& panel) const;

  ecs::Group<ecs::FloatingUiEntity>& _group;
  ecs::GameContext& _game;
  foundation::IGameCameraHolder& _gameCameraHolder;
  std::vector<engine::Rect> _taken;
};

}  // namespace presentation
