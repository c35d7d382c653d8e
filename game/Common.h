// The parts of the engine that nearly every file of the game uses.
#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/PerWorld.h"
#include "engine/core/Signal.h"
#include "engine/scene/Object.h"
#include "engine/scene/TypeTable.h"
#include "engine/script/Hook.h"

namespace game {

using namespace engine;

}  // namespace game
