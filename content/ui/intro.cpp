/*
 * Builds the intro: a picture of the house over the full screen, a panel with text, and a timeline
 * that drives both. Each story frame becomes one signal, which sets the text, moves the house
 * towards the progress of that frame and then tells the manager.
 */
#include "shell/startup/intro.h"

#include <array>

#include "content/ui/house_picture.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/timeline.h"
#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "ui/theme.h"

namespace content {
namespace {

using engine::SceneObject;
namespace theme = ui::theme;

struct StoryFrame {
  const char* text;
  float houseProgress;
};
// From the dream back to what is found behind the last picture.
constexpr std::array<StoryFrame, 3> Story{{
    {"A home full of life...", 1},
    {"...takes planks, paint\nand patience", 0.55f},
    {"It begins with this ruin.\nWelcome!", 0.18f},
}};
constexpr float FrameSeconds = 2.2f;

SceneObject& BuildIntro() {
  SceneObject& root = engine::NewElement("IntroCanvas");
  root.AddComponent<engine::Canvas>().Order(40);
  SceneObject& picture = engine::NewElement("Picture", &root);
  engine::RectOf(picture).FillScreen();
  auto& house = picture.AddComponent<HousePicture>();
  engine::Image& panel = theme::AddPanel(root, "Story", {640, 180});
  theme::Put(panel, {0.5f, 0}, {0, 120});
  engine::Label& text = theme::AddText(panel.Owner(), "", {560, 130}, theme::TextButton);

  auto& manager = root.AddComponent<shell::IntroManager>();
  auto& timeline = root.AddComponent<engine::TimelinePlayer>();
  // Three frames of 2.2 seconds make 6.6, with signals at 0, 2.2 and 4.4.
  timeline.duration = FrameSeconds * Story.size();
  for (size_t i = 0; i < Story.size(); ++i) {
    // Runs after this function has returned. The captured names refer to components in the tree,
    // and the frame is copied because i is gone by then.
    timeline.AddSignal(FrameSeconds * static_cast<float>(i), [&, frame = Story[i]] {
      text.Text(frame.text);
      const float before = house.progress, after = frame.houseProgress;
      // The house starts at 0, so the first frame jumps to 1 at once. Later frames glide from 1 to
      // 0.55 and on to 0.18.
      engine::Progress(before > 0 ? 0.9f : 0, [&house, before, after](float part) {
        house.progress = engine::Mix(before, after, part);
      }).TiedTo(house);
      manager.OnFrameChanged();
    });
  }
  return root;
}

}  // namespace

void RegisterIntro() {
  engine::RegisterTemplate("IntroCanvas", BuildIntro);
}

}  // namespace content
