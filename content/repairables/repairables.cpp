/*
 * Makes every row of a table into two templates: a thing that can be repaired, and the progress
 * ring that floats over it. The thing knows its ring only by name, so both have to be registered.
 * Nothing is built at registration; the templates' functions build an object when one is wanted.
 * From then on two events drive the look: they swap the mesh on one body object, and restoring
 * also starts water, dust and a short pop.
 */
#include "content/repairables/repairables.h"

#include <cmath>

#include "config/design_text.h"
#include "content/effects.h"
#include "content/palette.h"
#include "content/repairables/repairable_models.h"
#include "content/standing_ring.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/particle_effect.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "media/animator/ease.h"
#include "media/animator/kelm_animator.h"
#include "presentation/floating_ui/progress_bar_floating_ui.h"
#include "presentation/repairables/repairable_ep.h"
#include "runtime/core/entity_link.h"
#include "ui/theme.h"
#include "ui/widgets/progress_view.h"

namespace content {
namespace {

using engine::NewObject;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
namespace theme = ui::theme;

// The meshes are given as functions, so the table can be constant and a mesh is fetched only when
// a thing is built or changes its state.
struct Kind {
  const char* name;
  const char* repairable;  // in the design tables
  MeshHandle (*broken)();
  MeshHandle (*whole)();
  Vector2 size;      // what nobody walks through
  float ringHeight;  // where the work is seen; it hides nothing that lies behind
  bool hasWater;
};

// A name serves as template name, as object name and as the file name of the icon in the ring, so
// a new row needs an icon called the same. Rows that leave out hasWater get false. The lambdas
// below keep references to these rows, which is why the table must live as long as the program.
constexpr Kind Kinds[] = {
    {"MailboxRepairable", "mailbox", BrokenMailbox, Mailbox, {0.3f, 0.3f}, 1.9f},
    {"FountainRepairable", "fountain", DryFountain, Fountain, {2.5f, 2.5f}, 0.4f, true},
    {"SwingRepairable", "swing", BrokenSwing, Swing, {2.2f, 1}, 2.6f},
};

// The one source of this name: registration, the panel and the thing's list of floatings must
// agree on it.
std::string RingOf(const Kind& kind) {
  return std::string(kind.name) + "Ring";
}

// Closes while the work goes on, around what will stand here. A tool would seem to lie here.
presentation::ProgressBarFloatingUi& BuildRing(const Kind& kind) {
  // From these come three discs of 116, 106 and 78. What stays visible is a dark edge of 5 and an
  // orange band of 14 around the paper middle.
  constexpr float Size = 116, Width = 14, Edge = 5;
  SceneObject& panel = engine::NewElement(RingOf(kind));
  engine::RectOf(panel).Size({Size, Size});
  panel.AddComponent<engine::CanvasGroup>();
  panel.AddComponent<media::KelmAnimator>("Animations/Panel");
  const auto addDisc = [&](const char* name, float size, engine::Color color) -> engine::Image& {
    // A corner radius of half the size turns the box into a disc.
    engine::Image& disc = theme::AddBox(panel, name, {size, size}, color, size / 2);
    theme::Put(disc, {0.5f, 0.5f});
    return disc;
  };
  // The order matters: each disc covers the middle of the one before, and that is how the filled
  // orange disc comes to look like a ring.
  addDisc("Back", Size, theme::Ink.WithAlpha(0.75f));
  engine::Image& ring = addDisc("Ring", Size - 2 * Edge, theme::Orange.face);
  ring.Fill(engine::FillMethod::Radial);
  ring.FillAmount(0);
  engine::Image& middle = addDisc("Middle", Size - 2 * (Edge + Width), theme::Paper);
  theme::Put(theme::AddIcon(middle.Owner(), std::string("Content/Icons/") + kind.name, 64),
             {0.5f, 0.5f});

  auto& view = panel.AddComponent<presentation::ProgressBarFloatingUi>();
  view.takesRoom = true;
  // Sits on the ring's own object and moves its fill, which starts at zero.
  auto& progress = ring.Owner().AddComponent<ui::InteractProgressView>();
  progress.imageProgress = ring;
  view.interactProgressView = progress;
  return view;
}

engine::ParticleEffect& AddWater(SceneObject& parent) {
  engine::ParticleSettings water;
  water.loop = true;
  water.rate = 40;
  water.lifetime = {0.7f, 0.9f};
  water.speed = {2.2f, 2.8f};
  water.size = {0.06f, 0.12f};
  water.endSize = 0.7f;
  water.spread = 16;
  water.gravity = {0, -7, 0};
  water.colors = {Lerp(palette::Blue, palette::White, 0.6f), palette::White.WithAlpha(0.8f)};
  SceneObject& source = NewObject("Water", &parent);
  // The height of the upper bowl's rim. Thrown straight up at 2.2 to 2.8 against a gravity of 7, a
  // drop rises 0.35 to 0.56 and is back here after 0.63 to 0.8 s, so most of its lifetime is spent
  // above the bowl.
  source.Transform().LocalPosition({0, 1.1f, 0});
  return source.AddComponent<engine::ParticleEffect>(std::move(water));
}

// OutBack runs past its goal and then comes back to it. Time is a share from 0 to 1, hence the
// duration of 1.
float PopsUp(float time) {
  return media::EaseManager::Evaluate(media::EEaseType::OutBack, time, 1, 2, 0);
}

presentation::RepairableEp& BuildRepairable(const Kind& kind) {
  SceneObject& object = NewObject(kind.name);
  object.AddComponent<core::EntityLink>();
  auto& obstacle = object.AddComponent<engine::NavMeshSource>();
  obstacle.isObstacle = true;
  obstacle.center = {0, 0.5f, 0};
  obstacle.size = {kind.size.x, 1, kind.size.y};

  auto& thing = object.AddComponent<presentation::RepairableEp>();
  thing.repairsObjectId = config::IdNamed(kind.repairable);
  thing.restoredSound = std::string("Content/Audio/RenovationComplete");
  thing.floatingUi.values->floatings = {{RingOf(kind), 0, {0, kind.ringHeight, 0}}};
  // Half the longer side plus room to stand: 1.25 + 1.1 = 2.35 for the fountain, 0.15 + 1.1 = 1.25
  // for the mailbox. The dashes are drawn 0.5 further in, so whoever stands on them is well within
  // reach.
  const float radius = std::max(kind.size.x, kind.size.y) / 2 + 1.1f;
  world::InteractableValues& values = *thing.interactable.values;
  values.sphereTrigger.triggerRadius = radius;
  // Also for who is busy with the junk beside it.
  values.multipleInteracting = true;
  presentation::ViewOf(values).interactingPlaceGo = AddStandingRing(object, radius - 0.5f);

  // The mesh has an object of its own, so the pop can scale it without touching the obstacle, the
  // standing ring or the dust.
  SceneObject& body = NewObject("Body", &object);
  const Ref look(body.AddComponent<engine::MeshRenderer>(kind.broken()));
  const Ref dust(AddDustCloud(object, kind.size));
  // Stays empty for kinds without water, and is tested before use.
  const Ref<engine::ParticleEffect> water =
      kind.hasWater ? Ref(AddWater(object)) : Ref<engine::ParticleEffect>();
  thing.onBroken.Bind([look, &kind] { look->Mesh(kind.broken()); });
  // The handlers outlive this function, so they hold Refs to the objects. The kind may be held by
  // reference because it is a row of the static table.
  thing.onRestored.Bind([look, dust, water, thing = Ref(thing), &kind] {
    look->Mesh(kind.whole());
    if (water) water->Play();
    // Before it is configured, a thing gets its new mesh and its water, but no dust and no pop.
    if (!thing->IsConfigured()) return;
    // Out of the dust comes something new.
    dust->Play();
    engine::Transform& place = look->Transform();
    // Starts wide and at half height, then springs to full size in 0.45 s.
    place.LocalScale({1.1f, 0.5f, 1.1f});
    engine::ScaleTo(place, Vector3::One(), 0.45f).Ease(PopsUp).TiedTo(look);
  });
  return thing;
}

}  // namespace

void RegisterRepairables() {
  for (const Kind& kind : Kinds) {
    // The captured reference leads to the row in the table, not to a loop copy, so it stays valid
    // after the loop.
    engine::RegisterTemplate(RingOf(kind), [&kind]() -> presentation::ProgressBarFloatingUi& {
      return BuildRing(kind);
    });
    engine::RegisterTemplate(
        kind.name, [&kind]() -> presentation::RepairableEp& { return BuildRepairable(kind); });
  }
}

}  // namespace content
