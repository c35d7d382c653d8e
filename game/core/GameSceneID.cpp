// How IDExtensions tells to which family a scene belongs.
#include "game/core/GameSceneID.h"

#include "game/Common.h"
#include "game/core/MatchPlaces.h"

namespace game {

using enum GameSceneID;

namespace {

bool IsMatchOf(MatchFamily family, GameSceneID id) {
  const MatchPlace* place = FindMatchPlace(id);
  // Ids without an entry in the match places give null and so belong to no family.
  return place && place->family == family;
}

}  // namespace

bool IDExtensions::IsMainBuild(GameSceneID id) {
  HOOK(&IDExtensions::IsMainBuild, id);
  return id == Main_Motel;
}

bool IDExtensions::IsTeach(GameSceneID id) {
  HOOK(&IDExtensions::IsTeach, id);
  // Covers the teaching scenes in the basement and the main building. The battles of IsTeachPVE
  // are not included.
  return IsBaseMent(id) || IsTeachMainBuild(id);
}

bool IDExtensions::IsBaseMent(GameSceneID id) {
  HOOK(&IDExtensions::IsBaseMent, id);
  return id == Teach_Basement || id == Teach_Basement_ItemCheck || id == Teach_Basement_WFCheck ||
         id == MainMotel_Empty;
}

bool IDExtensions::IsTeachMainBuild(GameSceneID id) {
  HOOK(&IDExtensions::IsTeachMainBuild, id);
  // The first scene is tested by itself because its id is 24, while the others run from 27 to 33;
  // ids 25 and 26 between them are different scenes.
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
  return IsMatchOf(MatchFamily::Pharos, id);
}

bool IDExtensions::IsFuelPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsFuelPVP, id);
  return IsMatchOf(MatchFamily::Fuel, id);
}

bool IDExtensions::IsPlumbumPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsPlumbumPVP, id);
  return IsMatchOf(MatchFamily::Plumbum, id);
}

bool IDExtensions::IsZPharosPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsZPharosPVP, id);
  return IsMatchOf(MatchFamily::ZPharos, id);
}

bool IDExtensions::IsPVP(GameSceneID id) {
  HOOK(&IDExtensions::IsPVP, id);
  // A match place of a family other than these four does not count, whatever its enumerator is
  // called.
  return IsPharosPVP(id) || IsFuelPVP(id) || IsPlumbumPVP(id) || IsZPharosPVP(id);
}

bool IDExtensions::IsOffLine(GameSceneID id) {
  HOOK(&IDExtensions::IsOffLine, id);
  // The test is open upwards, so 1021 passes, and so does a table id such as 1500 that has no
  // enumerator. MainBuild_OffLineMap, with id 36, does not pass.
  return id >= OffLine_PVE;
}

int IDExtensions::GetMarchID(GameSceneID id) {
  HOOK(&IDExtensions::GetMarchID, id);
  // The fixed answers come before the table lookup and override it. Teach_PVE gives 7000 without a
  // lookup, and a scene that has neither a fixed answer nor a place gives 0.
  if (id == PVE_Fuel_Beh) return 5000;
  if (IsTeachPVE(id)) return 7000;
  if (id == PVP_Pharos_Sgl) return 0;  // the mission of this place has no row in the table
  const MatchPlace* place = FindMatchPlace(id);
  return place ? place->mission : 0;
}

TYPES(GameSceneID);

}  // namespace game
