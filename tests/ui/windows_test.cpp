/*
 * Checks how a layer opens and closes its windows and in what order it drives their views. Two
 * named views write each call into a shared list, two windows use them through controllers, and a
 * container builds the whole set. A window adds its controllers, each controller moves its view,
 * and the tests compare the list of calls after every few steps.
 */
#include "engine/application.h"
#include "engine/log.h"
#include "engine/ui/rect_transform.h"
#include "runtime/di/container_builder.h"
#include "ui/framework/closable_views.h"
#include "ui/framework/windows_controller.h"

namespace ui {
namespace {

using engine::SceneObject;
using testing::ElementsAre;

std::vector<std::string>& Calls() {
  // The list belongs to no test, so views and windows can write to it without being handed
  // anything; the fixture has to empty it each time.
  static std::vector<std::string> calls;
  return calls;
}

struct AView : UiView {
  explicit AView(char name) : name(name) {}
  void SetParent(SceneObject& parent) override {
    Calls().push_back(std::string("attach ") + name);
    // The call is passed on after it is noted, so the view really ends up under the canvas.
    UiView::SetParent(parent);
  }
  void OnShow() override { Calls().push_back(std::string("show ") + name); }
  void OnHide() override { Calls().push_back(std::string("hide ") + name); }
  char name;
};
// A type of its own for each view lets the container tell them apart; the letters tell them apart
// in the list.
struct BarView : AView {
  BarView() : AView('a') {}
};
struct ListView : AView {
  ListView() : AView('b') {}
};
struct BarController : UiController<BarView> {};
struct ListController : UiController<ListView> {};

struct ALayerWindow : WindowBase {};
struct ILayer : IWindowsController<ALayerWindow> {};
struct Layer : WindowsController<ALayerWindow, ILayer> {
  using WindowsController::WindowsController;
};

struct BothWindow : ALayerWindow {
  std::string Name() const override { return "Both"; }
  // The order of adding is the order of attaching, showing and hiding: a before b.
  void AddControllers() override {
    AddController<BarController>();
    AddController<ListController>();
  }
};
struct SlotContext {
  int slot;
};
struct SlotWindow : ALayerWindow, IOpenContext<SlotContext> {
  std::string Name() const override { return "Slot"; }
  // The same controller type as in BothWindow, and as it is registered as a singleton, both
  // windows drive one and the same view.
  void AddControllers() override { AddController<BarController>(); }
  void Open(const SlotContext& context) override {
    Calls().push_back("slot " + engine::ToText(context.slot));
  }
};

struct WindowsTest : testing::Test {
  WindowsTest() : canvas(engine::NewObject("Canvas")) {
    Calls().clear();
    di::ContainerBuilder builder;
    builder.AddInstance(bar).AddInstance(list);
    builder.AddSingleton<BarController>().AddSingleton<ListController>();
    builder.AddSingleton<BothWindow>().AddSingleton<SlotWindow>();
    // Made by a function because the layer needs the canvas besides the container. It can be asked
    // for as Layer or as ILayer.
    builder.AddSingleton<Layer, ILayer>(
        [this](di::Container& scope) { return std::make_shared<Layer>(scope, canvas); });
    container = builder.Build();
    layer = &container->Resolve<ILayer>();
  }
  // Disposes of the container while the application, the canvas and the views still exist; the
  // members go only after this body.
  ~WindowsTest() override { container->Dispose(); }

  std::vector<std::string> TakeCalls() { return std::exchange(Calls(), {}); }

  engine::Application app;
  SceneObject& canvas;
  BarView& bar = engine::NewObject("Bar").AddComponent<BarView>();
  ListView& list = engine::NewObject("List").AddComponent<ListView>();
  std::shared_ptr<di::Container> container;
  ILayer* layer;
};

TEST_F(WindowsTest, AWindowIsAttachedOnceAndDrivesItsControllersInOrder) {
  // Closing a window that has not been opened does nothing.
  layer->Close<BothWindow>();
  EXPECT_THAT(TakeCalls(), ElementsAre());
  layer->Open<BothWindow>();
  // The second opening finds the window open and adds no calls, and the window is listed once.
  layer->Open<BothWindow>();
  EXPECT_THAT(TakeCalls(), ElementsAre("attach a", "attach b", "show a", "show b"));
  EXPECT_EQ(bar.Owner().Parent(), &canvas);
  EXPECT_TRUE(bar.IsShow());
  EXPECT_THAT(layer->OpenedWindows(), ElementsAre(&container->Resolve<BothWindow>()));

  layer->Close<BothWindow>();
  layer->Close<BothWindow>();
  EXPECT_THAT(TakeCalls(), ElementsAre("hide a", "hide b"));
  EXPECT_FALSE(bar.Owner().ActiveSelf());
  layer->Open<BothWindow>();
  // Closes what is open. The views were not attached again on reopening, since they kept their
  // place under the canvas.
  layer->Reset();
  EXPECT_THAT(TakeCalls(), ElementsAre("show a", "show b", "hide a", "hide b"));
  EXPECT_TRUE(layer->OpenedWindows().empty());
}

TEST_F(WindowsTest, AContextComesBeforeTheWindowIsShownAndOnlyWhenItWasClosed) {
  layer->Open<SlotWindow>(SlotContext{1});
  // The window is open already, so the context with 2 is dropped and is not handed over later.
  layer->Open<SlotWindow>(SlotContext{2});
  EXPECT_THAT(TakeCalls(), ElementsAre("attach a", "slot 1", "show a"));
  layer->Close<SlotWindow>();
  layer->Open<SlotWindow>(SlotContext{3});
  EXPECT_THAT(TakeCalls(), ElementsAre("hide a", "slot 3", "show a"));
}

TEST_F(WindowsTest, AMissingContextIsLoggedAtEachCallAndTheWindowOpens) {
  engine::LogCapture log;
  layer->Open<SlotWindow>();
  // The window is open by now and shows nothing new, but the missing context is reported again,
  // which makes two errors.
  layer->Open<SlotWindow>();
  EXPECT_THAT(TakeCalls(), ElementsAre("attach a", "show a"));
  const std::string error = "[Layer] You try open window 'SlotWindow' without context!";
  EXPECT_EQ(log.Errors(error), 2);
}

TEST_F(WindowsTest, ASharedControllerHidesWithEitherWindow) {
  layer->Open<BothWindow>();
  layer->Open<SlotWindow>(SlotContext{1});
  // The bar is hidden although BothWindow is still open, as no count is kept of the windows using
  // it. The list, which only BothWindow uses, stays.
  layer->Close<SlotWindow>();
  EXPECT_FALSE(bar.IsShow());
  EXPECT_TRUE(list.IsShow());
}

TEST_F(WindowsTest, ButtonsOfClosableViewsCloseTheirWindow) {
  struct Closable : IClosableView, IClosableBackgroundView {
    engine::Ref<engine::Button> CloseBtn() const override { return button; }
    // A view may lack this button, and listening to it must then do no harm.
    engine::Ref<engine::Button> CloseBackgroundBtn() const override { return nullptr; }
    engine::Ref<engine::Button> button = engine::NewElement("X").AddComponent<engine::Button>();
  } view;
  // The listeners name the window by its type, so they can be attached before it is opened.
  ListenClosable<BothWindow>(view, *layer);
  ListenClosableBackground<BothWindow>(view, *layer);
  layer->Open<BothWindow>();
  view.button->Click();
  EXPECT_TRUE(layer->OpenedWindows().empty());
}

}  // namespace
}  // namespace ui
