#include "game/debug/cheats/GMView.h"

#include "engine/core/EnumMembers.h"
#include "engine/core/Strings.h"
#include "engine/scene/Template.h"
#include "game/base/night/MonsterGenerateFactory.h"
#include "game/base/night/UnitManager.h"
#include "game/debug/cheats/MonsterDrill.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr TxT kTitle{27001}, kKindOrAmount{27002}, kNumber{27003}, kCount{27004}, kAddItem{27005}, kAddResources{27006},
    kGetEvents{27007}, kFinish{27008}, kMonsters{27009}, kNightIsNear{27010}, kNoSuchEvent{27011};
constexpr int kFirstEventName = 27020;  // the name for TimeEvent 0; the others follow in order
constexpr int kOnlyUnchoose = -1;
constexpr Color kChosen{1, 0, 0, 1};

}  // namespace

void GMEvents::SetView(const std::shared_ptr<GMCtrl>& control) {
  HOOK(&GMEvents::SetView, this, control);
  ctrl = control;
  if (!showText) showText = Owner().GetBelow<ui::Text>();
  if (!image) image = Owner().Get<ui::Image>();
  if (!button) button = Owner().Get<ui::Button>();
  kit::Node(this).OnClick(Act<&GMEvents::ClickThis>(this));
}

void GMEvents::InitEvent(const std::string& guid, int type) {
  HOOK(&GMEvents::InitEvent, this, guid, type);
  image->color = Color::White();
  if (type == kOnlyUnchoose) return;
  eventGUID = guid;
  const std::vector<TimeEvent> events = MembersOf<TimeEvent>();
  const bool known = std::ranges::count(events, TimeEvent(type)) > 0;
  showText->SetText(known ? TxTExtensions::txt(TxT(kFirstEventName + type)) : TxTExtensions::txt_f(kNoSuchEvent, type));
}

void GMEvents::ClickThis() {
  HOOK(&GMEvents::ClickThis, this);
  ctrl->ClickWhich(this);
}

void GMCtrl::AddItemBtnCallBack() {
  HOOK(&GMCtrl::AddItemBtnCallBack, this);
  const auto type = ParseInt(param1->GetText()), id = ParseInt(param2->GetText()), count = ParseInt(param3->GetText());
  if (!type || !id || !count) return;
  AddItemRequest request;
  request.itemType = *type;
  request.itemID = *id;
  request.count = *count;
  request.Request();
}

void GMCtrl::AddResourceBtnCallBack() {
  HOOK(&GMCtrl::AddResourceBtnCallBack, this);
  const auto count = ParseInt(param1->GetText());
  if (!count) return;
  AddResourceRequest request;
  request.count = *count;
  request.Request();
}

void GMCtrl::CloseBtnCallBack() {
  HOOK(&GMCtrl::CloseBtnCallBack, this);
  MsgCenter::SendMsgEasy(UIGMView::Hide);
}

void GMCtrl::GetEventsCallBack() {
  HOOK(&GMCtrl::GetEventsCallBack, this);
  GetEventsRequest().Request();
}

void GMCtrl::FinishEventCallBack() {
  HOOK(&GMCtrl::FinishEventCallBack, this);
  eventGUIDList.clear();
  for (const auto& [guid, row] : clickDic) eventGUIDList.push_back(guid);
  for (const std::string& guid : eventGUIDList) {
    FinishEventRequest request;
    request.eventGUID = guid;
    request.Request();
  }
}

void GMCtrl::EnemyAttachBtnCallBack() {
  HOOK(&GMCtrl::EnemyAttachBtnCallBack, this);
  UnitManager* units = UnitManager::Instance();
  if (!units) return;
  generate = units->Owner().Get<MonsterGenerateFactory>();
  if (units->generateMonsterModelState && generate) return generate->DistoryAllMonsterCtrl();
  if (units->stage != NightStage::Day) return kit::Tell(kNightIsNear);
  units->Owner().GetOrAdd<MonsterDrill>();
  generate = units->Owner().Get<MonsterGenerateFactory>();
}

