// The window that holds the NPCs' speech bubbles. It only lends them out; each NPC fills and moves its own.
#pragma once

#include "game/framework/ui/UIView.h"
#include "game/offline/Names.h"

namespace game::offline {

class PVENPCTalk_Ctrl : public UICtrl {
 public:
  FIELDS(PVENPCTalk_Ctrl)

  explicit PVENPCTalk_Ctrl(UIView* view);

  std::vector<MsgId> ListMsgs() override;
  void HandleEvent(MsgBase* msg) override;
  void AddGrid(PVENPCTalk_OBJ* bubble);
};

class PVENPCTalk_View : public UIView {
 public:
  FIELDS(PVENPCTalk_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
};

}  // namespace game::offline
