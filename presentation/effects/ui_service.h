// Effects on the canvas that begin at something in the world.
#pragma once

#include <vector>

#include "economy/player_views.h"
#include "engine/math.h"
#include "runtime/di/construct.h"

namespace engine {
class Canvas;
}
namespace foundation {
class IGameCameraHolder;
}
namespace ui {
class ParticleUiView;
class UiFxView;
}  // namespace ui

namespace presentation {

class IUiService {
 public:
  virtual ~IUiService() = default;
  // Where a flying icon starts; the canvas's middle when nothing says where.
  virtual engine::Vector3 GetUiFxStartPoint(const economy::OperationVars& vars) const = 0;
  // The point of the element's plane that lies over a point of the world. The world's origin means
  // nowhere, and gives the canvas's middle.
  virtual engine::Vector3 WorldSpaceToUi(const engine::RectTransform& rect,
                                         engine::Vector3 worldSpace) const = 0;
  virtual void PlayMoneyFx(engine::Vector3 position) = 0;
};

class UiService final : public IUiService, public economy::ICurrencyFlight {
 public:
  // The canvas that is shown, not its template.
  UiService(di::Local<engine::Canvas&> canvas, const foundation::IGameCameraHolder& gameCamera,
            ui::UiFxView& uiFxView, ui::ParticleUiView& particleUiView)
      : _canvas(canvas.value),
        _gameCamera(gameCamera),
        _uiFxView(uiFxView),
        _particleUiView(particleUiView) {}

  engine::Vector3 GetUiFxStartPoint(const economy::OperationVars& vars) const override;
  engine::Vector3 WorldSpaceToUi(const engine::RectTransform& rect,
                                 engine::Vector3 worldSpace) const override;
  void PlayMoneyFx(engine::Vector3 position) override;
  void Fly(std::span<const int64_t> parts, const std::shared_ptr<engine::Sprite>& icon,
           const economy::OperationVars& from, const engine::RectTransform& to,
           std::function<void(int64_t part)> onArrived) override;

 private:
  struct Landing {
    uint64_t place;
    float time;  // of the last icon
  };

  engine::Canvas& _canvas;
  const foundation::IGameCameraHolder& _gameCamera;
  ui::UiFxView& _uiFxView;
  ui::ParticleUiView& _particleUiView;
  std::vector<Landing> _landings;
};

}  // namespace presentation
