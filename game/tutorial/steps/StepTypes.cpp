#include "game/tutorial/steps/StepTypes.h"

#include "game/core/GlobalConfig.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/UIWindows.h"
#include "game/scene/GameScene.h"
#include "game/tutorial/steps/EventScene.h"
#include "game/tutorial/talk/TeachTalk.h"

namespace game {
namespace {

constexpr int kSecondMission = 7002;
constexpr int kFixer = 1001, kScout = 1002, kVet = 1003;

void FinishStep() {
  MsgCenter::SendMsgEasy(EventSceneCheck::FinishAction);
}

void SetOpen(WindowID window, bool open) {
  open ? UIWindows::OpenWindow(window) : UIWindows::CloseWindow(window);
}

bool Carries(Teach_PveModel& model, const ItemCheckDataBase& wanted) {
  const auto* kind = model.currItemBag.Find(wanted.type);
  const ItemNumData* stack = kind ? kind->Find(wanted.itemId) : nullptr;
  return stack && stack->itemNum >= wanted.checkNum;
}

// Owns returns true for resources that the lessons do not count.
bool Owns(const Teach_PveModel& model, const ResourceCheckDataBase& wanted) {
  constexpr std::pair<IdentityValueType, int Teach_PveModel::*> kCounters[] = {
      {IdentityValueType::Food, &Teach_PveModel::Food},
      {IdentityValueType::Water, &Teach_PveModel::Water},
      {IdentityValueType::Energy, &Teach_PveModel::energy},
      {IdentityValueType::PB, &Teach_PveModel::PB},
      {IdentityValueType::Score, &Teach_PveModel::Score},
      {IdentityValueType::SearchPoint, &Teach_PveModel::SearchPoint}};
  for (const auto& [kind, counter] : kCounters) {
    if (kind != wanted.type || model.*counter >= wanted.checkNum) continue;
    Log::Info("{}: {} of {}", EnumName(kind), model.*counter, wanted.checkNum);
    return false;
  }
  return true;
}

}  // namespace

#define LIST_EDITORS(Step)                \
  void Step::AddItem() {                  \
    HOOK(&Step::AddItem, this);           \
    Append();                             \
  }                                       \
  void Step::RemoveItem(int index) {      \
    HOOK(&Step::RemoveItem, this, index); \
    EraseAt(index);                       \
  }
LIST_EDITORS(ItemCheckExcuteAction)
LIST_EDITORS(ResourceCheckExcuteAction)
LIST_EDITORS(UICtrlExcuteAction)
LIST_EDITORS(TeachMainPanelExcuteAction)
#undef LIST_EDITORS

void LogExcuteAction::InitalAction(EventScene& scene, int index) {
  HOOK_OVER(&LogExcuteAction::InitalAction, ExcuteActionBase::InitalAction, this, scene, index);
  ExcuteActionBase::InitalAction(scene, index);
  excuteAction = std::make_shared<LogActionData>();
  excuteAction->teachTalk = Owner().Get<TeachTalk>();
  if (excuteAction->teachTalk)
    excuteAction->teachTalk->index = index;
  else
    FinishStep();
}

void LogExcuteAction::ActionEnter() {
  HOOK_OVER(&LogExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  UIWindows::OpenWindow(WindowID::TeachLogPanel);
}

void LogExcuteAction::ActionExcute() {
  HOOK_OVER(&LogExcuteAction::ActionExcute, ExcuteActionBase::ActionExcute, this);
  if (excuting) return;
  ExcuteActionBase::ActionExcute();
  excuteAction->teachTalk ? excuteAction->teachTalk->Show() : FinishStep();
}

void LogExcuteAction::AllActionComplete() {
  HOOK_OVER(&LogExcuteAction::AllActionComplete, ExcuteActionBase::AllActionComplete, this);
  ExcuteActionBase::AllActionComplete();
  if (!std::exchange(excuteAction->finish, true)) UIWindows::CloseWindow(WindowID::TeachLogPanel);
}

void HomecomingExcuteAction::ActionEnter() {
  HOOK_OVER(&HomecomingExcuteAction::ActionEnter, LogExcuteAction::ActionEnter, this);
  const std::string news = std::exchange(Face::facade().ModifyModel<Teach_PveModel>().toldAtHome, "");
  if (!news.empty())
    excuteAction->teachTalk->actionList = {{.isTest = true,
                                            .nameTex = StaticData::Current().GetTeachUIString(kScout),
                                            .logTex = news,
                                            .roleIcon = ActionRoleIcon::Nurse_1002}};
  LogExcuteAction::ActionEnter();
}

void ItemCheckExcuteAction::ActionExcute() {
  HOOK_OVER(&ItemCheckExcuteAction::ActionExcute, ExcuteActionBase::ActionExcute, this);
  ExcuteActionBase::ActionExcute();
  if (!actionData || actionData->checkData.empty()) return FinishStep();
  auto* model = Face::facade().RetrieveModel<Teach_PveModel>();
  if (!model) return;
  for (const ItemCheckDataBase& wanted : actionData->checkData)
    if (!Carries(*model, wanted)) return;
  FinishStep();
}

void ResourceCheckExcuteAction::ActionExcute() {
  HOOK_OVER(&ResourceCheckExcuteAction::ActionExcute, ExcuteActionBase::ActionExcute, this);
  ExcuteActionBase::ActionExcute();
  if (IsMet()) FinishStep();
}

bool ResourceCheckExcuteAction::IsMet() const {
  HOOK(&ResourceCheckExcuteAction::IsMet, this);
  const auto* model = Face::facade().RetrieveModel<Teach_PveModel>();
  if (!actionData || !model) return false;
  bool enough = true;
  for (const ResourceCheckDataBase& wanted : actionData->checkData) enough &= Owns(*model, wanted);
  return enough;
}

// In the scene where the fuel is counted, the hero who fetched it goes to bed, and another hero goes out next.
void ResourceCheckExcuteAction::AllActionComplete() {
  HOOK_OVER(&ResourceCheckExcuteAction::AllActionComplete, ExcuteActionBase::AllActionComplete, this);
  ExcuteActionBase::AllActionComplete();
  EventScene* scene = EventScene::eventScene();
  if (GameScene::CurrentGSID() != GameSceneID::Teach_Basement_ItemCheck || !scene) return;
  scene->targetMissionId = kSecondMission;
  scene->showNpc_1001 = false;
  scene->showNpc_1003 = true;
  if (scene->obj_1001) scene->obj_1001->SetActive(true);
  if (scene->obj_1003) scene->obj_1003->SetActive(false);
  SendMsgEasy(NpcEvent::RemoveNpc, kFixer);
  SendMsgEasy(NpcEvent::RegistNewNpc, kVet);
}

void UICtrlExcuteAction::ActionEnter() {
  HOOK_OVER(&UICtrlExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  if (actionData)
    for (const UICtrlDataBase& entry : actionData->checkData)
      SetOpen(entry.uiPanel, entry.uiState == UiCtrlState::Open);
  FinishStep();
}

void TeachMainPanelExcuteAction::ActionEnter() {
  HOOK_OVER(&TeachMainPanelExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  const auto carryOut = [](const TeachMainPanelActionDataBase& entry) {
    switch (entry.cmd) {
      case TeachMainCmd::OpenPanel:
      case TeachMainCmd::ClosePanel:
        return SetOpen(WindowID::TeachMainPanle, entry.cmd == TeachMainCmd::OpenPanel);
      case TeachMainCmd::OpenComponent:
        return MsgCenter::SendMsgEasy(TeachMain::ConfigComponentCtrl_Open, entry.componentName);
      case TeachMainCmd::CloseComponent:
        return MsgCenter::SendMsgEasy(TeachMain::ConfigComponentCtrl_Close, entry.componentName);
      case TeachMainCmd::HideAllComponent:
        return MsgCenter::SendMsgEasy(TeachMain::ConfigComponentCtrl_CloseAll);
    }
  };
  if (actionData)
    for (const TeachMainPanelActionDataBase& entry : actionData->checkData) carryOut(entry);
  FinishStep();
}

void NpcCtrlExcuteAction::ActionEnter() {
  HOOK_OVER(&NpcCtrlExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  if (actionData)
    for (const NpcCtrlDataBase& entry : actionData->checkData)
      SendMsgEasy(entry.npcState == NpcCtrlEventState::Add ? NpcEvent::RegistNewNpc : NpcEvent::RemoveNpc, entry.npcId);
  FinishStep();
}

void OldManCtrlExcuteAction::ActionEnter() {
  HOOK_OVER(&OldManCtrlExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  const bool isFree = ctrl == OMCtrlState::Release;
  SendMsgEasy(isFree ? CharacterEvent::ReleaseCtrl : CharacterEvent::SheildCtrl);
  // Players without a keyboard steer with the stick. It is hidden meanwhile, because the talk's box is in the same
  // place.
  if (GlobalConfig::Current().platform != Platform::STANDALONE) SetOpen(WindowID::Input, isFree);
  FinishStep();
}

void ConstructPanelExcuteAction::ActionEnter() {
  HOOK_OVER(&ConstructPanelExcuteAction::ActionEnter, ExcuteActionBase::ActionEnter, this);
  ExcuteActionBase::ActionEnter();
  FinishStep();
}

void PauseExcuteAction::ActionExcute() {
  HOOK_OVER(&PauseExcuteAction::ActionExcute, ExcuteActionBase::ActionExcute, this);
  ExcuteActionBase::ActionExcute();
  Run(Wait());
}

Routine PauseExcuteAction::Wait() {
  AWAIT(Seconds(seconds));
  FinishStep();
}

void ToSceneExcuteAction::ToScene() {
  HOOK(&ToSceneExcuteAction::ToScene, this);
  if (GameScene* scene = GameScene::scene()) scene->ToScene(targetScene);
}

TYPES(LogExcuteAction, HomecomingExcuteAction, ItemCheckExcuteAction, ResourceCheckExcuteAction, BuildCheckExcuteAction,
      UICtrlExcuteAction, TeachMainPanelExcuteAction, NpcCtrlExcuteAction, OldManCtrlExcuteAction,
      ConstructPanelExcuteAction, PauseExcuteAction, ToSceneExcuteAction, UiCtrlState, TeachMainCmd, NpcCtrlEventState,
      OMCtrlState);

}  // namespace game
