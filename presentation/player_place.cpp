/*
 * Measures the player against the screen and against things in the world, from his entity's
 * Transform alone. Without a player or a Transform the rectangle is empty.
 */
#include "presentation/player_place.h"

#include "engine/camera.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"

namespace presentation {

using engine::Vector3;

engine::Rect PlayerOnScreen(ecs::GameContext& game, const engine::Camera& camera) {
  constexpr float Height = 1.75f, HalfWidth = 0.45f;
  const ecs::GameEntity* player = game.PlayerEntity();
  if (!player || !player->IsVisible() || !player->HasTransform()) return {};
  const Vector3 feet = player->Transform()->Value->Position();
  const Vector3 side = camera.Transform().Right() * HalfWidth;
  // The width runs along the camera's right axis, so he measures 0.9 units across from whatever
  // side he is seen.
  const Vector3 from = camera.WorldToScreen(feet - side);
  const Vector3 to = camera.WorldToScreen(feet + side + Vector3{0, Height, 0});
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}

bool IsPlayerAt(ecs::GameContext& game, const ecs::GameEntity& thing) {
  constexpr float Near = 2.5f;
  // A begun interaction settles it before the player is even looked up, so distance doesn't count
  // then.
  if (thing.HasBeginInteract()) return true;
  const ecs::GameEntity* player = game.PlayerEntity();
  if (!player || !player->HasTransform() || !thing.HasTransform()) return false;
  const auto &here = player->Transform()->Value, &there = thing.Transform()->Value;
  return here && there && Distance(here->Position(), there->Position()) < Near;
}

}  // namespace presentation
