/*
 * Lets the game follow wallet changes that have already happened: the player's level rises, piles
 * gain or lose goods, and counters move with sounds and flying icons. The systems for
 * WalletOperationCmd read the same commands and leave them in place for the others. As the wallets
 * are already up to date, what the player holds is asked of the currency service and not added up
 * from commands. Remaining prices have a command of their own that names an entity, and the rest
 * is worked out from its price and its wallet.
 */
#include "economy/wallet_operation_systems.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "economy/currency_utils.h"
#include "economy/player_level.h"
#include "economy/player_views.h"
#include "economy/stackable_currency_view.h"
#include "economy/wallet.h"
#include "economy/wallet_service.h"
#include "engine/transform.h"
#include "foundation/flags.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/floating_views.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/entity_operations.h"
#include "world/remaining_price_view.h"

namespace economy {

void PlayerLevelUpXpSystem::Execute(std::span<WalletOperationCmd> commands) {
  ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  for (const WalletOperationCmd& cmd : commands) {
    if (!cmd.IsAddTo(player->Uid()->Value)) continue;
    if (foundation::Has(cmd.Flags, EOperationFlag::Silent)) continue;
    // Looked up anew for each command, because RaiseLevel may have changed the level and with it
    // the currency that counts.
    if (_playerLevelBase.Get(player->Level()->Value).xpCurrency != cmd.Amount.id) continue;

    // The total already includes all that came in this frame.
    RaiseLevel(*player, _currencyService.PlayerGet(cmd.Amount.id), _playerLevelBase);
  }
}

void StackableWalletOperationsSystem::Execute(std::span<WalletOperationCmd> commands) {
  for (const WalletOperationCmd& cmd : commands) {
    if (cmd.Amount.IsEmpty()) continue;
    const bool adds = cmd.Operation == EWalletOperation::Add;
    // The holder is the side whose wallet the command is about: the receiver of an addition, the
    // giver of a subtraction. The other side only provides the place that goods come from or go
    // to, and may be missing.
    const ecs::GameEntity* holder =
        core::TryGetNotDestroyedEntity(_game, adds ? cmd.ToUid : cmd.FromUid);
    if (!holder) continue;
    // Until it is bought it holds nothing but its price, which may be of the goods that it trades.
    if (adds && holder->IsLocked()) continue;
    const ecs::GameEntity* other =
        core::TryGetNotDestroyedEntity(_game, adds ? cmd.FromUid : cmd.ToUid);
    const engine::Ref<engine::Transform> place = other ? world::GetIncomePoint(*other) : nullptr;
    const auto views = GetStackableViewsFromEntity(_game, *holder);
    for (AStackableCurrencyView* view : views) {
      if (!adds) {
        view->Remove(cmd.Amount, place);
      } else if (place) {
        view->Add(cmd.Amount, place->Position());
      } else {
        view->Add(cmd.Amount, std::nullopt);
      }
    }
  }
}

void UpdateCurrenciesSystem::Execute(std::span<WalletOperationCmd> commands) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  const core::Uid uid = player->Uid()->Value;
  for (const WalletOperationCmd& cmd : commands) {
    if (cmd.Amount.IsEmpty() || (!cmd.IsAddTo(uid) && !cmd.IsSubFrom(uid))) continue;
    // Silent changes and experience past the last level go straight to the counter, without sound,
    // flight or a new level display. Changes with a target are counted as their icons arrive, the
    // rest at once.
    if (foundation::Has(cmd.Flags, EOperationFlag::Silent) || IsBeyondLastLevel(cmd)) {
      _currenciesView.Set(cmd.Operation, cmd.Amount.id, cmd.Amount.value);
    } else if (!cmd.Vars.IsEmpty()) {
      Fly(cmd);
    } else {
      Count(cmd, cmd.Amount.value);
      cmd.Operation == EWalletOperation::Add ? cmd.PlayProfitSound() : cmd.PlaySpentSound();
    }
  }
}

// The counter grows as the icons arrive.
void UpdateCurrenciesSystem::Fly(const WalletOperationCmd& cmd) {
  const auto& currency = config::CurrencyAssets::Get(cmd.Amount.id);
  if (!currency) return;
  ecs::TemporaryList<int64_t> buffer;
  // A negative count would turn into a huge unsigned size.
  buffer->resize(std::max(currency->maxFlyCount, 0));
  std::span<int64_t> parts(*buffer);
  CurrencyUtils::SplitToParts(cmd.Amount.value, parts);
  if (cmd.Operation == EWalletOperation::Sub) cmd.PlaySpentSound();

  const engine::RectTransform* target = _currencyService.GetCurrencyUiTransform(cmd.Amount.id);
  if (!target) target = _currenciesView.GetCurrencyRect(cmd.Amount.id);
  if (!target) return;
  const bool isExperience = IsExperience(cmd.Amount.id);
  // Added only once a target is found, since without a flight no arrival would take it off again.
  // An amount of 10 that flies as 4, 3 and 3 leaves 6, 3 and then 0 on its way.
  if (isExperience) _flyingXp += cmd.Amount.value;
  // The command is captured by copy, because the buffer is cleared while icons are still flying.
  // This system must outlive the flights too.
  const auto onArrived = [this, cmd, isExperience](int64_t part) {
    if (cmd.Operation == EWalletOperation::Add) cmd.PlayProfitSound();
    // Has to come before Count, which leads to ShowLevel, where _flyingXp is taken off what is
    // held.
    if (isExperience) _flyingXp -= part;
    Count(cmd, part);
  };
  // Nothing flies of a currency without icons for it, but it is counted.
  if (parts.empty()) return onArrived(cmd.Amount.value);
  _currencyFlight.Fly(parts, currency->icon.Get(), cmd.Vars, *target, onArrived);
}

