/*
 * Steps an application by small fixed times to check delayed weapon effects and the scaling of a
 * body that is hit. The weapon fixture turns its two callbacks into a string of + and -, which
 * After returns and empties. The hit test needs no fixture and reads the scale directly.
 */
#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/transform.h"
#include "presentation/weapons/hit_reaction.h"
#include "presentation/weapons/weapon_model_view.h"

namespace presentation {
namespace {

struct WeaponModelViewTest : testing::Test {
  WeaponModelViewTest() {
    view.showAttackVfx.Bind([this] { told += "+"; });
    view.hideAttackVfx.Bind([this] { told += "-"; });
  }
  std::string After(float seconds) {
    // The small threshold absorbs what float subtraction leaves over, which could cost an extra
    // frame. After(0) runs no frame, so it shows what was told during the call itself.
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
    return std::exchange(told, "");
  }
  engine::Application app;
  WeaponModelView& view = engine::NewObject("Tool").AddComponent<WeaponModelView>();
  std::string told;
};

TEST_F(WeaponModelViewTest, EffectsHaveTheirTimes) {
  view.InvokeAttackVfx(0, 0);
  EXPECT_EQ(After(0), "+-");
  view.InvokeAttackVfx(0.3f, 0.1f);
  // Hiding is due after 0.1 seconds but showing only after 0.3, and nothing may be hidden before
  // it was shown.
  EXPECT_EQ(After(0.2f), "");
  EXPECT_EQ(After(0.2f), "+-");
  view.InvokeAttackVfx(0.2f, 0.5f);
  After(0.1f);
  // Both times count from the call. This use, begun at 0.1, shows at 0.3 and hides at 0.6, the
  // earlier one at 0.2 and 0.5, so neither cancels the other.
  view.InvokeAttackVfx(0.2f, 0.5f);
  EXPECT_EQ(After(0.3f), "++");
  EXPECT_EQ(After(0.3f), "--");
}

TEST_F(WeaponModelViewTest, NothingReachesWhatIsGone) {
  view.InvokeAttackVfx(0.1f, 0.2f);
  engine::Destroy(view.Owner());
  EXPECT_EQ(After(0.5f), "");
}

TEST(HitReactionTest, ABodyFindsBackToItsSize) {
  engine::Application app;
  auto& reaction = engine::NewObject("Crate").AddComponent<HitReaction>();
  engine::Transform& body = reaction.Transform();
  reaction.body = body;
  body.LocalScale({2, 2, 2});
  for (int blow = 0; blow < 5; ++blow) {
    reaction.React();
    // Four frames are 0.08 seconds, so the next blow lands while the body is still squeezed. If a
    // blow took that size for the normal one, the body would not return to 2.
    for (int frame = 0; frame < 4; ++frame) app.Step(0.02f);
    EXPECT_LT(body.LocalScale().y, 2);
  }
  for (int frame = 0; frame < 30; ++frame) app.Step(0.02f);
  EXPECT_EQ(body.LocalScale(), (engine::Vector3{2, 2, 2}));
}

}  // namespace
}  // namespace presentation
