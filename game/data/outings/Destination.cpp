#include "game/data/outings/Destination.h"

#include "game/core/SceneNames.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {
namespace {

// MissionOnTheBoard finds the mission that names a stop or a lesson on the board. GetMarchID gives another mission for
// the same scene, which only has its rules.
const MarchMissionFix* MissionOnTheBoard(GameSceneID scene) {
  if (!IDExtensions::IsOffLine(scene) && !IDExtensions::IsTeachPVE(scene)) return nullptr;
  const TaskType kind = IDExtensions::IsOffLine(scene) ? TaskType::OffLine : TaskType::TeachPve;
  for (const auto& [id, mission] : StaticData::Current().AllStaticFix<MarchMissionFix>())
    if (mission->SceneID == int(scene) && TaskType(mission->BehaviorType) == kind && !mission->MissionDesc.empty())
      return mission.get();
  return nullptr;
}

}  // namespace

const MarchMissionFix* MissionTo(GameSceneID scene) {
  // The place for one player is at the same station as the match.
  if (scene == GameSceneID::PVP_Pharos_Sgl) return MissionTo(GameSceneID::PVP_Pharos_Tns);
  return StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(scene));
}

Destination Destination::Of(GameSceneID scene) {
  constexpr TxT kTheMotel{21040};
  const bool isAtTheMotel = scene == GameSceneID::Login || scene == kPrologue || IDExtensions::IsMainBuild(scene) ||
                            IDExtensions::IsTeach(scene);
  if (isAtTheMotel) return {TxTExtensions::txt(kTheMotel), "Pictures/Large/0"};
  const MarchMissionFix* named = MissionOnTheBoard(scene);
  const MarchMissionFix* mission = named ? named : MissionTo(scene);
  return mission ? Destination{mission->MarchName, fmt::format("Pictures/Large/{}", mission->MissionID)}
                 : Destination{};
}

}  // namespace game
