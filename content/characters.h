#pragma once

namespace content {

// "Player", "Tenant" and "VersatileWorker", and what their animator needs.
void RegisterCharacters();

}  // namespace content
