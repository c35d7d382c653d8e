// What radiation leaves of a hero's health, and the way to its cure.
#pragma once

#include "game/framework/ui/kit/Node.h"

namespace game::heroes {

// As a fight would begin: "42/105", or only the health of whoever is well.
std::string HealthText(int heroId);
// A button that leads to the treatment room with the hero chosen. It is seen only if he needs it and is free.
void OfferCure(kit::Node button, int heroId);

}  // namespace game::heroes
