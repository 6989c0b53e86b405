// What levels bring.
#include "content/ui/currencies_views.h"
#include "content/ui/ui_templates.h"
#include "content/ui/window_root.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "media/animator/kelm_animator.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/levels/level_up_popups.h"
#include "ui/levels/player_level_window.h"
#include "ui/theme.h"

namespace content {

using engine::Image;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

constexpr Vector2 WindowSize{640, 1040}, RowSize{580, 210};
constexpr float BadgeSize = 112;
// Only the picture that an icon starts with. The views get the image itself and can put another
// one in.
constexpr const char* AnyIcon = "Content/Icons/Money";

ui::ItemLevelRewardView& BuildReward() {
  constexpr Vector2 Size{124, 146};
  SceneObject& item = NewElement("ItemLevelRewardView");
  RectOf(item).Size(Size);
  // Added before the icon so that it lies behind it.
  Image& ready = theme::AddBox(item, "Ready", {112, 112}, theme::White, 56);
  theme::Put(ready, {0.5f, 1});
  auto& view = item.AddComponent<ui::ItemLevelRewardView>();
  view.isReadyGo = ready.Owner();
  view.iconImg = theme::AddIcon(item, AnyIcon, 84);
  // Centres the icon in the disc: (112 - 84) / 2 = 14 from the top.
  theme::Put(*view.iconImg, {0.5f, 1}, {0, -14});
  view.captionAmount = theme::AddTitle(item, "", {Size.x, 48}, 38);
  theme::Put(*view.captionAmount, {0.5f, 0});
  view.animator = item.AddComponent<media::KelmAnimator>("Animations/Panel");
  return view;
}

// On the left the way from the row below to the one above, on the right what is found here.
ui::ItemLevelRewardGroupView& BuildRow() {
  // WayPlace is the middle line of both the way and the badge, counted from the left edge of the
  // row. The way therefore starts at 72 - 13 = 59 and the badge at 72 - 56 = 16.
  constexpr float WayWidth = 26, WayPlace = 72;
  SceneObject& row = NewElement("ItemLevelRewardGroupView");
  RectOf(row).Size(RowSize);
  auto& view = row.AddComponent<ui::ItemLevelRewardGroupView>();

  // Each way is as high as its row, so the ways of neighbouring rows meet as long as there is no
  // gap between the rows.
  const auto addWay = [&](engine::Color color) -> Image& {
    Image& way = theme::AddBox(row, "Way", {WayWidth, RowSize.y}, color, 0);
    theme::Put(way, {0, 0}, {WayPlace - WayWidth / 2, 0});
    return way;
  };
  // Two ways lie in the same place. The pale one is always seen in full, and the blue one over it
  // shows as much as the view fills, so their order matters.
  addWay(theme::PaperDeep);
  Image& done = addWay(theme::Blue.face);
  done.Fill(engine::FillMethod::Vertical);
  view.progressFillImg = done;

  SceneObject& badge = NewElement("Badge", &row);
  RectOf(badge).Size({BadgeSize, BadgeSize});
  theme::Put(badge, {0, 0.5f}, {WayPlace - BadgeSize / 2, 0});
  theme::AddIcon(badge, "Content/Icons/Experience", BadgeSize - 8);
  // At 112 this disc is larger than the icon of 104 and hides it while active. The level number is
  // added to the badge after the disc, not to the disc itself, so it shows in both states.
  Image& next =
      theme::AddBox(badge, "Next", {BadgeSize, BadgeSize}, theme::Grey.face, BadgeSize / 2);
  next.border = 6;
  next.borderColor = theme::White;
  view.isNextGo = next.Owner();
  view.captionRequirementsLevelTxt = theme::AddTitle(badge, "", {72, 60}, theme::TextButton);

  // The height of 210 - 24 = 186 leaves 12 free above and below. The frame starts at 580 - 426 =
  // 154, which is 26 to the right of the badge.
  Image& frame =
      theme::AddBox(row, "Rewards", {426, RowSize.y - 24}, theme::PaperDeep, theme::Radius);
  theme::Put(frame, {1, 0.5f});
  frame.border = 5;
  frame.borderColor = theme::White;
  view.frameMainGo = frame.Owner();
  SceneObject& rewards = NewElement("Items", &frame.Owner());
  // The 84 on the right keeps the rewards off the mark for granted ones, which takes 20 + 56 there
  // and leaves 8 between them.
  RectOf(rewards).Stretch(20, 0, 84, 0);
  rewards.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Horizontal, theme::Gap)
      .alignment = {0, 0.5f};
  view.rewardCollection = rewards.AddComponent<ui::ItemLevelRewardCollection>();
  // A child of the frame and not of the items, so the layout group does not line it up with the
  // rewards.
  Image& granted = theme::AddIcon(frame.Owner(), "Content/Icons/Done", 56);
  theme::Put(granted, {1, 0.5f}, {-20, 0});
  view.isGrantedGo = granted.Owner();
  return view;
}

