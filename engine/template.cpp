/*
 * Keeps a registry of named builders and makes objects from it. Handles are plain pointers to its
 * entries, so these are never erased, only stripped of their builder when the application that
 * registered them ends. Both ways of making an object hold the world while they build, so that it
 * is in its place before it could wake.
 */
#include "engine/template.h"

#include <algorithm>
#include <set>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "engine/world.h"

namespace engine {
namespace {

// A map's entries keep their address as others are added, which the handles rely on; std::less<>
// lets a string_view be looked up without a copy.
std::map<std::string, TemplateInfo, std::less<>>& Templates() {
  static std::map<std::string, TemplateInfo, std::less<>> templates;
  return templates;
}

// Handles point at the registry's entries, so these outlast an application; its successor registers
// them anew.
struct RegisteredNames {
  ~RegisteredNames() {
    for (const std::string& name : names) Templates()[name].build = nullptr;
  }
  std::set<std::string> names;
};

struct Specimens {
  std::map<const TemplateInfo*, Ref<SceneObject>> byTemplate;
};

// Objects made while this lives sleep until it ends, also when a builder throws.
struct Sleep {
  Sleep() { World::Current().Hold(); }
  ~Sleep() { World::Current().Release(); }
};

SceneObject& Build(const TemplateInfo* info) {
  if (!info) throw std::invalid_argument("The template is not set");
  // An old handle gets here when its application has ended and the next hasn't registered the
  // name.
  if (!info->build)
    throw std::logic_error(Format("Nobody registered the template {0}", info->name));
  SceneObject& built = info->build();
  built.Name(info->name);
  return built;
}

}  // namespace

void RegisterTemplateInfo(TemplateInfo info) {
  std::string name = info.name;
  // Names are counted per application, so registering them again after a restart logs no error.
  if (Application::Exists() &&
      !Application::Current().Module<RegisteredNames>().names.insert(name).second) {
    LogError(
        Format("[Template] \"{0}\" is registered twice; only the later one can be used. "
               "Give one of them another name",
               name));
  }
  // Handles point at the entry: registering again gives it a new builder.
  Templates()[std::move(name)] = std::move(info);
}

const TemplateInfo* FindTemplate(std::string_view name) {
  const auto found = Templates().find(name);
  return found == Templates().end() || !found->second.build ? nullptr : &found->second;
}

bool HasTemplates() {
  return std::ranges::any_of(Templates(),
                             [](const auto& entry) { return entry.second.build != nullptr; });
}

void detail::LogMissingTemplate(std::string_view name) {
  if (HasTemplates()) LogMissingAsset(name, "template");
}

SceneObject& InstantiateObject(const TemplateInfo* info, const Placement& placement) {
  World& world = World::Current();
  Sleep sleep;
  SceneObject& built = Build(info);
  if (placement.parent) {
    built.SetParent(placement.parent, placement.keepWorldPlace);
  } else if (placement.scene) {
    world.Place(built, nullptr, *placement.scene);
  }
  // Set after the parent: a place given earlier could be taken as counting from the parent.
  if (placement.position) built.Transform().Position(*placement.position);
  if (placement.rotation) built.Transform().Rotation(*placement.rotation);
  return built;
}

SceneObject& SpecimenObject(const TemplateInfo* info) {
  Ref<SceneObject>& specimen = Application::Current().Module<Specimens>().byTemplate[info];
  // Built on first use, then shared by later calls as long as the reference holds.
  if (!specimen) {
    Sleep sleep;
    specimen = Build(info);
    // Moved before the hold ends, otherwise the specimen would wake.
    World::Current().Place(*specimen, nullptr, World::Current().Asleep());
  }
  return *specimen;
}

}  // namespace engine
