#include "game/framework/ui/kit/Talk.h"

#include "game/data/depot/Stock.h"
#include "game/data/rules/Shortage.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/ui/dialogs/BoxDetails.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/ItemLook.h"

namespace game::kit {

void Tell(TxT text) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, int(text));
}

void Tell(const std::string& words) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, words);
}

void Ask(TxT question, const Action<>& ok, const std::string& about) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, int(question), BoxDetails{.ok = ok, .about = about});
}

void Ask(const std::string& question, const Action<>& ok, const std::string& about) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, question, BoxDetails{.ok = ok, .about = about});
}

void AskToCommit(TxT question, const Action<>& ok) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, int(question), BoxDetails{.ok = ok, .stake = Stake::Spends});
}

void AskToCommit(const std::string& question, const Action<>& ok) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, question, BoxDetails{.ok = ok, .stake = Stake::Spends});
}

void AskForGood(TxT question, const Action<>& ok) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, int(question),
                         BoxDetails{.ok = ok, .stake = Stake::CannotBeUndone});
}

void AskForGood(const std::string& question, const Action<>& ok) {
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, question, BoxDetails{.ok = ok, .stake = Stake::CannotBeUndone});
}

void AskWhich(const std::string& question, const WayOn& first, const WayOn& other) {
  const BoxDetails details{
      .ok = first.go, .stake = Stake::Spends, .okName = first.name, .otherName = other.name, .other = other.go};
  MsgCenter::SendMsgEasy(UIMsgBoxTip::ShowOkCancel, question, details);
}

void TellShortage(const ItemInfo& price) {
  const rules::Refusal shortage = rules::ShortageOf(price.itemType, price.itemID);
  constexpr TxT kIsPromised{10532};
  const int promised = Stock::Promised(price.itemType, price.itemID);
  const std::string words = TxTExtensions::txt(TxT(shortage));
  const std::string amount = items::Amount(price.itemType, price.itemID, promised);
  if (shortage != rules::Refusal::TooLittlePb)
    return Tell(promised > 0 ? words + "\n" + TxTExtensions::txt_f(kIsPromised, amount) : words);
  MsgCenter::SendMsgEasy(UIMsgBoxTip::Show, int(shortage), ShowStringType::PB);  // has a button to the charge shop
}

void AskToBuy(const ItemInfo& price, const std::string& goods, const Action<>& ok) {
  constexpr TxT kOnCredit{10518};
  if (!Stock::CanPay(price)) return TellShortage(price);
  const std::string means = items::NameOf(price.itemType, price.itemID);
  std::string question = TxTExtensions::txt_f(TxT::msgbox_purchase, price.itemCount, means, "", goods);
  const int owned = Stock::Unspent(price.itemType, price.itemID);
  if (owned < price.itemCount) question += "\n" + TxTExtensions::txt_f(kOnCredit, std::max(0, owned));
  AskToCommit(question, ok);
}

bool Refused(int tip) {
  if (tip != 0) Tell(TxT(tip));
  return tip != 0;
}

}  // namespace game::kit
