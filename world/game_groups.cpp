/*
 * Looks up four groups in the game context once, at construction, so that the getters only have to
 * read them; destroyed entities are kept out of the interactable things and the characters, but
 * not out of the loot and the locked ones.
 */
#include "world/game_groups.h"

#include "runtime/di/binding.h"
namespace world {

using ecs::GameMatcher;

GameGroups::GameGroups(ecs::GameContext& game)
    : _loot(game.GetGroup(GameMatcher::CurrencyLoot())),
      _interactable(
          game.GetGroup(GameMatcher::AllOf(GameMatcher::Interactable())
                            .NoneOf(GameMatcher::IgnoreInteracting(), GameMatcher::Destroyed()))),
      _characters(game.GetGroup(
          GameMatcher::AllOf(GameMatcher::CharacterType()).NoneOf(GameMatcher::Destroyed()))),
      _locked(game.GetGroup(GameMatcher::Locked())) {}

BOUND_AS(GameGroups, IGameGroups)

}  // namespace world
