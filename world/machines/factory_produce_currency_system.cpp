/*
 * Turns currency held by a machine into another kind over time. While the machine's wallet holds
 * something its drop place accepts, the elapsed time grows; when it is full, a batch is taken and
 * the product goes into the same machine's wallet. FactoryCpView passes progress and completion on
 * to the scene's events.
 */
#include "world/machines/factory_produce_currency_system.h"

#include <cmath>

#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/di/binding.h"
#include "world/machines/factory_values.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {

void FactoryCpView::OnSubscribe(ecs::GameEntity&) {
  Subscriptions().Add(Value().Progress().Subscribe([this](float value) { OnProgress(value); }));
  Subscriptions().Add(Value().ProduceComplete().Subscribe([this] { onProduceComplete.Invoke(); }));
}

void FactoryCpView::OnProgress(float progress) {
  onProgress.Invoke(progress);
  // Progress of 0.5 is active; 0, and 0.999 or more, are not. The events below come only when this
  // changes.
  const bool isActive = progress > 0 && progress < 0.999f;
  if (_isActive == isActive) return;
  _isActive = isActive;
  isActive ? onProduceActive.Invoke() : onProduceInactive.Invoke();
}

void FactoryProduceCurrencySystem::Update() {
  for (ecs::GameEntity& machine : _machines.GetEntities()) Produce(machine);
}

void FactoryProduceCurrencySystem::Produce(ecs::GameEntity& machine) {
  const auto values = machine.Factory()->Value;
  auto held = economy::GetAllCurrencyByFilter(_currencyService.GetOrCreateWallet(machine),
                                              machine.CurrencyDropPlace()->Value->CurrencyFilter());
  // Without input the time stands still but isn't reset, so production goes on from there later.
  if (config::Sum(*held) == 0) return;

  const float elapsed = values->ProduceTimeElapsedS() + _timeProvider.DeltaTime();
  values->ProduceTimeElapsedS(elapsed);
  if (!values->IsElapsed()) {
    // 1.5 s of 6 s gives 0.25.
    machine.ReplaceFactoryProduceProgress(elapsed > 0 ? elapsed / values->produceTimeS : 0);
    return;
  }
  values->ProduceTimeElapsedS(0);
  machine.ReplaceFactoryProduceProgress(0);

  int64_t taken = 0;
  for (const config::CurrencyAmount& amount : *held) {
    // With a batch of 5 and 3, 4 and 6 held, it takes 3, then 2, and stops at the third. Only what
    // Sub really took is counted.
    const int64_t part = std::min(amount.value, values->produceBatchSize - taken);
    if (part <= 0) break;
    if (_currencyService.Sub(machine, config::CurrencyAmount{amount.id, part})) taken += part;
  }
  // Rounded up: 5 taken at a produceMul of 0.5 make 2.5, so 3. The product is never less than 1.
  const float produced = std::ceil(values->produceMul * static_cast<float>(taken));
  values->ProduceComplete().Raise();
  _currencyService.Add(machine,
                       config::CurrencyAmount{values->produceCurrency,
                                              std::max<int64_t>(engine::ToInt64(produced), 1)});
}

BOUND_AS(FactoryProduceCurrencySystem, ecs::ISystem)

}  // namespace world
