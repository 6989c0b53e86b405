/*
 * Shows carried goods as a pile that changes over several frames. Add and Remove only queue
 * operations; OnUpdate works them off in order, with at most one new unit in a frame. Units that
 * find no room go to _hidden, and are queued again once the queue is empty and there are fewer
 * items than maxItems. An item's index gives its height in the pile, so erasing one lets those
 * above it fall.
 */
#include "presentation/payment/backpack_stacking_view.h"

#include <algorithm>

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace presentation {

using economy::CurrencyAmount;
using foundation::GlobalId;

void BackpackStackingView::Add(const CurrencyAmount& amount, std::optional<engine::Vector3>) {
  Enqueue(amount, true);
}

void BackpackStackingView::Remove(const CurrencyAmount& amount,
                                  const engine::Ref<engine::Transform>&) {
  Enqueue(amount, false);
}

void BackpackStackingView::Enqueue(const CurrencyAmount& amount, bool adds) {
  // Amounts below 1 are dropped here, so no operation enters the queue with nothing to do.
  if (amount.value < 1 || !Filter().Match(amount.id)) return;
  if (!_operations.empty()) {
    StackOperation& last = _operations.back();
    // Only the last operation may grow, which keeps adds and removes in order: add 3 and add 2
    // become add 5, but add 3, remove 1, add 2 stay three.
    if (last.currencyId == amount.id && last.adds == adds) {
      last.count += amount.value;
      return;
    }
  }
  _operations.push_back({amount.id, adds, amount.value});
}

void BackpackStackingView::SetVisible(bool isVisible) {
  // Models made later take _isVisible in Appear, so here only the present ones need a change.
  if (std::exchange(_isVisible, isVisible) == isVisible) return;
  for (const Item& item : _items) {
    if (item.model) item.model->SetActive(isVisible);
  }
}

// The order matters: what appears in this frame starts to fall in the next one, hidden units
// queued now are handled at once, and the check for emptiness sees the result.
void BackpackStackingView::OnUpdate() {
  SettleItems();
  ShowHidden();
  ProcessQueue();
  TellIfEmpty();
}

void BackpackStackingView::SettleItems() {
  constexpr float Rests = 0.001f;
  const float fall = engine::Time::Delta() * dropGravity;
  for (size_t i = 0; i < _items.size(); ++i) {
    Item& item = _items[i];
    if (!item.model) continue;
    // With a height of 0.2 the item at index 3 rests at 0.6, and at 0.4 once one below it is gone.
    const float slot = static_cast<float>(i) * stackItemHeight;
    engine::Vector3 position = item.model->Transform().LocalPosition();
    if (position.y - slot < Rests) {
      item.acceleration = 0;
      continue;
    }
    item.acceleration += (fall + item.acceleration) * (fall + item.acceleration);
    // Stops at the slot, so a long frame can't drop it through the items below.
    position.y = std::max(position.y - item.acceleration, slot);
    item.model->Transform().LocalPosition(position);
  }
}

void BackpackStackingView::ProcessQueue() {
  while (!_operations.empty()) {
    StackOperation& next = _operations.front();
    const bool adds = next.adds;
    if (!adds) {
      // A removal that has to wait holds up all behind it, or a later add could overtake it.
      if (!Disappear(next)) return;
    } else if (Appear(next.currencyId)) {
      --next.count;
    } else {
      // The whole rest of the operation is hidden, not just this unit; its count of 0 then takes
      // it off the queue.
      _hidden.push_back({next.currencyId, std::exchange(next.count, 0)});
    }
    if (next.count == 0) _operations.pop_front();
    // An add ends the frame's work, while removals run on to the next operation.
    if (adds) return;
  }
}

bool BackpackStackingView::Appear(GlobalId currencyId) {
  const auto& currency = config::CurrencyAssets::Get(currencyId);
  for (Item& item : _items) {
    // With 5 in a stack, 12 units make items of 5, 5 and 2. Units of an unknown currency share
    // nothing and get an item each.
    if (item.currencyId != currencyId || !currency || item.count >= currency->Vo.amountInStack) {
      continue;
    }
    ++item.count;
    return true;
  }
  if (static_cast<int>(_items.size()) >= maxItems) return false;

  Item& item = _items.emplace_back();
  item.currencyId = currencyId;
  item.count = 1;
  // A currency without model is carried all the same.
  if (!currency || !currency->StackModel()) return true;
  // With the default offset 1 and height 0.2 the third item starts at 0.6 and falls to its slot at
  // 0.4.
  const float height = (appearItemOffset + static_cast<float>(_items.size() - 1)) * stackItemHeight;
  engine::SceneObject& model = Instantiate(currency->StackModel(), {.parent = &root->Owner()});
  model.SetActive(_isVisible);
  model.Transform().LocalPosition({0, height, 0});
  model.Transform().LocalRotation({});
  // It grows from nothing, and until that is done Disappear leaves the item alone.
  model.Transform().LocalScale({});
  item.model = model;
  item.appearing = ScaleTo(model.Transform(), {1, 1, 1}, itemAnimationS).TiedTo(&model);
  return true;
}

bool BackpackStackingView::Disappear(StackOperation& operation) {
  const auto isMeant = [&](GlobalId id) { return id == operation.currencyId; };
  const auto hidden = std::ranges::find_if(_hidden, isMeant, &CurrencyAmount::id);
  if (hidden != _hidden.end()) {
    // Unseen units go first. Removing 5 with 3 hidden leaves 2, which ProcessQueue brings here
    // again in its next pass.
    const int64_t count = std::min(operation.count, hidden->value);
    operation.count -= count;
    hidden->value -= count;
    if (hidden->value == 0) _hidden.erase(hidden);
    return true;
  }

  const auto isReady = [&](const Item& item) {
    return isMeant(item.currencyId) && !item.appearing.IsActive();
  };
  const auto item = std::ranges::find_if(_items, isReady);
  if (item == _items.end()) {
    // What nobody ever saw can't vanish.
    const bool isComing = std::ranges::any_of(_items, isMeant, &Item::currencyId);
    // Items still growing make the operation wait; with none of this currency at all the rest is
    // dropped, or it would block the queue for good.
    if (!isComing) operation.count = 0;
    return !isComing;
  }
  const int64_t count = std::min(operation.count, item->count);
  operation.count -= count;
  item->count -= count;
  if (item->count > 0) return true;
  // The callback holds its own reference, because the item is erased long before the model has
  // shrunk.
  if (const engine::Ref<engine::SceneObject> model = item->model) {
    ScaleTo(model->Transform(), {}, itemAnimationS).TiedTo(model).OnComplete([model] {
      if (model) Destroy(*model);
    });
  }
  _items.erase(item);
  return true;
}

void BackpackStackingView::ShowHidden() {
  // Pending operations come first, so a waiting removal can still take hidden units before they
  // are shown.
  if (_hidden.empty() || !_operations.empty() || static_cast<int>(_items.size()) >= maxItems) {
    return;
  }
  _operations.push_back({_hidden.front().id, true, _hidden.front().value});
  _hidden.erase(_hidden.begin());
}

void BackpackStackingView::TellIfEmpty() {
  const bool hasItems = !_items.empty();
  // Fires on a change only, so a pile that starts out empty doesn't announce it.
  if (std::exchange(_hasItems, hasItems) == hasItems) return;
  (hasItems ? onNotEmpty : onEmpty).Invoke();
}

}  // namespace presentation
