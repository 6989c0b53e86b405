/*
 * Collects typed letters while it has the focus and shows them in a label. A click gives it the
 * focus; a press elsewhere, Enter or being disabled takes it away. Each changed text goes through
 * Text, which updates the label first and then raises the signal.
 */
#include "engine/ui/text_input.h"

#include "engine/input.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/font.h"
#include "engine/ui/label.h"

namespace engine {

void TextInput::Text(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  Show();
  // Listeners get a copy, so one that sets the text again doesn't change the string that is being
  // handed out.
  const std::string now = _text;
  _onChanged.Raise(now);
}

void TextInput::Focus(bool focused) {
  if (focused == _focused) return;
  _focused = focused;
  Input::TextFocus(focused);
  Show();
}

void TextInput::ShownBy(Ref<Label> label, std::string placeholder) {
  _label = label;
  _placeholder = std::move(placeholder);
  Show();
}

void TextInput::Show() {
  if (!_label) return;
  // On for the first half of each second and off for the second, which is why OnUpdate shows the
  // text again even when nothing was typed.
  const bool cursor = _focused && std::fmod(Time::SinceStartup(), 1.0) < 0.5;
  const bool hint = _text.empty() && !_focused;
  _label->Text(hint ? _placeholder : _text + (cursor ? "|" : ""));
  _label->Color(_label->Color().WithAlpha(hint ? 0.5f : 1));
}

void TextInput::OnUpdate() {
  if (!_focused) return;
  if (Input::PointerPressed()) {
    const RectTransform* touched = ElementAt(Input::PointerPosition());
    // A press on anything below this element in the tree keeps the focus.
    if (!touched || touched->Owner().GetComponentInParent<TextInput>() != this) {
      Focus(false);
      return;
    }
  }
  // Edited as whole code points, so that Backspace can't cut a letter of several bytes in two. It
  // comes after the typed text and takes the last letter of both together.
  std::u32string letters = FromUtf8(_text + Input::TypedText());
  if (Input::EditKeyPressed(Key::Backspace) && !letters.empty()) letters.pop_back();
  Text(ToUtf8(letters));
  if (Input::EditKeyPressed(Key::Enter)) Focus(false);
  Show();
}

}  // namespace engine
