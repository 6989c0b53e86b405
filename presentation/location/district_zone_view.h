#pragma once

#include "engine/navigation.h"
#include "engine/text.h"
#include "media/animator/kelm_animator.h"

namespace presentation {

// What covers a part of the location that is still closed.
class DistrictZoneView final : public engine::Component {
 public:
  engine::Ref<media::KelmAnimator> animator;
  engine::Ref<engine::NavMeshModifierVolume> navMeshModifierVolume;
  engine::TemplateEvent<std::string> setRequiredDistrictLevel;
  std::string zoneName;

  // False when it is hidden already. It never comes back.
  bool Hide(bool animated) {
    if (std::exchange(_isHidden, true)) return false;
    if (animated) {
      navMeshModifierVolume->Enabled(false);
      animator->Play("hide");
    } else {
      Owner().SetActive(false);
    }
    return true;
  }
  void SetRequiredDistrictLevel(int level) {
    setRequiredDistrictLevel.Invoke(engine::Format("{0}", level));
  }

 private:
  bool _isHidden = false;
};

}  // namespace presentation
