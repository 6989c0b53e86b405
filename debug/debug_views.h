// The debug panel: a toggle for each category, and the categories behind them.
#pragma once

#include <memory>
#include <vector>

#include "engine/template.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace debug {

// Lets a view be placed and shown without knowing its class.
class IDebugView {
 public:
  virtual ~IDebugView() = default;
  virtual void SetRoot(engine::SceneObject& root) = 0;
  virtual void SetActive(bool isActive) = 0;
};

// Acts on the object that carries the component, so hiding a view hides the whole object and not
// just this part of it.
class DebugView : public engine::Component, public IDebugView {
 public:
  void SetRoot(engine::SceneObject& root) override { Owner().SetParent(&root, false); }
  void SetActive(bool isActive) override { Owner().SetActive(isActive); }
};

class DebugCategoryView : public DebugView {
 public:
  // Shared, so several holders can use the sprite without one of them having to own it.
  std::shared_ptr<engine::Sprite> categoryIcon;
};

class PanelToggleDebugView final : public engine::Component {
 public:
  engine::Ref<engine::Toggle> toggle;
  engine::Ref<engine::Image> icon;
};

// CanvasSwitch looks for this component to tell the debug canvas from those it may hide.
class RootDebugView final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> panelsRoot, body, floatingPanels, buttonsRoot;
  engine::Ref<engine::Button> closeBtn, activePanelBtn;
  engine::Ref<engine::ToggleGroup> toggleGroup;
  engine::Template<PanelToggleDebugView> togglePrefab;
  // Typed by the base class, so that different categories fit in one list.
  std::vector<engine::Template<DebugCategoryView>> categoryViews;
};

}  // namespace debug
