/*
 * Builds the spot where an assistant is hired: a place to pay and a sign that shows the price
 * still open. BuildSpot makes the pay zone first and hands it to the spot as an owned present,
 * then builds the sign and connects its price view. Once the spot reports the hire, the price
 * disappears.
 */
#include "content/hiring/hire_assistants.h"

#include "content/new_present.h"
#include "content/palette.h"
#include "content/payment/pay_zone.h"
#include "content/world_canvas.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "presentation/hiring/hire_assistant_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/payment/remaining_price_views.h"
#include "ui/theme.h"
#include "ui/widgets/smooth_value_text.h"

namespace content {
namespace {

using engine::SceneObject;
namespace theme = ui::theme;

std::shared_ptr<engine::Mesh> SignPost() {
  return engine::SharedMesh("SignPost", [](engine::MeshBuilder& sign) {
    sign.Color(palette::WoodDark)
        .Box({0, 0.6f, 0}, {0.12f, 1.2f, 0.12f}, 0.02f)
        .Color(palette::WoodLight)
        .Box({0, 1.45f, 0}, {2, 0.8f, 0.1f}, 0.03f);
  });
}

presentation::HireAssistantEp& BuildSpot() {
  auto& spot = NewPresent<presentation::HireAssistantEp>("HireAssistant");
  presentation::CurrencyDropPlaceEp& zone = AddPayZone(spot.Owner(), {0, 0, -1.5f});
  AddRequirementsBar(zone);
  spot.ownedPresents = {zone};

  SceneObject& sign = engine::NewObject("Sign", &spot.Owner());
  sign.Transform().LocalPosition({1.5f, 0, 0.2f});
  sign.AddComponent<engine::MeshRenderer>(SignPost());
  // Slightly smaller than the wooden board and 0.15 in front of its face, so the wood doesn't
  // cover the text.
  SceneObject& board = AddBillboard(sign, {0, 1.5f, -0.2f}, {1.9f, 0.7f});
  auto& price = board.AddComponent<presentation::SingleRemainingPriceView>();
  price.iconImg = theme::AddIcon(board, "Content/Icons/Money", 56);
  theme::Put(*price.iconImg, {0.18f, 0.5f});
  // Starts empty, because the counter below writes the amount into it.
  engine::Label& amount = theme::AddTitle(board, "", {110, 60}, 46);
  theme::Put(amount, {0.68f, 0.5f});
  auto& counter = amount.Owner().AddComponent<ui::SmoothValueTmpText>();
  counter.text = amount;
  price.amountTxt = counter;
  spot.remainingPrice.values = price;
  // Hides only the billboard with the icon and the amount; the wooden sign is a separate object
  // and stays.
  spot.onHired.Bind([price = engine::Ref(board)] { price->SetActive(false); });
  return spot;
}

}  // namespace

void RegisterHireAssistants() {
  engine::RegisterTemplate("HireAssistant", BuildSpot);
}

}  // namespace content
