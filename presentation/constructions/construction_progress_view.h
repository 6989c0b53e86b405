// A row of parts that attach one after the other as something grows, and detach as it shrinks.
#pragma once

#include <memory>
#include <vector>

#include "engine/events.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {
class MeshRenderer;
struct Material;
}  // namespace engine
namespace media {
class KelmAnimator;
}

namespace presentation {

// Its animator has the clips "attach", "detach", and "attached" and "detached" for their ends.
class ConstructionPart final : public engine::Component {
 public:
  enum class EPartState : uint8_t { None = 0, Attached = 1, Detached = 2 };

  engine::Ref<media::KelmAnimator> animator;
  std::vector<engine::Ref<engine::MeshRenderer>> renderers;

  // As last asked for.
  EPartState PartState() const { return _partState; }
  // Seconds until the waiting animation begins.
  float Delay() const;
  void Attach(float delay, const std::shared_ptr<engine::Material>& material, bool animated);
  void Detach(float delay, bool animated);

  void OnDestroyed() override;

 private:
  void Play(const char* clip, const char* endClip, float delay, bool animated);

  EPartState _partState = EPartState::None;
  double _playAnimationTime = 0;
  engine::Subscription _wait;
  const char* _endClip = nullptr;  // of the animation that waits or has begun
};

class ConstructionProgressView final : public engine::Component {
 public:
  float playDelay = 0.2f;  // seconds from part to part
  std::vector<engine::Ref<ConstructionPart>> parts;

  // For the parts that attach from now on.
  void SetMaterial(std::shared_ptr<engine::Material> material) { _material = std::move(material); }
  // So many of the parts, from 0 to 1, beginning with the first. They wait for those before them.
  void SetAttachProgress(float value, bool animated);
  void SetDetachProgress(float value, bool animated);
  engine::Vector3 GetPositionByProgress(float value) const;

 private:
  size_t CountAt(float value) const;

  std::shared_ptr<engine::Material> _material;
};

}  // namespace presentation
