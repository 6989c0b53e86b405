#include "tests/shell/story_player.h"

#include <algorithm>

#include "config/blueprint_base.h"
#include "config/construction_type.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/decor_slot_base.h"
#include "config/design_text.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/target_group.h"
#include "economy/sources/currency_source_service.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/slider.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "ui/crafting/craft_views.h"
#include "ui/decor/decor_ui_view.h"

using ecs::GameEntity;
using engine::Vector3;
using foundation::GlobalId;

namespace {

Vector3 PlaceOf(const GameEntity& thing) {
  return thing.Transform()->Value->Position();
}

bool IsMoney(GlobalId goods) {
  return goods == config::IdNamed("money");
}

// How often it takes what gives so much.
int64_t Times(const config::CurrencyAmount& product, int64_t amount) {
  return std::max<int64_t>((amount + product.value - 1) / product.value, 1);
}

}  // namespace

ecs::MissionEntity* StoryPlayer::Mission() {
  return Contexts().Mission().CurrentEntity();
}

template <class TMatch>
GameEntity* StoryPlayer::FindOwned(const GameEntity& owner, TMatch match) {
  for (GameEntity& owned : GetEntitiesWithOwner(Contexts().Game(), owner.Uid()->Value)) {
    if (match(owned)) return &owned;
  }
  return nullptr;
}

// Where its price is paid. Null when it has none, or not yet.
GameEntity* StoryPlayer::FindPayZone(const GameEntity& thing) {
  if (!thing.HasPrice()) return nullptr;
  return FindOwned(thing, [](const GameEntity& owned) {
    return owned.IsCurrencyDropPlacePresent() && owned.IsCurrencyDropActive();
  });
}

void StoryPlayer::Act() {
  _doing.clear();
  if (Tap({"OK", "Take", "Unpack", "Claim"})) return;
  if (auto* bench = FindShown<ui::CraftUiView>()) return Order(*bench);
  if (auto* shop = FindShown<ui::DecorUiView>()) return Order(*shop);
  // Some window that has nothing to offer.
  if (!CanSteer() && Tap({"Close", "Background"})) return;
  if (!isCareless && PickUp()) return;
  ecs::MissionEntity* mission = Mission();
  if (!mission || mission->IsComplete() || !mission->IsInitialized()) {
    _fetching.reset();
    _shopping.clear();
    return Wait(0.25f);
  }
  if (_fetching && Held(_fetching->id) < _fetching->value) return Fetch(*_fetching);
  _fetching.reset();
  if (FetchMissing(_shopping)) return;
  FollowMission(*mission);
}

bool StoryPlayer::PickUp() {
  constexpr float Near = 7;
  if (IsStriking()) return false;
  const GameEntity* nearest = nullptr;
  for (const GameEntity& loot :
       Contexts().Game().GetGroup(ecs::GameMatcher::CurrencyLoot()).GetEntities()) {
    if (!loot.HasTransform() || loot.IsIgnoreInteracting() ||
        std::ranges::count(_leftLying, loot.Uid()->Value)) {
      continue;
    }
    const auto distance = [&](const GameEntity& pile) { return Distance(PlaceOf(pile), Place()); };
    if (distance(loot) < (nearest ? distance(*nearest) : Near)) nearest = &loot;
  }
  if (!nearest) return false;
  const core::Uid uid = nearest->Uid()->Value;
  _doing = "pick up";
  // Not to and fro between this and other work.
  const Vector3 place = PlaceOf(*nearest);
  for (int second = 0; second < 5 && !WalkTo(place, 1); ++second) continue;
  Wait(0.2f);
  const GameEntity* left = GetEntityWithUid(Contexts().Game(), uid);
  if (left && !left->IsIgnoreInteracting()) _leftLying.push_back(uid);
  return true;
}

void StoryPlayer::FollowMission(ecs::MissionEntity& mission) {
  ecs::GameContext& game = Contexts().Game();
  if (const auto required = mission.RequiredCurrencies()) {
    const GameEntity* payee = GetEntityWithUid(game, required->TargetWalletUid);
    if (FetchMissing(required->Currencies, 1, 0, payee)) return;
    if (const GameEntity* zone = payee ? FindPayZone(*payee) : nullptr) return StandOn(*zone);
  }
  GameEntity* target =
      mission.HasTargetUid() ? GetEntityWithUid(game, mission.TargetUid()->Value) : nullptr;
  if (!target || !target->HasTransform()) {
    _doing = "look around";
    if (!mission.HasTargetTransform() || !mission.TargetTransform()->Value ||
        WalkTo(mission.TargetTransform()->Value->Position(), 0.5f)) {
      Wait(0.5f);
    }
    return;
  }
  if (target->IsStockPresent()) {
    const GameEntity& building = *GetEntityWithUid(game, target->Owner()->Uid);
    const GlobalId id = building.PrimaryGlobalId()->Value;
    const auto* factory = Get<config::IFactoriesBase>().TryGet(id);
    const Goods product = factory ? factory->outCurrencyAmount
                                  : Get<config::IGeneratorsBase>().Get(id).produceCurrency;
    _isEarning = IsMoney(product.id);
    Collect(building, {product.id, Held(product.id) + 10 * product.value}, 0);
    _fetching.reset();  // only from this one
    return;
  }
  if (target->IsOutsideGarbagePresent() || target->HasConstructionType()) return WorkOn(*target);
  Use(*target);
}

