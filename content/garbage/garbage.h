#pragma once

namespace content {

// "LeafPile", "Crate", "RubblePile", "ScrapPile" and "ConcreteBlock", as levels place them, and
// "GarbageGroup".
void RegisterGarbage();

}  // namespace content
