/*
 * Leads a motel full of arms through the windows for emblems, the weapon cabinet, the loadout and
 * the equipment itself, calling Look by name at the states on the way.
 */
#include "game/data/outings/ToPvPData.h"
#include "tests/game/equipment/ArmedMotel.h"
#include "tests/support/Sweep.h"

namespace game {
namespace {

SWEEP(Emblem, ArmedMotel) {
  Click({"AvoidPersonBtn", "EmblemsBtn"});
  Look("Dot");
  Click({"RoleBtn_1003"});
}

SWEEP(ArmDepot, ArmedMotel) {
  Visit(BuildType::WeaponCabinet);
  Click({"btn_Open"});
  Look("weapons");
  Click({"ArmItem"});
  Look("chosen");
  Click({"Shoes_Button"});
}

SWEEP(Equip, ArmedMotel) {
  // The message comes after the window is ready, and carries the hero whose loadout is to be
  // shown.
  UIWindows::ReadyWindow(WindowID::Equip);
  MsgCenter::SendMsgEasy(EquipArmUI::Show, ToPvPData{kDot, 1, 4});
  Look("open");
  Click({"EquipItem"});
  Look("compared");
  Click({"MaxBattleBtn", "Weapon_Btn"});
}

SWEEP(EquipDataPanel, ArmedMotel) {
  Click({"EquipData"});
  Look("fresh");
}

SWEEP(EquipDataDescPanel, ArmedMotel) {
  Click({"EquipData", "Bat"});
  Look("bat");
  Click({"GearSlot/EquipBtn"});
  Excuse("a click on");  // the chooser lies over the buttons
  Look("choice");
  Click({"SlotsItem"});
}

}  // namespace
}  // namespace game