void StoryPlayer::WorkOn(const GameEntity& thing) {
  _isEarning = false;
  _doing += " work on " + thing.Transform()->Value->Owner().ScenePath();
  // It may be gone before this ends.
  const Vector3 place = PlaceOf(thing);
  const bool isHeavy =
      thing.HasTargetGroup() && thing.TargetGroup()->Value == config::ETargetGroup::ConcreteGarbage;
  Vector3 stand = place;
  const bool isWall = thing.HasConstructionType() &&
                      thing.ConstructionType()->Value == config::EConstructionType::Wall;
  if (isWall) stand = place - thing.Transform()->Value->Forward() * 0.7f;
  if (_attempts > 0) {
    // Near walls one holds other tools than in the middle of a room.
    const float yaw = 135.0f * static_cast<float>(_attempts);
    const Vector3 beside =
        stand + engine::Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, _attempts % 2 ? 1.4f : 0.8f};
    // In a room, not on the other side of its walls.
    const uint32_t ground = engine::NavMesh::MaskOf(0);
    const bool isInside = thing.HasConstructionType();
    if (!isInside || !engine::NavMesh::Raycast(stand, beside, ground)) stand = beside;
  }
  if (!WalkTo(stand, isWall || _attempts > 0 ? 0.3f : 1.1f)) return;
  if (!IsStriking()) {
    Steer(place - Place());
    Wait(2 * 0.05f);
    StopSteering();
  }
  Wait(0.6f);
  _attempts = IsStriking() ? 0 : _attempts + 1;
  if (_attempts >= 4 && isHeavy) {
    _attempts = 0;
    Fetch({config::IdNamed("food"), 20});
  }
}

void StoryPlayer::StandOn(const GameEntity& zone) {
  _doing += " pay";
  if (WalkTo(PlaceOf(zone), 0.25f)) Wait(0.5f);
}

void StoryPlayer::Use(const GameEntity& building) {
  _doing += " use " + building.Transform()->Value->Owner().Name();
  if (!WalkTo(PlaceOf(building), 0.9f)) return;
  _isEarning = false;
  Wait(0.3f);
  if (const auto* slider = FindShown<engine::Slider>(); slider && FindButton("Trade")) {
    // As much as possible.
    const engine::Bounds bar = engine::RectOf(*slider).WorldBounds();
    Person::Tap({bar.center.x + bar.extents.x * 0.97f, bar.center.y});
  }
  Tap({"Upgrade", "Choose", "Craft", "Trade"});
}

bool StoryPlayer::FetchMissing(std::span<const Goods> price, int64_t times, int depth,
                               const GameEntity* payee) {
  for (const Goods& goods : price) {
    const int64_t paid = payee ? HeldBy(*payee, goods.id) : 0;
    const int64_t missing = goods.value * times - paid;
    if (Held(goods.id) >= missing) continue;
    if (depth == 0) _isEarning = IsMoney(goods.id);
    Fetch({goods.id, missing}, depth);
    return true;
  }
  return false;
}

void StoryPlayer::Fetch(const Goods& goods, int depth) {
  _doing +=
      engine::Format(" {0} of {1} {2}:", Held(goods.id), goods.value, config::NameOfId(goods.id));
  GameEntity* source =
      Get<economy::ICurrencySourceService>().GetNearestSourceEntity(Self(), goods.id);
  if (!source || depth > 6) {
    _doing += " nobody has any";
    return Wait(0.5f);
  }
  if (source->IsOutsideGarbagePresent()) {
    _fetching = goods;
    return WorkOn(*source);
  }
  if (const GameEntity* zone = FindPayZone(*source)) {
    if (!FetchMissing(source->Price()->Value, 1, depth + 1, source)) StandOn(*zone);
    return;
  }
  if (source->HasCurrencyLoot()) {
    WalkTo(PlaceOf(*source), 0.5f);
    return;
  }
  if (source->IsStationPresent()) return Craft(*source, goods, depth + 1);
  if (source->IsConverterPresent()) return Trade(*source, goods, depth + 1);
  Collect(*source, goods, depth + 1);
}

