#include "economy/wallet_operation_cmd.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "engine/ui/rect_transform.h"
#include "foundation/flags.h"
#include "media/audio/kelm_audio.h"
#include "runtime/ecs/command_buffer.h"

namespace economy {
namespace {

void PlaySound(const WalletOperationCmd& cmd,
               engine::AssetRef<media::AudioData> config::CurrencyData::*sound) {
  if (foundation::Has(cmd.Flags, EOperationFlag::NoSound)) return;
  if (cmd.Amount.id == foundation::GlobalId::Empty) return;
  const auto& data = config::CurrencyAssets::Get(cmd.Amount.id);
  if (data) media::KelmAudio::Play("Sfx", ((*data).*sound).Get());
}

}  // namespace

OperationVars::OperationVars(engine::Transform& worldTarget)
    : HasValues(true), WorldTarget(worldTarget) {}
OperationVars::OperationVars(engine::RectTransform& uiTarget)
    : HasValues(true), UiTarget(uiTarget) {}

void WalletOperationCmd::PlayProfitSound() const {
  PlaySound(*this, &config::CurrencyData::profitSound);
}
void WalletOperationCmd::PlaySpentSound() const {
  PlaySound(*this, &config::CurrencyData::spentSound);
}

void CreateAddWalletOperation(ecs::CommandBuffer& buffer, core::Uid fromUid, core::Uid toUid,
                              const CurrencyAmount& amount, const CurrencyAmount& total,
                              ECurrencySource source, const OperationVars& vars,
                              EOperationFlag flags) {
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
