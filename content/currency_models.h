#pragma once

namespace content {

// One piece of each currency, as it lies on the ground and in stacks. The files in
// assets/Content/Currencies name them.
void RegisterCurrencyModels();

}  // namespace content
