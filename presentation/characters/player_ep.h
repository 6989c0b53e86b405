/*
 * Joins the common character binding with the wallet's view, so that one component presents the
 * player's body, navigation and full load. CharacterEp does the binding and asks the overrides
 * here for the type and the ground.
 */
#pragma once

#include "config/character_type.h"
#include "economy/player_views.h"
#include "presentation/characters/character_ep.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "world/stackable_currency_values.h"

namespace presentation {

class PlayerEp final : public CharacterEp, public economy::IWalletFullView {
 public:
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  core::CpInit<ecs::StackableCurrencyComponent> stackableCurrency{*this};
  // Shown while no more can be carried.
  engine::Ref<engine::SceneObject> stackFullView;
  // The body, hidden while the entity isn't visible.
  engine::Ref<engine::SceneObject> visual;

  config::ECharacterType CharacterType() const override { return config::ECharacterType::Player; }
  // Looked up at each check for ground, until the agent is enabled. The characters of AiEp wait
  // for another area.
  std::string_view NavigationAreaName() const override { return "Walkable"; }
  void ShowWalletFull(bool isFull) override;

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnVisible(ecs::GameEntity&);
  void OnVisibleRemoved(ecs::GameEntity&);
};

}  // namespace presentation
