/*
 * Registers loot templates named after their model. The factory puts the model under a new object
 * that carries the entity link and the loot presenter, then sets how it is picked up and how it
 * flies.
 */
#include "content/payment/loot.h"

#include "engine/template.h"
#include "engine/transform.h"
#include "presentation/loot/currency_loot_ep.h"
#include "runtime/core/entity_link.h"

namespace content {
namespace {

presentation::CurrencyLootEp& BuildLoot(const std::string& model) {
  engine::SceneObject& object = engine::NewObject(model);
  object.AddComponent<core::EntityLink>();
  engine::Instantiate(engine::Template<>(model), {.parent = &object});

  auto& loot = object.AddComponent<presentation::CurrencyLootEp>();
  world::InteractableValues& values = *loot.interactable.values;
  values.multipleInteracting = true;  // picked up in passing, whatever else one does
  values.sphereTrigger.triggerRadius = 1.6f;

  presentation::DropAnimationSettings& settings = loot.dropAnimationSettings;
  settings.throwHeight = 0.9f;
  settings.dropDuration = 0.45f;
  settings.collectDuration = 0.35f;
  // Halfway through the time this gives 0.25, and at three quarters 0.56, so nearly half the way
  // falls in the last quarter.
  settings.dropLootEase = [](float t) { return t * t; };  // drawn faster and faster
  return loot;
}

}  // namespace

void RegisterLoot(const std::string& model) {
  engine::RegisterTemplate(
      model + "Loot", [model]() -> auto& { return BuildLoot(model); });
}

}  // namespace content
