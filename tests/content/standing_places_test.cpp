// Whoever stands where the ground tells him to is served there, and by nobody else.
#include <gmock/gmock.h>

#include "config/location_scenes_data.h"
#include "content/scenes.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/level.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "presentation/decor/decor_slot_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/payment/stock_ep.h"
#include "presentation/presenters/building_ep.h"
#include "presentation/upgrades/weapon_loot_ep.h"

namespace {

using engine::Vector3;
using world::InteractableValues;

// One is busy with only one of these at a time.
struct Place {
  // Both pointers are borrowed from the scene, so a Place must not outlive the application that
  // holds it.
  const core::EntityPresent* present;
  const InteractableValues* values;
  std::vector<Vector3> stands;  // where its panel is expected

  // The trigger is laid out around the present's own transform, so a turned or moved building is
  // tested where it really stands.
  bool Reaches(Vector3 point) const { return IsInTrigger(*values, present->Transform(), point); }
};

std::vector<Vector3> CornersAndMiddle(const presentation::CurrencyDropPlaceEp& plate) {
  // Drawn in by a hundredth, so that rounding can't put a corner outside the trigger: an extent of
  // 2 gives points at 1.98. The box's centre is not added, so the points fit a box centred on the
  // plate.
  const Vector3 size = plate.interactable.values->boxTrigger.bounds.extents * 0.99f;
  std::vector<Vector3> points;
  for (const float x : {-1.0f, 0.0f, 1.0f}) {
    for (const float z : {-1.0f, 0.0f, 1.0f}) {
      // The nine points are laid out in the plate's own space and then taken to the world, so they
      // turn with the plate.
      points.push_back(plate.Transform().LocalToWorld().Point({x * size.x, 0, z * size.z}));
    }
  }
  return points;
}

// Adds to places, so calls for several types build up one list. TPresent has to be named by the
// caller, as it can't be deduced from a lambda. With nullptr for addStands a place gets no stands:
// nobody is sent there, but it must still not answer at the stands of others.
template <class TPresent>
void Find(std::vector<Place>& places, const std::function<void(TPresent&, Place&)>& addStands) {
  for (engine::SceneObject* root : engine::ActiveScene().Roots()) {
    for (auto* present : root->GetComponentsInChildren<TPresent>()) {
      // The reference holds only until the next emplace_back, which may move the vector; it is
      // used up within this turn of the loop.
      Place& place = places.emplace_back(present, present->interactable.values.get());
      if (addStands) addStands(*present, place);
    }
  }
}

// Builds the level, gathers everything that can open a panel and tries each stand against all
// places: its own must reach it, the others must not.
void ExpectOwnPanels(const std::string& level) {
  SCOPED_TRACE(level);
  engine::Application app;
  content::RegisterContent();
  engine::RegisterScene(level, [level] { engine::BuildLevel("Levels/" + level); });
  engine::LoadScene(level, engine::SceneLoadMode::Single);
  for (int frame = 0; frame < 3; ++frame) app.Step(0.1f);

  std::vector<Place> places;
  // A workplace is expected to answer on the plate among its children, not at its own position.
  // Without a plate it has no stands.
  Find<presentation::AWorkplaceEp>(places, [](auto& building, Place& place) {
    for (const auto* plate :
         building.Owner().template GetComponentsInChildren<presentation::CurrencyDropPlaceEp>()) {
      place.stands = CornersAndMiddle(*plate);
    }
  });
  Find<presentation::DecorSlotEp>(
      places, [](auto& slot, Place& place) { place.stands = {slot.Transform().Position()}; });
  // Stocks and loot only take part as the others that must keep quiet.
  Find<presentation::StockEp>(places, nullptr);
  Find<presentation::WeaponLootEp>(places, nullptr);

  for (const Place& place : places) {
    for (const Vector3 stand : place.stands) {
      EXPECT_TRUE(place.Reaches(stand)) << place.present->ScenePath() << stand.ToString();
      for (const Place& other : places) {
        // A table stands on its carpet: after one of them he is asked for the other.
        const Vector3 way = other.present->Transform().Position() - stand;
        // The distance runs from the stand to the other's position: at 0.3 the other is passed
        // over, at 0.5 it must not reach the stand.
        if (&other == &place || way.Magnitude() < 0.4f) continue;
        EXPECT_FALSE(other.Reaches(stand)) << place.present->ScenePath() << stand.ToString()
                                           << " belongs to " << other.present->ScenePath();
      }
    }
  }
}

TEST(StandingPlaces, WhoeverStandsOnAPlateGetsItsPanel) {
  const auto scenes = engine::LoadSingle<config::LocationScenesData>();
  // Each level gets an application of its own inside the call, so nothing placed in one can answer
  // in the next.
  for (const std::string& level : scenes->LevelNames()) ExpectOwnPanels(level);
}

}  // namespace
