// Templates: named builder functions, each returning a fresh and fully wired object.
//
//   RegisterTemplate("Fence", [] { ... return fence; });   // SceneObject& or a component of it
//   Instantiate(Template<FenceEp>("Fence"), {.position = place});
//
// Where a class has one template, that needs no name:
//
//   RegisterTemplate(BuildHudView);                         // HudView& BuildHudView()
//   Instantiate(TemplateOf<HudView>());
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/text.h"

namespace engine {

struct TemplateInfo {
  std::string name;
  std::function<SceneObject&()> build;
};

void RegisterTemplateInfo(TemplateInfo info);
// Null when nobody registered it.
const TemplateInfo* FindTemplate(std::string_view name);
// Tools that only work on data have none at all; there none is missing.
bool HasTemplates();

template <class Builder>
void RegisterTemplate(std::string name, Builder builder) {
  RegisterTemplateInfo({std::move(name), [builder]() -> SceneObject& {
                          auto& built = builder();
                          if constexpr (std::is_same_v<decltype(built), SceneObject&>) {
                            return built;
                          } else {
                            return built.Owner();
                          }
                        }});
}

// Named as the class that the builder returns.
template <class Builder>
void RegisterTemplate(Builder builder) {
  RegisterTemplate(TypeName<std::remove_reference_t<std::invoke_result_t<Builder&>>>(), builder);
}

// Where a copy goes. Without parent it becomes a root of the scene (the active one if none); with a
// parent its place counts from there, unless a position in the world is given.
struct Placement {
  SceneObject* parent = nullptr;
  bool keepWorldPlace = false;
  std::optional<Vector3> position;
  std::optional<Quaternion> rotation;
  Scene* scene = nullptr;
};

SceneObject& InstantiateObject(const TemplateInfo* info, const Placement& placement);
SceneObject& SpecimenObject(const TemplateInfo* info);

// The handle of a template whose copies carry a T. It may be empty and serves as a key.
template <class T = SceneObject>
class Template {
 public:
  Template() = default;
  Template(const TemplateInfo* info) : _info(info) {}
  explicit Template(std::string_view name) : _info(FindTemplate(name)) {}
  template <class U>
  explicit Template(const Template<U>& other) : _info(other.Info()) {}

  const TemplateInfo* Info() const { return _info; }
  explicit operator bool() const { return _info != nullptr; }
  std::string Name() const { return _info ? _info->name : ""; }
  friend bool operator==(const Template&, const Template&) = default;

  // One copy that never wakes, to read a template's settings from.
  T& Specimen() const { return PartOf(SpecimenObject(_info)); }

  static T& PartOf(SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return object;
    } else {
      T* part = object.GetComponent<T>();
      if (!part) {
        throw std::logic_error(Format("Template {0} has no {1}", object.Name(), TypeName<T>()));
      }
      return *part;
    }
  }

 private:
  const TemplateInfo* _info = nullptr;
};

template <class T>
Template<T> TemplateOf() {
  return Template<T>(TypeName<T>());
}

// The copy is placed, then wakes before the call returns. An empty template throws.
template <class T>
T& Instantiate(const Template<T>& source, const Placement& placement = {}) {
  return Template<T>::PartOf(InstantiateObject(source.Info(), placement));
}

}  // namespace engine

template <class T>
struct std::hash<engine::Template<T>> {
  size_t operator()(const engine::Template<T>& source) const noexcept {
    return std::hash<const void*>()(source.Info());
  }
};
