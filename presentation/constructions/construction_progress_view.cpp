/*
 * Staggers the attach and detach animations of a row of parts. The view turns progress into a
 * number of parts from the front, and asks those not yet in the wanted state to change, one after
 * the other. Each part remembers when its clip is due and which end clip belongs to it, so that a
 * new request can first bring the old one to its end.
 */
#include "presentation/constructions/construction_progress_view.h"

#include <algorithm>

#include "engine/render.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/transform.h"
#include "media/animator/kelm_animator.h"

namespace presentation {

float ConstructionPart::Delay() const {
  // The time is 0 while nothing waits, which gives a delay of 0 like any time that has passed.
  return static_cast<float>(std::max(_playAnimationTime - engine::Time::Now(), 0.0));
}

void ConstructionPart::Attach(float delay, const std::shared_ptr<engine::Material>& material,
                              bool animated) {
  _partState = EPartState::Attached;
  for (const auto& renderer : renderers) renderer->SharedMaterial(0, material);
  Play("attach", "attached", delay, animated);
}

void ConstructionPart::Detach(float delay, bool animated) {
  _partState = EPartState::Detached;
  Play("detach", "detached", delay, animated);
}

void ConstructionPart::Play(const char* clip, const char* endClip, float delay, bool animated) {
  // What was asked for before is at its end at once.
  _wait.Dispose();
  _playAnimationTime = 0;
  // Taking the end clip also clears it, so a change without animation leaves nothing to be
  // finished later.
  if (const char* last = std::exchange(_endClip, nullptr)) animator->Play(last);
  if (!animated) return animator->Play(endClip);

  _endClip = endClip;
  _playAnimationTime = engine::Time::Now() + delay;
  _wait = engine::After(delay, [this, clip] {
    _playAnimationTime = 0;
    animator->Play(clip);
  });
}

void ConstructionPart::OnDestroyed() {
  // The waiting callback uses this part, so it must not outlive it.
  _wait.Dispose();
}

void ConstructionProgressView::SetAttachProgress(float value, bool animated) {
  float delay = playDelay;
  for (size_t i = 0; i < CountAt(value); ++i) {
    if (parts[i]->PartState() == ConstructionPart::EPartState::Attached) {
      // Queues behind a part that is still waiting: if that one has 0.5 seconds left and playDelay
      // is 0.2, the next begins after 0.7 and the one after it after 0.9.
      delay = playDelay + parts[i]->Delay();
    } else {
      parts[i]->Attach(delay, _material, animated);
      delay += playDelay;
    }
  }
}

void ConstructionProgressView::SetDetachProgress(float value, bool animated) {
  float delay = playDelay;
  for (size_t i = 0; i < CountAt(value); ++i) {
    if (parts[i]->PartState() == ConstructionPart::EPartState::Detached) {
      delay = parts[i]->Delay();
    } else {
      parts[i]->Detach(delay, animated);
      delay += playDelay;
    }
  }
}

engine::Vector3 ConstructionProgressView::GetPositionByProgress(float value) const {
  if (parts.empty()) return Transform().Position();
  // Full progress counts one past the last index, so it is held at the last part: of four parts,
  // 0.5 gives index 2 and 1 gives index 3.
  return parts[std::min(CountAt(value), parts.size() - 1)]->Transform().Position();
}

size_t ConstructionProgressView::CountAt(float value) const {
  // Rounds down, so a part counts only when its whole share is reached: 0.5 of five parts is 2.
  return static_cast<size_t>(static_cast<float>(parts.size()) * engine::Clamp01(value));
}

}  // namespace presentation
