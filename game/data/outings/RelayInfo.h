// RelayInfo is the match that this device is in or about to enter: its scene, seed, clocks and end. It is reset between
// matches.
#pragma once

#include "game/core/GameSceneID.h"
#include "game/data/roles/RelayRoleNet.h"

namespace game {

class RelayInfo : public Hookable {
 public:
  // Initialize resets everything but `limitedTime`.
  void Initialize();
  // RoleNetMain returns the local player, or null.
  std::shared_ptr<RelayRoleNet> RoleNetMain() const;
  // RoleBioLv returns the bio level of the hero who is out, or 0.
  int RoleBioLv() const;

  int isGameOver = 0;  // 1: the result screen follows; 2: straight back to the motel
  bool failure = false;
  FP limitedTime{}, elapsedTime{}, surplusTime{};  // seconds
  int randomSeed = 0, actorNr = 0;
  std::vector<std::shared_ptr<RelayRoleNet>> roleNets;  // the humans by their actor number, then the robots
  int maxRoleNum = 0, currRoleNum = 0, currBatteryNum = 0;
  bool role_pvpe = false;  // a hero is out through the portal
  int roleId_pvpe = 0;
  std::shared_ptr<const void> fare;             // set aside as long as the hero is on the way to the boat
  GameSceneID targetGSID = GameSceneID::Login;  // Login while no match is set up
  bool isDisconnect = false;                    // the player has left the match on purpose

  FIELDS(RelayInfo, isGameOver, failure, limitedTime, elapsedTime, surplusTime, randomSeed, actorNr, roleNets,
         maxRoleNum, currRoleNum, currBatteryNum, role_pvpe, roleId_pvpe, targetGSID, isDisconnect)
};

}  // namespace game
