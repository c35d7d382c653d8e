// What radiation leaves of a hero's health, and the way to the cure.
#pragma once

#include "game/framework/ui/kit/Node.h"

namespace game::heroes {

// The health with which the hero would begin a fight: "42/105", or only the full health if the hero is well.
std::string HealthText(int heroId);
// OfferCure makes the button lead to the treatment room, with the hero chosen. It is shown only if the hero needs a
// cure and is free.
void OfferCure(kit::Node button, int heroId);

}  // namespace game::heroes
