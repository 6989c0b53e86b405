// Which container serves what: one for the whole run, below it one for each scene with a
// SceneScope.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/events.h"
#include "engine/template.h"

namespace engine {
class Component;
class Scene;
}  // namespace engine

namespace di {

class Container;
class ContainerBuilder;
class ProjectScope;
class SceneScope;

// Builds the project container; called once, before the first scene loads. Templates whose object
// is inactive are skipped. From then on containers end with their scenes and with the application.
Container& CreateProjectContainer(const std::vector<engine::Template<ProjectScope>>& templates);
// Throws before CreateProjectContainer and after the application has quit.
Container& ProjectContainer();

// Throws when the scene has none (yet).
Container& GetSceneContainer(const engine::Scene& scene);
void CreateSceneContainer(SceneScope& scope);

// Both count for the scene's next container only, and throw when said twice. The callback binds
// ahead of the scene's own installers; the parent takes the place of the project container.
void PreInstallScene(const engine::Scene& scene, std::function<void(ContainerBuilder&)> install);
void OverrideSceneParentContainer(const engine::Scene& scene, Container& parent);

// Something without which the game can't start has failed; the error goes to the log. Nothing
// half-started runs from then on.
engine::Signal<>& OnStartFailed();

}  // namespace di
