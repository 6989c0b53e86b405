/*
 * Builds the things a player can buy or find and registers each under the name by which levels
 * place it. A bought building is made of the same parts: a present with its id, a body over a
 * plot, a pay plate in front and panels above, put together by the helpers in the first half.
 * Locking and unlocking then switch those parts through handlers bound to the building's events.
 * Traders and loot go their own way, as neither rises from a plot. Rows in the tables hold what
 * differs, so a new building of a known kind needs a row and a mesh.
 */
#include "content/buildings/buildings.h"

#include "config/design_text.h"
#include "content/buildings/building_models.h"
#include "content/buildings/building_site.h"
#include "content/buildings/site_models.h"
#include "content/buildings/tool_stand_models.h"
#include "content/effects.h"
#include "content/new_present.h"
#include "content/payment/pay_zone.h"
#include "content/solid.h"
#include "engine/assets.h"
#include "engine/navigation.h"
#include "engine/particle_effect.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "media/audio/audio_data.h"
#include "presentation/camera/camera_glance.h"
#include "presentation/converters/converter_ep.h"
#include "presentation/converters/converter_panels.h"
#include "presentation/factories/factory_ep.h"
#include "presentation/factories/factory_panel.h"
#include "presentation/generators/generator_ep.h"
#include "presentation/generators/generator_panel.h"
#include "presentation/payment/stock_ep.h"
#include "presentation/stations/craft_timer_panel.h"
#include "presentation/stations/open_craft_panel.h"
#include "presentation/stations/station_ep.h"
#include "presentation/upgrades/weapon_loot_ep.h"
#include "presentation/upgrades/weapon_upgrade_ep.h"
#include "presentation/upgrades/weapon_upgrade_panels.h"
#include "ui/theme.h"

