#include "game/data/depot/DepotInfo.h"
#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(VegetationPoolMainPanel, BusyMotel) {
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn"});
  UIWindows::CloseWindow(WindowID::VegetationPoolSeedPanel);  // its Cancel leaves both
  Look("bare");
  Click({"EnterBtn", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::VegetationPool)->State() == BuildState::Making; }));
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn"});
}

SWEEP(VegetationPoolSeedPanel, BusyMotel) {
  const auto have = [](int packets) {
    for (const int seed : {1001, 1002, 1003, 1004}) model::Depot().UpdateItemDic({int(ItemType::Seed), seed, packets});
  };
  have(0);
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn"});
  Look("none");
  have(2);
  Click({"SeedPoolPanel/CancelBtn", "VegetationPoolBtn"});
}

SWEEP(SignalTowerProducePanel, BusyMotel) {
  Visit(BuildType::SignalTower, {"btn_Enter"});
  Look("empty");
  Click({"EnterBtn", "CoreInfoPanel/OKBtn", "MsgTipPanel/OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return !UIWindows::IsVisible(WindowID::SignalTowerCorePanel); }));
}

// clang-format off
SWEEP(VegetationPoolEnterPanel, BusyMotel) { Visit(BuildType::VegetationPool); }
SWEEP(VegetationPoolStrengthenPanel, BusyMotel) { Visit(BuildType::VegetationPool, {"StrengthenBtn"}); }
SWEEP(WaterPumpEnterPanel, BusyMotel) { Visit(BuildType::WaterPump); }
SWEEP(WaterPumpStrengthenPanel, BusyMotel) { Visit(BuildType::WaterPump, {"StrengthenBtn"}); }
SWEEP(AddFuelPanel, BusyMotel) { Visit(BuildType::WaterPump, {"RefuelBtn"}); }
SWEEP(ConstructControl_SignalTower, BusyMotel) { Visit(BuildType::SignalTower); }
SWEEP(SignalTowerCorePanel, BusyMotel) { Visit(BuildType::SignalTower, {"btn_Enter", "EnterBtn"}); }
// clang-format on

}  // namespace
}  // namespace game
