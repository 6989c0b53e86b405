// How the player sees what happens to the money. The HUD implements these.
#pragma once

#include <functional>
#include <memory>
#include <span>

#include "economy/wallet_operation_cmd.h"
#include "foundation/global_id.h"

namespace ecs {
class WalletEntity;
}
namespace engine {
struct Sprite;
}

namespace economy {

// A counter for each currency. They know nothing but the changes they are told.
class ICurrenciesView {
 public:
  virtual ~ICurrenciesView() = default;
  // Shows the limits of this wallet from now on.
  virtual void Configure(ecs::WalletEntity& wallet) = 0;
  // At once.
  virtual void Set(EWalletOperation operation, foundation::GlobalId currencyId, int64_t amount) = 0;
  // Counting.
  virtual void Change(EWalletOperation operation, foundation::GlobalId currencyId,
                      int64_t amount) = 0;
  // Where flying icons end; null for a currency that isn't shown.
  virtual engine::RectTransform* GetCurrencyRect(foundation::GlobalId currencyId) = 0;
};

class ILevelView {
 public:
  virtual ~ILevelView() = default;
  virtual void UpdateLevelXpInfo(int32_t level, int64_t currentXp, int64_t xpForNextLevel) = 0;
};

// Icons that fly over the screen, one for each part of an amount.
class ICurrencyFlight {
 public:
  virtual ~ICurrencyFlight() = default;
  virtual void Fly(std::span<const int64_t> parts, const std::shared_ptr<engine::Sprite>& icon,
                   const OperationVars& from, const engine::RectTransform& to,
                   std::function<void(int64_t part)> onArrived) = 0;
};

// A panel over the player may tell what he picks up.
class ILootCurrencyView {
 public:
  virtual ~ILootCurrencyView() = default;
  virtual void OnLoot(const CurrencyAmount& amount) = 0;
};

// The player's presenter may show that no more can be carried.
class IWalletFullView {
 public:
  virtual ~IWalletFullView() = default;
  virtual void ShowWalletFull(bool isFull) = 0;
};

}  // namespace economy
