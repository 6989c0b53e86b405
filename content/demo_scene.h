// A small yard that shows what the engine can do.
#pragma once

namespace content {

void RegisterDemoScene();

}  // namespace content
