// Nodes that act on all components of one kind below the animator. These are looked up at every
// update, so they may come and go while the clip plays.
#pragma once

#include <string>
#include <vector>

#include "engine/transform.h"
#include "media/animator/animation_node.h"
#include "media/animator/event_mark.h"

namespace media {

template <class TComponent>
class ComponentsKANode : public KANode {
 public:
  bool useRoot = true;
  // The components of whole subtrees: those of the named objects, or of all right below the
  // animator.
  bool allChild = true;
  std::vector<std::string> componentPaths;

  template <class V>
  void Fields(V& v) {
    v("useRoot", useRoot);
    v("allChild", allChild);
    v("componentPaths", componentPaths);
  }

 protected:
  class AComponentsAnimation : public IKelmAnimation {
   public:
    explicit AComponentsAnimation(const ComponentsKANode& node) : _node(node) {}
    void OnUpdate(float time, engine::Transform& root) override {
      // An update may get back here, by ending the clip for one.
      std::vector<TComponent*> components = std::exchange(_components, {});
      components.clear();
      _node.Collect(root.Owner(), components);
      for (TComponent* component : components) OnUpdate(time, root, *component);
      _components = std::move(components);
    }

   protected:
    virtual void OnUpdate(float time, engine::Transform& root, TComponent& component) = 0;

   private:
    const ComponentsKANode& _node;
    std::vector<TComponent*> _components;  // only to keep its memory
  };

 private:
  void Collect(const engine::SceneObject& root, std::vector<TComponent*>& into) const {
    const auto addOwn = [&](const engine::SceneObject& object) {
      if (TComponent* own = object.GetComponent<TComponent>()) into.push_back(own);
    };
    if (useRoot) addOwn(root);
    for (const std::string& path : componentPaths) {
      const engine::SceneObject* object = root.Find(path);
      if (!object) continue;
      allChild ? object->GetComponentsInChildren(into) : addOwn(*object);
    }
    if (componentPaths.empty() && allChild) {
      for (size_t i = 0; i < root.ChildCount(); ++i) root.Child(i).GetComponentsInChildren(into);
    }
  }
};

template <class TComponent>
class AComponentsExecuteEventNode : public ComponentsKANode<TComponent> {
 public:
  float normalizedSpawnTime = 0;

  template <class V>
  void Fields(V& v) {
    ComponentsKANode<TComponent>::Fields(v);
    v("normalizedSpawnTime", normalizedSpawnTime);
  }

 protected:
  class AEventAnimation : public ComponentsKANode<TComponent>::AComponentsAnimation {
    using Base = typename ComponentsKANode<TComponent>::AComponentsAnimation;

   public:
    explicit AEventAnimation(const AComponentsExecuteEventNode& node) : Base(node), _node(node) {}
    void OnUpdate(float time, engine::Transform& root) final {
      _mark.Update(time, _node.normalizedSpawnTime, root, [&] { Base::OnUpdate(time, root); });
    }
    void OnTurn(float endTime, engine::Transform& root) final {
      OnUpdate(endTime, root);
      _mark.Rearm();
    }

   protected:
    virtual void OnEvent(engine::Transform& root, TComponent& component) = 0;

   private:
    void OnUpdate(float, engine::Transform& root, TComponent& component) final {
      OnEvent(root, component);
    }

    const AComponentsExecuteEventNode& _node;
    EventMark _mark;
  };
};

}  // namespace media
