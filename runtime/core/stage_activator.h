// Conditions under which a stage may begin. Whoever puts the stages together asks them.
#pragma once

namespace ecs {
class GameEntity;
}

namespace core {

class IStageActivator {
 public:
  virtual ~IStageActivator() = default;
  virtual bool ShouldActivate() const = 0;

  static IStageActivator& AlwaysTrue();
};

class AlwaysTrueStageActivator final : public IStageActivator {
 public:
  bool ShouldActivate() const override { return true; }
};

inline IStageActivator& IStageActivator::AlwaysTrue() {
  static AlwaysTrueStageActivator activator;
  return activator;
}

class AGameEntityStageActivator : public IStageActivator {
 public:
  explicit AGameEntityStageActivator(ecs::GameEntity& gameEntity) : _gameEntity(gameEntity) {}

 protected:
  ecs::GameEntity& GameEntity() const { return _gameEntity; }

 private:
  ecs::GameEntity& _gameEntity;
};

}  // namespace core
