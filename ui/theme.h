// The look of everything on canvases: colours, sizes and the parts that windows are made of.
//
//   auto popup = theme::AddPopup(root, "Settings", {580, 620});
//   engine::Button& ok = theme::AddButton(popup.panel, "OK", theme::Green);
//   theme::Put(ok, {0.5f, 0}, {0, theme::Margin});
//
// Builders add to a parent and leave the place to the caller.
#pragma once

#include <memory>
#include <string>

#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {
class Button;
class Font;
class Image;
class Label;
class ScrollView;
class Slider;
class Toggle;
}  // namespace engine

namespace ui::theme {

using engine::Color;
using engine::Vector2;

// On light ground, and what is less important there.
inline constexpr Color Ink{0.32f, 0.22f, 0.20f};
inline constexpr Color InkSoft{0.55f, 0.44f, 0.39f};
inline constexpr Color White{1, 0.995f, 0.97f};
inline constexpr Color Paper{1, 0.965f, 0.89f};
inline constexpr Color PaperDeep{0.95f, 0.88f, 0.77f};
inline constexpr Color Shade{0.16f, 0.11f, 0.13f, 0.62f};  // over the game, behind a popup
inline constexpr Color Shadow{0.25f, 0.14f, 0.10f, 0.30f};

// Two tones of what can be tapped or filled: its face, and its edge and outlines.
struct Tone {
  Color face, edge;
};
inline constexpr Tone Green{{0.45f, 0.80f, 0.33f}, {0.24f, 0.53f, 0.20f}};
inline constexpr Tone Orange{{1, 0.70f, 0.24f}, {0.78f, 0.42f, 0.10f}};
inline constexpr Tone Blue{{0.36f, 0.68f, 0.93f}, {0.16f, 0.42f, 0.68f}};
inline constexpr Tone Red{{0.96f, 0.43f, 0.36f}, {0.70f, 0.20f, 0.20f}};
inline constexpr Tone Grey{{0.74f, 0.72f, 0.70f}, {0.51f, 0.48f, 0.47f}};

// Units of a canvas, which is 720 wide.
inline constexpr float Gap = 12, Margin = 28;
inline constexpr float RadiusSmall = 16, Radius = 28, RadiusLarge = 44;
inline constexpr float TextSmall = 24, TextBody = 32, TextButton = 40, TextTitle = 50;
inline constexpr float TextHuge = 104;
inline constexpr float TextSmallest = 22;  // on a phone that is hard to read already

// For titles and buttons; the default one is for everything else.
const std::shared_ptr<engine::Font>& StrongFont();

// Holds an element of fixed size with its edge or middle at that of its parent: {0, 1} is the upper
// left.
void Put(const engine::SceneObject& element, Vector2 anchor, Vector2 offset = {});
inline void Put(const engine::Component& element, Vector2 anchor, Vector2 offset = {}) {
  Put(element.Owner(), anchor, offset);
}

engine::Image& AddBox(engine::SceneObject& parent, std::string name, Vector2 size, Color color,
                      float radius);
// Invisible, and caught by nothing but taps and drags of what it is added to.
engine::Image& AddTouchArea(engine::SceneObject& parent, Vector2 size = {});
engine::Image& AddPanel(engine::SceneObject& parent, std::string name, Vector2 size);
engine::Image& AddIcon(engine::SceneObject& parent, const std::string& asset, float size);
engine::Label& AddText(engine::SceneObject& parent, std::string text, Vector2 size,
                       float textSize = TextBody, Color color = Ink);
// White with an outline: readable on anything.
engine::Label& AddTitle(engine::SceneObject& parent, std::string text, Vector2 size,
                        float textSize = TextTitle, Color outline = Ink);
// Between what is given and what comes of it.
engine::Label& AddArrow(engine::SceneObject& parent, float size = TextBody);
engine::Button& AddButton(engine::SceneObject& parent, std::string caption, Tone tone,
                          Vector2 size = {250, 96});
engine::Button& AddIconButton(engine::SceneObject& parent, const std::string& asset, Tone tone,
                              float size = 88);
// In the upper right corner.
engine::Button& AddCloseButton(engine::SceneObject& panel);
// Gives the part that is filled; its parent is the whole bar.
engine::Image& AddProgressBar(engine::SceneObject& parent, Vector2 size, Tone tone = Green);
// Its handle is as large as what is touched has to be.
engine::Slider& AddSlider(engine::SceneObject& parent, float width);
engine::Toggle& AddSwitch(engine::SceneObject& parent);
// Fills a popup's panel, or what it is stretched over later; its content is a column.
engine::ScrollView& AddList(engine::SceneObject& panel, float spacing);

// Everything behind a window: nobody steers or taps there, but the window may be closed by it.
engine::Button& AddBackground(engine::SceneObject& root, Color color = {0, 0, 0, 0});

// A panel over a shade that can be tapped too.
struct Popup {
  engine::SceneObject& panel;
  engine::Label& title;
  engine::Button& background;
};
// Above and below it: the title reaches out, and the shade should be found.
inline constexpr float RoomAroundPopup = 112;
Popup AddPopup(engine::SceneObject& root, std::string title, Vector2 size);

}  // namespace ui::theme
