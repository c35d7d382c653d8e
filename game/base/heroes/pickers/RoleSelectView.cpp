/*
 * Shows which heroes are chosen for one job and estimates the time, water, energy and food the job
 * involves. A new building clears the earlier choices; heroes, items or a weapon that arrive later
 * by message are stored, and the estimate is then made anew from all that is held. The choice of
 * heroes goes out to PersonManager and comes back as a message to this same strip. The estimate is
 * always reset before it is filled in, and canUpdate tells OnFrame whether there is one to draw.
 */
#include "game/base/heroes/pickers/RoleSelectView.h"

#include "game/base/work/BuildCI.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/depot/Stock.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Items.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr TxT kStripChoose{12003}, kStripFood{12004};

// The colour changes only if the stock is strictly below the need: with 10 needed, a stock of 10
// keeps the plain colour and a stock of 9 gives Short.
void ShowNeed(kit::Node text, IdentityValueType counter, int amount) {
  text.Text(amount).Tint(Stock::Spendable(counter) < amount ? kit::Ink::Short : kit::Ink::Text);
}

}  // namespace

PanelTables RoleSelectView::Tables() {
  // The button and both place backgrounds share one action, so a click on a free place opens the
  // same list.
  const Action<> choose = Act<&RoleSelectView::RoleSelectBtnCallBack>(this);
  return {.children = {{"FinishTime", finishTime_}},
          .captions = {{"txt_Title", TxT::trainPanel_roleCost},
                       {"txt_Choose", kStripChoose},
                       {"txt_Time", TxT::trainPanel_timeCost},
                       {"txt_Finish", TxT::treatPanel_completeTime},
                       {"txt_Water", TxT::trainPanel_waterConsume},
                       {"txt_Energy", TxT::trainPanel_fuelConsume},
                       {"txt_Food", kStripFood}},
          .clicks = {{"RoleSelectBtn", choose}, {"ImageBg1_noraml", choose}, {"ImageBg2_noraml", choose}}};
}

void RoleSelectView::OnCreated() {
  using Self = RoleSelectView;
  On<&Self::InitData>(UIRoleSelect::Show);
  On<&Self::Close>(UIRoleSelect::Hide);
  On<&Self::Remove>(UIRoleSelect::Delete);
  On<&Self::ShowSelectPerson>(UIRoleSelect::ShowSelectPerson);
  // This message is bound twice, to a handler that takes the chosen items and to one that takes
  // nothing and clears them.
  On<&Self::saveMakeItem>(UIRoleSelect::SaveMakeItem);
  On<&Self::DeleteItem>(UIRoleSelect::SaveMakeItem);
  On<&Self::SetFinishTime>(UIRoleSelect::ShowTaskExpectPanel);
  On<&Self::ShowWeapon>(UIRoleSelect::ShowWeaponFatoryItem);
  On<&Self::DeleteItem>(UIRoleSelect::CleanAll);
}

void RoleSelectView::OnStarted() {
  if (simpleModel) Initial();
}

void RoleSelectView::OnFrame() {
  if (canUpdate) heroes::ShowFinishTime(finishTime_, float(needTime));
}

void RoleSelectView::FillAnew() {
  HOOK_OVER(&RoleSelectView::FillAnew, UIPanel::FillAnew, this);
  InitRoleInfo();
  SetFinishTime();
}

void RoleSelectView::InitData(BuildFunc data, const std::shared_ptr<BuildingNet>& param) {
  HOOK_AS("RoleSelectCtrl.InitData", &RoleSelectView::InitData, this, data, param);
  simpleModel ? Show() : OpenWindow();
  m_buildFunc = data;
  m_buildInfo = param;
  // The building and the kind of work must be stored by now, because the reset reads both to
  // decide whether the food line is shown.
  DeleteData();
  InitRoleInfo();
}

void RoleSelectView::Close() {
  DeleteData();
  simpleModel ? Hide() : CloseWindow();
}

void RoleSelectView::Remove() {
  SendMsgEasy(UIRoleSelectList::Delete);
  UIWindows::DeleteWindow(WindowID::RoleSelect);
}

// Drops the heroes, the weapon and the items, but keeps the building and the kind of work.
// DeleteItem comes last and also resets the figures, so no estimate outlives the data it was made
// from.
void RoleSelectView::DeleteData() {
  HOOK_AS("RoleSelectCtrl.DeleteData", &RoleSelectView::DeleteData, this);
  m_roleIdList.clear();
  weaponData = nullptr;
  DeleteItem();
}

void RoleSelectView::DeleteItem() {
  HOOK_AS("RoleSelectCtrl.DeleteItem", &RoleSelectView::DeleteItem, this);
  m_makeItemDict.Clear();
  SetTaskExpectPanel();
}

void RoleSelectView::RoleSelectBtnCallBack() {
  HOOK_AS("RoleSelectCtrl.RoleSelectBtnCallBack", &RoleSelectView::RoleSelectBtnCallBack, this);
  if (IDExtensions::IsTeachMainBuild(GameScene::CurrentGSID())) return;
  // The present choice is handed over with the request, and the answer comes back through
  // SelectPersonCallBack.
  PersonManager::GetInstance().Show(true, PersonManager::kAsManyAsNeeded, m_buildFunc, m_buildInfo, m_roleIdList,
                                    Act<&RoleSelectView::SelectPersonCallBack>(this));
}

