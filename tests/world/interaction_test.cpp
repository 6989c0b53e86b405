/*
 * Walks characters in and out of a thing's trigger and checks, after each step, the marks the
 * interaction leaves. A test changes the thing's values or a character's place and then lets at
 * least one frame pass, since the marks only follow when the systems run. The link is kept at both
 * ends, as the thing's Uid on the character and the character's Uid on the thing, so a change to
 * one end has to keep the other in step.
 */
#include "combat/attributes.h"
#include "config/character_type.h"
#include "runtime/contexts/attribute_context.h"
#include "tests/world/standing_fixture.h"

namespace world {
namespace {

using config::ECharacterType;
using ecs::GameEntity;
using engine::Vector3;

struct InteractionTest : StandingTest {
  GameEntity& thing = NewInteractable({});
  GameEntity& player = NewCharacter({0.5f, 0, 0});
  // A reference, so a test can change the rules in the middle of a run; it is made from thing and
  // must stay declared below it.
  InteractableValues& values = ValuesOf(thing);

  // In the thing's marks, from "-" for nobody there to "interacted".
  std::string State() const {
    return thing.HasInteracted()          ? "interacted"
           : thing.HasBeginInteract()     ? "begun"
           : thing.HasInTriggerInteract() ? "there"
                                          : "-";
  }
};

TEST_F(InteractionTest, LastsAsLongAsTheCharacterStaysInTheTrigger) {
  Frame();
  EXPECT_EQ(State(), "interacted");
  EXPECT_TRUE(thing.IsPlayerNearby());
  EXPECT_EQ(player.Interacting()->Uid, thing.Uid()->Value);

  Walk(player, {1.5f, 0, 0});  // the border is outside
  Frame();
  EXPECT_EQ(State(), "-");
  EXPECT_FALSE(thing.IsPlayerNearby());
  EXPECT_FALSE(player.HasInteracting());

  values.triggerType = ETriggerType::Box;
  // Unturned, the box reaches 0.5 along x and 2 along z. The quarter turn about y swaps these, so
  // x = 1.5 is inside and z = 1.5 is not.
  values.boxTrigger.bounds.extents = {0.5f, 1, 2};
  thing.Transform()->Value->Rotation(engine::Quaternion::Euler(0, 90, 0));
  Frame();
  EXPECT_EQ(State(), "interacted") << "the box turns with the thing";
  Walk(player, {0, 0, 1.5f});
  Frame();
  EXPECT_EQ(State(), "-");
}

TEST_F(InteractionTest, EndsWhenTheThingIsClosedOrGone) {
  Frame();
  thing.IsIgnoreInteracting(true);
  Frame();
  EXPECT_EQ(State(), "-");
  EXPECT_FALSE(player.HasInteracting());

  thing.IsIgnoreInteracting(false);
  Frame();
  EXPECT_EQ(State(), "interacted");
  thing.IsDestroyed(true);
  Frame();
  EXPECT_FALSE(player.HasInteracting());
}

TEST_F(InteractionTest, BelongsToOneCharacterAndOneThing) {
  GameEntity& other = NewInteractable({1, 0, 0});
  GameEntity& second = NewCharacter({});
  // Both characters are in reach of both things, at distances of 0.5 and 0.5 or 0 and 1, yet each
  // thing gets a character of its own.
  Frames(0.2f);
  EXPECT_EQ(thing.Interacted()->Uid, player.Uid()->Value);
  EXPECT_EQ(other.Interacted()->Uid, second.Uid()->Value);

  Walk(player, {9, 0, 0});
  // Now 1.5 from other, which is on the border and so outside, second takes the thing that player
  // has left.
  Walk(second, {-0.5f, 0, 0});
  Frames(0.2f);
  EXPECT_EQ(thing.Interacted()->Uid, second.Uid()->Value);

  ValuesOf(other).multipleInteracting = true;
  Walk(player, {0.5f, 0, 0});
  Frame();
  EXPECT_EQ(other.Interacted()->Uid, player.Uid()->Value);
  EXPECT_FALSE(player.HasInteracting());
}

TEST_F(InteractionTest, IsForTheCharactersItIsMadeFor) {
  player.ReplaceCharacterType(ECharacterType::Tenant);
  Frame();
  EXPECT_EQ(State(), "-");
  values.charactersMap = {ECharacterType::Tenant};
  Frame();
  EXPECT_EQ(State(), "interacted");
}

TEST_F(InteractionTest, WaitsForACharacterToStandStillAndLookThere) {
  values.interactThreshold = true;
  Frame();
  EXPECT_EQ(State(), "there");
  Frames(0.25f);
  EXPECT_EQ(State(), "interacted");

  Walk(player, {9, 0, 0});
  // At speed 3 even half a second in the trigger is not enough, while 0.05 further down counts as
  // standing still.
  player.AddVelocity({3, 0, 0});
  Frame();
  Walk(player, {0.5f, 0, 0});
  Frames(0.5f);
  EXPECT_EQ(State(), "there");
  player.ReplaceVelocity({0.05f, 0, 0});
  Frames(0.3f);
  EXPECT_EQ(State(), "interacted");

  values.interactThreshold = false;
  values.filterByLookDir = true;
  values.angleLookDir = 45;
  const auto looks = [&](float degrees) {
    player.Transform()->Value->Rotation(engine::Quaternion::Euler(0, degrees, 0));
    Frame();
    return State() == "interacted";
  };
  EXPECT_TRUE(looks(-90));  // west, to the thing
  // This is 40 degrees off the way to the thing, within the 45 allowed; 0 would be 90 off.
  EXPECT_TRUE(looks(-50));
  EXPECT_FALSE(looks(0));
  values.lookOnType = EFocusType::Direction;
  EXPECT_TRUE(looks(30));
  EXPECT_FALSE(looks(90));
}

TEST_F(InteractionTest, ATimerGoesOnWhereItStopped) {
  values.interactType = EInteractType::Timeout;
  values.timeoutValues.timeoutS = 1;
  Frames(0.5f);
  EXPECT_NEAR(thing.InteractableProgress()->Value, 0.5f, 0.01f);
  Walk(player, {9, 0, 0});
  Frames(1);
  // The second spent away neither adds nor takes: 0.5 + 0.4 = 0.9 is short of 1, and 0.2 more
  // passes it.
  Walk(player, {});
  Frames(0.4f);
  EXPECT_EQ(State(), "begun");
  Frames(0.2f);
  EXPECT_EQ(State(), "interacted");

  values.timeoutValues.resetTimerAfterExit = true;
  Frames(0.5f);
  Walk(player, {9, 0, 0});
  Frame();
  EXPECT_EQ(thing.InteractableProgress()->Value, 0);

  player.AddAttributeId(1);
  ecs::AttributeEntity& attributes = contexts.Attribute().CreateEntity();
  attributes.AddUid(player.Uid()->Value);
  Add(attributes, combat::EAttributeType::InteractSpeed, 2);
  Walk(player, {});
  // 0.6 s at speed 2 count as 1.2 s, past the timeout of 1.
  Frames(0.6f);
  EXPECT_EQ(State(), "interacted") << "twice as fast";
}

TEST_F(InteractionTest, CountsVisitsAndHandsThingsToTheirProcessors) {
  values.interactCounterEnabled = true;
  Frames(0.5f);
  EXPECT_EQ(values.interactCounterCurrentInteracts, 1);
  thing.IsDestroyOnInteracted(true);
  Frame();
  EXPECT_TRUE(thing.IsEnabled());
  // The mark was set during a visit and did nothing; the character has to leave for a frame and
  // come in again.
  Walk(player, {9, 0, 0});
  Frame();
  Walk(player, {});
  Frame();
  EXPECT_FALSE(thing.IsEnabled());
}

}  // namespace
}  // namespace world
