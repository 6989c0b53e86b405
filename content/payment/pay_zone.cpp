/*
 * Builds the spots on the ground where money and goods are handed over, by creating presents and
 * filling in their values in code. A pay zone gets two canvases over one place, one for the price
 * and one for a district level lock, and the zone holds references to both. The requirements bar
 * is an addition to a finished pay zone: it takes the zone's trigger box, so it must come after
 * the zone is built. A stock stands by itself, and its pallet, stacking points and trigger radius
 * all follow from the same column and row counts.
 */
#include "content/payment/pay_zone.h"

#include "content/new_present.h"
#include "content/palette.h"
#include "content/world_canvas.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "presentation/floating_ui/currency_panels.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/payment/remaining_price_views.h"
#include "presentation/payment/requirements_bar.h"
#include "presentation/payment/stock_ep.h"
#include "presentation/payment/stock_stacking_view.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/theme.h"

namespace content {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
namespace theme = ui::theme;

namespace {

// Seen from above, who is so far off its lower edge, or off its sides, still seems to stand on a
// plate.
constexpr float FeetBelow = 0.3f, FeetBeside = 0.12f;

// The size comes in metres and is turned into canvas units here, so callers pass the same size as
// to the canvas itself. The image is returned for further changes.
engine::Image& AddPlot(SceneObject& canvas, Vector2 size, engine::Color color) {
  engine::Image& plot =
      theme::AddBox(canvas, "Plot", size * CanvasUnitsPerMeter, theme::Ink.WithAlpha(0.45f), 26);
  plot.border = 9;
  plot.borderColor = color;
  return plot;
}

}  // namespace

presentation::CurrencyDropPlaceEp& AddPayZone(SceneObject& owner, Vector3 place, Vector2 size) {
  auto& zone = NewPresent<presentation::CurrencyDropPlaceEp>("PayZone", &owner);
  SceneObject& object = zone.Owner();
  object.Transform().LocalPosition(place);

  SceneObject& open = AddGroundCanvas(object, size);
  AddPlot(open, size, palette::Yellow);
  SceneObject& lines = engine::NewElement("Price", &open);
  lines.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical, 0.0f);
  auto& price = lines.AddComponent<presentation::RemainingPriceView>();
  price.root = lines;
  constexpr float Rim = 36;
  // The rim comes off the whole width and the whole height, so it is 36 canvas units per axis, not
  // per side.
  price.room = size * CanvasUnitsPerMeter - Vector2{Rim, Rim};
  price.largestScale = 1.45f;
  price.pricePrefab = engine::Template<ui::PriceUiView>("RemainingPrice");
  zone.remainingPrice.values = price;

  // Same place and size as the open canvas, so whichever of the two is seen covers the same
  // ground. The zone gets this whole object besides its text, and the title starts out empty.
  SceneObject& locked = AddGroundCanvas(object, size);
  AddPlot(locked, size, theme::Grey.face);
  zone.districtLevelText = theme::AddTitle(locked, "", size * CanvasUnitsPerMeter, 70);
  zone.districtLevelLockGo = locked;

  world::InteractableValues& values = *zone.interactable.values;
  presentation::ViewOf(values).interactingPlaceGo = open;
  // Also for who is busy with the junk beside it.
  values.multipleInteracting = true;
  values.triggerType = world::ETriggerType::Box;
  // Extents are half sizes. With the default plot of 1.8 by 1.5 they become 0.9 + 0.12 = 1.02 and
  // 0.75 + 0.3 = 1.05. They count towards both sides, so the upper edge gains as much as the lower
  // one.
  values.boxTrigger.bounds.extents = {size.x / 2 + FeetBeside, 1, size.y / 2 + FeetBelow};
  // A coin after another, but not from those who only pass.
  values.interactType = world::EInteractType::Timeout;
  // With 0.08 s between them, about twelve interactions fit into a second.
  values.timeoutValues.timeoutS = 0.08f;
  values.interactThreshold = true;
  values.thresholdS = 0.1f;
  zone.currencyDropPlace.values->currencyFilter = world::ECurrencyDropFilter::OwnerPrice;
  return zone;
}

