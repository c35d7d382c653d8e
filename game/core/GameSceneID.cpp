// Which family a scene belongs to.
#include "game/core/GameSceneID.h"

#include "game/Common.h"

namespace game {

using enum GameSceneID;

bool IDExtensions::IsMainBuild(GameSceneID id) {
  HOOK(&IDExtensions::IsMainBuild, id);
  return id == Main_Motel;
}

bool IDExtensions::IsTeach(GameSceneID id) {
  HOOK(&IDExtensions::IsTeach, id);
  return IsBaseMent(id) || IsTeachMainBuild(id);
}

bool IDExtensions::IsBaseMent(GameSceneID id) {
  HOOK(&IDExtensions::IsBaseMent, id);
  return id == Teach_Basement || id == Teach_Basement_ItemCheck || id == Teach_Basement_WFCheck ||
         id == MainMotel_Empty;
}

bool IDExtensions::IsTeachMainBuild(GameSceneID id) {
  HOOK(&IDExtensions::IsTeachMainBuild, id);
  return id == MainBuild_Teach || (id >= MainBuild_Teach_2 && id <= MainBuild_Teach_8);
}

bool IDExtensions::IsTeachPVE(GameSceneID id) {
  HOOK(&IDExtensions::IsTeachPVE, id);
  return id == Teach_PVE || id == TrainStation_PVE_Teach;
}

bool IDExtensions::IsBeachPVE(GameSceneID id) {
  HOOK(&IDExtensions::IsBeachPVE, id);
  return id == PVE_Fuel_Beh;
}

bool IDExtensions::IsPharosPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsPharosPVP, id);
  return id == PVP_Pharos_Wsl || id == PVP_Pharos_Tns || id == PVP_Pharos_Sgl;
}

bool IDExtensions::IsFuelPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsFuelPVP, id);
  return id == PVP_Fuel_Hsp || id == PVP_Fuel_Gbg || id == PVP_Fuel_Smk || id == PVP_Fuel_Cave;
}

bool IDExtensions::IsPlumbumPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsPlumbumPVP, id);
  return id == PVP_Plumbum_Pak;
}

bool IDExtensions::IsZPharosPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsZPharosPVP, id);
  return id == PVP_Pharos_whf;
}

bool IDExtensions::IsPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsPVP, id);
  return IsPharosPVP(id) || IsFuelPVP(id) || IsPlumbumPVP(id) || IsZPharosPVP(id);
}

bool IDExtensions::IsOffLine(GameSceneID id) {
  HOOK(&IDExtensions::IsOffLine, id);
  return id >= OffLine_PVE;
}

int IDExtensions::GetMarchID(GameSceneID id) {
  HOOK(&IDExtensions::GetMarchID, id);
  static constexpr std::pair<GameSceneID, int> kMarches[] = {
      {PVP_Plumbum_Pak, 6000},        {PVP_Pharos_Wsl, 1000}, {PVP_Pharos_Tns, 3000}, {PVE_Fuel_Beh, 5000},
      {PVP_Fuel_Hsp, 5001},           {PVP_Fuel_Gbg, 5002},   {PVP_Fuel_Smk, 5003},   {Teach_PVE, 7000},
      {TrainStation_PVE_Teach, 7000}, {PVP_Pharos_whf, 8001}, {PVP_Fuel_Cave, 5004},
  };
  for (auto [scene, march] : kMarches) {
    if (scene == id) return march;
  }
  return 0;
}

TYPES(GameSceneID);

}  // namespace game
