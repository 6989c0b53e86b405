// Finds out what moved without asking everything that could have.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

class MoveWatcher;
class Transform;

// The watchers whose transforms have moved since they were last taken.
class MoveList {
 public:
  MoveList() = default;
  MoveList(const MoveList&) = delete;
  MoveList& operator=(const MoveList&) = delete;

  // Calls `told(watcher)` for each, in the order in which they moved first. Moves made meanwhile
  // come the next time.
  template <class T, class Told>
  void Take(Told told) {
    BeginTaking();
    for (size_t i = 0; i < _taken.size(); ++i) {
      if (MoveWatcher* watcher = _taken[i]) told(static_cast<T&>(*watcher));
    }
    _taken.clear();
  }

 private:
  friend class MoveWatcher;
  void BeginTaking();

  std::vector<MoveWatcher*> _moved, _taken;
};

// Watches one transform for a list. It counts as moved when its place in the world may have
// changed: by itself, with a parent, or under another one. Elements that a canvas arranges are
// placed without a word.
class MoveWatcher {
 public:
  explicit MoveWatcher(MoveList& list) : _list(list) {}
  MoveWatcher(const MoveWatcher&) = delete;
  MoveWatcher& operator=(const MoveWatcher&) = delete;
  ~MoveWatcher();

  // In place of the one before; none is fine. It counts as moved at first.
  void Watch(Transform* transform);
  // Null when it is gone.
  Transform* Watched() const { return _transform; }
  // As if it had moved.
  void Note();

 private:
  friend class MoveList;
  friend class Transform;
  static constexpr size_t Nowhere = ~size_t{0};

  MoveList& _list;
  Transform* _transform = nullptr;
  MoveWatcher* _next = nullptr;  // of the same transform
  size_t _place = Nowhere;       // in the list's moved ones
};

}  // namespace engine
