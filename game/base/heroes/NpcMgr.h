// The figures of the four heroes. So far they stand where the day finds them, and are indoors at night.
#pragma once

#include "game/Common.h"
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

struct NpcView : Component {
  int heroId = 0;
  NpcAiState aiState = NpcAiState::Stay;
  FIELDS(NpcView, heroId, aiState)
};

class NpcMgr : public Component {
 public:
  Dictionary<int, Ref<NpcView>> currActiveNpc;  // by hero id
  FIELDS(NpcMgr, currActiveNpc)

  void Initial();
  void AddNewNpc(int heroId);
  void NpcToSleep();
  void NpcToBorn();
};

}  // namespace game
