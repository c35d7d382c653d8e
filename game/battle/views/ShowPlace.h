// Gives an object at the origin the scenery and the outdoor light of a place.
#pragma once

#include "game/Common.h"

namespace game {

class PlaceDrawing;

void ShowPlace(Object& object, const PlaceDrawing& drawing);

}  // namespace game
