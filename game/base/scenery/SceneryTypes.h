// The components that only make the motel look and sound alive.
#pragma once

#include "game/base/scenery/EveningMusic.h"
#include "game/base/scenery/Footsteps.h"
#include "game/base/scenery/SoundLayer.h"
#include "game/base/scenery/StateLook.h"

namespace game {

inline void RegisterSceneryTypes(TypeTable& types) {
  types.Add<EveningMusic, Footsteps, SoundLayer, StateLook>();
}

}  // namespace game