// Needs a zone whose trigger box is already set, as AddPayZone leaves it. A later change of that
// box has to be made on the bar as well.
void AddRequirementsBar(presentation::CurrencyDropPlaceEp& zone) {
  // The bar shows what is left to pay, so the price on the ground would say the same twice.
  zone.remainingPrice.enabled = false;
  auto& bar = NewPresent<presentation::RequirementsBarEp>("RequirementsBar", &zone.Owner());
  world::InteractableValues& values = *bar.interactable.values;
  values.multipleInteracting = true;
  values.triggerType = world::ETriggerType::Box;
  // The bar is made under the zone and gets no position of its own, so equal bounds cover equal
  // ground: whoever can pay here also sees the bar.
  values.boxTrigger.bounds = zone.interactable.values->boxTrigger.bounds;
  bar.floatingUi.values->floatings = {
      presentation::FloatingPanel<presentation::RequirementsBarView>({0, 2.4f, 0})};
  // As the owner lists the zone, so the zone lists the bar that belongs to it.
  zone.ownedPresents.push_back(bar);
}

// Columns run along x, rows along z, layers upwards. The defaults of 3, 2 and 4 give a pallet of
// 1.86 by 1 and 24 points; a count of zero leaves the view without points.
presentation::StockEp& AddStock(SceneObject& owner, Vector3 place, int columns, int rows,
                                int layers) {
  constexpr float Width = 0.62f, Depth = 0.5f, Height = 0.22f, Top = 0.13f;
  const Vector2 size{static_cast<float>(columns) * Width, static_cast<float>(rows) * Depth};
  auto& stock = NewPresent<presentation::StockEp>("Stock", &owner);
  SceneObject& object = stock.Owner();
  object.Transform().LocalPosition(place);
  // The name holds everything the shape depends on. Layers are left out because they change only
  // the points, so pallets of different height share one mesh. Anything new that alters the shape
  // must go into the name too.
  object.AddComponent<engine::MeshRenderer>(engine::SharedMesh(
      engine::Format("Pallet{0}x{1}", columns, rows), [&](engine::MeshBuilder& pallet) {
        pallet.Color(palette::WoodDark);
        for (const float x : {-0.4f, 0.0f, 0.4f}) {
          pallet.Box({x * size.x, 0.04f, 0}, {0.1f, 0.08f, size.y}, 0.01f);
        }
        const int boards = rows * 3;
        for (int i = 0; i < boards; ++i) {
          // The middle of each board as a share of the depth, from -0.5 to 0.5. Two rows make six
          // boards, the first at 0.5 / 6 - 0.5, about -0.42, and the last at 0.42.
          const float z = (static_cast<float>(i) + 0.5f) / static_cast<float>(boards) - 0.5f;
          pallet.Color(i % 2 ? palette::Wood : palette::WoodLight);
          pallet.Box({0, 0.1f, z * size.y}, {size.x, 0.05f, size.y * 0.28f}, 0.01f);
        }
      }));

  auto& view = object.AddComponent<presentation::StockStackingView>();
  // Layer is the outermost loop, so the list runs from the bottom up and a whole layer is listed
  // before the next begins. For 3 by 2 the first point is (-0.62, 0.13, -0.25). Top lies just
  // above the boards, which end at 0.125.
  for (int layer = 0; layer < layers; ++layer) {
    for (int row = 0; row < rows; ++row) {
      for (int column = 0; column < columns; ++column) {
        view.points.push_back({(static_cast<float>(column) + 0.5f) * Width - size.x / 2,
                               Top + static_cast<float>(layer) * Height,
                               (static_cast<float>(row) + 0.5f) * Depth - size.y / 2});
      }
    }
  }
  stock.stackable.values->view = view;
  stock.stackable.values->ignoreInteractingIfParentLocked = true;
  // Reaches 0.6 beyond half the longer side: 0.93 + 0.6 = 1.53 for the default pallet.
  stock.interactable.values->sphereTrigger.triggerRadius = 0.6f + std::max(size.x, size.y) / 2;
  return stock;
}

}  // namespace content
