#include "game/base/yard/GameBuildSceneData.h"

#include "game/framework/Configs.h"

namespace game {

std::shared_ptr<MatelSceneDogPosConfigData> MatelSceneDogPosConfigData::Current() {
  return Configs::Manager().GetData<MatelSceneDogPosConfigData>();
}

TYPES(GameBuildSceneData, MatelSceneDogPosConfigData);

}  // namespace game