void UpdateCurrenciesSystem::Count(const WalletOperationCmd& cmd, int64_t amount) {
  _currenciesView.Change(cmd.Operation, cmd.Amount.id, amount);
  if (IsExperience(cmd.Amount.id)) ShowLevel();
}

bool UpdateCurrenciesSystem::IsExperience(foundation::GlobalId currencyId) const {
  const ecs::GameEntity* player = _game.PlayerEntity();
  // The checks come first so that no level is read from a player without one, and no row is asked
  // of an empty table.
  return player && player->HasLevel() && !_playerLevelBase.GetAllLevelsData().empty() &&
         _playerLevelBase.Get(player->Level()->Value).xpCurrency == currencyId;
}

// It is kept, should there be more levels one day, but promises nothing.
bool UpdateCurrenciesSystem::IsBeyondLastLevel(const WalletOperationCmd& cmd) const {
  // For a gain, the total less the amount is what was held before. With a maximum of 1000, a gain
  // of 50 that leads to 1020 started at 970 and is still shown in full; the next one starts at
  // 1020 and is not.
  return IsExperience(cmd.Amount.id) &&
         cmd.Total.value - cmd.Amount.value >= _playerLevelBase.GetMaxTotalXp();
}

void UpdateCurrenciesSystem::ShowLevel() {
  // Needs a player with a level: Count calls this only after IsExperience has found one.
  int level = _game.PlayerEntity()->Level()->Value;
  const int64_t held = _currencyService.PlayerGet(_playerLevelBase.Get(level).xpCurrency);
  const int64_t xp = held - _flyingXp;
  const auto isOnItsWay = [&] {
    const int64_t needed = _playerLevelBase.GetLevelTotalXp(level);
    return xp < needed && needed <= held;
  };
  while (level > 1 && isOnItsWay()) --level;
  _levelView.UpdateLevelXpInfo(level, xp, _playerLevelBase.GetLevelTotalXp(level + 1));
}

void UpdateLootCurrencyOperationSystem::Execute(std::span<WalletOperationCmd> commands) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  const core::Uid uid = player->Uid()->Value;
  auto* view = core::GetViewByOwnerFirstOrDefault<ILootCurrencyView>(_floatingUi, uid);
  if (!view) return;
  for (const WalletOperationCmd& cmd : commands) {
    // Flags are not looked at, so loot that was added silently is passed on too.
    if (cmd.Source == ECurrencySource::Loot && cmd.IsAddTo(uid)) view->OnLoot(cmd.Amount);
  }
}

void UpdateRemainingPriceSystem::Execute(std::span<core::UpdateRemainingPriceCmd> commands) {
  const auto show = [](const ecs::GameEntity& entity, const CurrencyAmount& remaining) {
    if (!entity.HasRemainingPrice()) return;
    if (auto* view = entity.RemainingPrice()->Value.Get()) view->SetRemaining(remaining);
  };

  _processed.Clear();
  for (const core::UpdateRemainingPriceCmd& cmd : commands) {
    // The numbers come from the wallet and not from the command, so a second command for the same
    // entity in this run would only repeat them.
    if (!_processed.Add(cmd.Uid)) continue;
    const ecs::GameEntity* entity = core::TryGetNotDestroyedEntity(_game, cmd.Uid);
    if (!entity || !entity->HasPrice()) continue;
    const ecs::WalletEntity& wallet = _walletService.GetOrCreate(*entity);
    for (const auto& [id, price] : entity->Price()->Value) {
      // With a price of 100 and 30 paid in, 70 remain; when more than the price is held, 0 is
      // shown and not a negative number.
      const CurrencyAmount remaining{id, std::max<int64_t>(price - Get(wallet, id), 0)};
      show(*entity, remaining);
      // Pay zones show it too.
      for (const ecs::GameEntity& owned : GetEntitiesWithOwner(_game, cmd.Uid)) {
        show(owned, remaining);
      }
    }
  }
}

BOUND_AS(PlayerLevelUpXpSystem, ecs::ISystem)
BOUND_AS(StackableWalletOperationsSystem, ecs::ISystem)
BOUND_AS(UpdateCurrenciesSystem, ecs::ISystem)
BOUND_AS(UpdateRemainingPriceSystem, ecs::ISystem)
BOUND_AS(WalletOperationCmdClearSystem, ecs::ISystem)

}  // namespace economy