ui::PlayerLevelUiView& BuildWindow() {
  SceneObject& root = NewWindowRoot("PlayerLevelUiView");
  const theme::Popup popup = theme::AddPopup(root, "Levels", WindowSize);
  auto& view = root.AddComponent<ui::PlayerLevelUiView>();
  RectOf(popup.panel).KeepFree(theme::RoomAroundPopup);
  view.buttonBgTint = popup.background;
  view.buttonClose = theme::AddCloseButton(popup.panel);
  view.scrollRect = theme::AddList(popup.panel, 0);
  // Sits on the content of the list and not on the window, since the rows have to scroll with that
  // content.
  view.itemLevelRewardGroupCollection =
      view.scrollRect->Content()->Owner().AddComponent<ui::ItemLevelRewardGroupCollection>();
  return view;
}

ui::FeatureItemView& BuildFeature() {
  SceneObject& item = NewElement("FeatureItemView");
  // The width is shared out as 20 of margin, 80 for the icon, 30 of gap and 290 for the text.
  RectOf(item).Size({420, 84});
  auto& view = item.AddComponent<ui::FeatureItemView>();
  view.icon = theme::AddIcon(item, AnyIcon, 80);
  theme::Put(*view.icon, {0, 0.5f}, {20, 0});
  view.label = theme::AddText(item, "", {290, 60});
  theme::Put(*view.label, {1, 0.5f});
  return view;
}

// The whole screen but for the button takes the plain reward.
template <class TView>
TView& BuildLevelUp() {
  constexpr Vector2 Size{560, 660};
  // The root is named after the view type, so each use of this function gets a name of its own.
  // TView must have all the fields that are set below.
  SceneObject& root = NewWindowRoot(engine::TypeName<TView>());
  const theme::Popup popup = theme::AddPopup(root, "New level!", Size);
  // With the panel inside the background, a tap on the panel reaches the background's button too.
  // The button for the double reward lies deeper still and takes its own taps.
  popup.panel.SetParent(&popup.background.Owner(), false);
  auto& view = root.AddComponent<TView>();
  // Nothing here adds the group, so this relies on NewWindowRoot having put one on the root.
  view.rootCanvasGroup = root.GetComponent<engine::CanvasGroup>();
  view.backgroundBtn = popup.background;
  Image& star = theme::AddIcon(popup.panel, "Content/Icons/Experience", 170);
  theme::Put(star, {0.5f, 1}, {0, -36});
  view.levelText = theme::AddTitle(star.Owner(), "", {110, 90}, 66);

  SceneObject& features = NewElement("Features", &popup.panel);
  // Room for two features: 2 * 84 and a gap of 4 make 172. The star ends at 36 + 170 = 206, so the
  // features start 4 below it.
  RectOf(features).Size({Size.x, 172});
  theme::Put(features, {0.5f, 1}, {0, -210});
  features.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical, 4.0f);
  view.featureCollection = features.AddComponent<ui::FeatureCollection>();

  // The lower part is stacked from the bottom edge: the button from 32 to 142, the hint from 152
  // to 196, then the price from 198. A change to one of these heights moves the others.
  view.priceUiView = AddPrice(&popup.panel, 56);
  view.priceUiView->useColor = false;
  theme::Put(*view.priceUiView, {0.5f, 0}, {0, 198});
  theme::Put(
      theme::AddText(popup.panel, "Tap to take it", {400, 44}, theme::TextBody, theme::InkSoft),
      {0.5f, 0}, {0, 152});
  // Gets no caption of its own, because the title laid over it below carries the amount.
  engine::Button& more = theme::AddButton(popup.panel, "", theme::Orange, {330, 110});
  theme::Put(more, {0.5f, 0}, {0, 32});
  view.getDoubleRewardBtn = more;
  view.moneyBonusText = theme::AddTitle(more.Owner(), "", {300, 80}, theme::TextTitle);
  return view;
}

}  // namespace

void RegisterLevelViews() {
  engine::RegisterTemplate(BuildReward);
  engine::RegisterTemplate(BuildRow);
  engine::RegisterTemplate(BuildWindow);
  engine::RegisterTemplate(BuildFeature);
  // One layout serves both views. They differ in type, so each gets its own template.
  engine::RegisterTemplate(BuildLevelUp<ui::PlayerLevelUpView>);
  engine::RegisterTemplate(BuildLevelUp<ui::DistrictLevelUpView>);
}

}  // namespace content
