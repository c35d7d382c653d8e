// The building that the player needs next: his goal asks for it, or is about one that he has taken down.
#pragma once

namespace game {

int BuildingWantedByGoal();  // its type, or 0

}  // namespace game
