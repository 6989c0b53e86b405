#pragma once

#include <string>

namespace content {

// "CoinLoot" for the model "Coin": a pile that lies on the ground, and flies.
void RegisterLoot(const std::string& model);

}  // namespace content
