// Finds parts of windows by name, for guides that point at them: "Hud.Settings".
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene_object.h"

namespace ui {

class IUiElement {
 public:
  virtual ~IUiElement() = default;
  virtual std::string Name() const = 0;
  // That of its scene object, as filters of touches want it.
  virtual uint64_t Id() const = 0;
  virtual void Highlight() = 0;
  virtual void Reset() = 0;
};

class UiElementView : public engine::Component, public IUiElement {
 public:
  uint64_t Id() const final { return Owner().InstanceId(); }
};

class WindowData {
 public:
  // Throws when a name comes twice.
  WindowData(std::string name, const std::vector<IUiElement*>& elements);

  const std::string& Name() const { return _name; }
  // Throws for an unknown name.
  IUiElement& GetElement(const std::string& name) const { return *_elements.at(name); }

 private:
  std::string _name;
  std::map<std::string, IUiElement*> _elements;
};

// What is on the screen now, for guides that wait for it.
struct WindowState {
  std::string CurrentWindowName;
};
struct UiControllerState {
  bool IsActive = false, InFocus = false;
};

struct Path {
  std::string Window, Element;

  // Throws unless there are two parts.
  explicit Path(std::string_view text);
};

}  // namespace ui
