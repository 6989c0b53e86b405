/*
 * Builds the debug page for saves: buttons for import and export on top, below them an export
 * form, a list of saves to import and a block of filters, and as a template of its own the row for
 * one save. Small helpers make the buttons, fields and areas, and BuildSavesDebugView puts the
 * parts together. Heights are counted from the top in Steps, so the parts fit only as long as they
 * agree on the number of rows above them. Export form and filters both begin one Step down and
 * overlap; nothing here hides either of them.
 */
#include "content/ui/ui_templates.h"
#include "debug/saves/filter_saves_debug_view.h"
#include "debug/saves/saves_debug_view.h"
#include "engine/assets.h"
#include "engine/texture.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

constexpr float Width = 544, RowHeight = 72;
// Of rows below each other.
constexpr float Step = RowHeight + theme::Gap;

// The text size is set afterwards on the label that AddButton made. The lookup is dereferenced at
// once, so it relies on a label being there even for an empty caption, which
// BuildSaveItemDebugView passes.
engine::Button& AddSmallButton(SceneObject& parent, const char* caption, theme::Tone tone,
                               float width) {
  engine::Button& button = theme::AddButton(parent, caption, tone, {width, RowHeight});
  button.Owner().GetComponentInChildren<engine::Label>(engine::Search::All)->Size(theme::TextBody);
  return button;
}

// A sunken box with a line of text.
engine::Label& AddField(SceneObject& parent, const char* name, float width) {
  engine::Image& box =
      theme::AddBox(parent, name, {width, RowHeight}, theme::PaperDeep, theme::RadiusSmall);
  // The input or drop-down is later added to this box, which therefore has to take the touches.
  box.IsTouchable(true);
  engine::Label& label = theme::AddText(box.Owner(), "", {width, RowHeight}, 28);
  // The insets run left, bottom, right, top: the text keeps a gap to both sides and uses the full
  // height.
  RectOf(label).Stretch(theme::Gap, 0, theme::Gap, 0);
  label.wraps = false;
  return label;
}

engine::TextInput& AddTextInput(SceneObject& parent, const char* placeholder, float width) {
  engine::Label& label = AddField(parent, "Input", width);
  // AddField returns the label, so the box is reached as its parent. With the component on the
  // box, callers can pass the result to Put and move the whole field, not just its text.
  auto& input = label.Owner().Parent()->AddComponent<engine::TextInput>();
  input.ShownBy(label, placeholder);
  return input;
}

engine::DropDown& AddDropDown(SceneObject& parent, const char* name, float width) {
  engine::Label& label = AddField(parent, name, width);
  auto& dropDown = label.Owner().Parent()->AddComponent<engine::DropDown>();
  // Its own name is the first option, so the field says what it chooses before real options are
  // set.
  dropDown.Options({name});
  dropDown.ShownBy(label);
  return dropDown;
}

// Fills the parent except for a strip of the given height at the top.
SceneObject& AddArea(SceneObject& parent, const char* name, float top) {
  SceneObject& area = NewElement(name, &parent);
  RectOf(area).Stretch(0, 0, 0, top);
  return area;
}

debug::SaveItemDebugView& BuildSaveItemDebugView() {
  SceneObject& root = NewElement("SaveItemDebugView");
  RectOf(root).Size({Width, RowHeight});
  auto& view = root.AddComponent<debug::SaveItemDebugView>();
  view.buttonSelect = AddSmallButton(root, "", theme::Blue, Width);
  view.caption =
      view.buttonSelect->Owner().GetComponentInChildren<engine::Label>(engine::Search::All);
  // Replaces the size that AddSmallButton has just set.
  view.caption->Size(28);
  return view;
}

debug::ExportSavesDebugView& AddExportView(SceneObject& parent) {
  SceneObject& root = AddArea(parent, "Export", Step);
  auto& view = root.AddComponent<debug::ExportSavesDebugView>();
  view.titleText = theme::AddText(root, "", {Width, RowHeight});
  theme::Put(*view.titleText, {0.5f, 1});
  view.inputField = AddTextInput(root, "What is it about?", Width);
  theme::Put(*view.inputField, {0.5f, 1}, {0, -Step});
  view.buttonExport = AddSmallButton(root, "Upload", theme::Green, 260);
  // Third row of the form: the title is at 0 and the input at one Step. On a page 544 wide, two
  // buttons of 260 at opposite edges leave 24 between them.
  theme::Put(*view.buttonExport, {0, 1}, {0, -2 * Step});
  view.buttonCancel = AddSmallButton(root, "Cancel", theme::Grey, 260);
  theme::Put(*view.buttonCancel, {1, 1}, {0, -2 * Step});
  return view;
}

