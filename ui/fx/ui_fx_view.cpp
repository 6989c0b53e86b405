/*
 * Flies icons over the screen: a swarm with one icon per reward, a single icon with a gained
 * amount, or one with a spent amount. Each takes an invisible item from fxItemPool through
 * NewItem, moves it with a sequence tied to that item, and gives it back with Despawn at the end.
 * Items are used again, so whatever an animation changes must be set anew before the next one, as
 * OnViewCreated and NewItem do for scales, alpha and text.
 */
#include "ui/fx/ui_fx_view.h"

#include "engine/log.h"
#include "engine/random.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/rect_transforms.h"
#include "foundation/ui_extensions.h"
#include "media/animator/ease.h"
#include "media/animator/kelm_animator.h"
#include "runtime/di/binding.h"
#include "ui/fx/animation_utils.h"

namespace ui {

using engine::Vector3;

// Used again, it lies where its last flight ended.
void UiFxItemPool::OnViewCreated(UiFxItemView& view) {
  // The base also enters the view in the list of live ones; Despawn ignores a view that isn't
  // there.
  UiPooledCollection::OnViewCreated(view);
  view.Transform().LocalScale(Vector3::One());
  // Collecting moves the body in world space and leaves the item behind, so the offset between
  // them must go back to zero.
  view.Body->LocalPosition({});
  view.Body->LocalScale(Vector3::One());
}

namespace {

engine::Tween MoveInArc(engine::Transform& target, Vector3 to, float seconds,
                        std::function<Vector3(Vector3)> inSight) {
  const engine::Ref<engine::Transform> ref(target);
  // The start is read when the step is made, not when the arc is built, because Fly builds it
  // before the item has been placed.
  return engine::Animate(seconds, [ref, to, inSight]() -> engine::TweenStep {
    const Vector3 from = ref->Position(), way = to - from;
    // Sets off sideways, to the outer side of the screen.
    const Vector3 side = Vector3{-way.y, way.x, 0} * (way.x < 0 ? -0.3f : 0.3f);
    // For a way of (100, 200) the side is (-60, 30) and the bend lies at from + (-25, 100); for
    // (-100, 200) it is mirrored to (25, 100).
    const Vector3 bend = inSight(from + way * 0.35f + side);
    return [ref, from, bend, to](double progress) {
      const float t = static_cast<float>(progress);
      // A quadratic Bezier curve: it starts at from and ends at to, while bend only pulls it
      // aside.
      ref->Position(Lerp(Lerp(from, bend, t), Lerp(bend, to, t), t));
    };
  });
}

}  // namespace

// Returns when the last icon arrives, counted from now. Without rewards that is just delay, and
// onComplete isn't called.
float UiFxView::CollectAdvanceAnimation(std::span<const int64_t> rewards,
                                        const std::shared_ptr<engine::Sprite>& icon,
                                        Vector3 fromPosition, Vector3 toPosition,
                                        const std::function<void(int64_t)>& onFlyComplete,
                                        const std::function<void()>& onComplete, float delay) {
  float arrives = delay;
  for (size_t i = 0; i < rewards.size(); ++i) {
    // Only the last icon carries onComplete, which follows that icon's onFlyComplete. An empty
    // onComplete is skipped, but onFlyComplete is called unchecked and must be set.
    const bool isLast = i + 1 == rewards.size();
    arrives = Fly(static_cast<int>(i), delay, icon, fromPosition, toPosition,
                  [reward = rewards[i], onFlyComplete, onComplete = isLast ? onComplete : nullptr] {
                    onFlyComplete(reward);
                    if (onComplete) onComplete();
                  });
  }
  return arrives;
}

Vector3 UiFxView::InSight(Vector3 place) const {
  constexpr float Rim = 48;  // half an icon, and some air for its swing
  const engine::Bounds bounds = RectTransform().WorldBounds();
  const float rim = Rim * Transform().WorldScale().x;
  const auto clamp = [rim](float value, float min, float max) {
    // Bounds narrower than two rims would give std::clamp a lower limit above the upper one, which
    // it doesn't allow, so the value stays. With bounds from 0 to 1000 and a rim of 48, 10 becomes
    // 48 and 980 becomes 952.
    return max - min < 2 * rim ? value : std::clamp(value, min + rim, max - rim);
  };
  return {clamp(place.x, bounds.Min().x, bounds.Max().x),
          clamp(place.y, bounds.Min().y, bounds.Max().y), place.z};
}

// Not seen yet.
UiFxItemView& UiFxView::NewItem(const std::shared_ptr<engine::Sprite>& icon) {
  UiFxItemView& item = fxItemPool->Create();
  // Without an icon the item keeps the sprite it already has, be it from the template or from its
  // last use.
  if (icon) item.ImageIcon->Sprite(icon);
  foundation::SetAlpha(*item.ImageIcon, 0);
  if (item.TextAmount) {
    // The last use may have left the label red or shrunk to 0.8.
    item.TextAmount->Text("");
    item.TextAmount->Color(item.textColor.WithAlpha(0));
    item.TextAmount->Transform().LocalScale(Vector3::One());
  }
  return item;
}

float UiFxView::Fly(int index, float delay, const std::shared_ptr<engine::Sprite>& icon,
                    Vector3 fromPosition, Vector3 toPosition, std::function<void()> onArrived) {
  UiFxItemView& item = NewItem(icon);
  const Vector3 start =
      InSight(AnimationUtils::GetInitialGoldenRatioPosition(fromPosition, index, Radius()));

  // With an animationInstanceInterval of 0.05 the icon of index 2 appears 0.2 after delay.
  const float appears = delay + 2 * animationInstanceInterval * static_cast<float>(index);
  // The show clip plays to its end, and delayMove passes, before the icon sets off.
  const float leaves = appears + delayMove + item.animator->GetClipDuration(item.triggerShow);
  const float arrives = leaves + durationMove;
  engine::Tween flight = MoveInArc(*item.Body, toPosition, durationMove,
                                   [this](Vector3 place) { return InSight(place); });
  // Starts slowly: after half the time a quarter of the curve is done.
  flight.Ease([](float time) { return time * time; });
  engine::Sequence sequence;
  // Until then the item is live but transparent, as NewItem left it.
  sequence.InsertCallback(appears, [&item, start] {
    foundation::SetAlpha(*item.ImageIcon, 1);
    item.Transform().Position(start);
    item.animator->PlayEvent(item.triggerShow);
  });
  sequence.InsertCallback(leaves, [&item] { item.animator->PlayEvent(item.triggerMove); });
  sequence.Insert(leaves, flight);
  // Early enough for the destroy clip to end with the flight, so onArrived runs before the
  // returned arrival time, by the length of that clip.
  sequence.InsertCallback(arrives - item.animator->GetClipDuration(item.triggerDestroy),
                          [&item, onArrived = std::move(onArrived)] {
                            item.animator->PlayEvent(item.triggerDestroy);
                            onArrived();
                          });
  // From here on the pool may hand the item out again, so nothing of this flight may touch it
  // later.
  sequence.InsertCallback(arrives, [this, &item] { fxItemPool->Despawn(item); });
  sequence.Manual().TiedTo(item);
  return arrives;
}

namespace {

using media::EEaseType;

constexpr float FADE_DURATION = 0.2f;
// Printed as the amount, and also the number of icons in TestCollectAdvanceAnimation.
constexpr int32_t TestAmount = 50;

engine::EaseFunction Ease(EEaseType type) {
  constexpr float Overshoot = 1.70158f;  // by a tenth
  return [type](float time) { return media::EaseManager::Evaluate(type, time, 1, Overshoot, 0); };
}

void LogComplete() {
  engine::Log("CollectAnimation complete");
}

void Fade(engine::Sequence& sequence, float at, const UiFxItemView& item, float alpha) {
  sequence.Insert(at, engine::FadeTo(*item.ImageIcon, alpha, FADE_DURATION));
  if (item.TextAmount) sequence.Insert(at, engine::FadeTo(*item.TextAmount, alpha, FADE_DURATION));
}

}  // namespace

void UiFxView::CollectSimpleAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                                      Vector3 startPosition, engine::RectTransform& to,
                                      std::function<void()> complete) {
  UiFxItemView& item = NewItem(icon);
  item.Transform().Position(startPosition);
  if (item.TextAmount) item.TextAmount->Text(engine::Format("+{0}", amount));
  engine::Sequence sequence;
  Fade(sequence, 0.05f, item, 1);
  sequence.Insert(0.05f, engine::ScaleTo(item.Transform(), Vector3::One() * 1.2f, 0.1f)
                             .Ease(Ease(EEaseType::OutBack)));
  // The target's position is read now; the flight doesn't follow it if it moves later.
  sequence.Insert(0.25f, engine::MoveTo(*item.Body, to.Position(), 2));
  Fade(sequence, 1.85f, item, 0);
  if (const engine::Ref<engine::Label> text = item.TextAmount) {
    sequence.Insert(0.25f, engine::ScaleTo(text->Transform(), Vector3::One() * 0.9f, 1));
    // This tween writes the alpha too, so it runs from 0.25 to 1.25, between the end of the
    // fade-in and the start of the fade-out at 1.85.
    sequence.Insert(0.25f, engine::TweenTo([text] { return text->Color(); },
                                           [text](engine::Color color) { text->Color(color); },
                                           engine::Color{1, 1, 1, 1}, 1));
    sequence.Insert(1.85f,
                    engine::ScaleTo(text->Transform(), Vector3::One() * 0.8f, FADE_DURATION));
  }
  sequence.Ease(Ease(EEaseType::InOutSine));
  // Back to the pool only when its body has come to rest, though it has faded before.
  sequence.Manual().TiedTo(item).OnComplete([this, &item, complete = std::move(complete)] {
    // Given back first, so that complete may start another animation with the same item.
    fxItemPool->Despawn(item);
    if (complete) complete();
  });
}

