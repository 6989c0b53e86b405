/*
 * Lets a panel come when its entity is both showed and visible, and go when either is lost. Show
 * and Hide just set the showed flag; the listeners added in Subscribe turn the change into OnShow
 * or OnHide. Hiding takes two steps, first the clip and then FinishHide, which switches the object
 * off, or destroys it once OnClear has marked the panel as ended.
 */
#include "presentation/floating_ui/floating_ui_view.h"

#include "engine/timers.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "media/animator/kelm_animator.h"

namespace presentation {
namespace {

// A switched-off child is skipped with all that is below it, but the panel's own state isn't
// looked at, so a hidden panel still reports its button.
bool HasButtonIn(const engine::SceneObject& panel) {
  if (panel.GetComponent<engine::Button>()) return true;
  for (size_t i = 0; i < panel.ChildCount(); ++i) {
    if (panel.Child(i).ActiveSelf() && HasButtonIn(panel.Child(i))) return true;
  }
  return false;
}

}  // namespace

void FloatingUiView::Initialize(ecs::FloatingUiEntity& floatingUiEntity,
                                ecs::GameEntity& ownerEntity) {
  // Both references must be set before Link, as overrides of Subscribe call OwnerEntity, which
  // throws without them.
  _floatingUiEntity = ecs::EntityRef(floatingUiEntity);
  _ownerEntity = ecs::EntityRef(ownerEntity);
  if (!entityLink) entityLink = Owner().AddComponent<core::EntityLink>();
  Link(floatingUiEntity);
}

ecs::FloatingUiEntity& FloatingUiView::FloatingUiEntity() const {
  if (ecs::FloatingUiEntity* entity = _floatingUiEntity.Get()) return *entity;
  throw std::logic_error("The panel is gone");
}

ecs::GameEntity& FloatingUiView::OwnerEntity() const {
  if (ecs::GameEntity* entity = _ownerEntity.Get()) return *entity;
  throw std::logic_error("The panel's owner is gone");
}

bool FloatingUiView::IsShowed() const {
  const ecs::FloatingUiEntity* entity = _floatingUiEntity.Get();
  return entity && entity->IsShowed();
}
bool FloatingUiView::HasButton() const {
  return HasButtonIn(Owner());
}
void FloatingUiView::Show() {
  if (ecs::FloatingUiEntity* entity = _floatingUiEntity.Get()) entity->IsShowed(true);
}
void FloatingUiView::Hide() {
  if (ecs::FloatingUiEntity* entity = _floatingUiEntity.Get()) entity->IsShowed(false);
}

void FloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                               engine::SubscriptionSet& unsubscribe) {
  const auto come = engine::Bind<&FloatingUiView::OnShowedOrVisible>(this);
  const auto go = engine::Bind<&FloatingUiView::OnShowedOrVisibleRemoved>(this);
  unsubscribe.Add(entity.SubscribeShowed(come, false));
  unsubscribe.Add(entity.SubscribeShowedRemoved(go, false));
  unsubscribe.Add(entity.SubscribeVisible(come, false));
  unsubscribe.Add(entity.SubscribeVisibleRemoved(go, false));
  Owner().SetActive(entity.IsVisible() && entity.IsShowed());
}

void FloatingUiView::OnShowedOrVisible(ecs::FloatingUiEntity& entity) {
  if (!entity.IsShowed() || !entity.IsVisible()) return;
  // Lets through only the change from unseen to seen. If showed is set first and visible second,
  // the first call returns above and the second one calls OnShow, once.
  if (!std::exchange(_isShowedAndVisible, true)) OnShow();
}

void FloatingUiView::OnShowedOrVisibleRemoved(ecs::FloatingUiEntity&) {
  if (std::exchange(_isShowedAndVisible, false)) OnHide();
}

void FloatingUiView::OnShow() {
  // Calls off a hide that is under way: should its clip still report its end, FinishHide finds the
  // flag down and does nothing.
  _isHiding = false;
  Owner().SetActive(true);
  PlayAnimation("show");
}

void FloatingUiView::OnHide() {
  _isHiding = true;
  // Without a clip nobody calls back, so the hide is finished at once.
  if (!PlayAnimation("hide", [this] { FinishHide(); })) FinishHide();
}

void FloatingUiView::FinishHide() {
  // The end of the clip and OnDisabled can both lead here; the first takes the flag and the other
  // returns. It is cleared before the object is switched off, as that can bring OnDisabled in
  // turn.
  if (!std::exchange(_isHiding, false)) return;
  if (_hasEnded) {
    engine::Destroy(Owner());
  } else {
    Owner().SetActive(false);
  }
}

// The rest of the clip will never play.
void FloatingUiView::OnDisabled() {
  if (!IsDestroyPending()) FinishHide();
}

void FloatingUiView::OnClear() {
  _hasEnded = true;
  if (!Owner().ActiveInHierarchy()) return engine::Destroy(Owner());
  auto* group = Owner().GetComponent<engine::CanvasGroup>();
  (group ? *group : Owner().AddComponent<engine::CanvasGroup>()).Interactable(false);
  // The running hide is left to its clip; as _hasEnded is already set, its end destroys the
  // object.
  if (_isHiding) return;
  _isShowedAndVisible = false;
  // The call is qualified, so overrides of OnHide don't run at this point. With secondsToOutlive
  // at 1 the hide begins a second later, at 0 immediately.
  if (secondsToOutlive == 0) return FloatingUiView::OnHide();
  Lifetime().Add(engine::After(secondsToOutlive, [this] { FloatingUiView::OnHide(); }));
}

bool FloatingUiView::PlayAnimation(const std::string& name, std::function<void()> onComplete) {
  if (!Owner().ActiveInHierarchy()) return false;
  if (!_animator) _animator = Owner().GetComponent<media::KelmAnimator>();
  if (!_animator) return false;
  _animator->Play(name, std::move(onComplete));
  return true;
}

}  // namespace presentation
