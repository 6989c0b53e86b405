// The look at something that an object of the level asks for, as its template sets it.
#pragma once

#include <memory>
#include <string>

#include "engine/enum_names.h"
#include "runtime/core/component_view.h"

namespace world {

class CameraOperation;

enum class ECameraOperation : uint8_t { Preview = 0, FocusOn = 1 };
ENUM_NAMES(ECameraOperation, Preview, FocusOn)

struct PreviewSettings {
  float duration = 0;  // seconds
};

class CameraActionCv final : public core::GameCpView<ecs::CameraActionComponent> {
 public:
  engine::TemplateEvent<> onFocus, onComplete, onDisposed;

  using GameCpView::Subscribe;
  void Subscribe(const std::shared_ptr<CameraOperation>& cameraOperation);

 protected:
  void OnSubscribe(ecs::GameEntity&) override {}
};

class CameraAction final : public core::CpViewHolder<CameraActionCv> {
 public:
  engine::Ref<engine::Transform> target;
  ECameraOperation operation = ECameraOperation::Preview;
  std::string cameraId;
  PreviewSettings preview;
};

}  // namespace world
