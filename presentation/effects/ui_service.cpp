/*
 * Turns places in the world or on the canvas into points for effects and sends currency icons
 * flying between them. Flights are remembered by where and when they land, so that one starting at
 * a counter can wait for those still on their way there.
 */
#include "presentation/effects/ui_service.h"

#include <algorithm>

#include "engine/camera.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "foundation/camera_holder.h"
#include "foundation/rect_transforms.h"
#include "runtime/di/binding.h"
#include "ui/fx/particle_ui_view.h"
#include "ui/fx/ui_fx_view.h"

namespace presentation {

// A target in the world goes before one on the canvas.
engine::Vector3 UiService::GetUiFxStartPoint(const economy::OperationVars& vars) const {
  if (vars.WorldTarget) {
    return WorldSpaceToUi(_uiFxView.RectTransform(), vars.WorldTarget->Position());
  }
  if (vars.UiTarget) return foundation::GetRectCenterPosition(*vars.UiTarget);
  return _canvas.Transform().Position();
}

engine::Vector3 UiService::WorldSpaceToUi(const engine::RectTransform& rect,
                                          engine::Vector3 worldSpace) const {
  if (worldSpace.SqrMagnitude() == 0) return _canvas.Transform().Position();
  engine::Vector3 onPlane;
  const bool isMet =
      engine::ScreenToWorld(rect, _gameCamera.GetScreenPosition(worldSpace), onPlane);
  // A point that doesn't meet the plane gives the zero vector, not the canvas's middle.
  return isMet ? onPlane : engine::Vector3();
}

void UiService::PlayMoneyFx(engine::Vector3 position) {
  _particleUiView.Transform().Position(position);
  _particleUiView.moneyParticle->Play();
}

void UiService::Fly(std::span<const int64_t> parts, const std::shared_ptr<engine::Sprite>& icon,
                    const economy::OperationVars& from, const engine::RectTransform& to,
                    std::function<void(int64_t part)> onArrived) {
  const float now = engine::Time::Now();
  // Keeps the list down to flights still in the air.
  std::erase_if(_landings, [now](const Landing& landing) { return landing.time <= now; });
  // What comes out of a counter is earned by what has arrived there.
  float delay = 0;
  for (const Landing& landing : _landings) {
    const bool isStart = from.UiTarget && from.UiTarget->InstanceId() == landing.place;
    // If icons reach a counter at 12.0 and others leave it at 11.2, these wait 0.8 seconds. Of
    // several landings the latest counts.
    if (isStart) delay = std::max(delay, landing.time - now);
  }
  const float seconds = _uiFxView.CollectAdvanceAnimation(parts, icon, GetUiFxStartPoint(from),
                                                          foundation::GetRectCenterPosition(to),
                                                          onArrived, nullptr, delay);
  // Added after the search, so a flight never waits for itself.
  _landings.push_back({to.InstanceId(), now + seconds});
}

BOUND_AS(UiService, IUiService, economy::ICurrencyFlight)

}  // namespace presentation
