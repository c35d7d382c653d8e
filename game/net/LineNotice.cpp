#include "game/net/LineNotice.h"

#include "engine/scene/Template.h"
#include "game/framework/Resources.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

void LineNotice::Show(Object& owner, TxT words) {
  if (notice_) return;
  notice_ = &Copy(*Resources::Load("LineNotice", "UI/"), &owner);
  Reword(words);
}

void LineNotice::Reword(TxT words) {
  if (notice_) kit::Node(notice_)["txt_Notice"].Text(words);
}

void LineNotice::Hide() {
  if (Object* notice = std::exchange(notice_, nullptr).Get()) DestroyNow(notice);
}

}  // namespace game
