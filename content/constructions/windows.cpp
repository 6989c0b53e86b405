/*
 * Registers a window with boards in front of it. The boards are a child with a mesh of their own,
 * which the window's WorkSite is given as its things, so they can be handled apart from the
 * window.
 */
#include "content/constructions/constructions.h"
#include "content/level/street_props.h"
#include "content/level/work_site.h"
#include "engine/render.h"
#include "engine/template.h"

namespace content {

using engine::NewObject;
using engine::SceneObject;

void RegisterWindows() {
  engine::RegisterTemplate("BoardedWindow", []() -> SceneObject& {
    SceneObject& window = NewObject("BoardedWindow");
    window.AddComponent<engine::MeshRenderer>(Window());
    SceneObject& boards = NewObject("Boards", &window);
    boards.AddComponent<engine::MeshRenderer>(WindowBoards());
    window.AddComponent<WorkSite>().things = boards;
    return window;
  });
}

}  // namespace content
