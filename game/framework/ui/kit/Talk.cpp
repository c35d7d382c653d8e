#include "game/framework/ui/kit/Talk.h"

#include "game/framework/MsgCenter.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"

namespace game::kit {

void Tell(TxT text) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, int(text));
}

void Tell(const std::string& words) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, words);
}

void Ask(TxT question, const Action<>& ok, const std::string& about) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, int(question), ok);
  MsgBoxTipView::SayWhatItIsAbout(about);
}

void Ask(const std::string& question, const Action<>& ok, const std::string& about) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, question, ok);
  MsgBoxTipView::SayWhatItIsAbout(about);
}

void AskForGood(TxT question, const Action<>& ok) {
  Ask(question, ok);
  MsgBoxTipView::SayItCannotBeUndone();
}

void AskForGood(const std::string& question, const Action<>& ok) {
  Ask(question, ok);
  MsgBoxTipView::SayItCannotBeUndone();
}

bool Refused(int tip) {
  if (tip != 0) Tell(TxT(tip));
  return tip != 0;
}

}  // namespace game::kit
