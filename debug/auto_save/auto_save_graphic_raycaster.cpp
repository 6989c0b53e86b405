/*
 * Keeps a list of clicks and plays it back. While the component is enabled, clicks reach Note,
 * which stores the element's name and the place. Replay hands the list to ClickAll, which looks
 * for the same name under the same place and sends it a press, a release and a click.
 * _isReplayMode links the two halves: it stops Note while clicks are played, and clearing it ends
 * the playback.
 */
#include "debug/auto_save/auto_save_graphic_raycaster.h"

#include "engine/delegate.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"

namespace debug {

using engine::RectTransform;

std::string PointerClickAutoSaveData::ToString() const {
  return engine::Format("PointerEnterName: {0}, Position: {1}, FrameCount: {2}", PointerEnterName,
                        Position, FrameCount);
}

void AutoSaveGraphicRaycaster::OnEnabled() {
  _subscriptions.Add(
      engine::OnAnyClick().Subscribe(engine::Bind<&AutoSaveGraphicRaycaster::Note>(this)));
}

void AutoSaveGraphicRaycaster::OnDisabled() {
  _subscriptions.Clear();
  // ClickAll reads this after its wait and stops. Left true, it would also block the next Replay
  // and all noting.
  _isReplayMode = false;
}

void AutoSaveGraphicRaycaster::Note(const RectTransform& element,
                                    const engine::PointerEvent& event) {
  const std::string& name = element.Owner().Name();
  // Clicks on A, A, B, A are kept as A, B, A.
  if (_isReplayMode || (!_eventData.empty() && _eventData.back().PointerEnterName == name)) return;
  _eventData.push_back({name, event.position, engine::Time::FrameCount()});
}

void AutoSaveGraphicRaycaster::Replay() {
  // The exchange sets the flag and returns its old value, so a second call during a replay does
  // nothing. An inactive component leaves before the flag is touched.
  if (!IsActive() || std::exchange(_isReplayMode, true)) return;
  _subscriptions.Add(ClickAll().Ending());
}

engine::Task<> AutoSaveGraphicRaycaster::ClickAll() {
  // A click may close the window that carries this.
  const engine::Ref self(*this);
  // The list is moved out into the coroutine, so it survives the waits even if the component does
  // not.
  for (const PointerClickAutoSaveData& click : std::exchange(_eventData, {})) {
    if (Click(click)) {
      co_await engine::NextFrame();
      // The reference is tested first, since the flag can't be read once the component is gone.
      if (!self || !_isReplayMode) co_return;
    } else {
      engine::LogError(engine::Format(
          "[AutoSaveGraphicRaycaster] Replay: pressed object not found. {0}", click));
    }
  }
  _isReplayMode = false;
}

bool AutoSaveGraphicRaycaster::Click(const PointerClickAutoSaveData& click) {
  std::vector<RectTransform*> hits;
  engine::ElementAt(click.Position, [&hits](RectTransform& hit) {
    hits.push_back(&hit);
    return false;
  });
  const engine::Ref<engine::PointerHandler> pressed =
      engine::HandlerOf(FindFirstRaycastByName(hits, click.PointerEnterName), false);
  if (!pressed) return false;
  const engine::PointerEvent event{.position = click.Position, .pressPosition = click.Position};
  // Released too, or it would stay pressed.
  using engine::PointerHandler;
  for (const auto tell : {&PointerHandler::OnPointerDown, &PointerHandler::OnPointerUp,
                          &PointerHandler::OnPointerClick}) {
    // Tested before each call, because the one before may have destroyed the object.
    if (pressed) engine::Guarded([&] { (*pressed.*tell)(event); });
  }
  return true;
}

RectTransform* AutoSaveGraphicRaycaster::FindFirstRaycastByName(
    std::span<RectTransform* const> candidates, std::string_view namePointerPress) {
  const auto found = std::ranges::find_if(candidates, [&](const RectTransform* candidate) {
    return candidate->Owner().Name() == namePointerPress;
  });
  return found == candidates.end() ? nullptr : *found;
}

}  // namespace debug
