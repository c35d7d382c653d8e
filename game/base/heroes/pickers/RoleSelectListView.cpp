#include "game/base/heroes/pickers/RoleSelectListView.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/ParameterFix.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Talk.h"

namespace game {
namespace {

constexpr TxT kPickerTitle{12001}, kPickerAuto{12002}, kPickerNoHeroFree{1166};

float RadiationLimitOf(int heroId) {
  const auto parameter = [](int id) {
    const auto* row = StaticData::Current().StaticFix<ParameterFix>(id);
    return row ? float(row->value) : 1.f;
  };
  const float endurance =
      heroes::Attribute(heroId, HeroPROP::WORK_VAL) * parameter(2001) / parameter(2019) * parameter(2020);
  return ConfigExtensions::Value<float>(Config::RadioRadiationVal) * std::ceil(endurance);
}

}  // namespace

PanelTables RoleSelectListView::Tables() {
  return {.captions = {{"txt_Title", kPickerTitle}, {"txt_Auto", kPickerAuto}, {"OKTxt", TxT::panel_confirm}},
          .clicks = {{"AutoBtn", Act<&RoleSelectListView::AutoBtnCallBack>(this)},
                     {"SelectPersonOkBtn", Act<&RoleSelectListView::SelectPersonOkCallBack>(this)},
                     {"ClosePanel", Act<&RoleSelectListView::CloseBtnCallBack>(this)}}};
}

void RoleSelectListView::OnCreated() {
  using Self = RoleSelectListView;
  On<&Self::Show>(UIRoleSelectList::Show);
  On<&Self::Close>(UIRoleSelectList::Hide);
  On<&Self::Close>(UIRoleSelectList::Delete);
  On<&Self::Add>(UIRoleSelectList::AddSelectPerson);
  On<&Self::Remove>(UIRoleSelectList::RemoveSelectPerson);
  On<&Self::SetCanAutoSelectPerson>(UIRoleSelectList::CanSelectPerson);
  InitialBases();
  ShowByScale(&Owner(), false);
}

void RoleSelectListView::OnStarted() {
  if (!simpleModel) return;
  InitPersonList({});
  SendMsgEasy(UIRoleSelectList::Show);
}

void RoleSelectListView::SetContent(const PersonOKCallback& callback, bool isShowAutoBtn, int workCount,
                                    BuildFunc buildFunc, const std::shared_ptr<BuildingNet>& buildInfo,
                                    const std::vector<int>& roleIdList) {
  HOOK(&RoleSelectListView::SetContent, this, callback, isShowAutoBtn, workCount, buildFunc, buildInfo, roleIdList);
  m_callback = callback;
  m_isShowAutoBtn = isShowAutoBtn;
  m_workCount = workCount;
  job_ = {buildInfo, buildFunc};
  kit::Node(this)["AutoBtn"].Show(!job_.IsTreatment());
  InitPersonList(roleIdList);
}

void RoleSelectListView::InitPersonList(const std::vector<int>& personIDList) {
  HOOK(&RoleSelectListView::InitPersonList, this, personIDList);
  rows_.clear();
  canSelectPersonIDList.clear();
  kit::Node(this)["PersonScrollViewContent_c/RoleInfoItem"].Repeat(heroes::Recruited(), [this](kit::Node row, int id) {
    rows_.push_back(&row.Get()->GetOrAdd<PersonItem>());
    rows_.back()->InitPersonItem(id, job_.IsTreatment());
  });
  m_personIDList = personIDList;
  ShowTicks();
}

// Once enough heroes are chosen, only the rows of chosen heroes can be pressed.
void RoleSelectListView::ShowTicks() {
  const bool enough = int(m_personIDList.size()) >= m_workCount;
  for (const Ref<PersonItem>& row : rows_) {
    const bool chosen = std::ranges::count(m_personIDList, row->m_roleId) > 0;
    row->SetToggleSelect(chosen);
    row->SetToggleInteract(chosen || (!enough && std::ranges::count(canSelectPersonIDList, row->m_roleId) > 0));
  }
}

void RoleSelectListView::DoSelectPerson(bool isAdd, int roleId) {
  HOOK_AS("RoleSelectListCtrl.DoSelectPerson", &RoleSelectListView::DoSelectPerson, this, isAdd, roleId);
  std::erase(m_personIDList, roleId);
  if (isAdd) m_personIDList.push_back(roleId);
  ShowTicks();
}

void RoleSelectListView::SetCanAutoSelectPerson(int roleId) {
  HOOK_AS("RoleSelectListCtrl.SetCanAutoSelectPerson", &RoleSelectListView::SetCanAutoSelectPerson, this, roleId);
  canSelectPersonIDList.push_back(roleId);
}

void RoleSelectListView::AutoSelectPerson() {
  HOOK_AS("RoleSelectListCtrl.AutoSelectPerson", &RoleSelectListView::AutoSelectPerson, this);
  if (canSelectPersonIDList.empty()) return kit::Tell(kPickerNoHeroFree);
  const auto workValue = [](int id) { return heroes::Attribute(id, HeroPROP::WORK_VAL); };
  const bool all = int(canSelectPersonIDList.size()) <= m_workCount;
  m_personIDList = all ? canSelectPersonIDList : heroes::Best(canSelectPersonIDList, m_workCount, workValue);
  ShowTicks();
}

void RoleSelectListView::AutoBtnCallBack() {
  HOOK_AS("RoleSelectListCtrl.AutoBtnCallBack", &RoleSelectListView::AutoBtnCallBack, this);
  if (m_callback) m_callback(EPersonSelectBtn::Auto, std::vector<int>());
  AutoSelectPerson();
}

void RoleSelectListView::SelectPersonOkCallBack() {
  HOOK_AS("RoleSelectListCtrl.SelectPersonOkCallBack", &RoleSelectListView::SelectPersonOkCallBack, this);
  Answer(EPersonSelectBtn::OK, m_personIDList);
}

void RoleSelectListView::CloseBtnCallBack() {
  HOOK_AS("RoleSelectListCtrl.CloseBtnCallBack", &RoleSelectListView::CloseBtnCallBack, this);
  Answer(EPersonSelectBtn::Cancel, {});
}

// The list is closed before the callback runs, because the callback may open the next list.
void RoleSelectListView::Answer(EPersonSelectBtn button, std::vector<int> heroIds) {
  const PersonOKCallback callback = m_callback;
  SendMsgEasy(UIRoleSelectList::Hide);
  if (callback) callback(button, heroIds);
}

void RoleSelectListView::Show() {
  HOOK(&RoleSelectListView::Show, this);
  ShowByScale(&Owner(), true);
  Owner().SetAsLastSibling();
}

void RoleSelectListView::Close() {
  HOOK(&RoleSelectListView::Close, this);
  PersonManager::GetInstance().Close(&Owner());
}

void PersonItem::InitPersonItem(int roleId, bool forTreatment) {
  HOOK(&PersonItem::InitPersonItem, this, roleId, forTreatment);
  const HeroAttribute& hero = heroes::Record(roleId);
  m_roleId = roleId;
  forTreatment_ = forTreatment;
  m_bIsLock = !hero.IsRecruited();
  m_bIsBusy = !m_bIsLock && !heroes::IsFree(roleId);
  m_bIsRadiation = !m_bIsLock && !m_bIsBusy && !forTreatment && float(hero.currRadiation) >= RadiationLimitOf(roleId);
  const TxT state = m_bIsLock        ? TxT::role_Lock
                    : m_bIsBusy      ? TxT::roleWorkSelect_Busy
                    : m_bIsRadiation ? TxT::role_Hurt
                                     : TxT::role_Free;

  const kit::Node row(this);
  heroes::ShowFace(row["HeadIcon"], roleId);
  heroes::ShowHealth(row["Health"], roleId);
  row["Name"].Text(heroes::Role(roleId).defaultName);
  row["PersonState"].Text(state).Tint(state == TxT::role_Free ? kit::Ink::Good : kit::Ink::Short);
  row["BuildText"].Text(TxT::roleWorkSelect_Work);
  row["Build"].Text(heroes::AttributeText(roleId, HeroPROP::WORK));
  row["WaterText"].Text(TxT::trainPanel_waterConsume);
  row["Water"].Text(heroes::Role(roleId).consumeWaterPoint);
  row["HealthText"].Text(TxT::role_healthCondition);
  row["SelectPersonToggle"].OnClick([this] { OnValueChanged(!selected_); });
  if (state == TxT::role_Free) MsgCenter::SendMsgEasy(UIRoleSelectList::CanSelectPerson, roleId);
}

void PersonItem::OnValueChanged(bool bSelect) {
  HOOK(&PersonItem::OnValueChanged, this, bSelect);
  if (bSelect && forTreatment_ && heroes::Record(m_roleId).currRadiation < 1)
    return kit::Tell(TxT::usePillRecordItem_notRadiation);
  MsgCenter::SendMsgEasy(bSelect ? UIRoleSelectList::AddSelectPerson : UIRoleSelectList::RemoveSelectPerson, m_roleId);
}

void PersonItem::SetToggleSelect(bool selected) {
  HOOK(&PersonItem::SetToggleSelect, this, selected);
  selected_ = selected;
  kit::Node(this)["SelectPersonToggle"].Select(selected)["Tick_n"].Show(selected);
}

void PersonItem::SetToggleInteract(bool interactable) {
  HOOK(&PersonItem::SetToggleInteract, this, interactable);
  kit::Node(this)["SelectPersonToggle"].Enable(interactable);
}

TYPES(RoleSelectListView, PersonItem);
LIVE_FIELDS(RoleSelectListView, m_callback);

}  // namespace game
