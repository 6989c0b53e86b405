// The pieces of garbage that one action of the location asks for:
//
//   {"template": "GarbageGroup", "options": {"action": "blowLeaves", "garbage": ["leaves1", ...]}}
#pragma once

#include <vector>

#include "engine/enum_names.h"
#include "engine/events.h"
#include "engine/level.h"
#include "foundation/global_id.h"

namespace world {

enum class ECompleteRule : uint8_t { DestroyAll = 0, DestroyAny = 1 };
ENUM_NAMES(ECompleteRule, DestroyAll, DestroyAny)

class GarbageGroup final : public engine::Component, public engine::LevelConfigurable {
 public:
  foundation::GlobalId actionId;
  bool useHighlight = true;
  ECompleteRule completeRule = ECompleteRule::DestroyAll;
  // Pieces destroy themselves when they are broken.
  std::vector<engine::Ref<engine::SceneObject>> outsideGarbages;
  engine::TemplateEvent<> onHighlight, onUnhighlight;

  void OnHighlighted();
  void OnUnhighlighted();
  bool IsCompleted() const;
  // What was never bound counts as destroyed here ...
  bool IsDestroyAll() const;
  // ... but not here.
  bool IsDestroyAny() const;

  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("useHighlight", useHighlight);
    v("completeRule", completeRule);
    v("garbage", outsideGarbages);
  }
};

}  // namespace world
