/*
 * Places the floating panels on the screen each frame and decides which of them are seen.
 * UpdatePositionFloatingUiSystem follows each pivot and puts the view at its projected point.
 * DetectVisibleFloatingUiSystem starts from that point, hides panels that yield to something
 * nearer or find no room, and shifts the others to a free spot. The shared list _taken begins with
 * the HUD and the player and grows with each placed panel that takes room, so the order of the
 * Place calls decides who keeps the better spot.
 */
#include "presentation/floating_ui/floating_ui_layout.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/safe_area.h"
#include "engine/time.h"
#include "engine/ui/rect_transform.h"
#include "foundation/camera_holder.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/free_place.h"
#include "presentation/markers/marker_views.h"
#include "presentation/player_place.h"
#include "runtime/di/binding.h"
#include "ui/game/hud_part.h"

namespace presentation {

using engine::Vector2;
using engine::Vector3;

void UpdatePositionFloatingUiSystem::LateUpdate() {
  const engine::Ref<engine::Camera>& camera = _gameCameraHolder.Value();
  if (!camera) return;
  for (ecs::FloatingUiEntity& entity : _group.GetEntities()) {
    const ecs::PivotComponent& pivot = *entity.Pivot();
    if (!pivot.Transform) {
      // What it hung at is gone. Without a pivot the entity also leaves this system's group, so
      // its removal is scheduled once and not put off again each frame.
      entity.RemovePivot();
      entity.ReplaceDestroyAfterSeconds(2);
      continue;
    }
    // A reference, so the new place is stored in the component, where IsAnotherNearer reads it.
    Vector3& position = entity.Position()->Value;
    position = pivot.Transform->Position() + pivot.Offset;
    if (entity.HasView()) {
      entity.View()->Value->Transform().Position(camera->WorldToScreen(position));
    }
  }
}

namespace {

// In pixels, without the scale that an animation gives the panel.
engine::Rect ScreenRect(const engine::RectTransform& panel) {
  // The parent's scale leaves out the panel's own. A local x of -50 and width of 100 at scale 2,
  // with the panel at x 300, give x 200 and width 200.
  const float scale = panel.Parent() ? panel.Parent()->WorldScale().x : 1;
  const engine::Rect local = panel.LocalRect();
  const Vector3 place = panel.Position();
  return {place.x + local.x * scale, place.y + local.y * scale, local.width * scale,
          local.height * scale};
}

// What the device leaves free.
engine::Rect FreeScreen() {
  const Vector2 size = engine::Application::Current().ScreenSize();
  const engine::Margins& insets = engine::ScreenInsets();
  // The rectangle starts above the bottom inset, so both insets come off the height: 2000 pixels
  // with 20 below and 40 above leave 1940.
  return {insets.left, insets.bottom, size.x - insets.left - insets.right,
          size.y - insets.bottom - insets.top};
}

// Its feet, or what the panel hangs at.
bool IsOwnerSeen(const ecs::FloatingUiEntity& panel, const engine::Camera& camera,
                 const engine::Rect& screen) {
  if (!panel.HasPivot() || !panel.Pivot()->Transform) return false;
  const Vector3 feet = panel.Pivot()->Transform->Position();
  return std::ranges::any_of(std::array{feet, feet + panel.Pivot()->Offset}, [&](Vector3 place) {
    const Vector3 seen = camera.WorldToScreen(place);
    // A point behind the camera can still project to somewhere on the screen, hence the test of z.
    return seen.z > 0 && screen.Contains(Vector2{seen.x, seen.y});
  });
}

// Moved further, a panel hides its thing or seems to belong to another one.
bool HasRoomNearby(const engine::Rect& rect, Vector2 anchor, const engine::Rect& screen,
                   std::span<const engine::Rect> covered) {
  const Vector2 middle = rect.Center();
  if (!screen.Contains(anchor) || !screen.Contains(middle)) return false;
  const engine::Rect free = NearestFree(rect, screen, covered);
  // The limit is half the longer side: a panel of 200 by 80 may move by up to 100 pixels. Being
  // near doesn't prove that the spot is clear, so overlap is tested too.
  return Distance(free.Center(), middle) <= std::max(rect.width, rect.height) / 2 &&
         std::ranges::none_of(covered, [&](const auto& part) { return Overlap(free, part); });
}

// Judged where the panel hangs, before it is moved. One with a button is exempt.
bool IsLabelUnderHud(const FloatingUiView& view, const engine::Rect& rect,
                     std::span<const engine::Rect> hud) {
  return view.takesRoom &&
         std::ranges::any_of(hud, [&](const auto& part) { return Overlap(rect, part); }) &&
         !view.HasButton();
}

}  // namespace

void DetectVisibleFloatingUiSystem::LateUpdate() {
  if (!_gameCameraHolder.Value()) return;
  _taken = ui::CoveredByHud();
  _taken.push_back(PlayerOnScreen(_game, *_gameCameraHolder.Value()));
  // What the player stands at has the first choice: others give way to what he is about to tap.
  for (const bool isServing : {true, false}) {
    for (ecs::FloatingUiEntity& panel : _group.GetEntities()) {
      const ecs::GameEntity* owner =
          panel.HasOwner() ? GetEntityWithUid(_game, panel.Owner()->Uid) : nullptr;
      // A panel without an owner counts as not serving, so it falls into the second pass; each
      // panel is meant in one pass only.
      const bool isMeant = (owner && owner->HasBeginInteract()) == isServing;
      if (isMeant && panel.HasView()) Place(panel, owner && IsPlayerAt(_game, *owner));
    }
  }
}

bool DetectVisibleFloatingUiSystem::IsAnotherNearer(const ecs::FloatingUiEntity& panel) const {
  constexpr float Together = 4;
  // Who stands between two doesn't see them take turns.
  constexpr float Lead = 0.3f;
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasTransform()) return false;
  const Vector3 here = player->Transform()->Value->Position();
  const auto way = [here](const ecs::FloatingUiEntity& to) {
    // A visible panel counts as 0.3 nearer. One shown at a distance of 2 yields only to a hidden
    // one nearer than 1.7, which keeps them from swapping back and forth.
    return Distance(to.Position()->Value, here) - (to.IsVisible() ? Lead : 0);
  };
  // The panel is in this group itself, but the strict comparison keeps it from yielding to itself.
  // Two at equal ways both stay.
  return std::ranges::any_of(_group.GetEntities(), [&](const ecs::FloatingUiEntity& other) {
    return other.HasView() && other.View()->Value->onlyNearest && way(other) < way(panel) &&
           Distance(other.Position()->Value, panel.Position()->Value) < Together;
  });
}

