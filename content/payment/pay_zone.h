// Places where goods change hands.
#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace presentation {
class CurrencyDropPlaceEp;
class StockEp;
class StockStackingView;
}  // namespace presentation

namespace content {

// A plot on the ground with the price of its owner lying on it. The owner lists it among its
// ownedPresents.
presentation::CurrencyDropPlaceEp& AddPayZone(engine::SceneObject& owner, engine::Vector3 place,
                                              engine::Vector2 size = {1.8f, 1.5f});

// What is still to pay hangs over the zone while somebody stands there, and lies no longer on it.
void AddRequirementsBar(presentation::CurrencyDropPlaceEp& zone);

// A pallet with room for so many models along x, z and upwards. Whoever owns it sets the filter of
// its view.
presentation::StockEp& AddStock(engine::SceneObject& owner, engine::Vector3 place, int columns = 3,
                                int rows = 2, int layers = 4);

}  // namespace content
