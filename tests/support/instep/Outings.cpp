// Compares the car with its petrol, and how often each mission was played today.
#include "engine/core/Format.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/framework/ui/UIPanel.h"
#include "game/outings/drive/PVEMaps_View.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Car) {
  const auto& car = model::Dungeon().carData.carnet;
  if (car && step.WasTold("OnUpdateCar")) step.Record("car", WriteNested(*car), step.Told("OnUpdateCar", "/car"));
}

// On a drive, the server sends the tank's petrol with each leg, and not at a sign-in.
IN_STEP(PetrolOnTheRoadMap) {
  if (!UIWindows::IsVisible(WindowID::PVEMapPanel)) return;
  const auto& map = dynamic_cast<const UIPanel&>(*UIWindows::Loaded(WindowID::PVEMapPanel));
  const std::string shown = ui::WidgetSearch::WithoutTags(*map.GetGOComponent<ui::Text>("txt_Vigtor"));
  const DungeonInfo& drive = model::Dungeon();
  const size_t slash = shown.find('/');  // the tank's capacity stands behind the slash
  const double petrol =
      drive.IsInPVE() ? drive.currGas
                      : std::min(FromJson<double>(step.UserInfo("/resource/gas")), std::stod(shown.substr(slash + 1)));
  step.Equal("the road map's petrol", json::string(shown.substr(0, slash)), json::string(Format("{0:0.0}", petrol)));
}

IN_STEP(MissionCounts) {
  if (!step.WasTold("OnUpdateMissionCount")) return;
  const json::value told = step.Told("OnUpdateMissionCount", "/missionCounts");
  for (const json::value& count : told.as_array()) {
    const auto due = FromJson<MissionCountNet>(count);
    step.Equal(fmt::format("mission {}", due.missionID), model::Missions().GetMissionCount(due.missionID).used,
               due.used);
  }
}

}  // namespace game
