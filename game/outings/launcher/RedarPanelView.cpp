#include "game/outings/launcher/RedarPanelView.h"

#include "game/base/heroes/Cure.h"
#include "game/base/work/HeroFacts.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Visits.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

// Danger rates a place by the tower's level that it asks for. A match is rated higher than a stop, because other
// players are stronger than a stop's guards.
struct Danger {
  TxT words{};
  kit::Ink ink{};
};

Danger DangerOf(const MarchMissionFix& mission) {
  constexpr Danger kByLevel[] = {{TxT(21719), kit::Ink::Soft},  {TxT(21720), kit::Ink::Good},
                                 {TxT(21721), kit::Ink::Soft},  {TxT(21722), kit::Ink::Amber},
                                 {TxT(21723), kit::Ink::Short}, {TxT(21724), kit::Ink::Short}};
  const bool isMatch = TaskType(mission.BehaviorType) == TaskType::PVPTask;
  return kByLevel[std::min(size_t(mission.DangerValue + isMatch), std::size(kByLevel) - 1)];
}

}  // namespace

void RedarPanelView::OnCreated() {
  On<&UIPanel::OpenWindow>(UIRedarPanel::Show);
  On<&UIPanel::CloseWindow>(UIRedarPanel::Hide);
  On<&RedarPanelView::ShowDetailInfo>(UIRedarPanel::ShowDetailInfo);
  On<&RedarPanelView::SetRoleId>(UIRedarPanel::SetRoleId);
}

void RedarPanelView::SetRoleId(int heroId) {
  HOOK(&RedarPanelView::SetRoleId, this, heroId);
  if (heroId == ctrl->sRId) return;  // choosing the same hero again would reset the gear that the player has chosen
  ctrl->SetSelectRoleId(heroId);
  ctrl->InitEquipPanel();
  ctrl->ListSetMaxPointArm();
}

void RedarPanelView::OnStarted() {
  HOOK_OVER(&RedarPanelView::OnStarted, UIPanel::OnStarted, this);
  if (isSimple) Initial();
}

