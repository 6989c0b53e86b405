/*
 * Collects the screen rectangles of the enabled HUD parts. Parts enter and leave a shared list as
 * they are enabled and disabled, and CoveredByHud measures them at most once a frame unless that
 * list changes.
 */
#include "ui/game/hud_part.h"

#include "engine/application.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"

namespace ui {

namespace {

struct HudParts {
  std::vector<HudPart*> active;
  std::vector<engine::Rect> rects;
  // -1 matches no frame, so it forces the next call to measure again.
  int64_t frame = -1;  // of the rectangles
  static HudParts& Current() { return engine::Application::Current().Module<HudParts>(); }
};

bool IsFaded(const HudPart& part) {
  const auto* group = part.Owner().GetComponent<engine::CanvasGroup>();
  return group && group->Alpha() == 0;
}

}  // namespace

void HudPart::OnEnabled() {
  HudParts::Current().active.push_back(this);
  HudParts::Current().frame = -1;
}
void HudPart::OnDisabled() {
  std::erase(HudParts::Current().active, this);
  HudParts::Current().frame = -1;
}

const std::vector<engine::Rect>& CoveredByHud() {
  auto& [active, rects, frame] = HudParts::Current();
  const int64_t now = engine::Time::FrameCount();
  // Stores the current frame and compares the old one: with 119 stored in frame 120 it measures,
  // and the next call in frame 120 returns the same list.
  if (std::exchange(frame, now) == now) return rects;
  rects.clear();
  for (const HudPart* part : active) {
    const engine::Bounds bounds = engine::RectOf(*part).WorldBounds();
    if (bounds.extents.x <= 0 || bounds.extents.y <= 0 || IsFaded(*part)) continue;
    rects.push_back({bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y});
  }
  return rects;
}

}  // namespace ui
