/*
 * Sends the player out of the strip where he hides a thing from the camera, trying the nearer side
 * first and then the other, and taking the first spot that the navigation mesh offers by a short
 * way.
 */
#include "world/player/step_aside.h"

#include <cmath>

#include "engine/navigation.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"

namespace world {

using engine::Vector3;

void StepAside(ecs::GameContext& game, Vector3 thing, float halfWidth) {
  // All cameras look north.
  constexpr float Before = 2.5f, Behind = 0.8f, Gap = 0.3f;
  ecs::GameEntity* player = game.PlayerEntity();
  if (!player || !player->HasNavMeshAgent()) return;
  engine::NavMeshAgent& agent = *player->NavMeshAgent()->Value;
  const Vector3 here = agent.Transform().Position();
  const Vector3 way = here - thing;
  // With halfWidth 1 and the thing at the origin, a player at (0.4, 0, -2) is in the strip and is
  // sent towards x = 1.3; at z = -3 he is left alone.
  if (std::abs(way.x) > halfWidth || way.z < -Before || way.z > Behind) return;
  const float nearer = way.x < 0 ? -1.0f : 1.0f;
  for (const float side : {nearer, -nearer}) {
    const Vector3 wanted{thing.x + side * (halfWidth + Gap), here.y, here.z};
    Vector3 place;
    if (!engine::NavMesh::SamplePosition(wanted, Gap, agent.areaMask, place)) continue;
    if (!agent.SetDestination(place)) continue;
    // Not around a wall.
    if (agent.RemainingDistance() < 1.5f * Distance(here, place) + 0.2f) {
      return player->ReplaceLookDirection(Vector3{thing.x - place.x, 0, thing.z - place.z + 0.01f});
    }
    // The long way is dropped before the other side is tried, or he would still walk it when both
    // fail.
    agent.ResetPath();
  }
}

}  // namespace world
