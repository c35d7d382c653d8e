#include "game/offline/talk/PVENPCTalk_View.h"

#include "game/framework/ui/UISubManager.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr const char* kBubbleRow = "txt_Talk_c";

}  // namespace

std::shared_ptr<UICtrl> PVENPCTalk_View::NewCtrl() {
  HOOK(&PVENPCTalk_View::NewCtrl, this);
  return std::make_shared<PVENPCTalk_Ctrl>(this);
}

PVENPCTalk_Ctrl::PVENPCTalk_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  view->CacheAllSubClones(kBubbleRow);
}

std::vector<MsgId> PVENPCTalk_Ctrl::ListMsgs() {
  HOOK(&PVENPCTalk_Ctrl::ListMsgs, this);
  return {PVENPCTalk::AddGrid, PVENPCTalk::CacheGrid};
}

void PVENPCTalk_Ctrl::HandleEvent(MsgBase* msg) {
  HOOK(&PVENPCTalk_Ctrl::HandleEvent, this, msg);
  if (!msg) return;
  if (PVENPCTalk_OBJ** bubble = msg->Get<PVENPCTalk_OBJ*>(); bubble && msg->msgId == PVENPCTalk::AddGrid)
    AddGrid(*bubble);
  if (ui::Text** text = msg->Get<ui::Text*>(); text && *text && msg->msgId == PVENPCTalk::CacheGrid)
    ViewComponent->CacheSubClone((*text)->Owner().GetAbove<UISubManager>());
}

void PVENPCTalk_Ctrl::AddGrid(PVENPCTalk_OBJ* bubble) {
  HOOK(&PVENPCTalk_Ctrl::AddGrid, this, bubble);
  const UISubManager* row = bubble ? ViewComponent->GetSubClone(kBubbleRow) : nullptr;
  if (!row) return;
  bubble->SetTalkText(row->Owner().GetBelow<ui::Text>(), &row->Owner());
  if (!ViewComponent->IsVisible()) ViewComponent->OpenWindow();
}

TYPES(PVENPCTalk_View);

}  // namespace game::offline
