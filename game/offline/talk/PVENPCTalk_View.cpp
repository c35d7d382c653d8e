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
  On<&PVENPCTalk_Ctrl::AddGrid>(PVENPCTalk::AddGrid);
  On<&PVENPCTalk_Ctrl::CacheGrid>(PVENPCTalk::CacheGrid);
}

void PVENPCTalk_Ctrl::CacheGrid(ui::Text* text) {
  if (text) ViewComponent->CacheSubClone(text->Owner().GetAbove<UISubManager>());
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
