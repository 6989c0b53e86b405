#pragma once

#include "engine/ui/rect_transform.h"
#include "ui/framework/ui_view.h"

namespace ui {

// The plane on which icons fly to their counters.
class UiFxView : public UiView {
 public:
  engine::RectTransform& RectTransform() const { return engine::RectOf(*this); }
};

}  // namespace ui
