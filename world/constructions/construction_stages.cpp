/*
 * Takes a construction through its renovation: cleaning, waiting to be unlocked, then installing
 * the finished parts. The factory lines the stages up and starts at the construction's stage
 * index. Both working stages share their base: Begin makes an entity for each part, restores the
 * progress, spreads the currency drops and opens the tool zones, and UpdateParts counts the parts
 * done until the stage can complete. Cleaning locks the construction on its way out, and the later
 * stages do nothing until that lock is gone.
 */
#include "world/constructions/construction_stages.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "config/construction_type.h"
#include "config/constructions_base.h"
#include "engine/log.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "world/entity_operations.h"
#include "world/entity_queries.h"
#include "world/interaction/equip_weapon_values.h"

namespace world {

using ecs::GameEntity;

namespace {

// By which whole numbers may be missed after a division and a multiplication.
constexpr float Inexactness = 1e-4f;

// A part that is gone or has no entity counts as not done.
bool IsDone(const engine::Ref<core::EntityPresent>& part) {
  return part && part->Entity() && part->Entity()->IsComplete();
}

// Those that hand out tools for this construction.
EntityList EquipZones(const GameEntity& construction) {
  EntityList zones = GetEntitiesWithPresent<core::EntityPresent>(construction);
  std::erase_if(*zones, [](const GameEntity* owned) { return !owned->HasEquipWeapon(); });
  return zones;
}

std::string_view PlaceFor(config::EConstructionType type, std::string_view floor,
                          std::string_view walls) {
  switch (type) {
    case config::EConstructionType::Floor:
      return floor;
    case config::EConstructionType::Wall:
      return walls;
  }
  throw std::out_of_range("[ConstructionStage] Unknown construction type");
}

}  // namespace

// Spreads the currency still to be earned over evenly spaced parts. With 10 parts, a value of 10,
// a dropMax of 3 and no progress, every third part drops something: 3, 3 and 4. Progress shrinks
// both the sum and the number of droppers: at 0.5 with 5 parts left and a dropMax of 4, 2 parts
// drop 2 and 3.
void AddDropCurrencyOnDead(const std::vector<GameEntity*>& parts,
                           const config::CurrencyAmount& currency, int dropMax, float progress) {
  const int count = static_cast<int>(parts.size());
  if (count == 0) {
    engine::LogError(
        "[ConstructionStageHelper] Cannot add drop currency on dead. Entities count is zero.");
    return;
  }
  const float left = 1 - progress;
  // Without the small subtraction, a product that comes out as 3.00001 would be rounded up to 4.
  const int64_t total =
      engine::ToInt64(std::ceil(left * static_cast<float>(currency.value) - Inexactness));
  const int droppers = engine::ToInt32(
      std::ceil(left * static_cast<float>(std::clamp(dropMax, 0, count)) - Inexactness));
  // Reached with a dropMax of 0 or with full progress; the divisions below need at least one
  // dropper.
  if (droppers <= 0) return;

  // Rounded down, so the loop may visit more parts than there are droppers: 10 parts and 4
  // droppers give a step of 2 and 5 visits.
  const int step = count / droppers;
  const int64_t base = total / droppers;
  const double fraction = static_cast<double>(total) / droppers - static_cast<double>(base);
  double carry = 0;
  int64_t given = 0;
  for (int i = step - 1; i < count; i += step) {
    // Gathers what the whole division lost. In the example of 10 over 3 it goes 0.33, 0.67, 1.0,
    // and the third part gets one more.
    carry += fraction;
    int64_t amount = base;
    // A little less than 1, so that rounding leaves nothing over.
    if (carry >= 0.9) {
      ++amount;
      carry -= 0.9;
    }
    // Keeps the sum at the total, however many parts are visited or rounded up.
    amount = std::min(amount, total - given);
    given += amount;
    parts[i]->ReplaceDropCurrencyOnDead(1,
                                        std::vector<config::CurrencyAmount>{{currency.id, amount}});
  }
}

std::shared_ptr<core::StagesProcessor> ConstructionStageProcessorFactory::Create(
    GameEntity& construction) {
  construction.TryAddStageIndex(0);
  const auto& settings = _constructionsBase.Get(construction.PrimaryGlobalId()->Value);
  auto processor = std::make_shared<core::StagesProcessor>(construction.StageIndex()->Value);
  // The stage index counts in this order. A stage added in front or between would change what an
  // index already on a construction means.
  processor
      ->Add(std::make_unique<CleanConstructionStage>(construction, _game, settings, _adsService))
      .Add(std::make_unique<WaitUnlockCompleteConstructionStage>(construction))
      .Add(std::make_unique<CompleteConstructionStage>(construction, _game, settings, _adsService));
  return processor;
}

void AConstructionPartsStage::Begin(IConstructionView::Parts parts, const Drop& drop,
                                    foundation::GlobalId weaponId, float progress) {
  _parts = std::move(parts);
  // Done before counting, so that missing parts don't weigh in the progress.
  std::erase_if(_parts, [](const auto& part) { return !part; });
  // Turns the share back into a number of parts; 2.99999 still counts as 3.
  const int done =
      engine::ToInt32(std::floor(static_cast<float>(_parts.size()) * progress + Inexactness));
  std::vector<ecs::GameEntity*> open;
  for (size_t i = 0; i < _parts.size(); ++i) {
    ecs::GameEntity& part = _game.CreateEntity();
    part.AddConstructionType(_settings.type);
    // The progress tells how many parts were done, not which, so the first ones are taken as done.
    if (std::cmp_less(i, done)) {
      // Set before Initialize ties the entity to the part, which thus starts out complete.
      part.IsComplete(true);
    } else {
      open.push_back(&part);
    }
    core::Initialize(*_parts[i], part, _game);
  }
  if (drop.max > 0 && !drop.currency.IsEmpty() && !open.empty()) {
    AddDropCurrencyOnDead(open, drop.currency, drop.max, progress);
  }
  // Zones hand out the tool of the current stage, so the weapon is set before they are opened.
  EntityList zones = EquipZones(GameEntity());
  for (ecs::GameEntity* zone : *zones) {
    zone->EquipWeapon()->Value->SetWeaponId(weaponId);
    zone->IsIgnoreInteracting(false);
  }
}

void AConstructionPartsStage::UpdateParts(float delay, float autoCompleteDelay) {
  const auto count = std::ssize(_parts), done = std::ranges::count_if(_parts, IsDone);
  // The stage goes on until more than the given percentage is done. With 10 parts and 80 percent,
  // 8 done is not enough; with 9 the last one is completed for the player. When all are done, or
  // there are no parts, the first test fails and the stage completes.
  if (done < count && done * 100 <= count * _settings.autoCompletePercent) {
    SetProgress(static_cast<float>(done) / static_cast<float>(count));
    return;
  }
  for (const auto& part : _parts) {
    if (part && part->Entity() && !IsDone(part)) SetConstructionPartComplete(*part->Entity());
  }
  // Whoever leaves during the delay has nothing to do again.
  SetProgress(1);
  // The count was taken before the loop above, so it still tells whether parts had to be completed
  // automatically.
  CompleteStage(done < count ? autoCompleteDelay : delay);
}

void AConstructionPartsStage::CloseEquipZones() {
  EntityList zones = EquipZones(GameEntity());
  for (ecs::GameEntity* zone : *zones) zone->IsIgnoreInteracting(true);
}

IConstructionView& AConstructionPartsStage::View() const {
  // The construction must be linked to an IConstructionView; the cast to a reference throws
  // std::bad_cast for anything else.
  return dynamic_cast<IConstructionView&>(*GameEntity().Linkable()->Value);
}

void CleanConstructionStage::Initialize(float progress) {
  Begin(View().DirtyParts(), {_settings.cleanDropMax, _settings.cleanDropCurrency},
        _settings.cleanWeaponId, progress);
}

void CleanConstructionStage::OnExit() {
  CloseEquipZones();
  GameEntity().IsClean(true);
  // Holds the next stage back: WaitUnlockCompleteConstructionStage completes once this lock has
  // been removed.
  GameEntity().IsLocked(true);
  services::AnalyticEvents::RenovStepComplete(_settings.name, services::ERenovationStep::clean);
  using services::AdPlaces;
  _adsService.ShowInterstitial(
      PlaceFor(_settings.type, AdPlaces::CLEAN_FLOOR_INTER, AdPlaces::CLEAN_WALLS_INTER));
}

void WaitUnlockCompleteConstructionStage::OnExecute() {
  if (!GameEntity().IsLocked()) CompleteStage();
}

void CompleteConstructionStage::Initialize(float progress) {
  Begin(View().FinishParts(), {_settings.installDropMax, _settings.installDropCurrency},
        _settings.installWeaponId, progress);
}

void CompleteConstructionStage::OnExecute() {
  // A construction that is locked makes no progress here. The delay is the same whether the player
  // finished the parts or the rest was completed for him.
  if (!GameEntity().IsLocked()) UpdateParts(Pause, Pause);
}

void CompleteConstructionStage::OnExit() {
  // The part entities served to count this stage's work, so they go before the construction as a
  // whole is marked complete.
  for (const auto& part : _parts) {
    if (part && part->Entity()) part->Entity()->IsDestroyed(true);
  }
  CloseEquipZones();
  // Set before the view is told, so that OnComplete finds the entity already complete.
  GameEntity().IsComplete(true);
  View().OnComplete();
  media::KelmAudio::Play(media::AudioLayers::SFX, media::AudioNames::RENOVATION_COMPLETE);
  services::AnalyticEvents::RenovStepComplete(_settings.name, services::ERenovationStep::build);
  using services::AdPlaces;
  _adsService.ShowInterstitial(
      PlaceFor(_settings.type, AdPlaces::FIX_FLOOR_INTER, AdPlaces::FIX_WALLS_INTER));
}

BOUND_AS(ConstructionStageProcessorFactory, IConstructionStageProcessorFactory)

}  // namespace world
