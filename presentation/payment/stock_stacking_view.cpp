/*
 * Lays goods out on fixed points, the item at index i on points[i], with up to a batch of one
 * currency in an item. Add tops up open items, then takes free points, and keeps the rest in
 * _hidden. Remove empties items, closes the gaps and offers the hidden rest to Add again. Amounts
 * change at once while the models fly, drop or shrink afterwards, so the counts don't wait for an
 * animation.
 */
#include "presentation/payment/stock_stacking_view.h"

#include <algorithm>
#include <cmath>

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "engine/random.h"
#include "engine/transform.h"
#include "media/behaviours/animator_extensions.h"

namespace presentation {

using economy::CurrencyAmount;
using engine::Quaternion;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;
using foundation::GlobalId;

namespace {

void DestroyModel(const Ref<SceneObject>& model) {
  if (model) Destroy(*model);
}

// High enough to be seen as a throw.
engine::Tween Throw(engine::Transform& thing, Vector3 from, Vector3 to, float seconds) {
  constexpr float Height = 0.8f;
  return engine::Progress(seconds, [thing = Ref(thing), from, to](float t) {
    // The arc adds nothing at both ends and the full 0.8 at t = 0.5; at t = 0.25 it adds 0.6.
    thing->LocalPosition(engine::Lerp(from, to, t) + Vector3::Up() * (4 * Height * t * (1 - t)));
  });
}

}  // namespace

void StockStackingView::Add(const CurrencyAmount& amount, std::optional<Vector3> fromPosition) {
  const GlobalId id = amount.id;
  if (!Filter().Match(id)) return;
  const int64_t batch = BatchSize(id);
  // Without a position from the caller the goods come from fromPoint; without that too they drop
  // in place.
  if (!fromPosition && fromPoint) fromPosition = fromPoint->Position();
  for (int64_t left = amount.value; left > 0;) {
    const auto open = std::ranges::find_if(
        _items, [&](const Item& item) { return item.currencyId == id && item.amount < batch; });
    if (open != _items.end()) {
      // With a batch of 10 and an item of 8, adding 5 puts 2 in here and leaves 3 for the next
      // pass.
      const int64_t part = std::min(left, batch - open->amount);
      left -= part;
      open->amount += part;
      // This item is only for show: its amount is already in the open one, and Arrive removes its
      // model when it gets there.
      Item joining = NewItem(id, part);
      const auto place = static_cast<size_t>(open - _items.begin());
      Arrive(joining, points.at(place), fromPosition, true);
    } else if (_items.size() < points.size()) {
      const int64_t part = std::min(left, batch);
      left -= part;
      Item& item = _items.emplace_back(NewItem(id, part));
      Arrive(item, points[_items.size() - 1], fromPosition, false);
    } else {
      const auto hidden = std::ranges::find(_hidden, id, &CurrencyAmount::id);
      if (hidden == _hidden.end()) {
        // One entry for each currency, which Remove relies on when it looks for the first.
        _hidden.push_back({id, left});
      } else {
        hidden->value += left;
      }
      return;
    }
  }
}

int64_t StockStackingView::BatchSize(GlobalId currencyId) const {
  const float factor = shouldConvertAtDrop ? convertAtDropFactor : 1;
  const float size = factor * static_cast<float>(config::GetAmountInStack({currencyId, 1}));
  // Halves go to the even number in the usual rounding mode, so 0.5 times 5 gives 2. At least 1,
  // or Add would fill the points with empty items.
  return std::max<int64_t>(engine::ToInt64(std::nearbyint(double{size})), 1);
}

StockStackingView::Item StockStackingView::NewItem(GlobalId currencyId, int64_t amount) {
  Item item{.currencyId = currencyId, .amount = amount};
  const auto& currency = config::CurrencyAssets::Get(currencyId);
  // Without a model the item still holds its amount and its point.
  if (currency && currency->StockZoneModel()) {
    item.model = Instantiate(currency->StockZoneModel(), {.parent = &Owner()});
  }
  return item;
}

void StockStackingView::Arrive(Item& item, Vector3 place,
                               const std::optional<Vector3>& fromPosition, bool joins) const {
  if (!item.model) return;
  // Only a joining model goes away on arrival; that of a new item stays and stands for it.
  const std::function<void()> onArrived =
      joins ? std::function<void()>([model = item.model] { DestroyModel(model); }) : nullptr;
  engine::Transform& transform = item.model->Transform();
  transform.LocalRotation({});
  // The start is given in the world, while the points are local to this view.
  transform.LocalPosition(fromPosition ? Transform().ToLocal(*fromPosition) : place);
  if (fromPosition) {
    Push(item, place, onArrived);
  } else if (!media::TryKelmAnimatorPlay(*item.model, "drop", onArrived) && joins) {
    DestroyModel(item.model);
  }
}

void StockStackingView::Push(Item& item, Vector3 to, std::function<void()> onComplete) const {
  // Two ways at once would pull the model to and fro.
  item.way.Kill();
  engine::Transform& transform = item.model->Transform();
  const float duration = animationSettings.flyDuration;
  engine::Sequence way;
  way.Append(Throw(transform, transform.LocalPosition(), to, duration));
  // It turns some random way in the first half of the flight and back upright in the second, so it
  // lands straight.
  way.Join(RotateLocalTo(transform, engine::Random::Rotation(), duration / 2));
  way.Insert(duration / 2, RotateLocalTo(transform, {}, duration / 2));
  way.TiedTo(item.model).OnComplete(std::move(onComplete));
  // Kept so that Pop or Remove can stop the flight when the goods are taken in mid-air.
  item.way = way;
}

void StockStackingView::Remove(const CurrencyAmount& amount,
                               const Ref<engine::Transform>& toTarget) {
  if (!Filter().Match(amount.id)) return;
  int64_t left = amount.value;
  while (left > 0) {
    const auto item = std::ranges::find(_items, amount.id, &Item::currencyId);
    if (item == _items.end()) break;
    if (left < item->amount) {
      // An item taken in part keeps its model and its point.
      item->amount -= left;
      left = 0;
      break;
    }
    left -= item->amount;
    // The last item fills the gap, so the items stay on the first points without a hole, though
    // their order changes.
    Item taken = std::exchange(*item, std::move(_items.back()));
    _items.pop_back();
    if (toTarget && taken.model) {
      Pop(taken, toTarget);
    } else {
      taken.way.Kill();
      DestroyModel(taken.model);
    }
  }
  // The moved item still stands on its old point, so the models are put on the points of their
  // index again.
  for (size_t i = 0; i < _items.size(); ++i) {
    if (_items[i].model) _items[i].model->Transform().LocalPosition(points[i]);
  }

  const auto hidden = std::ranges::find(_hidden, amount.id, &CurrencyAmount::id);
  // Only what the items couldn't cover comes off here: with 6 laid out, 4 hidden and 8 to remove,
  // 2 stay hidden. Zero or less vanishes, since Add does nothing with it. The list is emptied
  // before the rest is added again, because Add may write to it.
  if (hidden != _hidden.end()) hidden->value -= left;
  // There may be room for them now.
  for (const CurrencyAmount& waiting : std::exchange(_hidden, {})) Add(waiting, std::nullopt);
}

void StockStackingView::Pop(Item& item, const Ref<engine::Transform>& target) const {
  item.way.Kill();
  // A copy for the callbacks, since the item itself is gone when Remove returns.
  const Ref<SceneObject> model = item.model;
  engine::Transform& transform = model->Transform();
  const engine::Vector2 aside = engine::Random::InsideUnitCircle();
  // Up by 1 and a random bit aside, so goods taken together spread before they fly off.
  const Vector3 middle = transform.Position() + Vector3{aside.x, 1, aside.y};
  const float half = animationSettings.collectDuration / 2;
  engine::Sequence way;
  way.Append(MoveTo(transform, middle, half));
  way.Join(RotateLocalTo(transform, engine::Random::Rotation(), half));
  way.Append(engine::Progress(half, [model, target, middle](float t) {
    // The target's position is read at every step, so the goods follow one that moves; if it is
    // gone they shrink where they are.
    if (target) model->Transform().Position(engine::Lerp(middle, target->Position(), t));
  }));
  way.Join(RotateLocalTo(transform, {}, half));
  way.Join(ScaleTo(transform, {}, half));
  // A delay drawn for each item keeps goods taken together from moving in step.
  way.Delay(engine::Random::Range(animationSettings.collectDelay.from,
                                  animationSettings.collectDelay.to));
  way.TiedTo(model).OnComplete([model] { DestroyModel(model); });
}

}  // namespace presentation
