/*
 * Builds tweens from a step function that receives the progress.
 */
#include "media/behaviours/tween_shortcuts.h"

#include "engine/transform.h"

namespace media {

engine::Tween TweenShortcuts::DoProgress(float duration, std::function<void(float)> step) {
  return engine::Progress(duration, std::move(step));
}

engine::Tween TweenShortcuts::DoMove(engine::Transform& transform, engine::Transform& target,
                                     float duration) {
  using engine::Ref;
  // The start is fixed at the call, the target read at each step: from 0 towards a target now at
  // 20, t 0.5 gives 10.
  return DoProgress(duration,
                    [moved = Ref(transform), target = Ref(target), start = transform.Position()](
                        float t) { moved->Position(engine::Lerp(start, target->Position(), t)); });
}

}  // namespace media
