/*
 * Shows and hides a view in two halves: a play step that subclasses may replace, and a completion
 * that flips the flag, calls the hook and then the caller's callback. With the default play steps
 * both halves run within the same call.
 */
#include "ui/framework/ui_view.h"

namespace ui {

// The view may be gone when its animation ends.
void UiView::Show(std::function<void()> onComplete) {
  OnPlayShow([view = engine::Ref<UiView>(this), onComplete = std::move(onComplete)] {
    if (!view) return;
    view->_isShow = true;
    view->OnShow();
    if (onComplete) onComplete();
  });
}

void UiView::Hide(std::function<void()> onComplete) {
  OnPlayHide([view = engine::Ref<UiView>(this), onComplete = std::move(onComplete)] {
    if (!view) return;
    view->_isShow = false;
    view->OnHide();
    if (onComplete) onComplete();
  });
}

void UiView::SetOrder() {
  if (const engine::SceneObject* parent = Owner().Parent()) {
    Owner().SetSiblingIndex(parent->ChildCount());
  }
}

// An override has to call onComplete itself, or IsShow keeps its old value.
void UiView::OnPlayShow(std::function<void()> onComplete) {
  Owner().SetActive(true);
  if (onComplete) onComplete();
}

void UiView::OnPlayHide(std::function<void()> onComplete) {
  Owner().SetActive(false);
  if (onComplete) onComplete();
}

}  // namespace ui
