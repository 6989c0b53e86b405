/*
 * Plays its cues by building a new tween sequence for each run, whose last callback stops the
 * player.
 */
#include "engine/timeline.h"

namespace engine {

void TimelinePlayer::AddSignal(float seconds, std::function<void()> callback) {
  _cues.push_back({seconds, std::move(callback)});
}

void TimelinePlayer::Play() {
  Stop();
  _playing = true;
  Sequence sequence;
  sequence.AppendInterval(duration);
  // A cue at 7 in a timeline of 5 comes at 5.
  for (const Cue& cue : _cues) sequence.InsertCallback(std::min(cue.time, duration), cue.callback);
  sequence.InsertCallback(duration, [this] { Stop(); });
  _running = sequence.TiedTo(Ref<Object>(this));
}

void TimelinePlayer::Stop() {
  if (!_playing) return;
  // Cleared before the signal, so that a listener may call Play again.
  _playing = false;
  _running.Kill();
  _onStopped.Raise();
}

}  // namespace engine
