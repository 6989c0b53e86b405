// A button for each debug action, under the names of their groups.
#pragma once

#include "debug/debug_views.h"
#include "runtime/di/services.h"
#include "ui/framework/ui_view.h"

namespace engine {
class Label;
}

namespace debug {

// A forward declaration is enough here, because AddButton takes the handler by reference and
// nothing in this header looks inside it.
class IActionHandler;

class ActionButtonView final : public ui::UiView {
 public:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Label> tmp;
};

class ActionGroupView final : public ui::UiView {
 public:
  engine::Ref<engine::Label> groupNameTxt;
};

class ActionsDebugView final : public DebugCategoryView, public di::IInjectable {
 public:
  // The templates below are blueprints, not live views: one ActionGroupView supplies a heading and
  // one ActionButtonView a button.
  engine::Ref<engine::SceneObject> contentRoot;
  engine::Template<ActionGroupView> groupPrefab;
  engine::Template<ActionButtonView> buttonPrefab;

  void InjectMembers(di::Container& container) override;

 private:
  void AddButton(IActionHandler& handler);
  void AddGroup(std::string name);
};

}  // namespace debug
