/*
 * Records a wallet change as a command for the systems that react to it later, and plays the
 * sounds that belong to it. No wallet is touched here: the total passed in is what the wallet
 * holds after the change.
 */
#include "economy/wallet_operation_cmd.h"

#include "config/currency_assets.h"
#include "engine/ui/rect_transform.h"
#include "foundation/flags.h"
#include "runtime/ecs/command_buffer.h"

namespace economy {

// HasValues tells that there is a target, whichever of the two kinds it is.
OperationVars::OperationVars(engine::Transform& worldTarget)
    : HasValues(true), WorldTarget(worldTarget) {}
OperationVars::OperationVars(engine::RectTransform& uiTarget)
    : HasValues(true), UiTarget(uiTarget) {}

void WalletOperationCmd::PlayProfitSound() const {
  // Only NoSound is looked at; whoever calls this has to deal with Silent.
  if (!foundation::Has(Flags, EOperationFlag::NoSound)) config::PlayProfitSound(Amount);
}
void WalletOperationCmd::PlaySpentSound() const {
  if (!foundation::Has(Flags, EOperationFlag::NoSound)) config::PlaySpentSound(Amount);
}

void CreateAddWalletOperation(ecs::CommandBuffer& buffer, core::Uid fromUid, core::Uid toUid,
                              const CurrencyAmount& amount, const CurrencyAmount& total,
                              ECurrencySource source, const OperationVars& vars,
                              EOperationFlag flags) {
  // Values go to the fields by position. Both uids share a type, as do amount and total, so
  // swapping such fields in the struct would still compile.
  buffer.Create<WalletOperationCmd>() = {
      fromUid, toUid, amount, total, source, EWalletOperation::Add, flags, vars};
}

void CreateSubWalletOperation(ecs::CommandBuffer& buffer, core::Uid fromUid, core::Uid toUid,
                              const CurrencyAmount& amount, const CurrencyAmount& total,
                              ECurrencySource source, const OperationVars& vars,
                              EOperationFlag flags) {
  buffer.Create<WalletOperationCmd>() = {
      fromUid, toUid, amount, total, source, EWalletOperation::Sub, flags, vars};
}

}  // namespace economy
