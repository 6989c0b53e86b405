// On or off. In a group at most one is on.
#pragma once

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Toggle;

class ToggleGroup : public Component {
 public:
  // Whether the one that is on can be switched off by itself.
  bool allowsNone = false;

  // Active members, in the order they joined.
  std::vector<Toggle*> Members() const;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> _members;
};

class Toggle : public Component, public PointerHandler {
 public:
  bool IsOn() const { return _isOn.Value(); }
  // Tells only of real changes.
  void IsOn(bool on);
  // Gives the present state first, then each change.
  const Property<bool>& State() const { return _isOn; }

  bool IsInteractable() const;
  void Interactable(bool interactable) { _interactable = interactable; }
  void Group(Ref<ToggleGroup> group);
  const Ref<ToggleGroup>& Group() const { return _group; }
  // Shown only while it is on.
  void Mark(Ref<SceneObject> mark);

  void OnPointerClick(const PointerEvent&) override;

 private:
  Property<bool> _isOn{false};
  Ref<ToggleGroup> _group;
  Ref<SceneObject> _mark;
  bool _interactable = true;
};

}  // namespace engine