// Leaves the upper part to the filters.
debug::ImportSavesDebugView& AddImportView(SceneObject& parent) {
  // One Step for the page's own buttons and two for the rows of filters.
  SceneObject& root = AddArea(parent, "Import", 3 * Step);
  auto& view = root.AddComponent<debug::ImportSavesDebugView>();
  engine::ScrollView& list = theme::AddList(root, theme::Gap);
  // Keeps one Step free at the bottom, where Cancel is placed.
  RectOf(list).Stretch(0, Step, 0, 0);
  // The collection sits on the list's content, so that its rows scroll.
  view.saveItemDebugCollection =
      list.Content()->Owner().AddComponent<debug::SaveItemDebugCollection>();
  view.buttonCancel = AddSmallButton(root, "Cancel", theme::Grey, 260);
  theme::Put(*view.buttonCancel, {0.5f, 0});
  return view;
}

debug::FilterSavesDebugView& AddFilterView(SceneObject& parent) {
  SceneObject& root = NewElement("Filter", &parent);
  // Two rows, starting one Step down, end at three Steps, just where the import area begins.
  RectOf(root).Size({Width, 2 * Step});
  theme::Put(root, {0.5f, 1}, {0, -Step});
  auto& view = root.AddComponent<debug::FilterSavesDebugView>();
  // Leaves room for two buttons of 150, each with a gap before it. The second stands at the right
  // edge and the first is moved left by 150 and a gap.
  view.textFilterInput = AddTextInput(root, "Search", Width - 2 * (150 + theme::Gap));
  theme::Put(*view.textFilterInput, {0, 1}, {0, -Step});
  view.clearTextFilterBtn = AddSmallButton(root, "No text", theme::Grey, 150);
  theme::Put(*view.clearTextFilterBtn, {1, 1}, {-150 - theme::Gap, -Step});
  view.clearFilterBtn = AddSmallButton(root, "No filter", theme::Grey, 150);
  theme::Put(*view.clearFilterBtn, {1, 1}, {0, -Step});
  // Last, as their lists open over the others.
  constexpr float Third = (Width - 2 * theme::Gap) / 3;
  view.versionDropdown = AddDropDown(root, "Version", Third);
  // Three thirds and two gaps make up the width, so anchoring left, middle and right leaves one
  // gap between the fields without any offset.
  theme::Put(*view.versionDropdown, {0, 1});
  view.levelDropdown = AddDropDown(root, "Level", Third);
  theme::Put(*view.levelDropdown, {0.5f, 1});
  view.missionDropdown = AddDropDown(root, "Mission", Third);
  theme::Put(*view.missionDropdown, {1, 1});
  return view;
}

debug::SavesDebugView& BuildSavesDebugView() {
  SceneObject& root = NewElement("SavesDebugView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<debug::SavesDebugView>();
  view.categoryIcon = engine::AssetRef<engine::Sprite>("Content/Icons/House").Get();
  view.buttonImport = AddSmallButton(root, "Import", theme::Blue, 260);
  theme::Put(*view.buttonImport, {0, 1});
  view.buttonExport = AddSmallButton(root, "Export", theme::Blue, 260);
  theme::Put(*view.buttonExport, {1, 1});
  view.exportView = AddExportView(root);
  view.importView = AddImportView(root);
  // After the import view, so that an opened drop-down reaching beyond the filters lies over the
  // list of saves.
  view.filterView = AddFilterView(root);
  return view;
}

}  // namespace

void RegisterDebugSavesViews() {
  // The row needs a template of its own, as the page holds just an empty collection for the saves.
  engine::RegisterTemplate(BuildSaveItemDebugView);
  engine::RegisterTemplate(BuildSavesDebugView);
}

}  // namespace content
