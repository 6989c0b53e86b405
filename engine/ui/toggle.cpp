/*
 * A click flips the toggle, and switching one on switches off the other active members of its
 * group. Toggle edits the group's member list itself, through Group().
 */
#include "engine/ui/toggle.h"

#include "engine/ui/canvas.h"

namespace engine {

std::vector<Toggle*> ToggleGroup::Members() const {
  std::vector<Toggle*> members;
  for (const Ref<Toggle>& member : _members) {
    if (member && member->IsActive() && !member->IsDestroyPending())
      members.push_back(member.Get());
  }
  return members;
}

void Toggle::IsOn(bool on) {
  if (on == IsOn()) return;
  if (_mark) _mark->SetActive(on);
  _isOn.Value(on);
  if (!on || !_group) return;
  for (Toggle* other : _group->Members()) {
    // Passing false makes the call return before it reaches the group, so this goes one level
    // deep.
    if (other != this) other->IsOn(false);
  }
}

bool Toggle::IsInteractable() const {
  return _interactable && IsActive() && engine::IsInteractable(*this);
}

void Toggle::Group(Ref<ToggleGroup> group) {
  // Leaving first means that joining the same group again moves the toggle to the end instead of
  // listing it twice.
  if (_group) std::erase(_group->_members, Ref<Toggle>(this));
  _group = group;
  if (_group) _group->_members.push_back(this);
}

void Toggle::Mark(Ref<SceneObject> mark) {
  _mark = mark;
  if (_mark) _mark->SetActive(IsOn());
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (!IsInteractable()) return;
  if (IsOn() && _group && !_group->allowsNone) return;
  IsOn(!IsOn());
}

}  // namespace engine
