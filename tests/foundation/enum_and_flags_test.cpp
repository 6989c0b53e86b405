/*
 * Checks that enumerators turn into names and back, that flags are matched by shared bits, and
 * that merging lists of references leaves surviving items in their slots. The tests share no
 * state.
 */
#include <gmock/gmock.h>

#include "foundation/enum_text.h"
#include "foundation/flags.h"
#include "foundation/merge.h"

namespace foundation {
namespace {

enum class EKind : uint8_t { Player = 0, Tenant = 2 };
ENUM_NAMES(EKind, Player, Tenant)

TEST(EnumText, NamesAndParses) {
  EXPECT_EQ(ToName(EKind::Tenant), "Tenant");
  EXPECT_THROW(ToName(EKind(1)), std::out_of_range);
  EXPECT_EQ(AsEnumOrDefault("Tenant", EKind::Player), EKind::Tenant);
  EXPECT_EQ(AsEnumOrDefault("2", EKind::Player), EKind::Tenant);
  // Cut to eight bits, both 258 and -254 would become 2, which is Tenant, so the range has to be
  // checked before the cast.
  for (const char* text : {"", "tenant", "Ghost", "258", "-254"}) {
    EXPECT_EQ(AsEnumOrDefault(text, EKind::Player), EKind::Player) << text;
  }
}

TEST(Flags, TestBits) {
  enum class EOption : uint8_t { None = 0, Silent = 1, NoSound = 4 };
  EXPECT_TRUE(Has(EOption(5), EOption::NoSound));
  EXPECT_FALSE(Has(EOption(5), EOption::None));
  // 1 and 3 share just bit 0, and one common bit is enough.
  EXPECT_TRUE(Has(1, 3));
  EXPECT_EQ(GetCountZeroBitsOnTheRight(0), 32);
  EXPECT_EQ(GetCountZeroBitsOnTheRight(8), 3);
  EXPECT_EQ(GetCountZeroBitsOnTheRight(INT32_MIN), 31);

  IntFlags flags;
  // Bit numbers wrap at 32, so 33 sets bit 1.
  flags.Set(33);
  flags.Set(31);
  EXPECT_TRUE(flags.Has(1));
  flags.Unset(1);
  EXPECT_EQ(flags.Value, INT32_MIN);
}

struct Thing : engine::Object {};

TEST(Merge, KeepsSlotsAndFillsFreeOnes) {
  Thing a, b, c, d, e;
  const engine::Ref<Thing> none, A(a), B(b), C(c), D(d), E(e);
  using testing::ElementsAre;
  // A is absent from the second list, so D takes its slot and E takes the empty one.
  EXPECT_THAT(Merge<Thing>({A, B, none, C}, {B, D, C, E}), ElementsAre(D, B, E, C));
  // The repeated A leaves a hole in the middle, while in the next case the hole is at the end and
  // is cut off.
  EXPECT_THAT(Merge<Thing>({A, A, B}, {A, B}), ElementsAre(A, none, B));
  EXPECT_THAT(Merge<Thing>({A, B, A}, {A, B}), ElementsAre(A, B));
  EXPECT_THAT(Merge<Thing>({none, A, none}, {A, B}), ElementsAre(none, A, B));
}

}  // namespace
}  // namespace foundation
