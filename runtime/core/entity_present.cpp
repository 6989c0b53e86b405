/*
 * Binds presenters to Game entities. Subscribe wakes the presenter's parts on first use, gives the
 * entity its configured components and then starts their views; OnUnsubscribe and OnClear end that
 * binding. The free functions at the end link a presenter to a given or new entity, then do the
 * same for the presenters it owns, whose entities carry the owner's uid.
 */
#include "runtime/core/entity_present.h"

#include "engine/log.h"
#include "engine/transform.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/contexts/game_context.h"

namespace core {

ICpInit::ICpInit(EntityPresent& present) {
  // Runs while the presenter's fields are being constructed. Only the address is kept, so the
  // initializer must stay in place as long as the presenter.
  present._componentInitializers.push_back(this);
}

void EntityPresent::SetPosition(engine::Vector3 position) {
  if (_entity) {
    // While bound, only the entity's position is replaced here; the transform is not touched.
    _entity->ReplacePosition(position);
  } else {
    Transform().Position(position);
  }
}

void EntityPresent::DestroyAfterDelay(float delay) {
  engine::Destroy(Owner(), delay);
}

void EntityPresent::PlaySfx(const std::shared_ptr<media::AudioData>& data) const {
  media::KelmAudio::Play(media::AudioLayers::SFX, data);
}

void EntityPresent::AwakePresent() {
  // Once per presenter, not per entity: binding it again skips all of this.
  if (std::exchange(_isAwakened, true)) return;
  for (size_t i = 0; i < _componentInitializers.size();) {
    if (_componentInitializers[i]->Enabled()) {
      _componentInitializers[i++]->Awake();
    } else {
      // The last one fills the gap and the same index is looked at again. With B disabled, A, B,
      // C, D becomes A, D, C, and D is checked next.
      _componentInitializers[i] = _componentInitializers.back();
      _componentInitializers.pop_back();
    }
  }
  for (IViewBehavior* behavior : _viewBehaviors) behavior->Initialize(Owner());
}

void EntityPresent::Subscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AwakePresent();
  _entity = &entity;
  OnBeforeSubscribe(entity, unsubscribe);
  for (ICpInit* initializer : _componentInitializers) initializer->Initialize(entity);
  // A second pass, so that every configured component is on the entity before the first view
  // starts and may read it.
  for (ICpInit* initializer : _componentInitializers) initializer->Subscribe(entity);
  OnSubscribe(entity, unsubscribe);
  _isConfigured = true;
}

void EntityPresent::OnUnsubscribe() {
  for (ICpInit* initializer : _componentInitializers) initializer->Unsubscribe();
}

void EntityPresent::OnClear() {
  if (autoDestroy) {
    engine::Destroy(Owner());
  } else {
    for (ICpInit* initializer : _componentInitializers) initializer->OnClear();
  }
  _entity = nullptr;
  _isConfigured = false;
}

void EntityPresent::OnViewDestroyed() {
  _entity = nullptr;
  for (IViewBehavior* behavior : _viewBehaviors) {
    if (auto* disposable = dynamic_cast<di::IDisposable*>(behavior)) disposable->Dispose();
  }
}

void Initialize(EntityPresent& present, ecs::GameEntity& entity, ecs::GameContext& context) {
  // The first presenter keeps the entity. This one stays unbound, and so do those it owns, because
  // the return skips them too.
  if (entity.HasLinkable()) {
    engine::LogError(engine::Format("[EntityPresent] {0} stands for the same thing as {1}, which "
                                    "counts",
                                    present.ScenePath(), entity.Linkable()->Value->ScenePath()),
                     &present);
    return;
  }
  present.Link(entity);
  InitializeOwned(present, entity, context);
}

ecs::GameEntity& Initialize(EntityPresent& present, ecs::GameContext& context) {
  ecs::GameEntity& entity = context.CreateEntity();
  Initialize(present, entity, context);
  return entity;
}

void InitializeOwned(EntityPresent& present, ecs::GameEntity& ownerEntity,
                     ecs::GameContext& context) {
  // Owned entities refer to their owner by this value, not by pointer.
  const Uid owner = ownerEntity.Uid()->Value;
  for (const auto& owned : present.ownedPresents) {
    if (!owned) continue;
    ecs::GameEntity& entity = context.CreateEntity();
    // Added before binding, so the owned presenter can already read its owner while it subscribes.
    entity.AddOwner(owner);
    Initialize(*owned, entity, context);
  }
}

}  // namespace core
