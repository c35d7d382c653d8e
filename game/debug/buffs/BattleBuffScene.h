// BattleBuffScene lets two roles hit each other until one of them falls. Keypad keys put buffs on the first role, and R
// does so at random.
#pragma once

#include "engine/ui/Widgets.h"
#include "game/debug/buffs/FloatBuffs.h"

namespace game {

class BattleBuffScene : public Component {
 public:
  std::shared_ptr<RoleData> roleData, enemy;
  Ref<ui::Text> atk, def, hp, a, d, h;  // of the first role, then of the second
  Ref<ui::Text> lT, aT;                 // the log of the buffs, and the log of the blows
  std::vector<int> random{1001, 1002, 2001, 2002, 3001, 3002, 4001, 4002, 5001, 5002, 6001, 6002};
  std::vector<int> random_Rec{1001, 1002, 3001, 3002, 5001, 5002};    // for the role that strikes
  std::vector<int> random_Skill{2001, 2002, 4001, 4002, 6001, 6002};  // for the role that is struck
  bool startRandom = false;
  std::string log, aLog;
  int num = 0, aNum = 0;  // the number of lines in log and aLog
  FIELDS(BattleBuffScene, atk, def, hp, a, d, h, lT, aT, random, random_Rec, random_Skill, startRandom, log, num, aLog,
         aNum)

  static int idHelper();  // returns a new number at each call

  void Hurt(RoleData* attacker, RoleData* receiver);
  void SetLog(const std::string& line);
  void SetLog_A(const std::string& line);

  void OnStarted() override;
  void OnFrame() override;

 private:
  void ShowFigures() const;
};

}  // namespace game
