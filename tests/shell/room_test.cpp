// The renovation of one room with real tools, money and saves. The test only opens each step, as
// the story does, and walks the player about.
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "config/constructions_base.h"
#include "config/design_text.h"
#include "economy/currency_service.h"
#include "presentation/constructions/construction_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "runtime/contexts/weapon_context.h"
#include "tests/shell/small_level.h"

namespace {

using ecs::GameEntity;
using engine::Vector3;

// The ids hallFloor and hallWalls are also the parameters of the suite at the end, by which the
// tests find their construction. They have to be changed together.
constexpr const char* Room = R"({"objects": [
  {"template": "GameCamera"},
  {"template": "Location", "options": {"name": "Yard", "player": "player"}},
  {"template": "Player", "id": "player", "position": [0, 0.2, -3]},
  {"template": "Ground", "options": {"size": [30, 30], "walkable": {"from": [-8, -8], "to": [8, 10]}}},
  {"template": "Floor", "id": "hallFloor", "position": [0, 0, 4.5], "options": {"size": [5.8, 4.8]}},
  {"template": "RoomWalls", "id": "hallWalls", "options": {"paint": "#7fb5ae", "walls": [
    {"from": [-3, 2], "to": [-3, 7], "height": 1.5}, {"from": [-3, 7], "to": [3, 7], "height": 0.85}]}}
]})";

struct RoomTest : SmallLevel, testing::TestWithParam<const char*> {
  // No story: its things don't stand here, and its only action never comes.
  RoomTest() : SmallLevel(Room, R"({"dict": {"Yard": {"actions": {}}}})") {}

  // Looked up on each call by the name under test, so no entity is kept across ComeBack.
  GameEntity& Construction() {
    return *GetEntityWithPrimaryGlobalId(visit->Game(), config::IdNamed(GetParam()));
  }
  // The cast to a reference throws if the entity is linked to another kind of view, which ends the
  // test there.
  presentation::ConstructionEp& View() {
    return dynamic_cast<presentation::ConstructionEp&>(*Construction().Linkable()->Value);
  }
  Vector3 Middle() {
    const world::BoxTrigger& room = View().interactable.values->boxTrigger;
    return room.point->Position() + room.bounds.center;
  }

  // Goes from part to part and turns there, until so many are left.
  void Work(const world::IConstructionView::Parts& parts, long left) {
    const auto isOpen = [](const auto& part) {
      // A part may be empty or have no entity, and then it counts as done.
      return part && part->Entity() && !part->Entity()->IsComplete();
    };
    for (const auto& part : parts) {
      for (float yaw = 0; yaw < 360 && isOpen(part); yaw += 90) {
        if (std::ranges::count_if(parts, isOpen) <= left) return;
        const Vector3 place = part->Transform().Position();
        // Stands 0.9 away from the part on the side of the room's middle, so he stays inside and
        // not behind a wall.
        visit->Stand(place + (Middle() - place).Normalized() * 0.9f, yaw);
        visit->Run(1.5f);
      }
    }
  }
};

TEST_P(RoomTest, IsCleanedPaidAndRebuilt) {
  const config::ConstructionVo settings =
      visit->Get<config::IConstructionsBase>().Get(config::IdNamed(GetParam()));
  for (const foundation::GlobalId tool : {settings.cleanWeaponId, settings.installWeaponId}) {
    const core::Uid player = visit->Player().Uid()->Value;
    // Tools that the player already has are left alone. This also covers a construction that is
    // cleaned and rebuilt with the same tool.
    if (visit->Get<combat::IWeaponService>().GetWeapon(player, tool)) continue;
    combat::CreateWeapon(visit->Get<ecs::Contexts>().Weapon(), tool, 1, player);
  }
  visit->Stand(Middle());
  visit->Run(1);
  ASSERT_TRUE(Construction().IsLocked()) << "nobody has opened it";

  // Floor and walls wait for different tools.
  for (auto* view : visit->All<presentation::ConstructionEp>()) {
    view->Entity()->IsIgnoreInteracting(false);
  }
  visit->Run(1);
  ASSERT_FALSE(Construction().IsLocked());
  const auto all = std::ssize(View().DirtyParts());
  // Works until at most half is left: of 9 parts 4 may stay open, so at least 5 are done. That is
  // more than the 0.4 checked before and after coming back.
  Work(View().DirtyParts(), all / 2);
  EXPECT_GT(Construction().StageProgress()->Value, 0.4f);
  ComeBack();
  EXPECT_GT(Construction().StageProgress()->Value, 0.4f);
  visit->Stand(Middle());
  // After coming back he first stands in the room for a second, so that it has noticed him before
  // the work goes on.
  visit->Run(1);
  Work(View().DirtyParts(), 0);
  visit->Run(2);
  ASSERT_TRUE(Construction().IsClean());

  ComeBack();
  auto* wallets = &visit->Get<economy::ICurrencyService>();
  // Gives him the full price, so paying can't fail for lack of money. The balance is read
  // afterwards and is what the payment is measured against.
  wallets->PlayerAdd(settings.price);
  const int64_t money = wallets->PlayerGet(settings.price[0].id);
  Construction().IsCurrencyDropActive(true);
  visit->Stand(
      View().FindPresents<presentation::CurrencyDropPlaceEp>().at(0)->Transform().Position());
  // He pays by standing on the place. The clean room stays locked until the price is complete, so
  // being unlocked shows that it was paid.
  visit->Run(15);
  ASSERT_FALSE(Construction().IsLocked());
  // Meanwhile what the dirt hid was picked up.
  EXPECT_GE(wallets->PlayerGet(settings.price[0].id), money - settings.price[0].value);

  ComeBack();
  visit->Stand(Middle());
  visit->Run(1);
  Work(View().FinishParts(), all / 2);
  ComeBack();
  visit->Stand(Middle());
  visit->Run(1);
  Work(View().FinishParts(), 0);
  visit->Run(3);
  ASSERT_TRUE(Construction().IsComplete());
  ComeBack();
  EXPECT_TRUE(Construction().IsComplete());
  // Checked after another return, so the finished look must come from the save and not from the
  // work just done.
  EXPECT_TRUE(View().finishConstructionParts[0]->visual->ActiveInHierarchy());
}

// The parameter becomes the end of the test's name, where only letters, digits and underscores are
// allowed.
INSTANTIATE_TEST_SUITE_P(Rooms, RoomTest, testing::Values("hallFloor", "hallWalls"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
