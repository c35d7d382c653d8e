// TeachNode is a piece of a dialogue: a talk or a choice. Each node leads to the next. The scenes contain them.
#pragma once

#include "game/Common.h"
#include "game/framework/MsgProcess.h"

namespace game {

class TeachNode : public MsgProcess {
 public:
  int actionID = -1;  // the node's key while its scene is played
  Ref<TeachNode> nextNode;
  FIELDS(TeachNode, actionID, nextNode)

  virtual void Initial() = 0;    // called once, when the node is registered
  virtual void Show() = 0;       // shows the next piece
  virtual void StartShow() = 0;  // shows the node from its beginning

  void AddNode(TeachNode* node);
};

}  // namespace game
