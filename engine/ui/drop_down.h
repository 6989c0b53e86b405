// One of several options; a tap opens the list.
#pragma once

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Label;

class DropDown : public Component, public PointerHandler {
 public:
  const std::vector<std::string>& Options() const { return _options; }
  // Leaves the value alone, also when the options become fewer.
  void Options(std::vector<std::string> options);
  int Value() const { return _value; }
  // Tells only of real changes.
  void Value(int value);
  Signal<int>& OnChanged() { return _onChanged; }
  void ShownBy(Ref<Label> label);

  void OnPointerClick(const PointerEvent&) override;
  void OnDisabled() override { Close(); }

 private:
  void Open();
  void Close();
  void Show();

  std::vector<std::string> _options;
  int _value = 0;
  Ref<Label> _label;
  Ref<SceneObject> _list;
  Signal<int> _onChanged;
};

}  // namespace engine
