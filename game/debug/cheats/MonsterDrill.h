// A monster attack by day. It is no business of the server's, so whatever it breaks is mended when it is over.
#pragma once

#include "game/Common.h"

namespace game {

// On the UnitManager's object, for as long as the attack lasts.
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
