#include "game/account/rewards/SurvivalReward_View.h"

#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AliveDaysInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Loot.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {
namespace {

AliveBtnState StateOfDay(int day) {
  if (model::AliveDays().daysReceiveDic.Contains(day)) return AliveBtnState::Hide;
  return day <= model::Player().loginDays ? AliveBtnState::Show : AliveBtnState::None;
}

}  // namespace

std::shared_ptr<UICtrl> SurvivalReward_View::NewCtrl() {
  HOOK(&SurvivalReward_View::NewCtrl, this);
  return std::make_shared<SurvivalReward_Ctrl>(this);
}

PanelTables SurvivalReward_View::Tables() {
  return {.captions = {{"txt_record", TxT::AliveDays_tip}}, .clicks = {{"CloseBtn", [this] { CloseWindow(); }}}};
}

void SurvivalReward_View::Show() {
  HOOK_OVER(&SurvivalReward_View::Show, UIPanel::Show, this);
  UIPanel::Show();
  ShowAction.Raise();
  RevealWhatIsDue();
}

// RevealWhatIsDue scrolls the first unclaimed milestone to the top.
void SurvivalReward_View::RevealWhatIsDue() {
  const auto milestones = StaticData::Current().AllStaticFix<AliveDaysFixData>().Values();
  const auto due = std::ranges::find_if(
      milestones, [](const auto& milestone) { return StateOfDay(milestone->aliveDays) != AliveBtnState::Hide; });
  if (due == milestones.end()) return;
  const std::vector<kit::Node> rows = kit::Node(this)["SurvivalItem_c"].Copies(int(milestones.size()));
  items::ScrollTo(rows[size_t(due - milestones.begin())]);
}

SurvivalReward_Ctrl::SurvivalReward_Ctrl(SurvivalReward_View* view) : UICtrl(view) {
  HOOK_NEW(view);
  view->ShowAction.Add(Act<&SurvivalReward_Ctrl::IntiPanel>(this));
  On<&SurvivalReward_Ctrl::IntiPanel>(SurviveReward::Update);
}

void SurvivalReward_Ctrl::IntiPanel() {
  HOOK(&SurvivalReward_Ctrl::IntiPanel, this);
  kit::Node(ViewComponent)["SurvivalItem_c"].Repeat(
      StaticData::Current().AllStaticFix<AliveDaysFixData>().Values(), [](kit::Node row, const auto& milestone) {
        row.As<SurvivalRewardItem>().InitData(milestone->aliveDays, StateOfDay(milestone->aliveDays));
      });
}

void SurvivalReward_Ctrl::LogCtrl() const {
  HOOK(&SurvivalReward_Ctrl::LogCtrl, this);
  Log::Info("LogCtrl");
}

void SurvivalRewardItem::OnCreated() {
  slots_ = engine::ObjectPool(kit::Node(this)["Contect/Item"].Hide().Get());
}

void SurvivalRewardItem::InitData(int day, AliveBtnState state) {
  HOOK(&SurvivalRewardItem::InitData, this, day, state);
  data = day;
  const kit::Node row(this);
  row["click"].Show(state == AliveBtnState::Show).OnClick(Act<&SurvivalRewardItem::BtnCallBack>(this));
  row["txt_click"].Show(state == AliveBtnState::Hide).Text(TxT::SurvivalReward_Get);
  row["txt_Claim"].Text(TxT::SurvivalReward_BtnName);

  StaticData& tables = StaticData::Current();
  const auto* milestone = tables.StaticFix<AliveDaysFixData>(day);
  if (!milestone) return;
  row["txt_Days"].Text(TxT::DayTime, milestone->aliveDays);
  const auto* bonus = tables.StaticFix<BounsDataFix>(milestone->bounsId);
  if (!bonus) return;
  HideAll();
  for (const BounsDataFix_Item& item : bonus->Slots())
    if (tables.FindItem(item.itemType, item.itemID))
      kit::Node(GetFree()).As<kit::ItemSlot>().ShowReward(ItemInfo{item.itemType, item.itemID, item.itemCount});
}

Object* SurvivalRewardItem::GetFree() {
  HOOK(&SurvivalRewardItem::GetFree, this);
  return &slots_.Take(kit::Node(this)["Contect"].Get()).object;
}

void SurvivalRewardItem::HideAll() {
  HOOK(&SurvivalRewardItem::HideAll, this);
  slots_.GiveBackAll();
}

void SurvivalRewardItem::PushItems(Object* slot) {
  HOOK(&SurvivalRewardItem::PushItems, this, slot);
  if (slots_.GiveBack(slot)) slot->SetActive(false);
}

void SurvivalRewardItem::BtnCallBack() {
  HOOK(&SurvivalRewardItem::BtnCallBack, this);
  AliveDayRequest request;
  request.days = {data};
  RequestLock::Send(kit::Node(this)["click"].Get(), request);
}

TYPES(SurvivalReward_View, SurvivalReward_Ctrl, SurvivalRewardItem, AliveBtnState);
LIVES(InTheMotel, SurvivalRewardPanel);

}  // namespace game
