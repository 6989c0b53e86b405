// A panel that hangs over an object of the world. It decides itself when it wants to be seen:
//
//   void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override {
//     FloatingUiView::Subscribe(entity, unsubscribe);
//     unsubscribe.Add(OwnerEntity().SubscribeComplete(engine::Bind<&TimerPanel::OnComplete>(this),
//                                                     true));
//   }
//
// The systems keep it at its object and on the screen. It comes and goes with the clips "show" and
// "hide" of its object's animator, and goes for good with the thing it belongs to.
//
// In a template it is an element of fixed size; its pivot is what lies over the anchor.
#pragma once

#include "runtime/contexts/floating_ui_entity.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/core/linkable_view.h"
#include "runtime/ecs/entity_ref.h"

namespace media {
class KelmAnimator;
}

namespace presentation {

class FloatingUiView : public core::TypedLinkableView<ecs::FloatingUiEntity> {
 public:
  void Initialize(ecs::FloatingUiEntity& floatingUiEntity, ecs::GameEntity& ownerEntity);

  // Set by templates of what is read or tapped: nothing else may lie there. Others lie below.
  bool takesRoom = false;
  // Of several such panels close together only the one nearest to the player is seen.
  bool onlyNearest = false;
  // Not for who stands at a price that is nearer to him.
  bool yieldsToPrices = false;
  // Moves aside for the pins of other things; elsewhere pins keep off panels.
  bool yieldsToPins = false;
  // How far it was moved out of the way, in pixels.
  engine::Vector2 aside;

  bool IsShowed() const;
  // That could be tapped, were the panel shown.
  bool HasButton() const;
  void Show();
  void Hide();

  void OnDisabled() override;

 protected:
  // Both throw once the thing is gone: a panel can be seen a little longer, but not tapped.
  ecs::FloatingUiEntity& FloatingUiEntity() const;
  ecs::GameEntity& OwnerEntity() const;
  // Showed, and on the screen.
  bool IsShowedAndVisible() const { return _isShowedAndVisible; }

  // Overrides of these call the base.
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  virtual void OnShow();
  virtual void OnHide();
  void OnClear() override;

  // False, and then nobody is called back, without an animator or while nobody could see it.
  bool PlayAnimation(const std::string& name, std::function<void()> onComplete = nullptr);

  // How long it can still be read after its object has gone.
  float secondsToOutlive = 0;

 private:
  void OnShowedOrVisible(ecs::FloatingUiEntity& entity);
  void OnShowedOrVisibleRemoved(ecs::FloatingUiEntity& entity);
  void FinishHide();

  ecs::EntityRef<ecs::FloatingUiEntity> _floatingUiEntity;
  ecs::EntityRef<ecs::GameEntity> _ownerEntity;
  engine::Ref<media::KelmAnimator> _animator;
  bool _isShowedAndVisible = false, _isHiding = false, _hasEnded = false;
};

}  // namespace presentation
