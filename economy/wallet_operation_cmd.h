// What happened to a wallet in this frame. Experience, stacks and the HUD follow these commands;
// the amounts themselves have changed already.
#pragma once

#include <cstdint>

#include "config/currency_amount.h"
#include "economy/operation_vars.h"
#include "runtime/core/uid.h"

namespace ecs {
class CommandBuffer;
}

namespace economy {

using config::CurrencyAmount;

enum class EWalletOperation : uint8_t { Add = 0, Sub = 1 };

enum class ECurrencySource : int32_t {
  None = 0,
  Loot = 1,
  Generator = 2,
  Garbage = 3,
  Repairable = 4,
  LevelUpReward = 5,
  Blockage = 6,
};

// Bits.
enum class EOperationFlag : int32_t {
  None = 0,
  Silent = 1,  // the counter jumps; no sound, no experience
  NoSound = 2,
};
constexpr EOperationFlag operator|(EOperationFlag a, EOperationFlag b) {
  return static_cast<EOperationFlag>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}

struct WalletOperationCmd {
  core::Uid FromUid, ToUid;  // empty: nobody gives, nobody receives
  CurrencyAmount Amount;     // empty: told otherwise, to be ignored
  CurrencyAmount Total;      // in the touched wallet afterwards
  ECurrencySource Source{};
  EWalletOperation Operation{};
  EOperationFlag Flags{};
  OperationVars Vars;

  bool IsAddTo(core::Uid uid) const { return Operation == EWalletOperation::Add && ToUid == uid; }
  bool IsSubFrom(core::Uid uid) const {
    return Operation == EWalletOperation::Sub && FromUid == uid;
  }
  void PlayProfitSound() const;
  void PlaySpentSound() const;
};

void CreateAddWalletOperation(ecs::CommandBuffer& buffer, core::Uid fromUid, core::Uid toUid,
                              const CurrencyAmount& amount, const CurrencyAmount& total,
                              ECurrencySource source, const OperationVars& vars,
                              EOperationFlag flags);
void CreateSubWalletOperation(ecs::CommandBuffer& buffer, core::Uid fromUid, core::Uid toUid,
                              const CurrencyAmount& amount, const CurrencyAmount& total,
                              ECurrencySource source, const OperationVars& vars,
                              EOperationFlag flags);

}  // namespace economy
