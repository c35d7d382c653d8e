// A piece of a dialogue: a talk, or a choice. Nodes lead on to one another, and are written in the scenes.
#pragma once

#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {

class TeachNode : public MsgProcess {
 public:
  int actionID = -1;  // its key while its scene is played
  Ref<TeachNode> nextNode;
  FIELDS(TeachNode, actionID, nextNode)

  virtual void Initial() = 0;    // once, when it is registered
  virtual void Show() = 0;       // the next piece
  virtual void StartShow() = 0;  // from the beginning

  void AddNode(TeachNode* node);
};

}  // namespace game