bool DetectVisibleFloatingUiSystem::IsPriceNearer(const ecs::FloatingUiEntity& panel) const {
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasTransform() || !panel.HasPivot()) return false;
  // A lost transform counts as endlessly far, so such a price can't win, and such a panel yields
  // to a price that has its place.
  const auto way = [&](const engine::Ref<engine::Transform>& to) {
    return to ? Distance(to->Position(), player->Transform()->Value->Position())
              : std::numeric_limits<float>::max();
  };
  const float panelWay = way(panel.Pivot()->Transform);
  return std::ranges::any_of(_prices.GetEntities(), [&](const ecs::GameEntity& price) {
    return price.HasTransform() && way(price.Transform()->Value) < panelWay;
  });
}

// For one that takes room.
engine::Rect DetectVisibleFloatingUiSystem::FindFree(const ecs::FloatingUiEntity& panel,
                                                     const engine::Rect& wanted,
                                                     const engine::Rect& screen) {
  // The pins are added for this search only and cut off again afterwards, so panels placed later
  // don't avoid them unless they ask for it.
  const size_t forAll = _taken.size();
  if (panel.View()->Value->yieldsToPins && panel.HasPivot()) {
    for (const ecs::MarkerEntity& pin : _pins.GetEntities()) {
      // The pin of the panel's own thing is no obstacle to it.
      if (pin.TargetTransform()->Value == panel.Pivot()->Transform) continue;
      if (const auto room = pin.View()->Value->WantedRoom()) _taken.push_back(*room);
    }
  }
  const engine::Rect free = NearestFree(wanted, screen, _taken);
  _taken.resize(forAll);
  return free;
}

void DetectVisibleFloatingUiSystem::Place(ecs::FloatingUiEntity& entity, bool isPlayerThere) {
  constexpr float Gliding = 12;  // per second
  const engine::Rect screen = FreeScreen();
  FloatingUiView& view = *entity.View()->Value;
  // Who yields here is hidden before anything is added to _taken, so it keeps no room from others.
  if ((view.onlyNearest && IsAnotherNearer(entity)) ||
      (view.yieldsToPrices && IsPriceNearer(entity))) {
    return entity.IsVisible(false);
  }
  engine::RectTransform& panel = engine::RectOf(view);
  engine::Rect rect = ScreenRect(panel);
  const Vector3 place = panel.Position();
  const std::vector<engine::Rect>& hud = ui::CoveredByHud();
  // Read before it is overwritten below, as the gliding depends on whether the panel was seen
  // until now.
  const bool wasVisible = entity.IsVisible();
  // Who stands at a thing can't do without its panel.
  entity.IsVisible(isPlayerThere
                       ? IsOwnerSeen(entity, *_gameCameraHolder.Value(), screen)
                       : place.z > 0 && HasRoomNearby(rect, {place.x, place.y}, screen, hud) &&
                             !IsLabelUnderHud(view, rect, hud));
  if (!entity.IsVisible()) return;

  const engine::Rect free =
      view.takesRoom ? FindFree(entity, rect, screen) : NearestFree(rect, screen, hud);
  const Vector2 aside = Vector2{free.x, free.y} - Vector2{rect.x, rect.y};
  // The share of the way covered in this frame, independent of the frame rate: at 60 frames a
  // second about 0.18. A panel that has just appeared gets 1 and stands at its spot at once,
  // instead of gliding in from an old shift.
  const float step = wasVisible ? 1 - std::exp(-Gliding * engine::Time::Delta()) : 1;
  view.aside = Lerp(view.aside, aside, step);
  rect.x += view.aside.x;
  rect.y += view.aside.y;
  // While it glides it stays on the screen, and off the HUD.
  const engine::Rect shown = NearestFree(rect, screen, hud);
  // The rectangle already contains the shift, so the difference is just the extra correction: a
  // shift of 30 and a correction of 5 move the panel by 35. The correction isn't kept in
  // view.aside.
  const Vector2 move = view.aside + Vector2{shown.x, shown.y} - Vector2{rect.x, rect.y};
  // Relies on the panel having been put back at its projected point this frame; otherwise the
  // shifts would add up from frame to frame.
  if (move != Vector2()) panel.Position(place + Vector3{move.x, move.y, 0});
  // Reserves the spot it glides to, not where it is drawn now, so later panels settle around its
  // final place.
  if (view.takesRoom) _taken.push_back(free);
}

BOUND_AS(UpdatePositionFloatingUiSystem, ecs::ISystem)
BOUND_AS(DetectVisibleFloatingUiSystem, ecs::ISystem)

}  // namespace presentation
