#pragma once

namespace content {

// Broken things of levels that can be repaired: "MailboxRepairable", "FountainRepairable" and
// "SwingRepairable".
void RegisterRepairables();

}  // namespace content
