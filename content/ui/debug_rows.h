/*
 * Gives the debug views a common row width and a builder for rows that consist of one button. It
 * fits any view type with members button and tmp to fill.
 */
#pragma once

#include "engine/text.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "ui/theme.h"

namespace content {

constexpr float DebugRowWidth = 530;

// A row that is one button with a text.
template <class TView>
TView& NewDebugButtonRow() {
  constexpr engine::Vector2 Size{DebugRowWidth, 88};
  engine::SceneObject& root = engine::NewElement(engine::TypeName<TView>());
  engine::RectOf(root).Size(Size);
  auto& view = root.AddComponent<TView>();
  view.button = ui::theme::AddButton(root, "", ui::theme::Blue, Size);
  // The type of view depends on TView, hence the word template before the call.
  view.tmp =
      view.button->Owner().template GetComponentInChildren<engine::Label>(engine::Search::All);
  view.tmp->Size(ui::theme::TextBody);
  return view;
}

}  // namespace content
