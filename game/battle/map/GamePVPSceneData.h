// GamePVPSceneData is what a battle scene must know of its place beyond the map: cameras, starts, exits and the stages
// of its zone.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/maps/grid/Int3.h"

namespace game {

struct GamePVPSceneData {
  FPVec3 cameraOutdoorRotation = FPVec3::FromFloat({53, 8.5f, 0});
  FPVec3 cameraOutdoorOffset = FPVec3::FromFloat({-0.83f, 8.39f, -5.39f});
  FP cameraOutdoorSpeed = 9;
  FPVec3 cameraIndoorRotation{60, 0, 0};
  FPVec3 cameraIndoorOffset{0, 9, -5};
  FP cameraIndoorSpeed = 9;

  std::vector<Int3> playerPositions{};  // by slot, in hundredths of a metre
  std::vector<Vec3> exitPoints{};
  FPVec3 worldCenter{};
  FPVec2 worldSize{};

  // The zone: the circle's radius or the line's z at the start; then, for each stage, its wait in seconds, and the
  // radius or z where it ends.
  FP defaultPharosTarget{};
  FP firstCd{}, firstTarget{};
  FP secondCd{}, secondTarget{};
  FP thirdCd{}, thirdTarget{};

  // `calm` is the least and the most seconds until a robot starts a fight. Without it, the robot's tree decides.
  std::optional<Int2> calm{};

  int maxPharosNum = 0;
  int batteryId = 0;  // the item of kind Fuel that the match counts
  FP maxWeight{};
  FP batteryTime{};

  FIELDS(GamePVPSceneData, cameraOutdoorRotation, cameraOutdoorOffset, cameraOutdoorSpeed, cameraIndoorRotation,
         cameraIndoorOffset, cameraIndoorSpeed, playerPositions, exitPoints, worldCenter, worldSize,
         defaultPharosTarget, firstCd, firstTarget, secondCd, secondTarget, thirdCd, thirdTarget, calm, maxPharosNum,
         batteryId, maxWeight, batteryTime)
};

}  // namespace game
