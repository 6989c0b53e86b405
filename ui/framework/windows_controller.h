// Opens and closes the windows of one layer, which is a canvas:
//
//   windows.Open<SettingsWindow>();
//   windows.Open<DecorWindow>(DecorWindowContext{slotId});
#pragma once

#include <algorithm>
#include <concepts>
#include <unordered_map>
#include <vector>

#include "engine/log.h"
#include "engine/text.h"
#include "ui/framework/window.h"

namespace ui {

template <class TWindow>
class IWindowsController {
 public:
  virtual ~IWindowsController() = default;

  // In the order of opening.
  virtual const std::vector<TWindow*>& OpenedWindows() const = 0;
  bool HidesWorld() const {
    return std::ranges::any_of(OpenedWindows(), [](auto* window) { return window->HidesWorld(); });
  }

  // Nothing happens when it is open already; a new context is dropped then.
  template <std::derived_from<TWindow> TConcrete>
  void Open() {
    OpenWindow(TypeOf<TConcrete>(), nullptr);
  }
  template <std::derived_from<TWindow> TConcrete, class TContext>
  requires std::derived_from<TConcrete, IOpenContext<TContext>>
  void Open(const TContext& context) {
    WindowType type = TypeOf<TConcrete>();
    type.giveContext = [](TWindow& window, const void* context) {
      IOpenContext<TContext>& receiver = static_cast<TConcrete&>(window);
      receiver.Open(*static_cast<const TContext*>(context));
    };
    OpenWindow(type, &context);
  }
  // The type need only be declared.
  template <class TConcrete>
  void Close() {
    CloseWindow(di::KeyOf<TConcrete>());
  }
  // Hides all that are open.
  virtual void Reset() = 0;

  struct WindowType {
    di::TypeKey key;
    TWindow& (*resolve)(di::Container&);
    bool wantsContext;
    void (*giveContext)(TWindow&, const void* context) = nullptr;
  };

 protected:
  // What the operations above come down to, for those who stand in for a controller.
  virtual void OpenWindow(const WindowType& type, const void* context) = 0;
  virtual void CloseWindow(di::TypeKey type) = 0;

 private:
  template <class TConcrete>
  static WindowType TypeOf() {
    return {di::KeyOf<TConcrete>(),
            [](di::Container& container) -> TWindow& { return container.Resolve<TConcrete>(); },
            WantsContext(static_cast<TConcrete*>(nullptr))};
  }
  template <class TContext>
  static constexpr bool WantsContext(IOpenContext<TContext>*) {
    return true;
  }
  static constexpr bool WantsContext(void*) { return false; }
};

// TContract is the layer's own interface. Windows are made at their first opening.
template <class TWindow, std::derived_from<IWindowsController<TWindow>> TContract>
class WindowsController : public TContract, public di::IDisposable {
 public:
  using WindowType = typename IWindowsController<TWindow>::WindowType;

  WindowsController(di::Container& container, engine::SceneObject& canvas)
      : _container(container), _canvas(canvas) {}

  const std::vector<TWindow*>& OpenedWindows() const override { return _openedWindows; }

  void Reset() override {
    // A window may open or close others while it hides.
    const std::vector<TWindow*> opened = _openedWindows;
    for (TWindow* window : opened) window->Hide();
    _openedWindows.clear();
  }

  void Dispose() override {
    _canvas = nullptr;
    _windowsByType.clear();
    _openedWindows.clear();
  }

 protected:
  void OpenWindow(const WindowType& type, const void* context) override {
    TWindow& window = GetOrCreateWindow(type);
    if (type.wantsContext && !context) {
      engine::LogError(engine::Format("[{0}] You try open window '{1}' without context!",
                                      engine::TypeName(typeid(*this)),
                                      engine::TypeName(typeid(window))));
    }
    if (std::ranges::find(_openedWindows, &window) != _openedWindows.end()) return;
    _openedWindows.push_back(&window);
    if (context) type.giveContext(window, context);
    window.Show();
    // Also when it is one of the HUD and was only made now.
    for (TWindow* opened : _openedWindows) {
      if (!opened->IsBehind()) opened->SetOrder();
    }
  }

  void CloseWindow(di::TypeKey type) override {
    const auto created = _windowsByType.find(type);
    if (created == _windowsByType.end()) return;
    TWindow* window = created->second;
    if (std::erase(_openedWindows, window) > 0) window->Hide();
  }

 private:
  TWindow& GetOrCreateWindow(const WindowType& type) {
    const auto created = _windowsByType.find(type.key);
    if (created != _windowsByType.end()) return *created->second;
    TWindow& window = type.resolve(_container);
    window.Attach(*_canvas);
    _windowsByType.emplace(type.key, &window);
    return window;
  }

  di::Container& _container;
  engine::Ref<engine::SceneObject> _canvas;
  std::unordered_map<di::TypeKey, TWindow*> _windowsByType;
  std::vector<TWindow*> _openedWindows;
};

}  // namespace ui
