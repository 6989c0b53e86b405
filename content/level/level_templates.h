#pragma once

namespace content {

// Everything that level files may name, except what has a presenter.
void RegisterLevelTemplates();

}  // namespace content
