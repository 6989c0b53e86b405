/*
 * Runs missions that craft a recipe, collect a product from a building or furnish decor slots.
 * Initialize checks that the needed entities and settings exist and sets up target and caption;
 * Execute is then polled and reports progress. Crafting watches one order appear and vanish,
 * collecting adds up what leaves the building's wallet through a subscription, and placing
 * recounts its slots each time. Collecting has shared steps in a base class, which asks its
 * subclasses for the product and the input.
 */
#include "progression/missions/counting_missions.h"

#include <algorithm>

#include "config/blueprint_base.h"
#include "config/craft_base.h"
#include "config/currency_assets.h"
#include "config/decor_slot_base.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/missions_base.h"
#include "economy/blueprints.h"
#include "economy/crafting/crafting.h"
#include "economy/currency_service.h"
#include "engine/text.h"
#include "progression/missions/mission_operations.h"
#include "world/entity_queries.h"

namespace progression {

using config::CurrencyAmount;
using ecs::GameEntity;
using engine::Bind;
using foundation::GlobalId;

namespace {

// The template comes from the mission's data, not from the present caption, so a second call
// wouldn't nest one text in another.
void NameProduct(ecs::MissionEntity& mission, const CurrencyAmount& product) {
  mission.ReplaceCaption(
      engine::Format(mission.Data()->Value->captionTemplate, config::GetNameInText(product)));
}

}  // namespace

void CraftRecipeMission::Initialize() {
  GameEntity* station = economy::FindCraftStation(_game, _stationsBase);
  if (!station) throw MissionInitializationException("No station entity");
  const config::CraftVo* recipe = _craftBase.TryGet(Id());
  if (!recipe) throw MissionInitializationException("No craft recipe");
  // A recipe crafted earlier completes the mission at once, before anything is marked as required.
  if (economy::IsCrafted(_crafts, Id())) return Complete();
  // An order may exist already when the mission begins; then there is nothing to ask for, and the
  // first Execute picks it up.
  if (!GetEntityWithPrimaryGlobalId(_crafts, Id())) economy::AddRequired(_crafts, Id());
  NameProduct(Mission(), recipe->outCurrency);
  Mission().ReplaceIcon(config::GetIcon(recipe->outCurrency));
  SetTarget(_game, Mission(), *station);
  Mission().ReplaceRequiredCurrencies(core::Uid::Empty, recipe->inCurrency);
  UpdateProgress(Mission(), 0, 1);
}

void CraftRecipeMission::Execute() {
  ecs::CraftEntity* order = GetEntityWithPrimaryGlobalId(_crafts, Id());
  // A missing order means two things: before the start that nobody has ordered yet, after it that
  // the order is finished with. _craftStarted tells them apart.
  if (_craftStarted) {
    if (order) return;
    UpdateProgress(Mission(), 1, 1);
    return Complete();
  }
  if (!order) return;
  // Set before subscribing, so this part runs once; otherwise each Execute would add two more
  // subscriptions.
  _craftStarted = true;
  economy::RemoveRequired(_crafts, Id());
  Mission().TryRemoveRequiredCurrencies();
  subscriptions.Add(order->SubscribeCountdown(Bind<&CraftRecipeMission::OnCountdown>(this), true));
  subscriptions.Add(
      order->SubscribeCountdownRemoved(Bind<&CraftRecipeMission::OnCountdownRemoved>(this), false));
}

void CraftRecipeMission::OnCountdown(ecs::CraftEntity& order, float seconds) {
  // An order without a produce time uses the seconds left as the total too.
  Mission().ReplaceTimer(seconds, order.HasProduceTime() ? order.ProduceTime()->Value : seconds);
}

void ACollectCurrencyMission::Initialize() {
  GameEntity* building = GetEntityWithPrimaryGlobalId(_game, Id());
  if (!building) throw MissionInitializationException("No building entity");
  const CurrencyAmount product = Product();
  // Also guards FactoryProduceCurrencyMission::AskForInput, which divides by this value.
  if (product.value <= 0) throw MissionInitializationException("The building makes nothing");
  auto stocks = world::GetOwnedEntities(_game, *building, ecs::GameMatcher::StockPresent());
  if (stocks->empty()) throw MissionInitializationException("No stock");
  SetTarget(_game, Mission(), *stocks->front());
  ShowProduct(product);
  _building = ecs::EntityRef(*building);
  _currencyId = product.id;
  // Both begin at the restored count, so Execute reports just what is new since then.
  _collected = _told = RestoreProgress(Mission(), Params().number);
  subscriptions.Add(_currencyService.GetOrCreateWallet(*building).SubscribeCurrencySubtract(
      Bind<&ACollectCurrencyMission::OnSubtract>(this), false));
}

void ACollectCurrencyMission::OnSubtract(ecs::WalletEntity&, const CurrencyAmount& amount) {
  if (amount.id != _currencyId) return;
  // One withdrawal adds at most the required number, which keeps the sum small; Execute cuts off
  // the rest. With 10 required and 8 collected, taking 50 gives 18 here and 10 there.
  _collected += std::min<int64_t>(amount.value, Params().number);
}

void ACollectCurrencyMission::Execute() {
  const int required = Params().number;
  _collected = std::min<int64_t>(_collected, required);
  // The handler only adds up; progress is told from here, once for however many withdrawals came
  // in between.
  if (_collected != _told) {
    _told = _collected;
    UpdateProgress(Mission(), static_cast<int>(_collected), required);
  }
  if (_collected >= required) {
    Mission().TryRemoveRequiredCurrencies();
    return Complete();
  }
  if (const GameEntity* building = _building.Get()) AskForInput(*building, required - _collected);
}

void ACollectCurrencyMission::ShowProduct(const CurrencyAmount& product) {
  NameProduct(Mission(), product);
}

CurrencyAmount FactoryProduceCurrencyMission::Product() const {
  const config::FactoryVo* factory = _factoriesBase.TryGet(Id());
  if (!factory) throw MissionInitializationException("No factory in base");
  return factory->outCurrencyAmount;
}

void FactoryProduceCurrencyMission::ShowProduct(const CurrencyAmount& product) {
  ACollectCurrencyMission::ShowProduct(product);
  Mission().ReplaceIcon(config::GetIcon(product));
}

void FactoryProduceCurrencyMission::AskForInput(const GameEntity& factory, int64_t left) {
  // Initialize has called Product, which throws when the factory isn't in the table, so the
  // pointer can't be null here.
  const config::FactoryVo& config = *_factoriesBase.TryGet(Id());
  const CurrencyAmount &in = config.inCurrencyAmount, &out = config.outCurrencyAmount;
  // Goods already made and waiting in the factory need no more input. If 10 are left to collect, 3
  // lie ready and a portion yields 4, then 7 are missing and (7 + 3) / 4 gives 2 portions; at 5
  // units of input each, the rest is 10.
  const int64_t missing = std::max<int64_t>(left - _currencyService.Get(factory, out.id), 0);
  const int64_t portions = (missing + out.value - 1) / out.value;
  // Input already delivered to the factory counts as held, just like what the player carries.
  AskForSupplies(Mission(), {.payee = factory.Uid()->Value,
                             .portion = in,
                             .rest = {in.id, portions * in.value},
                             .held = _currencyService.PlayerGet(in.id) +
                                     _currencyService.Get(factory, in.id)});
}

CurrencyAmount GeneratorProduceCurrencyMission::Product() const {
  const config::GeneratorVo* generator = _generatorsBase.TryGet(Id());
  if (!generator) throw MissionInitializationException("No generator in base");
  return generator->produceCurrency;
}

void PlaceDecorInSlotMission::Initialize() {
  _slots.clear();
  for (const GlobalId id : Params().ids) {
    GameEntity* slot = GetEntityWithPrimaryGlobalId(_game, id);
    if (!slot) throw MissionInitializationException("No decor slot entity");
    _slots.emplace_back(*slot);
  }
  UpdateProgress(Mission(), 0, static_cast<int>(_slots.size()));
  RefreshTarget();
}

// What asks for an order comes first, then what can be unpacked, then what is still being made.
void PlaceDecorInSlotMission::RefreshTarget() {
  // The order of the values is the priority, as the lowest stage among the slots wins: with one
  // Ordered, one Free and one Furnished, the mission turns to the Free one.
  enum { Free, Delivered, Ordered, Furnished };
  const auto stageOf = [](const GameEntity* slot) {
    if (!slot || slot->IsComplete()) return Furnished;
    if (!slot->HasBlueprintId()) return Free;
    return slot->HasCountdown() ? Ordered : Delivered;
  };
  auto next = Furnished;
  for (const auto& slot : _slots) next = std::min(next, stageOf(slot.Get()));
  // A price makes sense only while a slot awaits its order.
  if (next != Free) Mission().TryRemoveRequiredCurrencies();
  if (next == Furnished) return TryRemoveTarget(Mission());

  world::EntityList candidates;
  for (const auto& slot : _slots) {
    GameEntity* entity = slot.Get();
    if (stageOf(entity) != next) continue;
    // Not to and fro between places that are equally good.
    if (Mission().HasTargetUid() && Mission().TargetUid()->Value == entity->Uid()->Value) return;
    // Reached when the present target isn't in the wanted stage. If it comes later in the list
    // than this slot, the loop still returns on meeting it, and the candidates are dropped.
    candidates->push_back(entity);
  }
  if (const GameEntity* nearest = GetNearestEntity(_game, *candidates)) {
    SetTarget(_game, Mission(), *nearest);
    if (next == Free) AskForPrice(*nearest);
  }
}

void PlaceDecorInSlotMission::AskForPrice(const GameEntity& slot) {
  const config::DecorSlotVo* place = _slotsBase.TryGet(slot.PrimaryGlobalId()->Value);
  if (!place) return;
  const config::BlueprintVo* cheapest = nullptr;
  for (const GlobalId id : _blueprintBase.GetByBlueprintType(place->blueprintType)) {
    const config::BlueprintVo* piece = _blueprintBase.TryGet(id);
    // A piece the player hasn't learned can't be what he is asked to pay for, however cheap it is.
    if (!piece || !economy::HasLearned(_blueprints, id)) continue;
    // At equal sums the piece found first stays.
    if (!cheapest || config::Sum(piece->costAmounts) < config::Sum(cheapest->costAmounts)) {
      cheapest = piece;
    }
  }
  if (cheapest) Mission().ReplaceRequiredCurrencies(core::Uid::Empty, cheapest->costAmounts);
}

void PlaceDecorInSlotMission::Execute() {
  // Comes before the comparison below, since a slot can go from free to ordered or delivered
  // without changing the count of complete ones.
  RefreshTarget();
  const int completed = static_cast<int>(std::ranges::count_if(_slots, [](const auto& slot) {
    const GameEntity* entity = slot.Get();
    return entity && entity->IsComplete();
  }));
  if (completed == _completed) return;
  _completed = completed;
  const int required = static_cast<int>(_slots.size());
  UpdateProgress(Mission(), completed, required);
  if (completed == required) Complete();
}

}  // namespace progression
