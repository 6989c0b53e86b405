// Prices, for all panels and windows that show some.
#pragma once

#include "engine/scene_object.h"

namespace ui {
class PriceUiView;
class RequiredCurrenciesView;
}  // namespace ui

namespace content {

// As wide as its amount. The templates "Price" and "RemainingPrice" are for lists of them.
ui::PriceUiView& AddPrice(engine::SceneObject* parent, float textSize = 36);
// A column that grows downwards from its upper edge.
ui::RequiredCurrenciesView& AddRequiredCurrencies(engine::SceneObject& parent);

}  // namespace content
