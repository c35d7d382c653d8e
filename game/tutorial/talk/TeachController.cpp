#include "game/tutorial/talk/TeachController.h"

#include "engine/assets/Resources.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "game/data/tables/rows/Texts.h"
#include "game/tutorial/talk/TeachTalk.h"

namespace game {
namespace {

Files::Path ProgressFile() {
  return Files::Persistent() / "LoadActionData.dat";
}

}  // namespace

TeachController& TeachController::Instance() {
  HOOK(&TeachController::Instance);
  return PerWorld<TeachController>();
}

const std::shared_ptr<game::LoadActionData>& TeachController::currAction() {
  HOOK(&TeachController::currAction, this);
  if (!current_) LoadActionData();
  return current_;
}

void TeachController::AddNodeDic(TeachNode* node) {
  HOOK(&TeachController::AddNodeDic, this, node);
  if (!node) return;
  for (const auto& [key, known] : nodeDic)
    if (known == node) return;
  node->actionID = int(nodeDic.Size());
  nodeDic.Set(node->actionID, node);
  node->Initial();
}

void TeachController::ForgetNodes() {
  HOOK(&TeachController::ForgetNodes, this);
  nodeDic.Clear();
}

void TeachController::AddCompletionList(int key) {
  HOOK(&TeachController::AddCompletionList, this, key);
  completionDic.Add(key, false);
}

void TeachController::CompletionAction(int key) {
  HOOK(&TeachController::CompletionAction, this, key);
  if (completionDic.Find(key)) completionDic.Set(key, true);
  currAction()->teachDic.Set(key, true);
}

void TeachController::SetCurrActionData(bool isParent, int actionID, int parentID) {
  HOOK(&TeachController::SetCurrActionData, this, isParent, actionID, parentID);
  auto& position = *currAction();
  position.isParent = isParent;
  position.actionID = actionID;
  position.parentID = parentID;
  position.isNew = false;
}

void TeachController::SetCurrUIActionDate(bool isLeft, bool isRight, int leftSpriteID, int rightSpriteID,
                                          const std::string& bg) {
  HOOK(&TeachController::SetCurrUIActionDate, this, isLeft, isRight, leftSpriteID, rightSpriteID, bg);
  auto& position = *currAction();
  position.isLeft = isLeft;
  position.isRight = isRight;
  position.leftSpriteID = leftSpriteID;
  position.rightSpriteID = rightSpriteID;
  position.bg = bg;
}

void TeachController::StartAction() {
  HOOK(&TeachController::StartAction, this);
  const std::shared_ptr<game::LoadActionData> position = currAction();
  if (position->teachDic.Empty()) position->teachDic = completionDic;
  for (const auto& [key, done] : position->teachDic) {
    const Ref<TeachNode>* node = nodeDic.Find(key);
    if (!node) return;
    if (auto* talk = dynamic_cast<TeachTalk*>(node->Get()); talk && done) talk->InitData(key);
  }
  if (!position->isNew) return ReturnShow(*position);
  if (TeachNode* first = nodeDic.Get(0).Get()) first->StartShow();
}

void TeachController::ReturnShow(const game::LoadActionData& position) {
  HOOK(&TeachController::ReturnShow, this, position);
  const int place = position.actionID;
  TeachNode* node = nodeDic.Get(position.isParent ? place : position.parentID).Get();
  if (position.isParent) {
    if (node) node->StartShow();
  } else if (auto* talk = dynamic_cast<TeachTalk*>(node)) {
    talk->ShowWhich(place);
  } else if (TeachNode* first = node ? nullptr : nodeDic.Get(0).Get()) {
    first->StartShow();
  }
}

void TeachController::SaveActionData() {
  HOOK(&TeachController::SaveActionData, this);
  if (current_) Files::Replace(ProgressFile(), ToJsonText(WriteNested(*current_)));
}

void TeachController::LoadActionData() {
  HOOK(&TeachController::LoadActionData, this);
  current_ = std::make_shared<game::LoadActionData>();
  current_->isNew = true;
  const std::optional<std::string> text = Files::ReadText(ProgressFile());
  if (!text) return;
  Guarded("the dialogue's progress",
          [&] { current_ = std::make_shared<game::LoadActionData>(FromJson<game::LoadActionData>(ParseJson(*text))); });
}

void TeachController::ResetLoad() {
  HOOK(&TeachController::ResetLoad, this);
  currAction()->isNew = true;
  SaveActionData();
}

EditorGameData& EditorGameData::Instance() {
  HOOK(&EditorGameData::Instance);
  return PerWorld<EditorGameData>();
}

std::string EditorGameData::GetUIString(int id) {
  HOOK(&EditorGameData::GetUIString, this, id);
  const auto file = texts_.Empty() ? engine::Resources::Load<JsonAsset>(languageDath) : nullptr;
  if (file)
    for (const auto& row : FromJson<std::vector<TeachLogLanguageFixedData>>(file->value)) texts_.Set(row.id, row.value);
  return texts_.Get(id);
}

void TeachStart::OnCreated() {
  HOOK_OVER(&TeachStart::OnCreated, Component::OnCreated, this);
  teachNodes.clear();
  for (TeachNode* node : Owner().GetAllBelow<TeachNode>()) {
    teachNodes.push_back(node);
    TeachController::Instance().AddNodeDic(node);
  }
}

void TeachStart::OnDestroyed() {
  HOOK_OVER(&TeachStart::OnDestroyed, Component::OnDestroyed, this);
  TeachController::Instance().SaveActionData();
  TeachController::Instance().ForgetNodes();
}

// Keys for trying out a dialogue while writing it.
void TeachStart::OnFrame() {
  if (PerWorld<ui::EventSystem>().IsTyping()) return;
  if (Input::WentDown(Key::V) || Input::WentDown(Key::B)) MsgCenter::SendMsgEasy(TeachLog::Show);
  if (Input::WentDown(Key::B)) TeachController::Instance().StartAction();
  if (Input::WentDown(Key::N)) TeachController::Instance().ResetLoad();
  if (Input::WentDown(Key::M)) MsgCenter::SendMsgEasy(TeachLog::Hide);
}

TYPES(TeachController, TeachStart, EditorGameData);

}  // namespace game
