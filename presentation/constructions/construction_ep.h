// Presenters of floors and walls that are cleaned and rebuilt, and of their parts.
#pragma once

#include "engine/assets.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/constructions/construction_view.h"
#include "world/interaction/interactable_values.h"

namespace presentation {

// The template shows completion: the first event when it happens, the second at once when it has
// happened before the part was bound.
class AConstructionPartEp : public AObjectEp {
 public:
  engine::AssetRef<media::AudioData> completeSound;
  engine::TemplateEvent<> onComplete, onCompleted;

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnCompleted(ecs::GameEntity& entity);

  bool _isShownComplete = false;
};

class DirtyConstructionPartEp final : public AConstructionPartEp {
 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
};

// Its template keeps it when its entity goes, as it stays where it was installed.
class FinishConstructionPartEp final : public AConstructionPartEp {
 public:
  engine::TemplateEvent<> onStageComplete;  // the whole construction is done
  engine::Ref<engine::SceneObject> visual;

  void OnComplete() { onStageComplete.Invoke(); }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
};

class ConstructionEp final : public AObjectEp, public world::IConstructionView {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  // In the order in which they are cleaned and installed.
  std::vector<engine::Ref<DirtyConstructionPartEp>> dirtyConstructionParts;
  std::vector<engine::Ref<FinishConstructionPartEp>> finishConstructionParts;
  foundation::GlobalId constructionId;
  engine::TemplateEvent<> onUnfinished, onFinished;
  engine::TemplateEvent<float> onLastPart;  // seconds until it is finished

  // With the default values, for the template to change.
  ConstructionEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
  }

  foundation::GlobalId Id() const override { return constructionId; }
  core::EntityPresent& Present() override { return *this; }
  Parts DirtyParts() const override {
    return {dirtyConstructionParts.begin(), dirtyConstructionParts.end()};
  }
  Parts FinishParts() const override {
    return {finishConstructionParts.begin(), finishConstructionParts.end()};
  }
  void OnLastPart(float secondsLeft) override { onLastPart.Invoke(secondsLeft); }
  void OnComplete() override;

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
};

}  // namespace presentation
