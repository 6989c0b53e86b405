#pragma once

namespace content {

// "HireAssistant"
void RegisterHireAssistants();

}  // namespace content
