// Goods in stock, each model on a place of its own. They come and go flying.
#pragma once

#include <vector>

#include "economy/stackable_currency_view.h"
#include "engine/tween.h"
#include "media/animator/range.h"

namespace presentation {

class StockStackingView final : public economy::AStackableCurrencyView {
 public:
  struct AnimationSettings {
    float flyDuration = 0.5f;
    float collectDuration = 1;
    media::Range collectDelay{0.1f, 0.25f};
  };

  engine::Ref<engine::Transform> fromPoint;  // where goods come from that nobody brings
  std::vector<engine::Vector3> points;       // local, one for each model
  AnimationSettings animationSettings;
  // Models stand for this part of a full stack.
  bool shouldConvertAtDrop = false;
  float convertAtDropFactor = 1;

  void Add(const economy::CurrencyAmount& amount,
           std::optional<engine::Vector3> fromPosition) override;
  void Remove(const economy::CurrencyAmount& amount,
              const engine::Ref<engine::Transform>& toTarget) override;

 private:
  struct Item {
    foundation::GlobalId currencyId;
    engine::Ref<engine::SceneObject> model;
    int64_t amount = 0;
    engine::Tween way;
  };

  int64_t BatchSize(foundation::GlobalId currencyId) const;
  Item NewItem(foundation::GlobalId currencyId, int64_t amount);
  // Brings the item to its place. One that only joins another there vanishes then.
  void Arrive(Item& item, engine::Vector3 place, const std::optional<engine::Vector3>& fromPosition,
              bool joins) const;
  void Push(Item& item, engine::Vector3 to, std::function<void()> onComplete) const;
  void Pop(Item& item, const engine::Ref<engine::Transform>& target) const;

  std::vector<Item> _items;                      // each on the point of its place in the list
  std::vector<economy::CurrencyAmount> _hidden;  // for which there was no point
};

}  // namespace presentation
