// Names the windows that lie over the motel, and the message box, to the window registry and to scripts.
#pragma once

#include "engine/scene/TypeTable.h"

namespace game {

void RegisterHudTypes(engine::TypeTable& types);

}  // namespace game
