#include "game/input/camera/CameraEffect.h"

namespace game {

TYPES(CameraEffect);

}  // namespace game
