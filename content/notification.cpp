/*
 * Builds a notification as a billboard with a box on it and an icon in the middle, and hands the
 * icon to the view.
 */
#include "content/notification.h"

#include "content/world_canvas.h"
#include "engine/ui/image.h"
#include "presentation/characters/notification_world_ui_view.h"
#include "ui/theme.h"

namespace content {

namespace theme = ui::theme;

presentation::NotificationWorldUiView& AddNotification(engine::SceneObject& parent,
                                                       engine::Vector3 place) {
  constexpr float Size = 90, Icon = 62;
  // Divided into metres so that the billboard matches the box's 90 units. The centred icon leaves
  // 14 units on each side.
  engine::SceneObject& canvas =
      AddBillboard(parent, place, engine::Vector2{Size, Size} / CanvasUnitsPerMeter);
  engine::Image& bubble = theme::AddBox(canvas, "Bubble", {Size, Size}, theme::Paper, Size / 2);
  auto& view = canvas.AddComponent<presentation::NotificationWorldUiView>();
  view.iconImg = theme::AddIcon(bubble.Owner(), "Content/Icons/Hammer", Icon);
  theme::Put(*view.iconImg, {0.5f, 0.5f});
  return view;
}

}  // namespace content
