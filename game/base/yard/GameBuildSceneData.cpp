#include "game/base/yard/GameBuildSceneData.h"

#include "game/framework/Configs.h"

namespace game {

std::shared_ptr<MatelSceneDogPosConfigData> MatelSceneDogPosConfigData::Current() {
  return Configs::Manager().GetData<MatelSceneDogPosConfigData>();
}

bool MatelSceneDogPosConfigData::DogStrollsIn(const Bounds& place) {
  const auto places = Current();
  return places && place.min.x < places->maxRangeVector2.x && place.max.x > places->minRangeVector2.x &&
         place.min.z < places->maxRangeVector2.y && place.max.z > places->minRangeVector2.y;
}

TYPES(GameBuildSceneData, MatelSceneDogPosConfigData);

}  // namespace game
