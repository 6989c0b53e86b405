// The goods on somebody's back, piled one on another. Units come one in a frame, and each model
// stands for as many of them as its currency says.
#pragma once

#include <deque>
#include <vector>

#include "economy/stackable_currency_view.h"
#include "engine/events.h"
#include "engine/tween.h"
#include "presentation/characters/special_action_state_machine.h"

namespace presentation {

class BackpackStackingView final : public economy::AStackableCurrencyView, public IBackpackView {
 public:
  engine::Ref<engine::Transform> root;  // of the models
  float dropGravity = 9.81f;
  float appearItemOffset = 1;  // above its place, in heights of an item
  float itemAnimationS = 0.2f;
  float stackItemHeight = 0.2f;
  // The rest is carried unseen, and comes to light when there is room.
  int maxItems = 100;
  engine::TemplateEvent<> onNotEmpty, onEmpty;

  void Add(const economy::CurrencyAmount& amount,
           std::optional<engine::Vector3> fromPosition) override;
  void Remove(const economy::CurrencyAmount& amount,
              const engine::Ref<engine::Transform>& toTarget) override;
  void SetVisible(bool isVisible) override;

  void OnUpdate() override;

 private:
  struct StackOperation {
    foundation::GlobalId currencyId;
    bool adds;
    int64_t count;  // one unit after another
  };
  struct Item {
    foundation::GlobalId currencyId;
    engine::Ref<engine::SceneObject> model;
    engine::Tween appearing;  // protects it from removal
    int64_t count = 0;
    float acceleration = 0;  // how far it falls in a frame
  };

  void Enqueue(const economy::CurrencyAmount& amount, bool adds);
  void SettleItems();
  void ProcessQueue();
  // False when there is no room.
  bool Appear(foundation::GlobalId currencyId);
  // False while it has to wait.
  bool Disappear(StackOperation& operation);
  void ShowHidden();
  void TellIfEmpty();

  std::deque<StackOperation> _operations;
  std::vector<Item> _items;  // the lowest first
  std::vector<economy::CurrencyAmount> _hidden;
  bool _isVisible = true, _hasItems = false;
};

}  // namespace presentation
