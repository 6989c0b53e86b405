// The currencies' assets by id, and what an amount shows of them.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "config/currency_amount.h"

namespace engine {
struct Sprite;
}

namespace config {

struct CurrencyData;

struct CurrencyAssets {
  static constexpr std::string_view ASSETS_PATH = "Content/Currencies/";

  // Null, with an error in the log, when the currency has no asset.
  static const std::shared_ptr<CurrencyData>& Preload(foundation::GlobalId id,
                                                      std::string_view currencyName);
  // The same for a currency that no table named; logs once per id.
  static const std::shared_ptr<CurrencyData>& Get(foundation::GlobalId id);
  static void Clear();
};

// Of no currency, or one without asset: no name, no weight, no icon, no sound.
std::string GetName(const CurrencyAmount& amount);
// As it stands inside a sentence: "fruit".
std::string GetNameInText(const CurrencyAmount& amount);
int64_t GetAmountInStack(const CurrencyAmount& amount);
double GetWeight(const CurrencyAmount& amount);
double GetWeightPerUnit(const CurrencyAmount& amount);
std::shared_ptr<engine::Sprite> GetIcon(const CurrencyAmount& amount);
void PlayProfitSound(const CurrencyAmount& amount);
void PlaySpentSound(const CurrencyAmount& amount);

}  // namespace config
