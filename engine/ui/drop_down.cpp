/*
 * Shows the chosen option's text in a label and, on a tap, builds the list of options below
 * itself. The list's elements exist only while it is open: Open makes them from _options, Close
 * destroys them, and _list tells which state holds. A tap on a row closes the list and goes
 * through Value, as a change from code does.
 */
#include "engine/ui/drop_down.h"

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

namespace engine {
namespace {

// More are scrolled.
constexpr size_t MostRows = 6;

}  // namespace

void DropDown::Options(std::vector<std::string> options) {
  _options = std::move(options);
  Show();
}

// Stores and shows the value before raising the signal, so listeners find both up to date.
void DropDown::Value(int value) {
  if (value == _value) return;
  _value = value;
  Show();
  _onChanged.Raise(value);
}

void DropDown::ShownBy(Ref<Label> label) {
  _label = label;
  Show();
}

void DropDown::Show() {
  if (!_label) return;
  // A value outside the options, such as 3 after they shrink to 2, blanks the label until they
  // cover it again.
  const bool known = _value >= 0 && static_cast<size_t>(_value) < _options.size();
  _label->Text(known ? _options[static_cast<size_t>(_value)] : "");
}

void DropDown::OnPointerClick(const PointerEvent&) {
  if (!IsInteractable(*this)) return;
  if (_list) {
    Close();
  } else {
    Open();
  }
}

void DropDown::Open() {
  const Vector2 row = RectOf(*this).Size();
  SceneObject& list = NewElement("Options", &Owner());
  _list = list;
  RectTransform& place = RectOf(list);
  place.Anchor({0.5f, 0});
  place.Pivot({0.5f, 1});
  // With 10 options and rows 40 high the list is 6 * 40 = 240 high and scrolls; with 3 it is 120.
  place.Size({row.x, row.y * static_cast<float>(std::min(_options.size(), MostRows))});
  auto& box = list.AddComponent<Image>();
  box.radius = 12;
  box.IsTouchable(true);
  list.AddComponent<ClipArea>();
  SceneObject& content = NewElement("Content", &list);
  RectOf(content).Anchor({0.5f, 1});
  RectOf(content).Pivot({0.5f, 1});
  RectOf(content).FitContent(true, true);
  content.AddComponent<LayoutGroup>(LayoutAxis::Vertical);
  list.AddComponent<ScrollView>().Content(RectOf(content));
  for (size_t i = 0; i < _options.size(); ++i) {
    SceneObject& option = NewElement(_options[i], &content);
    RectOf(option).Size(row);
    auto& face = option.AddComponent<Image>();
    // Invisible, but there to catch taps on the whole row.
    face.Color({1, 1, 1, 0});
    face.IsTouchable(true);
    Label& text = option.AddComponent<Label>(_options[i], row.y * 0.5f);
    text.Color({0.2f, 0.22f, 0.3f, 1});
    text.smallestSize = 8;
    (void)option.AddComponent<Button>().OnClick().Subscribe([this, i] {
      Close();
      Value(static_cast<int>(i));
    });
  }
}

void DropDown::Close() {
  if (_list) Destroy(*_list);
  _list = nullptr;
}

}  // namespace engine
