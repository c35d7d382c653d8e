// GameBuildSceneData has the settings of a base scene: one file in content/Configs for the motel, and one for each kind
// of lesson.
#pragma once

#include "engine/core/Int2.h"
#include "game/Common.h"

namespace game {

struct GameBuildSceneData {
  static constexpr size_t kAvatarPlace = 4;

  // A lesson's build space, and the seconds that building takes there.
  Int2 teachMinPos{50, 50};
  Int2 teachOffSet{0, 0};
  int teachBuildTime = 10;

  // The camera while it follows the avatar, and (…Build) while it frames a building that is being placed.
  Vec3 cameraRotation{60, -43, 0};
  Vec3 cameraOffset{4, 10, -4};
  float cameraSpeed = 3;
  Vec3 cameraRotationBuild{45, 0, 0};
  Vec3 cameraOffsetBuild{0, 12, -10};

  Vec3 timeBoxPosition{60, 0, 50};  // for scripts
  // The cells of the four heroes, then of the avatar.
  std::vector<Int2> bornPos{{41, 55}, {45, 55}, {57, 55}, {61, 55}, {48, 51}};

  // The sun: its steps in a day, and its light in the morning, at noon and at night.
  int sunRaiseRoteNum = 0;
  Color sunRaiseColor_Born = Color::Hex(0xEB7B3E);
  float sunraiseIntensity_Born = 0.5f;
  Color sunRaiseColor_Noon = Color::Hex(0xEBEBEB);
  float sunraiseIntensity_Noon = 1.5f;
  Color sunRaiseColor_Night = Color::Hex(0xEB7B3E);
  float sunraiseIntensity_Night = 0.5f;

  FIELDS(GameBuildSceneData, teachMinPos, teachOffSet, teachBuildTime, cameraRotation, cameraOffset, cameraSpeed,
         cameraRotationBuild, cameraOffsetBuild, timeBoxPosition, bornPos, sunRaiseRoteNum, sunRaiseColor_Born,
         sunraiseIntensity_Born, sunRaiseColor_Noon, sunraiseIntensity_Noon, sunRaiseColor_Night,
         sunraiseIntensity_Night)
};

// MatelSceneDogPosConfigData has the dog's places in the yard: a file of content/Configs, too.
struct MatelSceneDogPosConfigData {
  Vec3 normalBornPos{}, revertBornPos{};  // where the dog appears in the morning, and after an errand
  Vec3 originTargetPos{}, leaveMotelPos{};
  Vec2 minRangeVector2{}, maxRangeVector2{};  // x and z
  FIELDS(MatelSceneDogPosConfigData, normalBornPos, revertBornPos, originTargetPos, leaveMotelPos, minRangeVector2,
         maxRangeVector2)

  static std::shared_ptr<MatelSceneDogPosConfigData> Current();  // null without the file
};

}  // namespace game
