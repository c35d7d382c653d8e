#include "game/base/yard/GameBuildSceneData.h"

namespace game {

TYPES(GameBuildSceneData);

}  // namespace game