void GMCtrl::ShowEvents(const std::vector<GetEvent>& events) {
  HOOK(&GMCtrl::ShowEvents, this, events);
  for (const Ref<Object>& row : eventList) view->HideGrid(row.Get());
  eventList.clear();
  clickDic.Clear();
  eventGUIDList.clear();
  for (const GetEvent& event : events) {
    Object* row = view->InsOrShowObj();
    auto& behaviour = row->GetOrAdd<GMEvents>();
    behaviour.SetView(shared_from_this());
    behaviour.InitEvent(event.eventGUID, event.eventType);
    eventList.push_back(row);
  }
}

void GMCtrl::ClickWhich(GMEvents* row) {
  HOOK(&GMCtrl::ClickWhich, this, row);
  row->image->color = kChosen;
  if (clickDic.Contains(row->eventGUID)) {
    row->InitEvent({}, kOnlyUnchoose);
    clickDic.Remove(row->eventGUID);
  } else {
    clickDic.Add(row->eventGUID, &row->Owner());
  }
}

void GMCtrl::FinishEvent() {
  HOOK(&GMCtrl::FinishEvent, this);
  for (const auto& [guid, row] : clickDic) view->HideGrid(row.Get());
  clickDic.Clear();
}

PanelTables GMView::Tables() {
  GMCtrl* const c = ctrl.get();
  return {.children = {{"InputFieldParam1", c->param1},
                       {"InputFieldParam2", c->param2},
                       {"InputFieldParam3", c->param3},
                       {"Content", c->gridParent}},
          .captions = {{"txt_Title", kTitle},
                       {"txt_Param1", kKindOrAmount},
                       {"txt_Param2", kNumber},
                       {"txt_Param3", kCount},
                       {"txt_AddItem", kAddItem},
                       {"txt_AddResource", kAddResources},
                       {"txt_GetEvents", kGetEvents},
                       {"txt_FinishEvent", kFinish},
                       {"txt_EnemyAttack", kMonsters}},
          .clicks = {{"AddItemBtn", Act<&GMCtrl::AddItemBtnCallBack>(c)},
                     {"AddResourceBtn", Act<&GMCtrl::AddResourceBtnCallBack>(c)},
                     {"GetEvents", Act<&GMCtrl::GetEventsCallBack>(c)},
                     {"FinishEvent", Act<&GMCtrl::FinishEventCallBack>(c)},
                     {"EnemyAttack", Act<&GMCtrl::EnemyAttachBtnCallBack>(c)},
                     {"CloseBtn", Act<&GMCtrl::CloseBtnCallBack>(c)}}};
}

void GMView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIGMView::Show);
  On<&UIPanel::CloseWindow>(UIGMView::Hide);
  On<&GMView::ShowEvents>(UIGMView::GetEvents);
  On<&GMView::FinishEvent>(UIGMView::FinishEvent);
}

void GMView::Initial() {
  HOOK_OVER(&GMView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  ctrl->view = this;
  InitUI();
}

// The pattern of the rows is itself the first row of the first list.
void GMView::InitUI() {
  HOOK(&GMView::InitUI, this);
  ctrl->eventGrid = kit::Node(this)["Event"].Get();
  HideGrid(ctrl->eventGrid.Get());
}

Object* GMView::InsOrShowObj() {
  HOOK(&GMView::InsOrShowObj, this);
  std::vector<Ref<Object>>& pool = ctrl->gridPool;
  Object* row = pool.empty() ? &Copy(*ctrl->eventGrid, ctrl->gridParent.Get()) : pool.front().Get();
  if (!pool.empty()) pool.erase(pool.begin());
  row->SetSiblingIndex(ctrl->gridParent->ChildCount() - 1);
  row->SetActive(true);
  return row;
}

void GMView::HideGrid(Object* row) {
  HOOK(&GMView::HideGrid, this, row);
  row->SetActive(false);
  if (!std::ranges::count(ctrl->gridPool, row)) ctrl->gridPool.push_back(row);
}

TYPES(GMView, GMCtrl, GMEvents);
LIVE_FIELDS(GMEvents, ctrl);
LIVE_FIELDS(GMCtrl, clickDic);
LIVE_FIELDS(GMView, ctrl);
LIVES(InTheMotel, GM);

}  // namespace game
