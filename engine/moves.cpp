/*
 * Gathers watchers whose transforms moved; each keeps its index in the list, so repeated notes add
 * nothing and a watcher destroyed while waiting there leaves a null.
 */
#include "engine/moves.h"

#include "engine/transform.h"

namespace engine {

void MoveList::BeginTaking() {
  // What moves again from now on is told again.
  ++Transform::MoveTurn();
  // The swap hands _moved the vector that Take cleared, so both keep their memory.
  _taken.swap(_moved);
  for (MoveWatcher* watcher : _taken) {
    if (watcher) watcher->_place = MoveWatcher::Nowhere;
  }
}

MoveWatcher::~MoveWatcher() {
  Watch(nullptr);
  if (_place != Nowhere) _list._moved[_place] = nullptr;
}

void MoveWatcher::Watch(Transform* transform) {
  if (_transform) {
    MoveWatcher** link = &_transform->_watchers;
    while (*link != this) link = &(*link)->_next;
    *link = _next;
  }
  _transform = transform;
  if (!transform) return;
  _next = std::exchange(transform->_watchers, this);
  Note();
}

void MoveWatcher::Note() {
  if (_place != Nowhere) return;
  _place = _list._moved.size();
  _list._moved.push_back(this);
}

}  // namespace engine
