#pragma once

#include "engine/texture.h"
#include "engine/ui/image.h"

namespace presentation {

// A picture over something that wants attention. For events of templates.
class NotificationWorldUiView final : public engine::Component {
 public:
  engine::Ref<engine::Image> iconImg;

  void Show(const std::shared_ptr<engine::Sprite>& icon) {
    iconImg->Sprite(icon);
    Owner().SetActive(true);
  }
  void Hide() { Owner().SetActive(false); }

  void OnCreated() override { Hide(); }
};

}  // namespace presentation
