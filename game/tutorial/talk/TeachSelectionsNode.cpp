#include "game/tutorial/talk/TeachSelectionsNode.h"

#include "game/tutorial/talk/TeachController.h"
#include "game/tutorial/talk/TeachTalk.h"

namespace game {

void TeachSelectionsNode::Initial() {
  HOOK(&TeachSelectionsNode::Initial, this);
}

void TeachSelectionsNode::Show() {
  HOOK(&TeachSelectionsNode::Show, this);
  TeachController::Instance().SetCurrActionData(true, actionID, 0);
  SendMsgEasy(TeachLog::ShowSelections, dataList);
}

void TeachSelectionsNode::StartShow() {
  HOOK(&TeachSelectionsNode::StartShow, this);
  Show();
}

void TeachSelectionsNode::AddItemAt(int place) {
  HOOK(&TeachSelectionsNode::AddItemAt, this, place);
  NumberedList<TeachSelectionData>::InsertAt(dataList, place, {});
  UpdateData();
}

void TeachSelectionsNode::RemoveItemAt(int place) {
  HOOK(&TeachSelectionsNode::RemoveItemAt, this, place);
  NumberedList<TeachSelectionData>::RemoveAt(dataList, place);
  UpdateData();
}

int TeachSelectionsNode::GetMessageNum() const {
  HOOK(&TeachSelectionsNode::GetMessageNum, this);
  return int(dataList.size());
}

void TeachSelectionsNode::UpdateData() {
  HOOK(&TeachSelectionsNode::UpdateData, this);
  NumberedList<TeachSelectionData>::Renumber(dataList);
}

TYPES(TeachSelectionsNode, TeachSelectionData);

}  // namespace game
