/*
 * Sets the player up at the start, steers him, and pays out his level rewards. Initialize finds or
 * creates his entity and ties it to the scene object and the wallet; the other two systems then
 * work on that same entity. Steering only writes velocity and look direction, while rewards go
 * through TakeLevelReward.
 */
#include "world/player/player_systems.h"

#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "economy/player_views.h"
#include "engine/camera.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "foundation/camera_holder.h"
#include "runtime/contexts/input_context.h"
#include "runtime/contexts/wallet_entity.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "runtime/di/scene_injection.h"
#include "world/camera/camera_service.h"
#include "world/location/location_view.h"
#include "world/player/level_rewards.h"

namespace world {

using ecs::GameEntity;
using engine::Vector3;

void PlayerInitializeSystem::Initialize() {
  GameEntity* player = _game.PlayerEntity();
  if (!player) {
    player = &_game.CreateEntity();
    // A new player has level 1 and no LevelUp, so no reward waits for him.
    player->AddLevel(1);
    player->IsPlayer(true);
  }
  player->IsVisible(true);
  TakeOrphanedWeapons(*player);

  core::EntityPresent& present = *_locationViewHolder.Value()->player;
  // Injected first, so that whatever core::Initialize sets going in the scene object finds its
  // dependencies in place.
  di::InjectObject(present.Owner(), _container, di::InjectionStrategy::Object);
  core::Initialize(present, *player, _game);

  ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(*player);
  wallet.IsPlayer(true);
  _cameraService.ResetPlayerCamera();
  if (_currenciesView) _currenciesView->Configure(wallet);
}

// Only the player's weapons are saved, and not with him: should his file be lost, he is a new one.
void PlayerInitializeSystem::TakeOrphanedWeapons(const GameEntity& player) {
  for (ecs::WeaponEntity& weapon : _weapons.GetGroup(ecs::WeaponMatcher::Owner()).GetEntities()) {
    // A weapon whose owner is still there keeps him; only the others change hands.
    if (core::TryGetNotDestroyedEntity(_game, weapon.Owner()->Uid)) continue;
    weapon.ReplaceOwner(player.Uid()->Value);
  }
}

void MovePlayerInputSystem::Update() {
  GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasNavMeshAgent()) return;
  const engine::Vector2 stick = _input.SingletonEntity()->MoveVelocity()->Value;
  // The squared length is compared, so a push shorter than 0.001 counts as rest. The path isn't
  // reset in this case, and a walk begun by StepAside keeps its destination.
  if (stick.x * stick.x + stick.y * stick.y < 1e-6f) {
    player->ReplaceVelocity({});
    return;
  }
  player->NavMeshAgent()->Value->ResetPath();  // he was stepping aside
  const float speed = player->NavMeshAgent()->Value->Speed();
  // Only the yaw is used, so a camera that looks down doesn't press the velocity into the ground.
  // With yaw 0 and speed 5, half a push up gives (0, 0, 2.5).
  const float yaw = _gameCameraHolder.Value()->Transform().EulerAngles().y;
  const Vector3 velocity =
      engine::Quaternion::Euler(0, yaw, 0) * Vector3{stick.x * speed, 0, stick.y * speed};
  player->ReplaceVelocity(velocity);
  // Not touched while the stick rests, so he keeps his last facing.
  player->ReplaceLookDirection(velocity.Normalized());
}

void PlayerLeveUpOpenWindowSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  GameEntity& player = entities[0];
  // Read before TakeLevelReward, which lowers LevelUp and would make this the next level's record.
  const config::PlayerLevelVo& level = _playerLevelBase.Get(GetRewardedLevel(player));
  // It flies from where the level is shown.
  engine::RectTransform* star = _currencyService.GetCurrencyUiTransform(level.xpCurrency);
  TakeLevelReward(player, level, _currencyService, _blueprints,
                  star ? economy::OperationVars(*star) : economy::OperationVars());
}

BOUND_AS(PlayerInitializeSystem, ecs::ISystem)
BOUND_AS(MovePlayerInputSystem, ecs::ISystem)
BOUND_AS(PlayerLeveUpOpenWindowSystem, ecs::ISystem)

}  // namespace world
