// Small panels that stay over the game while the debug panel is closed, and the category whose
// buttons open them.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "debug/debug_views.h"
#include "runtime/di/services.h"
#include "ui/framework/view_collections.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace debug {

class FloatingDebugView : public DebugView {
 public:
  // Either may be missing.
  engine::Ref<engine::Button> backgroundButton, closableButton;

  virtual std::string Name() const = 0;
  // When it is first shown.
  void OnStarted() override;
};

class FpsFloatingView final : public FloatingDebugView {
 public:
  engine::Ref<engine::Label> fpsTmp;

  std::string Name() const override { return "FPS"; }
  void OnUpdate() override;

 private:
  float _prevUpdateTimeS = 0;
};

class WorldSpeedFloatingView final : public FloatingDebugView {
 public:
  engine::Ref<engine::Slider> worldSpeedSlider;
  engine::Ref<engine::Label> speedText;

  std::string Name() const override { return "World Speed"; }
  void OnStarted() override;
  void OnDestroyed() override;
};

class SysStatParameterItemView final : public ui::UiView {
 public:
  engine::Ref<engine::Label> nameText, valueText;

  // Asks for its value now and each so many seconds.
  void Configure(std::string name, std::function<std::string()> getter, double updateFrequency);
};

class SysStatParameterCollection final : public ui::UiListCollection<SysStatParameterItemView> {};

class SysStatsFloatingView final : public FloatingDebugView {
 public:
  engine::Ref<SysStatParameterCollection> statParameterCollection;

  std::string Name() const override { return "SYSTEM STATS"; }
  void OnStarted() override;
};

class ButtonDebugItemView final : public ui::UiView {
 public:
  engine::Ref<engine::Label> tmp;
  engine::Ref<engine::Button> button;

  void Subscribe(std::string text, std::function<void()> onClick);
};

class ButtonDebugCollectionView final : public ui::UiListCollection<ButtonDebugItemView> {};

class PanelsDebugView final : public DebugCategoryView, public di::IInjectable {
 public:
  engine::Ref<ButtonDebugCollectionView> buttonDebugCollection;
  std::vector<engine::Template<FloatingDebugView>> floatingViews;

  void InjectMembers(di::Container& container) override;
};

}  // namespace debug
