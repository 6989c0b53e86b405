// Notes what a tester clicks, by name and place, and clicks it again. It acts where a scene carries
// it; none does yet.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/task.h"

namespace engine {
struct PointerEvent;
class RectTransform;
}  // namespace engine

namespace debug {

struct PointerClickAutoSaveData {
  std::string PointerEnterName;
  engine::Vector2 Position;  // on the screen
  int64_t FrameCount = 0;

  std::string ToString() const;
};

class AutoSaveGraphicRaycaster final : public engine::Component {
 public:
  // One click a frame, then all are forgotten. Meanwhile nothing is noted.
  void Replay();
  // Null when none has the name.
  static engine::RectTransform* FindFirstRaycastByName(
      std::span<engine::RectTransform* const> candidates, std::string_view namePointerPress);

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  // Of several in a row on the same name, the first.
  void Note(const engine::RectTransform& element, const engine::PointerEvent& event);
  engine::Task<> ClickAll();
  // False when it isn't there any more.
  static bool Click(const PointerClickAutoSaveData& click);

  std::vector<PointerClickAutoSaveData> _eventData;
  engine::SubscriptionSet _subscriptions;
  bool _isReplayMode = false;
};

}  // namespace debug
