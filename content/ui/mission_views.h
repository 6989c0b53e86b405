#pragma once

namespace content {

void RegisterMissionViews();

}  // namespace content
