// Views whose buttons close their window.
#pragma once

#include "engine/ui/button.h"
#include "ui/framework/windows_controller.h"

namespace ui {

// The view only hands out its button; ListenClosable makes it close the window. An empty reference
// is allowed.
class IClosableView {
 public:
  virtual ~IClosableView() = default;
  virtual engine::Ref<engine::Button> CloseBtn() const = 0;
};

class IClosableBackgroundView {
 public:
  virtual ~IClosableBackgroundView() = default;
  virtual engine::Ref<engine::Button> CloseBackgroundBtn() const = 0;
};

namespace detail {
// TWindow comes first because callers name it, while TLayer is deduced from the controller. Each
// call adds another subscription that isn't removed here, and the listener keeps a reference to
// the windows controller, which therefore has to outlive the button.
template <class TWindow, class TLayer>
void CloseOnClick(const engine::Ref<engine::Button>& button, IWindowsController<TLayer>& windows) {
  if (!button) return;
  (void)button->OnClick().Subscribe([&windows] { windows.template Close<TWindow>(); });
}
}  // namespace detail

// To be called once; a view without the button is fine.
template <class TWindow, class TLayer>
void ListenClosable(const IClosableView& view, IWindowsController<TLayer>& windows) {
  detail::CloseOnClick<TWindow>(view.CloseBtn(), windows);
}
template <class TWindow, class TLayer>
void ListenClosableBackground(const IClosableBackgroundView& view,
                              IWindowsController<TLayer>& windows) {
  detail::CloseOnClick<TWindow>(view.CloseBackgroundBtn(), windows);
}

}  // namespace ui
