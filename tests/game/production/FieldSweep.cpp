#include "tests/game/production/BusyMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(VegetationPoolMainPanel, BusyMotel) {
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn", "SeedPoolPanel/CancelBtn"});
  Look("bare");
  Click({"EnterBtn", "SeedPoolPanel/OKBtn", "MsgTipPanel/OKBtn"});
  ASSERT_TRUE(WaitUntil([] { return Building(BuildType::VegetationPool)->State() == BuildState::Making; }));
  Visit(BuildType::VegetationPool, {"VegetationPoolBtn"});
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
SWEEP(VegetationPoolSeedPanel, BusyMotel) { Visit(BuildType::VegetationPool, {"VegetationPoolBtn"}); }
SWEEP(WaterPumpEnterPanel, BusyMotel) { Visit(BuildType::WaterPump); }
SWEEP(WaterPumpStrengthenPanel, BusyMotel) { Visit(BuildType::WaterPump, {"StrengthenBtn"}); }
SWEEP(AddFuelPanel, BusyMotel) { Visit(BuildType::WaterPump, {"RefuelBtn"}); }
SWEEP(ConstructControl_SignalTower, BusyMotel) { Visit(BuildType::SignalTower); }
SWEEP(SignalTowerCorePanel, BusyMotel) { Visit(BuildType::SignalTower, {"btn_Enter", "EnterBtn"}); }
// clang-format on

}  // namespace
}  // namespace game
