#include "ui/game/hud_part.h"

#include "engine/application.h"
#include "engine/ui/canvas.h"

namespace ui {

namespace {

struct HudParts {
  std::vector<HudPart*> active;
  std::vector<engine::Rect> rects;
  static HudParts& Current() { return engine::Application::Current().Module<HudParts>(); }
};

bool IsFaded(const HudPart& part) {
  const auto* group = part.Owner().GetComponent<engine::CanvasGroup>();
  return group && group->Alpha() == 0;
}

}  // namespace

void HudPart::OnEnabled() {
  HudParts::Current().active.push_back(this);
}
void HudPart::OnDisabled() {
  std::erase(HudParts::Current().active, this);
}

const std::vector<engine::Rect>& CoveredByHud() {
  auto& [active, rects] = HudParts::Current();
  rects.clear();
  for (const HudPart* part : active) {
    const engine::Bounds bounds = engine::RectOf(*part).WorldBounds();
    if (bounds.extents.x <= 0 || bounds.extents.y <= 0 || IsFaded(*part)) continue;
    rects.push_back({bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y});
  }
  return rects;
}

}  // namespace ui
