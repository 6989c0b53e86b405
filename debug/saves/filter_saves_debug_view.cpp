/*
 * Filters and sorts the views of shared saves. Push stores each view with the details parsed from
 * its id and starts a timer; when that runs out, one pass refills the drop-downs, hides what
 * doesn't pass and orders the rest. Changes to the text or a drop-down start the same timer. Picks
 * go to a stored history, which the next pass reads.
 */
#include "debug/saves/filter_saves_debug_view.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "debug/saves/save_history.h"
#include "engine/timers.h"
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/label.h"
#include "engine/ui/text_input.h"

namespace debug {
namespace {

using engine::DropDown;

// One more letter or choice within this time, and the list is made only once.
constexpr double FilterDelay = 0.5;

// The first option stands for no choice.
bool Allows(const DropDown& dropDown, const std::string& option) {
  // Options are compared as text, so Passes has to write a value just as SetOptions did.
  return dropDown.Value() == 0 ||
         dropDown.Options().at(static_cast<size_t>(dropDown.Value())) == option;
}

// Keeps what is chosen, if it is still there.
template <class T, class Compare>
void SetOptions(DropDown& dropDown, const std::set<T, Compare>& values, const T& unknown) {
  // The first option is carried over from the old list, which must therefore not be empty.
  std::vector<std::string> options{dropDown.Options().front()};
  int chosen = 0;
  for (const T& value : values) {
    if (value == unknown) continue;
    options.push_back(engine::ToText(value));
    // The drop-down still has its old options here. If "5" was chosen at index 3 and the new
    // values are 2 and 5, the choice moves to index 2; if 5 is gone, it falls back to 0.
    if (dropDown.Value() != 0 && Allows(dropDown, options.back())) {
      chosen = static_cast<int>(options.size()) - 1;
    }
  }
  dropDown.Options(std::move(options));
  dropDown.Value(chosen);
}

bool Contains(const std::string& text, const std::string& part) {
  const auto lower = [](char c) { return std::tolower(static_cast<uint8_t>(c)); };
  // Ignores case, so "ab" is found in "CAB"; an empty part fits each text.
  return part.empty() || !std::ranges::search(text, part, {}, lower, lower).empty();
}

}  // namespace

void SaveItemDebugView::SetId(const std::string& id) {
  Id = id;
  caption->Text(SpacesForHyphens(id));
}

void FilterSavesDebugView::OnCreated() {
  Lifetime().Add(textFilterInput->OnChanged().Subscribe([this](auto&) { ApplyFilter(); }));
  for (const auto& dropDown : {versionDropdown, levelDropdown, missionDropdown}) {
    Lifetime().Add(dropDown->OnChanged().Subscribe([this](int) { ApplyFilter(); }));
  }
  Lifetime().Add(clearTextFilterBtn->OnClick().Subscribe([this] { textFilterInput->Text(""); }));
  Lifetime().Add(clearFilterBtn->OnClick().Subscribe([this] { ClearFilters(); }));
}

// The timer is stopped last, as resetting the drop-downs may start it again. The typed text stays.
void FilterSavesDebugView::Clear() {
  ClearFilters();
  _items.clear();
  _applyFilter.Dispose();
}

void FilterSavesDebugView::ClearFilters() {
  for (const auto& dropDown : {versionDropdown, levelDropdown, missionDropdown}) {
    if (dropDown) dropDown->Value(0);
  }
}

void FilterSavesDebugView::Push(const SaveItemDebugCollection& items) {
  // Adds to the items already there; Clear has to come first for a new list.
  for (const auto& view : items) _items.push_back({view, SaveInfo(view->Id)});
  ApplyFilter();
}

void FilterSavesDebugView::Push(const std::string& id) {
  HistoryHolder history = HistoryHolder::Load();
  history.Fresh(id);
  history.Save();
}

// Also while the game stands still.
void FilterSavesDebugView::ApplyFilter() {
  // Each call starts the wait again: changes at 0 and 0.3 seconds lead to one pass at 0.8.
  _applyFilter.Dispose();
  _applyFilter = engine::After(
      FilterDelay, [this] { OnApplyFilter(); }, engine::TimeBase::Real);
}

void FilterSavesDebugView::OnApplyFilter() {
  std::set<persistence::Version, std::greater<>> versions;
  // Versions are taken from all items, so another one can be picked directly. Levels and missions
  // below come only from items that pass: once level 5 is chosen, the list offers just 5 and the
  // first option.
  for (const Item& item : _items) versions.insert(item.info.Version);
  SetOptions(*versionDropdown, versions, {0, 0, 0});

  std::vector<Item> active;
  for (const Item& item : _items) {
    const bool passes = Passes(item.info);
    item.view->Owner().SetActive(passes);
    if (passes) active.push_back(item);
  }
  std::set<int32_t, std::less<>> levels, missions;
  for (const Item& item : active) {
    levels.insert(item.info.Level);
    missions.insert(item.info.Mission);
  }
  SetOptions(*levelDropdown, levels, 0);
  SetOptions(*missionDropdown, missions, 0);

  std::ranges::stable_sort(active, SaveInfo::ComesBefore, &Item::info);
  // Has to follow the sort, which would otherwise undo it.
  SortByHistory(active);
  for (const Item& item : active) item.view->SetOrder();
}

bool FilterSavesDebugView::Passes(const SaveInfo& info) const {
  return Allows(*versionDropdown, info.Version.ToString()) &&
         Allows(*levelDropdown, engine::ToText(info.Level)) &&
         Allows(*missionDropdown, engine::ToText(info.Mission)) &&
         Contains(info.Text, textFilterInput->Text());
}

// The latest pick comes first.
void FilterSavesDebugView::SortByHistory(std::vector<Item>& items) {
  for (const SaveInfoHistory& pick : HistoryHolder::Load().values) {
    const auto found =
        std::ranges::find(items, pick.text, [](const Item& i) { return i.view->Id; });
    // Moves the found item to the front and shifts those before it by one. With A, B, C, D and
    // picks C then B, the order becomes C, A, B, D and then B, C, A, D.
    if (found != items.end()) std::rotate(items.begin(), found, found + 1);
  }
}

}  // namespace debug