void RedarPanelView::Initial() {
  HOOK_OVER(&RedarPanelView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  if (!ctrl) ctrl = std::make_shared<RedarPanelCtrl>(*this);
}

void RedarPanelView::Activate(const script::Values& args) {
  HOOK_OVER(&RedarPanelView::Activate, UIPanel::Activate, this, args);
  ctrl->InitView();
  ctrl->InitTaskList();
}

// Show scrolls to the open mission, because the list is still where the player left it.
void RedarPanelView::Show() {
  HOOK_OVER(&RedarPanelView::Show, UIPanel::Show, this);
  UIPanel::Show();
  const auto open = std::ranges::find(marchList, ctrl->m_marchMission, &MarchTaskItem::m_fixData);
  if (open != marchList.end()) items::ScrollTo(kit::Node(*open));
}

// The server sends nothing as dusk draws near, so OnFrame checks the button by the clock.
void RedarPanelView::OnFrame() {
  const int now = model::Player().currTime;
  if (IsVisible() && std::exchange(second_, now) != now) ctrl->CheckRoleId();
}

void RedarPanelView::ShowDetailInfo(const MarchMissionFix& mission) {
  HOOK(&RedarPanelView::ShowDetailInfo, this, mission);
  for (const Ref<MarchTaskItem>& item : marchList)
    if (item) item->DefaultClose();
  ctrl->ShowDetailInfo(mission);
}

void MarchTaskItem::InitTaskItem(const std::shared_ptr<MarchMissionFix>& mission, RedarPanelView* view) {
  HOOK(&MarchTaskItem::InitTaskItem, this, mission, view);
  m_fixData = mission;
  m_redarPanelView = view;
  const kit::Node row(this);
  row["GameTypeIcon"].Icon(mission->SceneIconAltas, mission->SceneIconSprite);
  row["TaskName"].Text(mission->MarchName);
  row["Danger"].Text(DangerOf(*mission).words).Tint(DangerOf(*mission).ink);
  row.OnClick(Act<&MarchTaskItem::TaskDetailBtnCallBack>(this));
  ShowCost();
}

void MarchTaskItem::ShowPrice(const std::string& words) {
  const kit::Node row(this);
  for (const char* tickets : {"xin", "chuanpiao", "txt_X", "txt_OutCout"}) row[tickets].Hide();
  row["TimeValue"].Show(!words.empty()).Text(words);
}

void MarchTaskItem::ShowTickets(bool outings) {
  constexpr TxT kIsAMatch{21710};
  const kit::Node row(this);
  row["TimeValue"].Show(outings).Text(kIsAMatch);
  row["xin"].Show(outings);
  row["chuanpiao"].Show(!outings);
  row["txt_X"].Show();
  row["txt_OutCout"].Show().Text(m_fixData->TicktNum);
}

void MarchTaskItem::ShowCost() {
  HOOK(&MarchTaskItem::ShowCost, this);
  constexpr TxT kTomorrow{21707}, kLeftToday{21709}, kPriceAndLeftToday{21712};
  const MarchMissionFix& mission = *m_fixData;
  const int visits = model::Missions().GetMissionCount(mission.MissionID).used;
  const bool isOpen = rules::MayVisit(mission, visits) == rules::Refusal::None;
  kit::Node(this).Enable(isOpen);
  const int left = mission.ticketNum - visits;
  if (mission.CastType != MissionCastType::None && mission.CastValue >= 1)
    return ShowPrice(!isOpen ? TxTExtensions::txt(kTomorrow)
                     : mission.ticketNum == 0
                         ? mission.ConsumeDesc
                         : TxTExtensions::txt_f(kPriceAndLeftToday, mission.ConsumeDesc, left, mission.ticketNum));
  if (mission.OutCount != 0) return ShowTickets(true);
  if (mission.UseTicketCheck) return ShowTickets(false);
  if (mission.ticketNum < 1) return ShowPrice(mission.ConsumeDesc);
  ShowPrice(isOpen ? TxTExtensions::txt_f(kLeftToday, left, mission.ticketNum) : mission.ConsumeDesc);
}

void MarchTaskItem::DefaultOpen() {
  HOOK(&MarchTaskItem::DefaultOpen, this);
  TaskDetailBtnCallBack();
}

void MarchTaskItem::DefaultClose() {
  HOOK(&MarchTaskItem::DefaultClose, this);
  const kit::Node row(this);
  row.Select(false);
  row["ChooseImg"].Hide();
}

void MarchTaskItem::TaskDetailBtnCallBack() {
  HOOK(&MarchTaskItem::TaskDetailBtnCallBack, this);
  MsgCenter::SendMsgEasy(UIRedarPanel::ShowDetailInfo, *m_fixData);
  MarkAsOpen();
}

void MarchTaskItem::MarkAsOpen() {
  const kit::Node row(this);
  row.Select(true);
  row["ChooseImg"].Show();
}

void MarchHeadIconItem::OnCreated() {
  Switch().changed.Add(Action<bool>(this, [this](bool on) { OnValueChanged(on); }));
}

bool MarchHeadIconItem::InitHeadIcon(const std::shared_ptr<HeroAttribute>& hero, RedarPanelView* view) {
  HOOK(&MarchHeadIconItem::InitHeadIcon, this, hero, view);
  m_data = hero;
  m_view = view;
  radiationNum = hero->currRadiation;
  const NpcAiState doing = hero->currNpcState;
  m_isBusy = (doing >= NpcAiState::WorkBuild && doing <= NpcAiState::GoMarch) || doing == NpcAiState::GoPVP;

  const kit::Node card(this);
  heroes::ShowFace(card["HeadIcon"], hero->heroId);
  card["txt_HeroName"].Text(heroes::Role(hero->heroId).defaultName);
  card["Radiation"].Show(radiationNum >= 1);
  card["txt_Radiation"].Text(Format("{0}%", radiationNum));
  card["txt_HealthLeft"].Text(heroes::HealthText(hero->heroId));
  constexpr float kGrams = 1000;  // in a kilogram
  card["txt_Load"].Text(TxT::RoleCalculate_Weight, heroes::LoadOf(hero->heroId) / kGrams);
  heroes::OfferCure(card["CureBtn"], hero->heroId);
  card["txt_Heal"].Show(radiationNum < 1 && !m_isBusy).Text(TxT::usePillRecordItem_healthy);
  card["HeadState"].Show(m_isBusy);
  const BioLevelFix* level = hero->BioLevel();
  card["txt_OutTime"].Text(
      Format("{0}/{1}", hero->GetActivityCout(ActivityType::OutCout), level ? level->OutCount : 0));
  card.Enable(!m_isBusy);
  if (IDExtensions::IsBaseMent(GameSceneID(LevelScene::id()))) Change(true);
  return !m_isBusy;
}

void MarchHeadIconItem::Change(bool on) {
  HOOK(&MarchHeadIconItem::Change, this, on);
  Switch().SetOn(on);
}

void MarchHeadIconItem::OnValueChanged(bool on) {
  HOOK(&MarchHeadIconItem::OnValueChanged, this, on);
  if (on && m_data) MsgCenter::SendMsgEasy(UIRedarPanel::SetRoleId, m_data->heroId);
}

TYPES(RedarPanelView, MarchTaskItem, MarchHeadIconItem);
LIVES(InTheMotel, RedarPanel);

}  // namespace game
