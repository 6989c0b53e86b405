// Shares this device's saves with other developers, and takes theirs.
#pragma once

#include "debug/debug_views.h"
#include "engine/task.h"
#include "engine/tween.h"
#include "runtime/di/services.h"

namespace engine {
class Label;
class TextInput;
}  // namespace engine
namespace ui {
class IProjectWindowController;
}

namespace debug {

class FilterSavesDebugView;
class SaveItemDebugCollection;
class SaveItemDebugView;
class SaveLoadTool;

// Holds only the widgets of the panel; SavesDebugView connects the buttons and reads the texts.
class ExportSavesDebugView final : public engine::Component {
 public:
  engine::Ref<engine::Label> titleText;
  engine::Ref<engine::TextInput> inputField;
  engine::Ref<engine::Button> buttonExport, buttonCancel;
};

// The items of the collection are made by ShowImportView, one for each name in the store.
class ImportSavesDebugView final : public engine::Component {
 public:
  engine::Ref<SaveItemDebugCollection> saveItemDebugCollection;
  engine::Ref<engine::Button> buttonCancel;
};

class SavesDebugView final : public DebugCategoryView, public di::IInjectable {
 public:
  engine::Ref<engine::Button> buttonImport, buttonExport;
  engine::Ref<ExportSavesDebugView> exportView;
  engine::Ref<ImportSavesDebugView> importView;
  engine::Ref<FilterSavesDebugView> filterView;

  void InjectMembers(di::Container& container) override;
  // Closes a panel that was left open when the view was last disabled.
  void OnEnabled() override { Show(false, false); }

 private:
  // The filter is shown and hidden with the import panel. Both false closes everything; no caller
  // asks for both.
  void Show(bool isExport, bool isImport);
  void ShowExportView();
  engine::Task<> Export();
  engine::Task<> ShowImportView();
  engine::Task<> SelectSaveItem(SaveItemDebugView& item);
  void ShowInfo(const std::string& message);

  // Null until InjectMembers has run, and used without a check after that.
  SaveLoadTool* _saveLoadTool = nullptr;
  ui::IProjectWindowController* _projectWindowController = nullptr;
  // Kept so that a new shake can complete the one before.
  engine::Tween _shakePosition;
  // The latest of each; it ends with this view.
  engine::Task<> _listing, _loading;
};

}  // namespace debug
