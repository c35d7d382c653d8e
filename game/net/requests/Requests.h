// The request records stand in the headers beside this one, by family.
#pragma once

#include "game/Common.h"

namespace game {

void RegisterRequestTypes(TypeTable& types);

}  // namespace game
