// Icons that fly over everything else.
#pragma once

#include <memory>
#include <span>

#include "engine/ui/rect_transform.h"
#include "ui/framework/view_collections.h"

namespace engine {
class Image;
class Label;
struct Sprite;
}  // namespace engine
namespace media {
class KelmAnimator;
}

namespace ui {

class UiFxItemView final : public UiView {
 public:
  // Travels, while the item itself stays at the start.
  engine::Ref<engine::RectTransform> Body;
  engine::Ref<engine::Image> ImageIcon;
  engine::Ref<engine::Label> TextAmount;  // may be empty
  engine::Color textColor;                // before an animation tints it
  engine::Ref<media::KelmAnimator> animator;
  std::string triggerShow = "show", triggerMove = "move", triggerDestroy = "destroy";
};

class UiFxItemPool final : public UiPooledCollection<UiFxItemView> {
 protected:
  void OnViewCreated(UiFxItemView& view) override;
};

class UiFxView : public UiView {
 public:
  engine::Ref<UiFxItemPool> fxItemPool;
  float animationInstanceInterval = 0.07f;  // half the seconds from one icon to the next
  float delayMove = 0.1f;                   // between an icon's appearance and its flight
  float durationMove = 0.5f;
  float initialPositionRadius = 20;  // in units of the canvas
  engine::Ref<engine::RectTransform> testRectTransformSource, testRectTransformTarget;

  // The plane on which icons fly.
  engine::RectTransform& RectTransform() const { return engine::RectOf(*this); }

  // One icon for each part, which is told as its icon arrives; the last one also tells the end.
  // Places are those of the screen. Returns after how many seconds the last one arrives.
  float CollectAdvanceAnimation(std::span<const int64_t> rewards,
                                const std::shared_ptr<engine::Sprite>& icon,
                                engine::Vector3 fromPosition, engine::Vector3 toPosition,
                                const std::function<void(int64_t)>& onFlyComplete,
                                const std::function<void()>& onComplete = nullptr, float delay = 0);
  // A single icon with its amount, slowly.
  void CollectSimpleAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                              engine::Vector3 startPosition, engine::RectTransform& to,
                              std::function<void()> complete = nullptr);
  void CollectSimpleAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                              const engine::RectTransform& from, engine::RectTransform& to,
                              std::function<void()> complete = nullptr);
  // The same, but it is thrown away.
  void SpendingAnimation(int32_t amount, const std::shared_ptr<engine::Sprite>& icon,
                         engine::Vector3 startPosition, std::function<void()> complete = nullptr);

  // To look at each of them, between the two test places. The log tells the end.
  void TestCollectSimpleAnimation();
  void TestCollectAdvanceAnimation();
  void TestSpendingAnimation();

 private:
  // In pixels.
  float Radius() const { return initialPositionRadius * Transform().WorldScale().x; }
  UiFxItemView& NewItem(const std::shared_ptr<engine::Sprite>& icon);
  float Fly(int index, float delay, const std::shared_ptr<engine::Sprite>& icon,
            engine::Vector3 fromPosition, engine::Vector3 toPosition,
            std::function<void()> onArrived);
  // The nearest point where an icon is seen whole.
  engine::Vector3 InSight(engine::Vector3 place) const;
};

}  // namespace ui
