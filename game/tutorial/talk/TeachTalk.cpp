#include "game/tutorial/talk/TeachTalk.h"

#include "game/tutorial/talk/TeachController.h"
#include "game/tutorial/talk/TeachSelectionsNode.h"

namespace game {

void TeachNode::AddNode(TeachNode* node) {
  HOOK(&TeachNode::AddNode, this, node);
  nextNode = node;
}

const TeachTalkAction* TeachTalk::currAction() const {
  HOOK(&TeachTalk::currAction, this);
  return whichAction >= 0 && whichAction < int(actionList.size()) ? &actionList[size_t(whichAction)] : nullptr;
}

int TeachTalk::WhichAction() const {
  HOOK(&TeachTalk::WhichAction, this);
  return whichAction;
}

void TeachTalk::Initial() {
  HOOK(&TeachTalk::Initial, this);
  AddChildParent();
  completionRate = 0;
}

void TeachTalk::StartShow() {
  HOOK(&TeachTalk::StartShow, this);
  whichAction = -1;
  Show();
}

void TeachTalk::Show() {
  HOOK(&TeachTalk::Show, this);
  whichAction = std::min(whichAction + 1, int(actionList.size()));
  if (currAction()) return ShowCurrent();
  nextNode ? nextNode->StartShow() : SendMsgEasy(EventSceneCheck::FinishAction, index);
}

// The position is stored first, because showing an action may already lead to the next one.
void TeachTalk::ShowCurrent() {
  const TeachTalkAction action = *currAction();
  TeachController::Instance().SetCurrActionData(false, whichAction, actionID);
  SendMsgEasy(TeachLog::Action, this, action);
}

void TeachTalk::JumpThis() {
  HOOK(&TeachTalk::JumpThis, this);
  whichAction = int(actionList.size());
  Show();
}

void TeachTalk::LastLog() {
  HOOK(&TeachTalk::LastLog, this);
  if (whichAction <= 0) return;
  --whichAction;
  ShowCurrent();
}

void TeachTalk::ShowWhich(int place) {
  HOOK(&TeachTalk::ShowWhich, this, place);
  whichAction = std::clamp(place, 0, int(actionList.size())) - 1;
  Show();
}

void TeachTalk::AddChildParent() {
  HOOK(&TeachTalk::AddChildParent, this);
  const auto* choice = dynamic_cast<TeachSelectionsNode*>(nextNode.Get());
  if (!choice) return;
  for (const TeachSelectionData& way : choice->dataList)
    if (auto* talk = dynamic_cast<TeachTalk*>(way.node.Get())) talk->SetNodeParent(this);
}

void TeachTalk::SetNodeParent(TeachTalk* parent) {
  HOOK(&TeachTalk::SetNodeParent, this, parent);
  nodeParent = parent;
}

void TeachTalk::AddTeachTalk(TeachTalk* talk) {
  HOOK(&TeachTalk::AddTeachTalk, this, talk);
  if (!talk) return;
  for (TeachTalk* each = this; each; each = each->nodeParent.Get()) each->needCompletion.Add(talk->actionID, false);
}

bool TeachTalk::NoteCompletion(int key) {
  if (!needCompletion.Find(key)) return false;
  completionDic.Add(key, true);
  needCompletion.Set(key, true);
  completionRate = float(completionDic.Size()) / float(needCompletion.Size());
  return true;
}

void TeachTalk::Completion(int key) {
  HOOK(&TeachTalk::Completion, this, key);
  for (TeachTalk* each = this; each; each = each->nodeParent.Get())
    if (each->NoteCompletion(key)) TeachController::Instance().CompletionAction(key);
}

void TeachTalk::InitData(int key) {
  HOOK(&TeachTalk::InitData, this, key);
  for (TeachTalk* each = this; each; each = each->nodeParent.Get()) each->NoteCompletion(key);
}

void TeachTalk::AddItemAt(int place) {
  HOOK(&TeachTalk::AddItemAt, this, place);
  NumberedList<TeachTalkAction>::InsertAt(actionList, place, {.active = true});
}

void TeachTalk::RemoveItemAt(int place) {
  HOOK(&TeachTalk::RemoveItemAt, this, place);
  NumberedList<TeachTalkAction>::RemoveAt(actionList, place);
}

int TeachTalk::GetMessageNum() const {
  HOOK(&TeachTalk::GetMessageNum, this);
  return int(actionList.size());
}

void TeachTalk::UpdateActionState() {
  HOOK(&TeachTalk::UpdateActionState, this);
  NumberedList<TeachTalkAction>::Renumber(actionList);
}

TYPES(TeachTalk, TeachTalkAction, ActionEvent, WhichEnterOrExit, ActionRoleIcon);

}  // namespace game
