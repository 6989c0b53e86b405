// Machines that grind whatever they are given.
#include "persistence/states/property_accesses.h"
#include "tests/economy/economy_fixture.h"
#include "tests/runtime/core/fake_time.h"
#include "world/machines/factory_produce_currency_system.h"
#include "world/machines/factory_values.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {
namespace {

// Keeps the machine from grinding its own product: Money lies in the same wallet as the planks and
// stones.
struct AnythingButMoney : economy::ICurrencyFilter {
  bool Match(foundation::GlobalId id) const override { return id != economy::EconomyTest::Money; }
};

struct MachinesTest : economy::EconomyTest {
  // The counters are bound before the view subscribes to the machine, so the first inactive signal
  // is counted too.
  MachinesTest() {
    values->produceCurrency = Money;
    values->view = std::make_shared<FactoryCpView>();
    machine.AddFactory(values);
    auto place = std::make_shared<CurrencyDropPlaceValues>();
    place->SetFilter(std::make_shared<AnythingButMoney>());
    machine.AddCurrencyDropPlace(place);
    values->view->onProduceActive.Bind([this] { ++starts; });
    values->view->onProduceInactive.Bind([this] { ++stops; });
    values->view->Subscribe(machine);
  }
  // A single update of the whole length, not a row of frames.
  void Run(float seconds) {
    time.delta = seconds;
    system.Update();
  }
  int64_t Held(foundation::GlobalId id) { return currencyService.Get(machine, id); }

  ecs::GameEntity& machine = AddEntity(HouseUid);
  std::shared_ptr<FactoryValues> values = std::make_shared<FactoryValues>();
  core::FakeTime time;
  FactoryProduceCurrencySystem system{game, currencyService, time};
  int starts = 0, stops = 0;
};

TEST_F(MachinesTest, TakeABatchOfWhatTheyHold) {
  currencyService.Add(machine, config::CurrencyAmount{Planks, 2});
  currencyService.Add(machine, config::CurrencyAmount{Stone, 5});
  // 1.5 s give a progress of 0.75, so a batch takes 2 s.
  values->produceMul = 0.5f;
  Run(1.5f);
  EXPECT_FLOAT_EQ(machine.FactoryProduceProgress()->Value, 0.75f);
  struct {
    std::optional<float> FactoryProduceProgress;
  } record;
  persistence::FactoryProduceProgressPropertyAccess::Write(record, machine);
  ecs::GameEntity& loaded = game.CreateEntity();
  persistence::FactoryProduceProgressPropertyAccess::Read(record, loaded);
  EXPECT_FLOAT_EQ(loaded.FactoryProduceProgress()->Value, 0.75f) << "could be saved";
  EXPECT_EQ(starts, 1);
  Run(1);
  // A batch takes 3 pieces across currencies, here both planks and one stone.
  EXPECT_EQ(Held(Planks), 0);
  EXPECT_EQ(Held(Stone), 4);
  EXPECT_EQ(Held(Money), 2) << "half of 3, rounded up";
  EXPECT_EQ(stops, 2) << "at first, and between two batches";

  // The third batch gets only the last stone: 4 - 3 = 1, then 1 - 1 = 0. Money goes from 2 by 2
  // for the full batch and by 1 for the single stone, half of 1 rounded up, to 5.
  Run(2.1f);
  EXPECT_EQ(Held(Stone), 1);
  Run(1);
  Run(1.1f);
  EXPECT_EQ(Held(Stone), 0);
  Run(50);
  EXPECT_EQ(Held(Money), 5) << "nothing comes from nothing";
}

}  // namespace
}  // namespace world
