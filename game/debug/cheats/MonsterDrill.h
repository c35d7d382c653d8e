// MonsterDrill is a monster attack by day. The server does not know of it, so everything that the monsters break is
// repaired at the end.
#pragma once

#include "game/Common.h"

namespace game {

// MonsterDrill is on the UnitManager's object for as long as the attack lasts.
class MonsterDrill : public Component {
 public:
  FIELDS(MonsterDrill)

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  Dictionary<std::string, int> statusBefore_;
};

}  // namespace game
