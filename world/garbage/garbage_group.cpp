/*
 * Passes highlighting on to the pieces of a group and decides whether the group is done.
 * References to pieces turn null when their scene objects go, so each look at a piece passes
 * through ViewOf. Completion isn't stored but worked out on each call, from the views and the
 * complete flags of their entities.
 */
#include "world/garbage/garbage_group.h"

#include <algorithm>

#include "config/design_text.h"
#include "runtime/core/entity_present.h"
#include "world/garbage/outside_garbage_view.h"

namespace world {
namespace {

using Piece = engine::Ref<engine::SceneObject>;

// Null when it is gone.
IOutsideGarbageView* ViewOf(const Piece& piece) {
  return piece ? piece->GetComponent<IOutsideGarbageView>() : nullptr;
}

// False for a piece that is gone or has no entity, whichever isComplete is asked for. Both rules
// below build on that.
bool IsBoundAnd(const Piece& piece, bool isComplete) {
  IOutsideGarbageView* view = ViewOf(piece);
  const ecs::GameEntity* entity = view ? view->Present().Entity() : nullptr;
  return entity && entity->IsComplete() == isComplete;
}

}  // namespace

void GarbageGroup::Configure(const engine::Json& options) {
  engine::ReadValue(options, *this);
  actionId = config::IdAt(options, "action");
}

void GarbageGroup::OnHighlighted() {
  if (!useHighlight) return;
  onHighlight.Invoke();
  for (const Piece& piece : outsideGarbages) {
    if (auto* view = ViewOf(piece)) view->OnHighlight();
  }
}

void GarbageGroup::OnUnhighlighted() {
  if (!useHighlight) return;
  onUnhighlight.Invoke();
  for (const Piece& piece : outsideGarbages) {
    if (auto* view = ViewOf(piece)) view->OnUnhighlight();
  }
}

bool GarbageGroup::IsCompleted() const {
  switch (completeRule) {
    case ECompleteRule::DestroyAll:
      return IsDestroyAll();
    case ECompleteRule::DestroyAny:
      return IsDestroyAny();
  }
  return true;
}

bool GarbageGroup::IsDestroyAll() const {
  // An empty list is done at once. Of a piece that is gone, one never bound and one bound but not
  // complete, only the last holds the group back.
  return std::ranges::none_of(outsideGarbages,
                              [](const Piece& piece) { return IsBoundAnd(piece, false); });
}

bool GarbageGroup::IsDestroyAny() const {
  // An empty list is never done by this rule. One piece that is gone is enough.
  return std::ranges::any_of(outsideGarbages, [](const Piece& piece) {
    return !ViewOf(piece) || IsBoundAnd(piece, true);
  });
}

}  // namespace world
