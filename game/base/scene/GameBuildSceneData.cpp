#include "game/base/scene/GameBuildSceneData.h"

namespace game {

TYPES(GameBuildSceneData);

}  // namespace game
