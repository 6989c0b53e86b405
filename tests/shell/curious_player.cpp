/*
 * Alternates between the story, which the base class plays, and whims of random kind and length:
 * paying at an open drop place, using a thing, strolling or resting. Act plays one step at a time,
 * lets ChooseWhim switch sides once _whimEnds has passed, and ends a finished or impossible whim
 * early by clearing that time. The thing and the place of a whim are drawn once, when it begins.
 * Draws here come from the generator that the caller lends, which must outlive the player.
 * FindQuestion stands apart and changes none of this state.
 */
#include "tests/shell/curious_player.h"

#include "config/design_text.h"
#include "economy/sources/currency_source_service.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/toggle.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "ui/currencies/currency_source_detector.h"

using ecs::GameEntity;
using ecs::GameMatcher;
using foundation::GlobalId;

CuriousPlayer::CuriousPlayer(const std::filesystem::path& dataFolder, std::mt19937& chance)
    : StoryPlayer(dataFolder), _chance(chance) {
  // Half of them follow the story for 1 to 25 seconds at a stretch, the others for 1 to 5.
  _diligence = Below(2) ? 25 : 5;
  isWasteful = Below(3) == 0;
  isCareless = Below(3) == 0;
}

void CuriousPlayer::Act() {
  if (isSerious) return StoryPlayer::Act();
  if (Time() >= _whimEnds) ChooseWhim();
  // Looked up by its id at each step instead of kept as a pointer, for a whim lasts seconds and
  // the thing may go meanwhile. Null ends Pay and Use below.
  GameEntity* thing = GetEntityWithUid(Contexts().Game(), _thing);
  if (_whim != Whim::None && !CanSteer()) return Fiddle();
  _doing = "on a whim";
  switch (_whim) {
    case Whim::None:
      return StoryPlayer::Act();
    case Whim::Pay:
      if (!thing || !thing->IsCurrencyDropActive()) break;
      return StandOn(*thing);
    case Whim::Use:
      if (!thing || thing->IsIgnoreInteracting()) break;
      Use(*thing);
      return Fiddle();
    case Whim::Stroll:
      if (WalkTo(_place, 0.5f)) break;
      return;
    case Whim::Rest:
      return Wait(1);
  }
  // Only a break leads here. Zero has passed at any time, so the next Act chooses again, and since
  // _whim is still set, it goes back to the story. The wait lets the game move on before that.
  _whimEnds = 0;
  Wait(0.05f);
}

void CuriousPlayer::ChooseWhim() {
  constexpr Whim Whims[] = {Whim::Pay, Whim::Pay, Whim::Use, Whim::Use, Whim::Stroll, Whim::Rest};
  const bool wasWhim = _whim != Whim::None;
  // After a whim comes the story, so two whims never follow each other. Pay and Use stand twice in
  // the list: each has two chances in six, Stroll and Rest one.
  _whim = wasWhim ? Whim::None : Whims[Below(std::size(Whims))];
  _whimEnds = Time() + static_cast<float>(wasWhim ? 1 + Below(_diligence) : 2 + Below(12));
  ecs::GameContext& game = Contexts().Game();
  std::vector<GameEntity*> things;
  const auto add = [&](const ecs::Matcher<GameEntity>& matcher, auto isOpen) {
    for (GameEntity& thing : game.GetGroup(matcher).GetEntities()) {
      if (thing.HasTransform() && isOpen(thing)) things.push_back(&thing);
    }
  };
  const auto takesPart = [](const GameEntity& thing) { return !thing.IsIgnoreInteracting(); };
  if (_whim == Whim::Pay) {
    add(GameMatcher::CurrencyDropPlacePresent(),
        [](const GameEntity& zone) { return zone.IsCurrencyDropActive(); });
  } else if (_whim == Whim::Use) {
    for (const auto& kind : {GameMatcher::StationPresent(), GameMatcher::ConverterPresent(),
                             GameMatcher::WeaponUpgradePresent(), GameMatcher::DecorSlotPresent(),
                             GameMatcher::RepairablePresent()}) {
      add(kind, takesPart);
    }
  }
  // The empty list has to be caught first, since Below would divide by zero.
  _thing = things.empty() ? core::Uid::Empty
                          : things[static_cast<size_t>(Below(things.size()))]->Uid()->Value;
  // Below(21) - 10 gives whole steps from -10 to 10 on both axes around him.
  _place = Place() + engine::Vector3{static_cast<float>(Below(21) - 10), 0,
                                     static_cast<float>(Below(21) - 10)};
}

void CuriousPlayer::Fiddle() {
  std::vector<const engine::RectTransform*> places;
  for (const engine::Button* button : FindButtons()) places.push_back(&engine::RectOf(*button));
  for (const auto* toggle : FindAll<engine::Toggle>()) {
    places.push_back(&engine::RectOf(*toggle));
  }
  if (places.empty()) return Wait(0.25f);
  const engine::Bounds bounds = places[static_cast<size_t>(Below(places.size()))]->WorldBounds();
  _doing = "tap here and there";
  Tap({bounds.center.x, bounds.center.y});
  Wait(0.4f);
}

std::string CuriousPlayer::FindQuestion() {
  const ecs::MissionEntity* mission = Mission();
  if (mission && mission->IsInitialized() && !mission->IsComplete() &&
      !mission->HasTargetTransform()) {
    return "Where to?";
  }
  auto& sources = Get<economy::ICurrencySourceService>();
  for (const auto* badge : FindAll<ui::UiCurrencySourceDetector>()) {
    const GlobalId goods = badge->priceView->CurrencyId();
    // It can be touched when there is too little.
    if (CanTouch(*badge) && !sources.GetNearestSourceEntity(Self(), goods)) {
      return engine::Format("Where is {0} for {1}?", config::NameOfId(goods),
                            badge->Owner().ScenePath());
    }
  }
  return {};
}