void UiFxView::CollectSimpleAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                                      const engine::RectTransform& from, engine::RectTransform& to,
                                      std::function<void()> complete) {
  CollectSimpleAnimation(amount, icon, from.Position(), to, std::move(complete));
}

void UiFxView::SpendingAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                                 Vector3 startPosition, std::function<void()> complete) {
  UiFxItemView& item = NewItem(icon);
  item.Transform().Position(startPosition);
  if (item.TextAmount) {
    item.TextAmount->Color({1, 0, 0, 1});
    item.TextAmount->Text(engine::Format("-{0}", amount));
  }
  // Index 10 already lies about 5.2 radii from the start and higher ones lie farther, so the icon
  // flies well away in a random direction.
  const Vector3 target = AnimationUtils::GetInitialGoldenRatioPosition(
      startPosition, engine::Random::Range(10, 20), Radius());
  engine::Sequence sequence;
  Fade(sequence, 0, item, 1);
  // Moves the item itself, not its body; the next use places the item anyway.
  sequence.Insert(0,
                  engine::MoveTo(item.Transform(), target, 0.5f).Ease(Ease(EEaseType::OutCubic)));
  Fade(sequence, 0.5f, item, 0);
  // Ends at 1.0, while the fade is over at 0.7, so the item goes back to the pool after it has
  // vanished.
  sequence.Insert(0.5f, engine::ScaleTo(item.Transform(), Vector3::One() * 0.5f, 0.5f));
  sequence.Manual().TiedTo(item).OnComplete([this, &item, complete = std::move(complete)] {
    fxItemPool->Despawn(item);
    if (complete) complete();
  });
}

void UiFxView::TestCollectSimpleAnimation() {
  CollectSimpleAnimation(TestAmount, nullptr, *testRectTransformSource, *testRectTransformTarget,
                         LogComplete);
}

void UiFxView::TestCollectAdvanceAnimation() {
  const int64_t rewards[TestAmount] = {};
  CollectAdvanceAnimation(
      rewards, nullptr, foundation::GetRectCenterPosition(*testRectTransformSource),
      foundation::GetRectCenterPosition(*testRectTransformTarget), [](int64_t) {}, LogComplete);
}

void UiFxView::TestSpendingAnimation() {
  SpendingAnimation(TestAmount, nullptr, testRectTransformSource->Position(), LogComplete);
}

BOUND_VIEW(UiFxView)

}  // namespace ui
