/*
 * Runs the debug screen on which saves are exported and imported. InjectMembers has to come first,
 * as it fetches the tool that the other steps call and connects the buttons. Show then switches
 * between no panel, the export panel and the import panel with its filter. The work that has to
 * wait runs in coroutines tied to the lifetime of the view, and their exceptions end up as text in
 * a modal window.
 */
#include "debug/saves/saves_debug_view.h"

#include "debug/saves/filter_saves_debug_view.h"
#include "debug/saves/save_load_tool.h"
#include "engine/ui/button.h"
#include "engine/ui/font.h"
#include "engine/ui/label.h"
#include "engine/ui/text_input.h"
#include "runtime/di/container.h"
#include "ui/startup/ok_modal_window.h"

namespace debug {

void SavesDebugView::InjectMembers(di::Container& container) {
  _saveLoadTool = &container.Resolve<SaveLoadTool>();
  _projectWindowController = &container.Resolve<ui::IProjectWindowController>();

  const auto onClick = [this](engine::Button& button, std::function<void()> action) {
    Lifetime().Add(button.OnClick().Subscribe(std::move(action)));
  };
  onClick(*buttonImport, [this] {
    // A listing that still waits for its names is cancelled, or its items would be added to those
    // of the new one.
    _listing.Cancel();
    _listing = ShowImportView();
    Lifetime().Add(_listing.Ending());
  });
  onClick(*buttonExport, [this] { ShowExportView(); });
  onClick(*exportView->buttonExport, [this] { Lifetime().Add(Export().Ending()); });
  onClick(*exportView->buttonCancel, [this] { Show(false, false); });
  onClick(*importView->buttonCancel, [this] { Show(false, false); });
  Show(false, false);
}

void SavesDebugView::Show(bool isExport, bool isImport) {
  exportView->Owner().SetActive(isExport);
  importView->Owner().SetActive(isImport);
  filterView->Owner().SetActive(isImport);
}

void SavesDebugView::ShowExportView() {
  exportView->titleText->Text(_saveLoadTool->GetExportName());
  Show(true, false);
}

engine::Task<> SavesDebugView::Export() {
  const std::string& note = exportView->inputField->Text();
  // Counted after decoding, so one letter made of two bytes is still too short.
  if (engine::FromUtf8(note).size() < 2) {
    // A shake still running is finished first, so that two of them don't move the field together.
    _shakePosition.Complete();
    _shakePosition = engine::ShakePosition(exportView->inputField->Transform(), 1, {.strength = 10})
                         .Unscaled()
                         .TiedTo(exportView->inputField);
    co_return;
  }
  // Off while the save is sent, so that a second click can't send it again. The catch lets a
  // failure reach the line that turns it on again.
  exportView->buttonExport->Interactable(false);
  std::string message = "Success";
  try {
    co_await _saveLoadTool->Save(exportView->titleText->Text() + " " + note, false);
  } catch (const std::exception& exception) {
    message = exception.what();
  }
  exportView->buttonExport->Interactable(true);
  ShowInfo(message);
}

engine::Task<> SavesDebugView::ShowImportView() {
  SaveItemDebugCollection& collection = *importView->saveItemDebugCollection;
  Show(false, true);
  collection.Clear();
  filterView->Clear();
  try {
    for (const std::string& id : co_await _saveLoadTool->GetFileNames()) {
      SaveItemDebugView& item = collection.Create();
      item.SetId(id);
      // The subscription lives as long as the item, but the loading it starts is tied to the view.
      item.Lifetime().Add(item.buttonSelect->OnClick().Subscribe(
          [this, &item] { Lifetime().Add(SelectSaveItem(item).Ending()); }));
    }
    filterView->Push(collection);
  } catch (const std::exception& exception) {
    ShowInfo(exception.what());
  }
}

engine::Task<> SavesDebugView::SelectSaveItem(SaveItemDebugView& item) {
  item.buttonSelect->Interactable(false);
  filterView->Push(item.Id);
  // Picking another save gives up a load that still waits for its answer.
  _loading.Cancel();
  _loading = _saveLoadTool->Load(item.Id);
  Lifetime().Add(_loading.Ending());
  try {
    co_await _loading;
  } catch (const std::exception& exception) {
    ShowInfo(exception.what());
  }
}

void SavesDebugView::ShowInfo(const std::string& message) {
  _projectWindowController->OpenOkModal({"Debug Saves", message});
}

}  // namespace debug
