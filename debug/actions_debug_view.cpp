/*
 * Fills the debug panel with a button for each action handler in the container and a heading for
 * each group, all wired up once on injection.
 */
#include "debug/actions_debug_view.h"

#include <algorithm>

#include "debug/action_handler.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "runtime/di/container.h"

namespace debug {

// From the list's end to its beginning: each row goes on top of those before.
void ActionsDebugView::InjectMembers(di::Container& container) {
  std::vector<IActionHandler*> handlers = container.All<IActionHandler>();
  std::ranges::stable_sort(handlers, [](const IActionHandler* a, const IActionHandler* b) {
    // Groups run backwards, so that Ads, the first, is added last and ends on top.
    return a->Group() != b->Group() ? a->Group() > b->Group() : a->Order() < b->Order();
  });
  for (size_t i = 0; i < handlers.size(); ++i) {
    AddButton(*handlers[i]);
    const EActionGroup group = handlers[i]->Group();
    // A heading follows its group's last button and so lands above it. The end is tested first,
    // which keeps i + 1 in range.
    if (i + 1 == handlers.size() || handlers[i + 1]->Group() != group) {
      AddGroup(engine::ToText(group));
    }
  }
}

void ActionsDebugView::AddButton(IActionHandler& handler) {
  auto& row = engine::Instantiate(buttonPrefab, {.parent = contentRoot.Get()});
  row.Owner().SetSiblingIndex(0);
  // The handler is captured by reference, so it must outlive this subscription, which is held by
  // the view's lifetime.
  Lifetime().Add(row.button->OnClick().Subscribe([&handler] { handler.OnClick(); }));
  Lifetime().Add(
      handler.Name().Subscribe([label = row.tmp](const std::string& name) { label->Text(name); }));
}

void ActionsDebugView::AddGroup(std::string name) {
  auto& row = engine::Instantiate(groupPrefab, {.parent = contentRoot.Get()});
  row.Owner().SetSiblingIndex(0);
  row.groupNameTxt->Text(std::move(name));
}

}  // namespace debug
