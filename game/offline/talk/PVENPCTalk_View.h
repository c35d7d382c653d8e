// PVENPCTalk_View is the window that holds the NPCs' speech bubbles. It only lends the widgets; each NPC fills and
// moves its own.
#pragma once

#include "engine/ui/visuals/Text.h"
#include "game/framework/ui/UIView.h"
#include "game/offline/Names.h"

namespace game::offline {

class PVENPCTalk_Ctrl : public UICtrl {
 public:
  FIELDS(PVENPCTalk_Ctrl)

  explicit PVENPCTalk_Ctrl(UIView* view);

  void AddGrid(PVENPCTalk_OBJ* bubble);

 private:
  void CacheGrid(ui::Text* text);
};

class PVENPCTalk_View : public UIView {
 public:
  FIELDS(PVENPCTalk_View)

  std::shared_ptr<UICtrl> NewCtrl() override;
};

}  // namespace game::offline
