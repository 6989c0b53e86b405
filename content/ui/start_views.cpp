/*
 * Builds the screens around the start of the game: splash, loading, black screen and a message
 * with an OK button. Each begins with NewScreen, which returns an inactive root, and then gets its
 * parts and its view. Splash and loading share the picture and the logo, but only the loading view
 * moves the house on, through its progress handler. RegisterStartViews makes all four available as
 * templates.
 */
#include <array>

#include "content/ui/house_picture.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "media/animator/kelm_animator.h"
#include "ui/startup/black_screen_window.h"
#include "ui/startup/loading_window.h"
#include "ui/startup/ok_modal_window.h"
#include "ui/startup/splash_window.h"
#include "ui/theme.h"

namespace content {

using engine::Label;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

SceneObject& NewScreen(const char* name) {
  SceneObject& root = NewElement(name);
  RectOf(root).Stretch();
  root.SetActive(false);
  return root;
}

// The same behind the splash and the loading window, so that one becomes the other.
HousePicture& AddStartPicture(SceneObject& root) {
  SceneObject& picture = NewElement("Picture", &root);
  RectOf(picture).FillScreen();
  auto& house = picture.AddComponent<HousePicture>();
  SceneObject& logo = NewElement("Logo", &root);
  RectOf(logo).Size({660, 150});
  theme::Put(logo, {0.5f, 1}, {0, -150});
  Label& name =
      theme::AddTitle(logo, "Renovation", {660, 150}, theme::TextHuge, theme::Orange.edge);
  name.Color({1, 0.93f, 0.62f});
  return house;
}

ui::SplashView& BuildSplashView() {
  SceneObject& root = NewScreen("SplashView");
  // The returned house is not used: on the splash it stays at 0, which is where loading begins.
  AddStartPicture(root);
  return root.AddComponent<ui::SplashView>();
}

ui::LoadingView& BuildLoadingView() {
  SceneObject& root = NewScreen("LoadingView");
  HousePicture& picture = AddStartPicture(root);
  engine::Image& bar = theme::AddProgressBar(root, {520, 44}, theme::Orange);
  // The parent of the bar is its track, and moving the bar alone would take it out of the track.
  theme::Put(*bar.Owner().Parent(), {0.5f, 0}, {0, 170});
  Label& task = theme::AddTitle(root, "", {620, 50}, theme::TextBody, theme::Green.edge);
  // The bar ends at 170 + 44 = 214, so the text stands 12 above it.
  theme::Put(task, {0.5f, 0}, {0, 226});

  auto& view = root.AddComponent<ui::LoadingView>();
  // The captured parts are in the same tree as the view that keeps the handler. One value drives
  // house, bar and text, so they cannot disagree.
  view.onProgress.Bind([&picture, &bar, &task](float progress) {
    static constexpr std::array<const char*, 5> Tasks{
        "Unloading bricks...", "Building the walls...", "Raising the roof...",
        "Hanging the door...", "Planting flowers..."};
    picture.progress = progress;
    bar.FillAmount(progress);
    // Cuts the way into five equal parts: 0.5 * 5 = 2.5 gives index 2, the roof. At 1 the product
    // is 5, one past the end, so it is held at 4. The progress must not be negative.
    task.Text(Tasks[std::min<size_t>(static_cast<size_t>(progress * Tasks.size()), 4)]);
  });
  root.AddComponent<engine::CanvasGroup>();
  root.AddComponent<media::KelmAnimator>("Animations/Curtain");
  return view;
}

ui::BlackScreenUiView& BuildBlackScreenView() {
  SceneObject& root = NewScreen("BlackScreenUiView");
  // Replaces the stretching that NewScreen has set.
  RectOf(root).FillScreen();
  root.AddComponent<engine::Image>().Color({0, 0, 0, 1});
  return root.AddComponent<ui::BlackScreenUiView>();
}

ui::OkModalView& BuildOkModalView() {
  SceneObject& root = NewScreen("OkModalView");
  // The title starts empty, and the view gets its label together with the one for the message.
  const theme::Popup popup = theme::AddPopup(root, "", {600, 480});
  Label& message = theme::AddText(popup.panel, "", {520, 250});
  theme::Put(message, {0.5f, 1}, {0, -76});
  engine::Button& ok = theme::AddButton(popup.panel, "OK", theme::Green);
  theme::Put(ok, {0.5f, 0}, {0, 36});

  auto& view = root.AddComponent<ui::OkModalView>();
  view.closeBtn = ok;
  // The background is a button too, so the view hears of taps beside the panel as well as on OK.
  view.backgroundBtn = popup.background;
  view.titleText = popup.title;
  view.messageText = message;
  return view;
}

}  // namespace

void RegisterStartViews() {
  engine::RegisterTemplate(BuildSplashView);
  engine::RegisterTemplate(BuildLoadingView);
  engine::RegisterTemplate(BuildBlackScreenView);
  engine::RegisterTemplate(BuildOkModalView);
}

}  // namespace content
