// Markers on the screen: over what they point at, or at the border, turned towards it.
#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "engine/events.h"
#include "engine/template.h"
#include "engine/ui/rect_transform.h"
#include "foundation/geometry.h"
#include "runtime/contexts/marker_entity.h"
#include "runtime/core/linkable_ui_view.h"
#include "runtime/ecs/entity_ref.h"
#include "ui/framework/ui_controller.h"
#include "world/markers.h"

namespace presentation {

// Unturned it points down.
class MarkerItemUiView final : public core::LinkableUiView<ui::UiView, ecs::MarkerEntity> {
 public:
  EMarkerType markerType = EMarkerType::Indicator;
  engine::TemplateEvent<> onVisible, onInvisible, onScreen, offScreen;
  // It lies over its target, and this far below a panel, the HUD or the upper border.
  engine::TemplateEvent<float> onRoomAbove;
  // There is no room above: so many degrees to the left there is.
  engine::TemplateEvent<float> onLeaning;
  // It only tells where the target is.
  engine::TemplateEvent<> onPointing;

  // Of the disc whose tip touches the target, and how far from there its middle is.
  float radius = 0, length = 0;
  // Of the whole pin, where nothing is above it.
  float height = 0;

  // What hangs above the target ends there, in pixels.
  float ceiling = std::numeric_limits<float>::max();
  // Where panels and the player are, in pixels too.
  std::vector<engine::Rect> taken;

  // Hidden meanwhile, whatever its marker wants.
  void GivesWay(bool givesWay);
  // Where it would stand upright over its target, in pixels. None while it is hidden or only
  // points.
  std::optional<engine::Rect> WantedRoom() const;

 private:
  void ShowOrHide(const ecs::MarkerEntity& marker);
  void Turn(engine::Quaternion turn);
  float RoomAbove() const;
  float FindLean() const;
  void Subscribe(ecs::MarkerEntity& marker, engine::SubscriptionSet& unsubscribe) override;
  // Sleeps until the next marker needs it.
  void OnClear() override { Owner().SetActive(false); }

  ecs::EntityRef<ecs::MarkerEntity> _marker;
  bool _givesWay = false, _points = true;
  float _lean = 0;
};

class MarkerUiView final : public ui::UiView {
 public:
  // Markers stay in here. Its pivot is its centre.
  engine::Ref<engine::RectTransform> containerRoot;
  std::vector<engine::Template<MarkerItemUiView>> templates;

  // The largest that fits into it, in pixels.
  foundation::Ellipse VisibilityEllipse() const;
};

class MarkerUiController final : public ui::UiController<MarkerUiView> {
 public:
  // A marker of a type without a template stays without a view.
  void Create(ecs::MarkerEntity& marker);

 private:
  MarkerItemUiView* GetOrCreate(EMarkerType type);

  std::vector<engine::Ref<MarkerItemUiView>> _items;
};

}  // namespace presentation
