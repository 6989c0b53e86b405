/*
 * Puts together the player, the tenants and the workers as templates. BuildPerson does what they
 * have in common, from the body and its animation to the agent that walks, and returns the places
 * to which more can be attached. Each builder then adds what is special to its character. What
 * hangs on a bone moves with the animation and is hidden with the body; what hangs on the root is
 * not.
 */
#include "content/characters.h"

#include "config/limb_type.h"
#include "content/character_model.h"
#include "content/notification.h"
#include "content/palette.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/template.h"
#include "presentation/characters/ai_ep.h"
#include "presentation/characters/notification_world_ui_view.h"
#include "presentation/characters/player_ep.h"
#include "presentation/characters/special_action_state_machine.h"
#include "presentation/floating_ui/currency_panels.h"
#include "presentation/payment/backpack_stacking_view.h"
#include "runtime/core/entity_link.h"
#include "world/vfx_container_view.h"

namespace content {
namespace {

using engine::NewObject;
using engine::SceneObject;
using engine::Vector3;
using presentation::BodyBone;

SceneObject& NewPoint(const char* name, SceneObject& parent, Vector3 place) {
  SceneObject& point = NewObject(name, &parent);
  point.Transform().LocalPosition(place);
  return point;
}

struct Person {
  SceneObject& body;  // may be hidden
  // A child of the chest bone and so of the body: a load leans with the chest and disappears when
  // the body is hidden.
  SceneObject& back;  // where things are carried
};

// All but the part that tells characters apart.
Person BuildPerson(presentation::CharacterEp& person, const CharacterLook& look) {
  SceneObject& root = person.Owner();
  root.AddComponent<core::EntityLink>();

  SceneObject& body = NewObject("Body", &root);
  const CharacterBones bones = BuildCharacter(body, look);
  person.animator = body.AddComponent<engine::Animator>(
      engine::Load<engine::AnimatorController>("Animations/Character"));
  // Takes the animator set just above, so it can't come earlier.
  person.focusOnTargetIKVb.animator = person.animator;
  person.focusOnTargetIKVb.lookHeight = {0, 0.4f, 0};
  using enum engine::HumanBodyBone;
  person.focusOnTargetIKVb.bodyBones = {{Spine, 0.25f, {-5, 15}, {-30, 30}},
                                        {Chest, 0.45f, {-5, 15}, {-30, 30}},
                                        {UpperChest, 0.45f, {-5, 10}, {-20, 20}},
                                        {Head, 0.65f, {-20, 25}, {-40, 40}}};

  auto& limbs = root.AddComponent<world::LimbsView>();
  limbs.root = root.Transform();
  // The middle of the hand as drawn: the arm ends at -0.20 below the elbow, and the hand's sphere
  // lies 0.02 lower and 0.005 further forward. Move it together with the model's hand.
  SceneObject& hand = NewPoint("RightHand", bones.rightForearm.Owner(), {0.015f, -0.22f, 0.025f});
  limbs.limbs = {{config::ELimbType::RightHand, hand.Transform()}};
  person.limbs = limbs;
  root.AddComponent<world::VfxContainerView>().root = root.Transform();

  // The values have to exist before the point can be put into them.
  person.incomePoint.values = std::make_shared<world::IncomePointValues>();
  person.incomePoint.values->incomePoint = NewPoint("IncomePoint", root, {0, 0.9f, 0}).Transform();

  auto& agent = root.AddComponent<engine::NavMeshAgent>();
  // The character itself names the area it may walk in, so kinds of people can differ without a
  // change here.
  agent.areaMask =
      engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName(person.NavigationAreaName()));
  agent.acceleration = 32;  // legs need a moment, thumbs none
  // The player's builder changes the agent through this field, so it must be set before
  // BuildPerson returns.
  person.navMeshAgent.values = agent;
  // At rest this is 0.74 above the ground, 0.1 below the chest's joint, and 0.3 behind the body.
  return {body, NewPoint("Back", bones.chest.Owner(), {0, -0.1f, -0.3f})};
}

// Whatever weighs something. Higher piles would hide the way.
presentation::BackpackStackingView& AddBackpack(SceneObject& back) {
  auto& backpack = back.AddComponent<presentation::BackpackStackingView>();
  backpack.root = back.Transform();
  backpack.filter = economy::CurrencyFilterAssets::Get("Carried");
  // With at most eight items a pile grows to 1.2.
  backpack.stackItemHeight = 0.15f;
  backpack.appearItemOffset = 3;
  backpack.maxItems = 8;
  return backpack;
}

// The same from all sides, as nobody turns it.
std::shared_ptr<engine::Mesh> ExclamationMark() {
  // The stroke widens upwards from 0.2, and the dot ends at 0.145, which leaves a gap between
  // them.
  return engine::SharedMesh("ExclamationMark", [](engine::MeshBuilder& mark) {
    mark.Color(palette::Red)
        .Cone({0, 0.2f, 0}, 0.055f, 0.10f, 0.36f, 0.03f)
        .Sphere({0, 0.07f, 0}, {0.075f, 0.075f, 0.075f});
  });
}

presentation::PlayerEp& BuildPlayer() {
  auto& player = NewObject("Player").AddComponent<presentation::PlayerEp>();
  // An empty look means the defaults of CharacterLook, helmet included.
  const Person person = BuildPerson(player, {});
  player.visual = person.body;
  player.stackableCurrency.values = std::make_shared<world::StackableCurrencyValues>();
  // The values made above are empty until here. The pile is on the back, under the body, so hiding
  // the player's visual hides it as well.
  player.stackableCurrency.values->view = AddBackpack(person.back);
  player.floatingUi.values = std::make_shared<presentation::FloatingUiValues>();
  player.floatingUi.values->floatings = {
      presentation::FloatingPanel<presentation::NotEnoughCurrencyFloatingUi>({0, 2.3f, 0})};
  player.navMeshAgent.values->sidestep = 0.55f;  // a thumb doesn't aim at doors

  // On the root and not on a bone, so it doesn't sway with the walk. At 1.85 it floats just above
  // a body about 1.7 high, and it stays hidden until it is needed.
  SceneObject& full = NewPoint("StackFull", player.Owner(), {0, 1.85f, 0});
  full.AddComponent<engine::MeshRenderer>(ExclamationMark());
  full.SetActive(false);
  player.stackFullView = full;
  return player;
}

presentation::TenantEp& BuildTenant() {
  auto& tenant = NewObject("Tenant").AddComponent<presentation::TenantEp>();
  // Fields not named keep their defaults, so the headwear has to be taken off expressly. The
  // returned places are not used, as a tenant has no backpack.
  BuildPerson(tenant, {.shirt = palette::Pink, .headwear = Headwear::None});
  tenant.stackableCurrency.enabled = false;
  tenant.notificationWorldUiView = AddNotification(tenant.Owner(), {0, 2.3f, 0});
  return tenant;
}

presentation::VersatileWorkerEp& BuildWorker() {
  auto& worker = NewObject("VersatileWorker").AddComponent<presentation::VersatileWorkerEp>();
  // Cap and shirt share one colour, which sets workers apart from the player's helmet and the
  // tenant's bare head.
  BuildPerson(worker, {.shirt = palette::Teal,
                       .trousers = palette::WoodDark,
                       .headwear = Headwear::Cap,
                       .headwearColor = palette::Teal});
  return worker;
}

}  // namespace

// Each template has the same name as the object its builder makes.
void RegisterCharacters() {
  engine::RegisterStateBehaviour<presentation::SpecialActionStateMachine>();
  engine::RegisterTemplate("Player", BuildPlayer);
  engine::RegisterTemplate("Tenant", BuildTenant);
  engine::RegisterTemplate("VersatileWorker", BuildWorker);
}

}  // namespace content
