#pragma once

namespace content {

// "DecorSlot", and the furniture that can be ordered for it.
void RegisterDecor();

}  // namespace content
