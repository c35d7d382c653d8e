#include "game/data/expeditions/Destination.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"

namespace game {

const MarchMissionFix* MissionTo(GameSceneID scene) {
  StaticData& tables = StaticData::Current();
  // The lone run is at the same station as the match.
  if (scene == GameSceneID::PVP_Pharos_Sgl) return MissionTo(GameSceneID::PVP_Pharos_Tns);
  if (!IDExtensions::IsOffLine(scene)) return tables.StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(scene));
  for (const auto& [id, mission] : tables.AllStaticFix<MarchMissionFix>())
    if (mission->SceneID == int(scene) && mission->BehaviorType == int(TaskType::OffLine)) return mission.get();
  return nullptr;
}

Destination Destination::Of(GameSceneID scene) {
  constexpr TxT kTheMotel{21040};
  if (IDExtensions::IsMainBuild(scene) || IDExtensions::IsTeach(scene))
    return {"Icons", "home", TxTExtensions::txt(kTheMotel)};
  const MarchMissionFix* mission = MissionTo(scene);
  return mission ? Destination{mission->SceneIconAltas, mission->SceneIconSprite, mission->MarchName} : Destination{};
}

}  // namespace game
