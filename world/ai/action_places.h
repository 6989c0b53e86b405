// Which spots at the furniture of a house are free. Whoever has chosen one occupies it already.
#pragma once

#include "world/entity_queries.h"

namespace ecs {
class AiContext;
}
namespace foundation {
class IRandomProvider;
}

namespace world {

class IActionPlaces {
 public:
  virtual ~IActionPlaces() = default;
  virtual EntityList GetFreeActionPoints(const ecs::GameEntity& house) = 0;
  // Null when there is none.
  virtual ecs::GameEntity* GetRandomFreeActionPoint(const ecs::GameEntity& house) = 0;
  virtual bool HasFreeActionPoints(const ecs::GameEntity& house) = 0;
};

class ActionPlaces final : public IActionPlaces {
 public:
  ActionPlaces(ecs::AiContext& ai, ecs::GameContext& game,
               foundation::IRandomProvider& randomProvider)
      : _ai(ai), _game(game), _randomProvider(randomProvider) {}

  EntityList GetFreeActionPoints(const ecs::GameEntity& house) override;
  ecs::GameEntity* GetRandomFreeActionPoint(const ecs::GameEntity& house) override;
  bool HasFreeActionPoints(const ecs::GameEntity& house) override;

 private:
  ecs::AiContext& _ai;
  ecs::GameContext& _game;
  foundation::IRandomProvider& _randomProvider;
};

class IAiService {
 public:
  virtual ~IAiService() = default;
  // The first of the queue before it has arrived.
  virtual bool HasFirstUnitInSequence(const ecs::GameEntity& entity) = 0;
};

class AiService final : public IAiService {
 public:
  explicit AiService(ecs::AiContext& ai) : _ai(ai) {}
  bool HasFirstUnitInSequence(const ecs::GameEntity& entity) override;

 private:
  ecs::AiContext& _ai;
};

}  // namespace world
