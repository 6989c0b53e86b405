// The recipes of the work bench, each with its order.
#pragma once

#include "engine/events.h"
#include "foundation/global_id.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/closable_views.h"
#include "ui/framework/view_collections.h"

namespace ecs {
class CraftEntity;
}
namespace engine {
class CanvasGroup;
}  // namespace engine

namespace ui {

class HurriedTimer;

class CraftItemView final : public AnimatedUiView {
 public:
  // The recipe's key; the controller finds both the recipe and its order by it.
  foundation::GlobalId Id;

  // One at most is on once a state is set: craft before an order, claim after it, neither while it
  // runs.
  engine::Ref<engine::Button> buttonCraft, buttonClaim;
  engine::Ref<engine::Label> textButtonTimeCraft;
  engine::Ref<HurriedTimer> timer;
  engine::Ref<engine::SceneObject> rootDone;
  engine::Ref<PriceUiView> priceUiViewResult;
  // One price for each currency the recipe takes, in the recipe's order, as the controller matches
  // them by index.
  engine::Ref<PriceUiViewCollection> collectionPriceUiView;
  // The setters raise one of their pair on every call, even when the value stays the same.
  engine::TemplateEvent<> onAvailable, onUnavailable, onLocked, onUnlocked, onRequired,
      onNotRequired, onComplete;

  bool IsAvailable() const { return _isAvailable; }
  void SetAvailable(bool isAvailable);
  // Made before; it can be made again.
  bool IsLocked() const { return _isLocked; }
  void SetLocked(bool isLocked);
  // A mission wants it.
  bool IsRequired() const { return _isRequired; }
  void SetRequired(bool isRequired);

  void SetDefaultState();
  void SetProgressState();
  void SetCompleteState();

  // Follows an order until it is unlinked.
  void LinkEntity(ecs::CraftEntity& order);
  // Stops the updates but leaves buttons and timer as they are; a new state has to be set by the
  // caller.
  void UnlinkEntity() { _disposables.Clear(); }

 private:
  void OnOrderComplete(ecs::CraftEntity& order);
  void OnOrderProgress(ecs::CraftEntity& order, float progress);

  bool _isAvailable = false, _isLocked = false, _isRequired = false;
  engine::SubscriptionSet _disposables;
};

class CraftItemViewCollection final : public UiListCollection<CraftItemView> {};

class CraftUiView final : public AnimatedUiView, public IClosableBackgroundView {
 public:
  // Its interactable flag also marks the window as open: CloseWindow does nothing once it is off.
  engine::Ref<engine::CanvasGroup> rootCanvasGroup;
  engine::Ref<engine::Button> buttonBackgroundClose, buttonClose;
  engine::Ref<CraftItemViewCollection> craftItemViewCollection;
  engine::Ref<engine::SceneObject> rootNothing;  // shown when there is nothing to craft

  // UiCurrencySourceDetector clicks this button to close the window after a tap on a price.
  engine::Ref<engine::Button> CloseBackgroundBtn() const override { return buttonBackgroundClose; }
};

}  // namespace ui
