// Models that something else carries.
#pragma once

#include "presentation/presenters/poolable.h"

namespace media {
class KelmAnimator;
}

namespace presentation {

class AModelView : public engine::Component {
 public:
  // At the parent's place, whatever the present one.
  virtual void AttachTo(engine::Transform& parent);
};

class APoolableModelView : public Poolable<AModelView> {};
class CurrencyModelView final : public APoolableModelView {};

// For what their templates do with them.
class BlueprintModel final : public engine::Component {
 public:
  engine::Ref<media::KelmAnimator> animator;
};
class FurnitureModel final : public engine::Component {
 public:
  engine::Ref<media::KelmAnimator> animator;
};

}  // namespace presentation
