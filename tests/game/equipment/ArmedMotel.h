// ArmedMotel is the fixture of a motel with arms of all kinds in the cabinet, and with materials to improve its
// equipment.
#pragma once

#include "game/data/heroes/HerosInfo.h"
#include "tests/game/production/BusyMotel.h"

namespace game {

class ArmedMotel : public BusyMotel {
 protected:
  static constexpr int kDot = 1001, kShim = 1001, kRivet = 1002, kBattery = 1001, kLeech = 1001;

  ArmedMotel() {
    OnServer([](services::Player& player) {
      using enum ArmWeaponType;
      const std::tuple<ArmWeaponType, int, ArmRareType> arms[] = {
          {Weapon, 1001, ArmRareType::White},  {Weapon, 2001, ArmRareType::Green},
          {Weapon, 3002, ArmRareType::Blue},   {Weapon, 2005, ArmRareType::Murazaki},
          {Defense, 1001, ArmRareType::Green}, {Defense, 2001, ArmRareType::White},
          {Defense, 3001, ArmRareType::Blue}};
      for (const auto& [type, id, rarity] : arms) services::GiveArm(player, type, id, rarity);
      player.Give({ItemType::EnhanceParts, kShim, 6});
      player.Give({ItemType::EnhanceParts, kRivet, 6});
      for (const int part : {kBattery, 1004, 1005, 1007}) player.Give({ItemType::ArmParts, part, 1});
      player.Give({ItemType::ArmEmblen, kLeech, 2});
      player.Give(services::Score(1000));
    });
    Quit();
    Launch();
    SignIn();
  }
};

}  // namespace game