void RoleSelectView::SelectPersonCallBack(EPersonSelectBtn button, const HeroIds& list) {
  HOOK_AS("RoleSelectCtrl.SelectPersonCallBack", &RoleSelectView::SelectPersonCallBack, this, button, list);
  // Any other button leaves the earlier choice as it was.
  if (button != EPersonSelectBtn::OK) return;
  // The list is not stored here: the message brings it to ShowSelectPerson, which keeps it and
  // redraws. The second message tells the window of the job, which is a different one for Make
  // than for other work. MsgId gives both branches of the choice one type.
  SendMsgEasy(UIRoleSelect::ShowSelectPerson, list);
  SendMsgEasy(m_buildFunc == BuildFunc::Make ? MsgId(UIMake::SetSelectRole) : MsgId(UICommonShuoMing::SetSelectRole),
              list);
}

void RoleSelectView::ShowSelectPerson(const HeroIds& list) {
  HOOK_AS("RoleSelectCtrl.ShowSelectPerson", &RoleSelectView::ShowSelectPerson, this, list);
  m_roleIdList = list;
  FillAnew();
}

void RoleSelectView::InitRoleInfo() {
  HOOK_AS("RoleSelectCtrl.InitRoleInfo", &RoleSelectView::InitRoleInfo, this);
  const kit::Node strip(this);
  // Without a building no place is needed, so both backgrounds are hidden.
  const int needed = m_buildInfo ? BuildCI::GetNeedPersonCount(*m_buildInfo) : 0;
  strip["RoleSelectPrePanel"].Show(m_roleIdList.empty());
  strip["RoleSelectAfterPanel"].Show(!m_roleIdList.empty());
  // There are two places at most. If 2 heroes are needed and 1 is chosen, both backgrounds show,
  // but only the first slot is shown and filled. The size is checked again before the list is
  // read, since place 2 would read past the end of a list of one.
  for (const int place : {1, 2}) {
    strip[fmt::format("ImageBg{}_noraml", place)].Show(needed >= place);
    const kit::Node slot = strip[fmt::format("ImageBg{}", place)].Show(int(m_roleIdList.size()) >= place);
    if (int(m_roleIdList.size()) >= place) heroes::ShowSlot(slot, m_roleIdList[size_t(place - 1)]);
  }
}

void RoleSelectView::saveMakeItem(const ChosenItems& items) {
  HOOK_AS("RoleSelectCtrl.saveMakeItem", &RoleSelectView::saveMakeItem, this, items);
  m_makeItemDict = items;
  SetFinishTime();
}

// A null weapon is accepted: at a weapon factory it counts as nothing ordered, and the figures go
// back to dashes.
void RoleSelectView::ShowWeapon(const std::shared_ptr<WeaponFactoryFixedData>& weapon) {
  weaponData = weapon;
  SetFinishTime();
}

void RoleSelectView::SetTaskExpectPanel() {
  HOOK_AS("RoleSelectCtrl.SetTaskExpectPanel", &RoleSelectView::SetTaskExpectPanel, this);
  // This stops OnFrame from writing a finish time over the dashes. The tint is reset too, as
  // ShowNeed may have left a figure in the Short colour.
  canUpdate = false;
  const kit::Node strip(this);
  for (const char* name : {"ConsumeTime", "FinishTime", "ConsumeWater", "ConsumeEnergy", "GetFood"})
    strip[name].Text("--").Tint(kit::Ink::Text);
  strip["FoodLine"].Show(IsAt(BuildType::Cook) && m_buildFunc == BuildFunc::Make);
}

void RoleSelectView::SetFinishTime() {
  HOOK_AS("RoleSelectCtrl.SetFinishTime", &RoleSelectView::SetFinishTime, this);
  // Resetting first means that the early return below leaves dashes, not the figures of the
  // previous choice.
  SetTaskExpectPanel();
  const bool makes = m_buildFunc == BuildFunc::Make, forges = makes && IsAt(BuildType::WeaponFactory);
  // A weapon factory that makes something needs a weapon, other Make jobs need at least one item,
  // and work other than Make needs no order at all. Building with one hero chosen therefore gets
  // an estimate even though the items are empty.
  const bool nothingOrdered = forges ? !weaponData : makes && m_makeItemDict.Empty();
  if (!m_buildInfo || m_roleIdList.empty() || nothingOrdered) return;

  canUpdate = true;
  needTime = forges ? BuildHelper::GetPersonNeedTime(m_roleIdList, *weaponData, *m_buildInfo)
                    : BuildHelper::GetPersonNeedTime(m_buildFunc, *m_buildInfo, m_roleIdList, m_makeItemDict);
  const kit::Node strip(this);
  heroes::ShowFinishTime(finishTime_, float(needTime));
  strip["ConsumeTime"].Text(TxT::panel_seconds_f1, needTime);
  ShowNeed(strip["ConsumeWater"], IdentityValueType::Water, BuildHelper::GetPersonWaterConsume(m_roleIdList, needTime));
  // Water is shown for every estimate, but energy only for Make outside the weapon factory;
  // otherwise its dashes stay.
  if (!makes || forges) return;
  ShowNeed(strip["ConsumeEnergy"], IdentityValueType::Energy,
           BuildHelper::GetPersonEnergyConsume(*m_buildInfo, float(needTime)));
  if (IsAt(BuildType::Cook)) strip["GetFood"].Text(FoodYield());
}

// Adds food points times count over the ordered items: 3 of a dish worth 5 points and 1 worth 8
// give 23. An item without a row in the table adds nothing.
int RoleSelectView::FoodYield() const {
  int food = 0;
  for (const auto& [key, dish] : m_makeItemDict) {
    if (const auto* row = StaticData::Current().StaticFix<Item_20CoFoFix>(dish.itemID))
      food += row->FoodPoint * dish.itemCount;
  }
  return food;
}

TYPES(RoleSelectView);

}  // namespace game
