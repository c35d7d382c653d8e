// The ids of all scenes, and the families they belong to.
#pragma once

#include "engine/core/Type.h"

namespace game {

// Offline scenes of the design tables have further ids above 999.
enum class GameSceneID {
  // The numbers are written out because code compares and passes scenes as plain ints; LevelScene
  // uses -1 for a scene that has been left, so ids here stay at 0 or above.
  Loading = 0,
  Virtual = 1,
  Empty = 2,
  Launch = 3,
  Login = 10,
  Main_Motel = 11,
  PVP_Plumbum_Pak = 12,
  PVP_Pharos_Wsl = 13,
  PVE_Garbage = 14,
  PVP_Pharos_Tns = 15,
  PVP_Pharos_Sgl = 16,
  PVE_Fuel_Beh = 17,
  PVP_Fuel_Hsp = 18,
  PVP_Fuel_Gbg = 19,
  PVP_Fuel_Smk = 20,
  Teach_Basement = 21,
  Teach_PVE = 22,
  Teach_Basement_ItemCheck = 23,
  // The first teaching scene of the main building stands apart from its successors, so a range
  // starting here would wrongly take in 25 and 26.
  MainBuild_Teach = 24,
  TrainStation_PVE_Teach = 25,
  Teach_Basement_WFCheck = 26,
  // From here to MainBuild_Teach_8 the ids must stay consecutive and unshared, because
  // IsTeachMainBuild tests them as a range.
  MainBuild_Teach_2 = 27,
  MainBuild_Teach_3 = 28,
  MainBuild_Teach_4 = 29,
  MainBuild_Teach_5 = 30,
  MainBuild_Teach_6 = 31,
  MainBuild_Teach_7 = 32,
  MainBuild_Teach_8 = 33,
  PVP_Pharos_whf = 34,
  PVP_Fuel_Cave = 35,
  MainBuild_OffLineMap = 36,
  // Despite its name this scene belongs to IsBaseMent, not to IsMainBuild.
  MainMotel_Empty = 37,
  // This is the lower bound that IsOffLine tests. A scene that is not offline needs an id below
  // 1000.
  OffLine_PVE = 1000,
  OffLine_PVE021 = 1021,
  OffLine_PVE022 = 1022,
};
ENUM(GameSceneID, Loading, Virtual, Empty, Launch, Login, Main_Motel, PVP_Plumbum_Pak, PVP_Pharos_Wsl, PVE_Garbage,
     PVP_Pharos_Tns, PVP_Pharos_Sgl, PVE_Fuel_Beh, PVP_Fuel_Hsp, PVP_Fuel_Gbg, PVP_Fuel_Smk, Teach_Basement, Teach_PVE,
     Teach_Basement_ItemCheck, MainBuild_Teach, TrainStation_PVE_Teach, Teach_Basement_WFCheck, MainBuild_Teach_2,
     MainBuild_Teach_3, MainBuild_Teach_4, MainBuild_Teach_5, MainBuild_Teach_6, MainBuild_Teach_7, MainBuild_Teach_8,
     PVP_Pharos_whf, PVP_Fuel_Cave, MainBuild_OffLineMap, MainMotel_Empty, OffLine_PVE, OffLine_PVE021, OffLine_PVE022)

struct IDExtensions {
  static bool IsMainBuild(GameSceneID id);
  static bool IsTeach(GameSceneID id);
  static bool IsBaseMent(GameSceneID id);
  static bool IsTeachMainBuild(GameSceneID id);
  static bool IsTeachPVE(GameSceneID id);
  static bool IsBeachPVE(GameSceneID id);
  // This and the next three ask the table of match places, so a new enumerator alone does not make
  // a scene a match.
  static bool IsPharosPVP(GameSceneID id);
  static bool IsFuelPVP(GameSceneID id);
  static bool IsPlumbumPVP(GameSceneID id);
  static bool IsZPharosPVP(GameSceneID id);
  static bool IsPVP(GameSceneID id);
  // Ids without an enumerator may be passed here, since an enum class can hold any int.
  static bool IsOffLine(GameSceneID id);
  // GetMarchID returns the mission that leads to a battle scene, or 0.
  static int GetMarchID(GameSceneID id);
};

}  // namespace game
