/*
 * Hands out effects from a queue of idle instances for each template, and makes a new one when no
 * living one is left. Each new instance gets a callback that detaches it, deactivates it and puts
 * it back in its queue. Play adds placement to Spawn and then starts the effect.
 */
#include "media/effects/vfx_pool.h"

#include <deque>

#include "engine/transform.h"

namespace media {

// Must be owned by a shared_ptr, or weak_from_this would be empty and no effect would return to
// the queue.
struct VfxPool::Pool : std::enable_shared_from_this<Pool> {
  engine::Template<VfxObject> prefab;
  std::deque<engine::Ref<VfxObject>> idle;

  VfxObject& Spawn() {
    VfxObject& instance = NextOrNew();
    instance.Owner().SetActive(true);
    // Marks it as in use; otherwise Dispose and OnStopped would ignore it and it would never come
    // back.
    instance.OnSpawned();
    return instance;
  }

  VfxObject& NextOrNew() {
    while (!idle.empty()) {
      const engine::Ref<VfxObject> instance = idle.front();
      idle.pop_front();
      // Some die with their scene.
      if (instance && !instance->IsDestroyPending()) return *instance;
    }
    VfxObject& instance = engine::Instantiate(prefab);
    // An effect may outlive the pool.
    instance.SetDespawn([pool = weak_from_this()](VfxObject& stopped) {
      // An idle effect must not stay below the target it was attached to.
      if (stopped.Owner().Parent()) stopped.Owner().SetParent(nullptr);
      stopped.Owner().SetActive(false);
      if (const auto alive = pool.lock()) alive->idle.push_back(stopped);
    });
    return instance;
  }
};

VfxPool& VfxPool::Instance() {
  static engine::Ref<VfxPool> instance;
  if (!instance || instance->IsDestroyPending()) {
    instance = engine::NewObject("[Vfx] Pool").AddComponent<VfxPool>();
  }
  return *instance;
}

VfxObject& VfxPool::Spawn(const engine::Template<VfxObject>& vfxPrefab) {
  // A template seen for the first time gets a null entry here, which is filled next.
  std::shared_ptr<Pool>& pool = _pools[vfxPrefab];
  if (!pool) {
    pool = std::make_shared<Pool>();
    pool->prefab = vfxPrefab;
  }
  return pool->Spawn();
}

VfxObject& VfxPool::Play(const engine::Template<VfxObject>& vfxPrefab, engine::Transform& target,
                         bool alignWithTarget, bool attachToTarget) {
  VfxObject& instance = Spawn(vfxPrefab);
  instance.Transform().Position(target.Position());
  if (alignWithTarget) instance.Transform().Rotation(target.Rotation());
  if (attachToTarget) instance.Owner().SetParent(&target.Owner());
  instance.Play();
  return instance;
}

}  // namespace media