void StoryPlayer::Craft(const GameEntity& bench, const Goods& goods, int depth) {
  const auto& recipes = Get<config::ICraftBase>();
  const GlobalId recipeId = recipes.TryGetCraftId(goods.id);
  const config::CraftVo& recipe = recipes.Get(recipeId);
  _crafting = goods;
  const bool isOrdered = GetEntityWithPrimaryGlobalId(Contexts().Craft(), recipeId);
  const int64_t times = Times(recipe.outCurrency, goods.value - Held(goods.id));
  if (isOrdered || !FetchMissing(recipe.inCurrency, times, depth)) Use(bench);
}

void StoryPlayer::Trade(const GameEntity& trader, const Goods& goods, int depth) {
  const auto& offer = Get<config::IConvertersBase>().Get(trader.PrimaryGlobalId()->Value);
  const bool isOrdered = trader.HasCountdown() || trader.IsComplete();
  const int64_t times = Times(offer.outCurrency, goods.value - Held(goods.id));
  if (isOrdered || !FetchMissing({&offer.inCurrency, 1}, times, depth)) Use(trader);
}

void StoryPlayer::Collect(const GameEntity& building, const Goods& goods, int depth) {
  if (building.IsFactoryPresent()) {
    if (Feed(building, goods, depth)) return;
  } else {
    _fetching = goods;
  }
  _doing += " collect at " + building.Transform()->Value->Owner().Name();
  const GameEntity* stock =
      FindOwned(building, [](const GameEntity& owned) { return owned.IsStockPresent(); });
  if (!stock || WalkTo(PlaceOf(*stock), 0.5f)) Wait(0.5f);
}

// False while it has enough to work on.
bool StoryPlayer::Feed(const GameEntity& building, const Goods& goods, int depth) {
  const auto& factory = Get<config::IFactoriesBase>().Get(building.PrimaryGlobalId()->Value);
  const auto [food, portion] = factory.inCurrencyAmount;
  const int64_t inside = HeldBy(building, food);
  const int64_t missing = goods.value - Held(goods.id) - HeldBy(building, goods.id);
  const int64_t wanted =
      std::min<int64_t>(Times(factory.outCurrencyAmount, missing) * portion, factory.maxInAmount);
  if (missing <= 0 || inside >= wanted || inside >= factory.maxInAmount / 2) return false;
  if (Held(food) < wanted - inside) {
    Fetch({food, wanted - inside}, depth);
    return true;
  }
  const GameEntity* place = FindOwned(building, [](const GameEntity& owned) {
    return owned.IsCurrencyDropPlacePresent() && !owned.IsIgnoreInteracting();
  });
  if (place) StandOn(*place);
  return place != nullptr;
}

void StoryPlayer::Order(ui::CraftUiView& bench) {
  _doing = "at the work bench";
  bool isWaiting = false;
  for (const auto& item : *bench.craftItemViewCollection) {
    if (!item->IsActive()) continue;
    const GlobalId made = item->priceUiViewResult->CurrencyId();
    const bool isWanted =
        isWasteful || item->IsRequired() || (made == _crafting.id && Held(made) < _crafting.value);
    if (isWanted && CanTap(*item->buttonCraft)) return Tap(*item->buttonCraft);
    isWaiting |= !item->buttonCraft->IsActive();
  }
  if (isWaiting || !Tap({"Close"})) Wait(0.5f);
}

void StoryPlayer::Order(ui::DecorUiView& shop) {
  _doing = "choose furniture";
  const ecs::MissionEntity* mission = Mission();
  const GameEntity* slot = mission && mission->HasTargetUid()
                               ? GetEntityWithUid(Contexts().Game(), mission->TargetUid()->Value)
                               : nullptr;
  if (!slot || !slot->IsDecorSlotPresent()) return Tap(*shop.buttonBackgroundClose);
  if (Tap({"Order", "Buy now"})) return _shopping.clear();
  // The first one is chosen already.
  const auto& places = Get<config::IDecorSlotBase>();
  const auto& furniture = Get<config::IBlueprintBase>();
  const auto type = places.Get(slot->PrimaryGlobalId()->Value).blueprintType;
  const auto& price = furniture.Get(furniture.GetByBlueprintType(type)[0]).costAmounts;
  _shopping.assign(price.begin(), price.end());
  Tap(*shop.buttonBackgroundClose);
}