namespace content {
namespace {

using engine::NewObject;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using presentation::FloatingPanel;

// The building stands at the back of its plot; money and goods change hands in front of it.
struct Site {
  // A function and not a mesh, so that the tables can be constant and a mesh is asked for only
  // when a building is made.
  MeshHandle (*plot)();
  // Places relative to the building's own origin. Negative z is the front: Large has its body at
  // 0.6 and its plate at -0.6.
  Vector3 body, front;
  Vector2 payZone;
};
constexpr Site Large{BuildPlot, {0, 0, 0.6f}, {0, 0, -0.6f}, {1.8f, 1.15f}};
constexpr Site Small{SmallBuildPlot, {0, 0, 0.4f}, {0, 0, -0.45f}, {1.5f, 0.95f}};
// Left and right keep 0.65 from the middle, so a factory can take its input on one side and pile
// its goods on the other.
constexpr Vector3 FrontMiddle{0, 0, -0.75f}, FrontLeft{-0.65f, 0, -0.75f},
    FrontRight{0.65f, 0, -0.75f};
constexpr Vector3 PanelPlace{0, 2, 0}, CounterPlace{0, 2.9f, 0};

// The name is that of the template and of the object made from it; the id is looked up in the
// config and must be known there. Three tables share this row, and the builder given to Register
// decides what becomes of it.
struct Plain {
  const char *name, *id;
  MeshHandle (*mesh)();
};
constexpr Plain Generators[] = {
    {"AppleTree", "appleTree", AppleTree},
    {"BerryBushes", "berryBushes", BerryBushes},
};

struct Factory {
  const char *name, *id;
  MeshHandle (*mesh)();
  // A file in Content/Icons/, shown on the plate where the input is handed over.
  const char* inputIcon;
};
constexpr Factory Factories[] = {
    {"JuiceStand", "juiceStand", JuiceStall, "Fruit"},
    {"Sawmill", "sawmill", Sawmill, "Wood"},
};

struct Upgrade {
  const char *name, *id;
  MeshHandle (*mesh)();
  Vector2 footprint;
  // Refers to Large or Small, which last as long as the program. A temporary Site must not be put
  // here.
  const Site& site;
};
constexpr Upgrade Upgrades[] = {
    {"ToolShed", "toolShed", ToolShed, {1.9f, 0.9f}, Large},
    {"CleaningCart", "cleaningCart", CleaningCart, {1, 0.6f}, Small},
    {"Anvil", "anvil", Anvil, {0.9f, 0.8f}, Small},
};

constexpr Plain Traders[] = {
    {"WoodTrader", "woodTrader", WoodStall},
    {"StoneTrader", "stoneTrader", StoneStall},
    {"MetalTrader", "metalTrader", MetalStall},
};

constexpr Plain Loots[] = {
    {"CrowbarLoot", "crowbarLoot", CrowbarStump},
    {"JackhammerLoot", "jackhammerLoot", JackhammerBox},
};

std::shared_ptr<media::AudioData> Sound(const char* name) {
  return engine::Load<media::AudioData>(std::string("Content/Audio/") + name);
}

// The center is given on the ground and raised by half the height, so that the box stands on it: a
// size of 1 upwards puts the middle at 0.5.
engine::NavMeshSource& AddObstacle(SceneObject& object, Vector3 center, Vector3 size) {
  auto& obstacle = object.AddComponent<engine::NavMeshSource>();
  obstacle.isObstacle = true;
  obstacle.center = center + Vector3{0, size.y / 2, 0};
  obstacle.size = size;
  return obstacle;
}

// Rises from its plot when it is bought, and stirs when work begins.
void AddBody(presentation::ABuildingEp& building, const MeshHandle& mesh, Vector2 footprint,
             const Site& site = Large) {
  SceneObject& ground = NewObject("Plot", &building.Owner());
  ground.AddComponent<engine::MeshRenderer>(site.plot());
  SceneObject& body = NewObject("Body", &building.Owner());
  auto& renderer = body.AddComponent<engine::MeshRenderer>(mesh);
  body.Transform().LocalPosition(site.body);
  auto& glance = body.AddComponent<presentation::CameraGlance>();
  // Leaves 0.2 to either side of the building: a footprint 1.9 wide gives 1.15.
  glance.halfWidth = footprint.x / 2 + 0.2f;
  engine::ParticleEffect& dust = AddDustCloud(building.Owner(), footprint);
  dust.Transform().LocalPosition(site.body);
  // It starts out as if locked: plot shown, body hidden, obstacle off. The handler of onLocked
  // brings back just this state, so a part added here has to be reset there too.
  body.SetActive(false);
  // Not on the body, which stirs. One walks over an empty plot.
  const Ref obstacle(AddObstacle(building.Owner(), site.body, {footprint.x, 1, footprint.y}));
  obstacle->Enabled(false);

  building.unlockedSound = Sound("ClaimButton");  // the fanfare comes when it stands
  building.onLocked.Bind([body = Ref(body), ground = Ref(ground), obstacle] {
    body->SetActive(false);
    obstacle->Enabled(false);
    ground->SetActive(true);
  });
  // The handlers outlive this call, so they hold a Ref to each part instead of a reference to a
  // local name.
  building.onUnlocked.Bind([renderer = Ref(renderer), ground = Ref(ground), dust = Ref(dust),
                            glance = Ref(glance), present = Ref(building), obstacle] {
    // Comes first, since PutUp asks for an active building.
    renderer->Owner().SetActive(true);
    obstacle->Enabled(true);
    // A building that is not configured yet just stands there: the plot goes at once, without
    // dust, fanfare or a glance of the camera. In the other case the plot stays until PutUp makes
    // it vanish.
    if (!present->IsConfigured()) return ground->SetActive(false);
    UpdateGround(present->Owner());
    PutUp(*renderer, *ground, *dust);
    glance->Look();
  });
  building.onStartProduce.Bind([body = Ref(body)] {
    // Work can begin while the body is hidden, and then there is nothing to stir.
    if (body->ActiveInHierarchy()) {
      engine::PunchScale(body->Transform(), Vector3{-0.05f, 0.08f, -0.05f}, 0.5f, 3);
    }
  });
}

// The zone is added to the building's owned presents, which a zone made by AddPayZone alone would
// not be. It is returned so that callers can keep it or change it. A template, as it needs no more
// of a building than Owner and ownedPresents.
template <class TBuilding>
presentation::CurrencyDropPlaceEp& SellAt(TBuilding& building, Vector3 place,
                                          Vector2 size = Large.payZone) {
  auto& zone = AddPayZone(building.Owner(), place, size);
  building.ownedPresents.push_back(zone);
  return zone;
}

// There is no stock before there are goods.
void AddStockAt(presentation::ABuildingEp& building, Vector3 place, int columns, int rows) {
  presentation::StockEp& stock = AddStock(building.Owner(), place, columns, rows, 4);
  building.ownedPresents.push_back(stock);
  // Only the renderer is switched, so the stock's object stays active while its pallet can't be
  // seen. The object must have a renderer, as this is not checked.
  auto& pallet = *stock.Owner().GetComponent<engine::MeshRenderer>();
  pallet.Enabled(false);
  building.onLocked.Bind([pallet = Ref(pallet)] { pallet->Enabled(false); });
  building.onUnlocked.Bind([pallet = Ref(pallet), present = Ref(building)] {
    pallet->Enabled(true);
    if (!present->IsConfigured()) return;
    // Set small before the tween, so that the pallet grows from a tenth to full size in 0.3
    // seconds. When not configured it keeps its size and is simply shown.
    pallet->Transform().LocalScale(Vector3::One() * 0.1f);
    engine::ScaleTo(pallet->Transform(), Vector3::One(), 0.3f);
  });
}

// Around it, and as far as one stands to pay for it, but not where its neighbours' plates begin.
void LetInteract(presentation::AWorkplaceEp& building,
                 const presentation::CurrencyDropPlaceEp& plate, float halfWidth = 1.5f) {
  constexpr float Behind = 1.5f;
  // How far the plate's outer edge lies in front of the building's origin. A plate at z -0.6 that
  // reaches 0.5 each way gives 1.1.
  const float front =
      plate.interactable.values->boxTrigger.bounds.extents.z - plate.Transform().LocalPosition().z;
  world::InteractableValues& values = *building.interactable.values;
  values.triggerType = world::ETriggerType::Box;
  // Middle and half size of a box from -front to Behind. With a front of 1.1 the middle is at 0.2
  // and the half depth is 1.3, so it runs from -1.1 to 1.5.
  values.boxTrigger.bounds = {{0, 0, (Behind - front) / 2}, {halfWidth, 1, (Behind + front) / 2}};
}

presentation::GeneratorEp& BuildGenerator(const Plain& row) {
  auto& generator = NewPresent<presentation::GeneratorEp>(row.name);
  generator.id = config::IdNamed(row.id);
  AddBody(generator, row.mesh(), {1.2f, 0.6f});
  SellAt(generator, Large.front);
  AddStockAt(generator, FrontMiddle, 3, 1);
  generator.floatingUi.values->floatings = {
      FloatingPanel<presentation::GeneratorFloatingUiView>(CounterPlace)};
  return generator;
}

// What is to be brought lies on it as a picture.
void AddPicture(const presentation::CurrencyDropPlaceEp& zone, const char* icon) {
  SceneObject& ground = *presentation::ViewOf(*zone.interactable.values).interactingPlaceGo;
  ui::theme::AddIcon(ground, std::string("Content/Icons/") + icon, 64);
}

// A factory has two plates: one in front where it is bought, and one on the left that takes what
// it works on. Both are owned by it, and the fields tell them apart.
presentation::FactoryEp& BuildFactory(const Factory& row) {
  auto& factory = NewPresent<presentation::FactoryEp>(row.name);
  factory.id = config::IdNamed(row.id);
  AddBody(factory, row.mesh(), {1.9f, 0.7f});
  factory.startProduceSound = Sound("WorkBegun");
  factory.completeSound = Sound("WorkDone");
  factory.buyFactoryCurrencyDrop = SellAt(factory, Large.front);
  auto& input = SellAt(factory, FrontLeft, {1, 0.9f});
  // The input plate shows the picture of the goods in place of a remaining price.
  input.remainingPrice.enabled = false;
  AddPicture(input, row.inputIcon);
  factory.inCurrencyDrop = input;
  AddStockAt(factory, FrontRight, 2, 2);
  factory.floatingUi.values->floatings = {
      FloatingPanel<presentation::FactoryFloatingUiView>(PanelPlace)};
  return factory;
}

presentation::StationEp& BuildWorkbench() {
  auto& station = NewPresent<presentation::StationEp>("Workbench");
  station.id = config::IdNamed("workbench");
  AddBody(station, Workbench(), {1.9f, 0.7f});
  // The trigger is measured from the plate, so the plate has to be made first.
  LetInteract(station, SellAt(station, Large.front));
  station.floatingUi.values->floatings = {
      FloatingPanel<presentation::OpenCraftStationFloatingUiView>(PanelPlace),
      FloatingPanel<presentation::CraftTimerFloatingUiView>(PanelPlace)};
  return station;
}

presentation::WeaponUpgradeEp& BuildUpgrade(const Upgrade& row) {
  auto& building = NewPresent<presentation::WeaponUpgradeEp>(row.name);
  building.id = config::IdNamed(row.id);
  AddBody(building, row.mesh(), row.footprint, row.site);
  // Must be set before LetInteract, which is given the plate through this field. Site and plate
  // size come from the same row, so a small plot gets a small plate.
  building.buyCurrencyDropEp = SellAt(building, row.site.front, row.site.payZone);
  LetInteract(building, *building.buyCurrencyDropEp);
  building.floatingUi.values->floatings = {
      FloatingPanel<presentation::WeaponUpgradeFloatingUiView>(PanelPlace),
      FloatingPanel<presentation::WeaponUpgradeTimerFloatingUiView>(PanelPlace)};
  return building;
}

// Traders are there from the beginning, and have a price of their own for their service, once there
// is something to trade. They turn their backs to the fence in the south; the roof must not hide
// the price, nor the panel the player.
presentation::ConverterEp& BuildTrader(const Plain& row) {
  auto& trader = NewPresent<presentation::ConverterEp>(row.name);
  trader.id = config::IdNamed(row.id);
  trader.availableByDefault = false;
  // The mesh sits on the trader itself and the obstacle is on from the start, as there is no plot
  // and no state in which the stall is missing.
  trader.Owner().AddComponent<engine::MeshRenderer>(row.mesh());
  AddObstacle(trader.Owner(), {}, {1.7f, 1, 0.9f});
  constexpr Vector3 OverTheFence{0, 0, -1.8f};
  auto& plate = SellAt(trader, {0, 0, -2.45f}, {1.5f, 0.8f});
  // Turned about, so that it reads from the other side. LetInteract looks only at the plate's z
  // and half depth, which a half turn leaves as they are.
  plate.Transform().LocalRotation(engine::Quaternion::Euler(0, 180, 0));
  LetInteract(trader, plate, 1.2f);
  trader.unlockedSound = Sound("ClaimButton");
  trader.floatingUi.values->floatings = {
      FloatingPanel<presentation::ConverterFloatingUiView>(OverTheFence),
      FloatingPanel<presentation::ConverterTimerFloatingUiView>(OverTheFence)};
  return trader;
}

presentation::WeaponLootEp& BuildLoot(const Plain& row) {
  auto& loot = NewPresent<presentation::WeaponLootEp>(row.name);
  loot.weaponLootId = config::IdNamed(row.id);
  SceneObject& body = NewObject("Body", &loot.Owner());
  body.AddComponent<engine::MeshRenderer>(row.mesh());
  const Ref obstacle(MakeSolid(loot.Owner(), row.mesh()));
  loot.interactable.values->sphereTrigger.triggerRadius = 1.2f;
  loot.takeSound = Sound("ToolTake");
  loot.dropSound = Sound("ToolStow");
  loot.onDrop.Bind([body = Ref(body), obstacle] {
    body->SetActive(true);
    obstacle->Enabled(true);
  });
  loot.onTake.Bind([body = Ref(body), obstacle, present = Ref(loot)] {
    if (!present->IsConfigured()) {
      obstacle->Enabled(false);
      return body->SetActive(false);
    }
    FreeGround(*obstacle);
    engine::ScaleTo(body->Transform(), {}, 0.3f).OnComplete([body] { body->SetActive(false); });
  });
  return loot;
}

// Takes the row type, the count and the kind of present from its arguments, so that a table and a
// builder that don't fit together fail to compile.
template <class TRow, size_t Count, class TPresent>
void Register(const TRow (&rows)[Count], TPresent& (*build)(const TRow&)) {
  for (const TRow& row : rows) {
    // The row is held by reference, so the table must be static, as those above are. Without the
    // written return type the lambda would return a copy of the present.
    engine::RegisterTemplate(row.name, [&row, build]() -> TPresent& { return build(row); });
  }
}

}  // namespace

// Hands over builders and builds nothing itself. The workbench is the only one of its kind and
// needs no table.
void RegisterBuildings() {
  engine::RegisterTemplate("Workbench", BuildWorkbench);
  Register(Generators, BuildGenerator);
  Register(Factories, BuildFactory);
  Register(Upgrades, BuildUpgrade);
  Register(Traders, BuildTrader);
  Register(Loots, BuildLoot);
}

}  // namespace content
