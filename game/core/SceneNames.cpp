/*
 * One fixed table ties scene ids to scene names and marks which scenes are battles. Callers get a
 * view of the whole table and do their own search by id, so an id without a row is theirs to
 * handle.
 */
#include "game/core/SceneNames.h"

namespace game {

// The span refers to the table itself and copies nothing. Its size comes from the array, so a new
// row needs no count changed elsewhere.
std::span<const SceneName> AllSceneNames() {
  // The table must stay static, because the returned span would otherwise point to an array that
  // is gone after the return. A row without a third value keeps isBattle false, as the three
  // OffLine_PVE rows do. The nine scenes of kMatchPlaces are all marked true here, and a new place
  // there needs its row here for its name to be found.
  static constexpr SceneName kNames[] = {
      {GameSceneID::Virtual, "VirtualScene"},
      {GameSceneID::Launch, "LaunchScene"},
      {GameSceneID::Login, "GameLoginScene"},
      {GameSceneID::Main_Motel, "Motel2.0"},
      {GameSceneID::PVP_Plumbum_Pak, "Park", true},
      {GameSceneID::PVP_Pharos_Wsl, "ReCreate_copySide", true},
      {GameSceneID::PVP_Pharos_Tns, "TrainStation", true},
      {GameSceneID::PVP_Pharos_Sgl, "SingleLockStep", true},
      {GameSceneID::PVE_Fuel_Beh, "Beach", true},
      {GameSceneID::PVP_Fuel_Hsp, "Hospital", true},
      {GameSceneID::PVP_Fuel_Gbg, "GarbageLand", true},
      {GameSceneID::PVP_Fuel_Smk, "SuperMarket", true},
      {GameSceneID::Teach_Basement, "MotelBaseMent"},
      {GameSceneID::Teach_PVE, "Supermarket_tutorial", true},
      {GameSceneID::Teach_Basement_ItemCheck, "MotelBaseMent_2"},
      {GameSceneID::MainBuild_Teach, "Motel2.0_Teach"},
      {GameSceneID::TrainStation_PVE_Teach, "Station_tutorial", true},
      {GameSceneID::Teach_Basement_WFCheck, "MotelBaseMent_3"},
      {GameSceneID::MainBuild_Teach_2, "Motel2.0_Teach_2"},
      {GameSceneID::MainBuild_Teach_3, "Motel2.0_Teach_3"},
      {GameSceneID::MainBuild_Teach_4, "Motel2.0_Teach_4"},
      {GameSceneID::MainBuild_Teach_5, "Motel2.0_Teach_5"},
      {GameSceneID::MainBuild_Teach_6, "Motel2.0_Teach_6"},
      {GameSceneID::MainBuild_Teach_7, "Motel2.0_Teach_7"},
      {GameSceneID::MainBuild_Teach_8, "Motel2.0_Teach_8"},
      {GameSceneID::PVP_Pharos_whf, "PVPDraft", true},
      {GameSceneID::PVP_Fuel_Cave, "Cave", true},
      {GameSceneID::MainBuild_OffLineMap, "OffLineMapScene"},
      {GameSceneID::MainMotel_Empty, "Motel2.0_Empty"},
      {kPrologue, "Prologue"},
      {GameSceneID::OffLine_PVE, "Forest_01"},
      {GameSceneID::OffLine_PVE021, "PVE021"},
      {GameSceneID::OffLine_PVE022, "PVE022"},
  };
  return kNames;
}

}  // namespace game
