// The list of shared saves: which of them are seen, and in what order.
#pragma once

#include "debug/saves/save_info.h"
#include "engine/events.h"
#include "ui/framework/view_collections.h"

namespace engine {
class Button;
class DropDown;
class Label;
class TextInput;
}  // namespace engine

namespace debug {

class SaveItemDebugView final : public ui::UiView {
 public:
  engine::Ref<engine::Label> caption;
  engine::Ref<engine::Button> buttonSelect;
  // The exact name, which the history and the parsed details rely on; the caption is only for
  // reading. Change it through SetId to keep both in step.
  std::string Id;

  void SetId(const std::string& id);
};

class SaveItemDebugCollection final : public ui::UiListCollection<SaveItemDebugView> {};

class FilterSavesDebugView final : public engine::Component {
 public:
  engine::Ref<engine::TextInput> textFilterInput;
  engine::Ref<engine::DropDown> versionDropdown, levelDropdown, missionDropdown;
  engine::Ref<engine::Button> clearTextFilterBtn, clearFilterBtn;

  void OnCreated() override;
  // A pass still waiting would otherwise run on a component that is gone.
  void OnDestroyed() override { _applyFilter.Dispose(); }

  void Clear();
  void Push(const SaveItemDebugCollection& items);
  // This one was picked.
  void Push(const std::string& id);

 private:
  // The details are parsed once, in Push, so a view that gets another id afterwards is still
  // filtered by the old one.
  struct Item {
    engine::Ref<SaveItemDebugView> view;
    SaveInfo info;
  };

  void ClearFilters();
  void ApplyFilter();
  void OnApplyFilter();
  bool Passes(const SaveInfo& info) const;
  static void SortByHistory(std::vector<Item>& items);

  std::vector<Item> _items;
  // The waiting pass, if there is one; replacing it is what merges quick changes.
  engine::Subscription _applyFilter;
};

}  // namespace debug
