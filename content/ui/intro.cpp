#include "shell/startup/intro.h"

#include <array>

#include "content/ui/house_picture.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/timeline.h"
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
constexpr std::array<StoryFrame, 3> Story{{
    {"Nobody has lived here\nfor years...", 0.05f},
    {"...but with planks, paint\nand patience", 0.55f},
    {"...it will be a home again!", 1},
}};
constexpr float FrameSeconds = 2.2f;

SceneObject& BuildIntro() {
  SceneObject& root = engine::NewElement("IntroCanvas");
  root.AddComponent<engine::Canvas>().Order(40);
  SceneObject& picture = engine::NewElement("Picture", &root);
  engine::RectOf(picture).Stretch();
  auto& house = picture.AddComponent<HousePicture>();
  engine::Image& panel = theme::AddPanel(root, "Story", {640, 180});
  theme::Put(panel, {0.5f, 0}, {0, 120});
  engine::Label& text = theme::AddText(panel.Owner(), "", {560, 130}, theme::TextButton);

  auto& manager = root.AddComponent<shell::IntroManager>();
  auto& timeline = root.AddComponent<engine::TimelinePlayer>();
  timeline.duration = FrameSeconds * Story.size();
  for (size_t i = 0; i < Story.size(); ++i) {
    timeline.AddSignal(FrameSeconds * static_cast<float>(i), [&, frame = Story[i]] {
      text.Text(frame.text);
      house.progress = frame.houseProgress;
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
