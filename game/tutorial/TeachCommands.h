// The facade's commands around the two matches of the tutorial. These matches are played without a server, so the
// commands decide which roles take part, and how strong they are.
#pragma once

#include "game/framework/Commands.h"

namespace game {

// TeachPVERoleData has the values of a role in such a match. content/Configs has them: "Role_1001_Data" and so on for
// the heroes, "Rlole_Ai_Data" for robots.
struct TeachPVERoleData {
  int WeaponId = 1000;
  float HP = 100, ATTACK = 100, DEFENCE = 0;
  float ENERGY = 100, ENERGY_RECOVER = 1;
  float MOVE_SPEED = 3, ATTACK_SPPED = 2, CRITICAL = 0.1f;
  float TREAT = 1, EXPLORE = 1, ENERGY_MULTIPLE = 1;
  float LOAD = 15000, RADIATION = 0, RADIATION_DEFENCE = 1;
  FIELDS(TeachPVERoleData, WeaponId, HP, ATTACK, DEFENCE, ENERGY, ENERGY_RECOVER, MOVE_SPEED, ATTACK_SPPED, CRITICAL,
         TREAT, EXPLORE, ENERGY_MULTIPLE, LOAD, RADIATION, RADIATION_DEFENCE)
};

// PVE_Teach_Start does nothing without the tutorial's model, which names the hero.
class PVE_Teach_Start : public SingleCmd {
 public:
  FIELDS(PVE_Teach_Start)
  void Execute(INotice& notice) override;
};

// PVE_SMK_Start prepares the match in the supermarket, against a robot.
class PVE_SMK_Start : public SingleCmd {
 public:
  FIELDS(PVE_SMK_Start)
  void Execute(INotice& notice) override;
};

class PVE_Teach_Finish : public SingleCmd {
 public:
  FIELDS(PVE_Teach_Finish)
  void Execute(INotice& notice) override;
};

}  // namespace game
