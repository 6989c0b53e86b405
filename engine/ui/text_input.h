// A line of text that the player types.
#pragma once

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Label;

class TextInput : public Component, public PointerHandler {
 public:
  const std::string& Text() const { return _text; }
  // Tells only of real changes.
  void Text(std::string text);
  Signal<const std::string&>& OnChanged() { return _onChanged; }
  void Focus(bool focused);
  void ShownBy(Ref<Label> label, std::string placeholder = "");

  void OnPointerClick(const PointerEvent&) override { Focus(true); }
  void OnUpdate() override;
  void OnDisabled() override { Focus(false); }

 private:
  void Show();

  std::string _text, _placeholder;
  Ref<Label> _label;
  bool _focused = false;
  Signal<const std::string&> _onChanged;
};

}  // namespace engine
