/*
 * Builds canvases that stand in the world: both public functions go through AddCanvas, which makes
 * the canvas and its inspector, and then add what is special to theirs.
 */
#include "content/world_canvas.h"

#include "engine/ui/canvas.h"
#include "ui/widgets/world_canvas_monitor.h"

namespace content {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

SceneObject& AddCanvas(const char* name, SceneObject& parent, Vector3 place, Vector2 size,
                       bool isBillboard) {
  SceneObject& canvas = engine::NewElement(name, &parent);
  auto& inspector = canvas.AddComponent<ui::WorldCanvasInspector>();
  inspector.canvas = canvas.AddComponent<engine::Canvas>();
  inspector.canvas->InWorld(true);
  inspector.isBillboard = isBillboard;
  engine::RectTransform& rect = engine::RectOf(canvas);
  // Size and scale cancel out: 2 by 1 meters become 200 by 100 units, shrunk to a hundredth.
  rect.Size(size * CanvasUnitsPerMeter);
  rect.LocalScale(Vector3::One() * (1 / CanvasUnitsPerMeter));
  rect.LocalPosition(place);
  return canvas;
}

}  // namespace

SceneObject& AddGroundCanvas(SceneObject& parent, Vector2 size) {
  SceneObject& canvas = AddCanvas("Ground", parent, {0, 0.06f, 0}, size, false);
  // Tips the upright canvas flat; its height of 0.06 keeps it clear of the ground.
  canvas.Transform().LocalRotation(engine::Quaternion::Euler(90, 0, 0));
  return canvas;
}

SceneObject& AddBillboard(SceneObject& parent, Vector3 place, Vector2 size) {
  SceneObject& canvas = AddCanvas("Billboard", parent, place, size, true);
  // The camera may move at any time, so one update would not do.
  canvas.GetComponent<ui::WorldCanvasInspector>()->updateEveryFrame = true;
  return canvas;
}

}  // namespace content
