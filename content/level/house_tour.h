/*
 * Lets others build the tour without including its camera class.
 */
#pragma once

namespace presentation {
class HouseTour;
}

namespace content {

presentation::HouseTour& BuildHouseTour();

}  // namespace content
