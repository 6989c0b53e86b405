/*
 * Keeps one CurrencyData per currency id and answers what an amount shows, weighs and sounds like.
 * Preload fills the map under the names from the currencies' table; Get loads on demand for the
 * rest, with the id as the asset's name. The helpers below go through DataOf, which turns a
 * missing currency or asset into null, so each has its own neutral answer.
 */
#include "config/currency_assets.h"

#include "config/currency_data.h"
#include "engine/log.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"

namespace config {
namespace {

using foundation::GlobalId;
using DataMap = foundation::OrderedMap<GlobalId, std::shared_ptr<CurrencyData>>;

DataMap& DataById() {
  static DataMap data;
  return data;
}

const CurrencyData* DataOf(const CurrencyAmount& amount) {
  // The empty id is settled here, so it causes neither a load nor an error in the log. The pointer
  // is borrowed from the map; don't keep it over Clear.
  return amount.id == GlobalId::Empty ? nullptr : CurrencyAssets::Get(amount.id).get();
}

std::shared_ptr<CurrencyData> Load(std::string_view name) {
  return engine::Load<CurrencyData>(std::string(CurrencyAssets::ASSETS_PATH).append(name));
}

}  // namespace

const std::shared_ptr<CurrencyData>& CurrencyAssets::Preload(GlobalId id,
                                                             std::string_view currencyName) {
  auto data = Load(currencyName);
  if (!data) {
    engine::LogError(
        engine::Format("[CurrencyAssets] No CurrencyData with name '{0}'", currencyName));
  }
  // Null is stored as well, so a later Get finds the entry and doesn't load or log again.
  return DataById().Set(id, std::move(data));
}

const std::shared_ptr<CurrencyData>& CurrencyAssets::Get(GlobalId id) {
  if (const auto* present = DataById().Find(id)) return *present;
  // No table gave a name, so the asset is looked for under the id's text.
  auto data = Load(id.ToString());
  if (!data) {
    engine::LogError(
        engine::Format("[{0}] No {1} with id '{2}'", "CurrencyAssets", "CurrencyData", id));
  }
  return DataById().Set(id, std::move(data));
}

void CurrencyAssets::Clear() {
  DataById().Clear();
}

std::string GetName(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  return data ? data->Id() : "";
}

std::string GetNameInText(const CurrencyAmount& amount) {
  std::string name = GetName(amount);
  // Changes only a first letter from A to Z; a name that starts otherwise stays as it is.
  if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z') name[0] += 'a' - 'A';
  return name;
}

int64_t GetAmountInStack(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  return data ? data->Vo.amountInStack : 0;
}

double GetWeight(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  // Multiplied in single precision and only then widened to double.
  return data ? data->Vo.weight * static_cast<float>(amount.value) : 0;
}

double GetWeightPerUnit(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  return data ? data->Vo.weight : 0;
}

std::shared_ptr<engine::Sprite> GetIcon(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  return data ? data->icon.Get() : nullptr;
}

void PlayProfitSound(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  if (data) media::KelmAudio::Play(media::AudioLayers::SFX, data->profitSound.Get());
}

void PlaySpentSound(const CurrencyAmount& amount) {
  const CurrencyData* data = DataOf(amount);
  if (data) media::KelmAudio::Play(media::AudioLayers::SFX, data->spentSound.Get());
}

}  // namespace config
