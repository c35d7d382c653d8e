// What the board lists: the missions, and the heroes who may go.
#include "game/outings/launcher/RedarPanelCtrl.h"

#include "game/base/heroes/Lesson.h"
#include "game/base/work/HeroFacts.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/rules/CarRules.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/Cells.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/outings/launcher/RedarPanelView.h"

namespace game {
namespace {

constexpr ItemInfo kTicket{ItemType::Other, 3001, 1};
constexpr int kAllMissions = -1;
constexpr TxT kCompareGear{17017}, kSetsOut{21018};

bool LeavesTheMotel(const MarchMissionFix& mission) {
  const auto task = TaskType(mission.BehaviorType);
  return task == TaskType::PVPTask || task == TaskType::PVETask || task == TaskType::OffLine ||
         task == TaskType::OffLineMap;
}

bool IsInLesson() {
  return IDExtensions::IsTeach(GameSceneID(LevelScene::id()));
}

}  // namespace

RedarPanelCtrl::RedarPanelCtrl(RedarPanelView& view)
    : start_lowestGas(rules::LeastPetrol(StaticData::Current().AllStaticFix<ConfigFix>())),
      playerCount(ConfigExtensions::Value<int>(Config::PvpPlayerCount)),
      view_(view) {
  HOOK_NEW(view);
  const kit::Node window = Window();
  const std::pair<const char*, TxT> captions[] = {{"BonusDescHead", TxT::outMission_gains},
                                                  {"NpcDesc", TxT::build_outTaskPanel_roleInfo},
                                                  {"WeaponDesc", TxT::build_outTaskPanel_weaponInfo},
                                                  {"txt_OutTask", TxT::pve_OutTask},
                                                  {"TipText", TxT::outMission_Tip},
                                                  {"txt_TicketKey", TxT::outTask_Ticket},
                                                  {"txt_ChooseArmCloseBtn", TxT::Out_CloseList}};
  for (const auto& [name, text] : captions) window[name].Text(text);
  window["CloseBtn"].OnClick([] { MsgCenter::SendMsgEasy(UIRedarPanel::Hide); });
  window["GoBtn"].OnClick({&view_, [this] { GoBtnCallBack(); }});
  InitArmAbout();
  model::Missions().InitMarchInfo();
}

kit::Node RedarPanelCtrl::Window() const {
  return kit::Node(&view_);
}

int RedarPanelCtrl::TicketCount() {
  return Stock::Count(kTicket.itemType, kTicket.itemID);
}

void RedarPanelCtrl::InitView() {
  HOOK(&RedarPanelCtrl::InitView, this);
  m_marchMission = nullptr;
  SetSelectRoleId(0);
  Window()["TaskDetaiPanel"].Hide();
  Window()["ChooseArmPanel"].Hide();
  ShowTickets();
}

void RedarPanelCtrl::ShowTickets() {
  Window()["Tickets_n"].Show(TicketCount() > 0);
  Window()["txt_Ticket"].Text(TicketCount());
}

void RedarPanelCtrl::FillAnew() {
  ShowTickets();
  const auto listed = ListedMissions();
  const auto isListed = [](const auto& mission, const Ref<MarchTaskItem>& row) { return row->m_fixData == mission; };
  if (!std::ranges::equal(listed, view_.marchList, isListed)) ListMissions();
  for (const Ref<MarchTaskItem>& row : view_.marchList) row->ShowCost();
  const auto open = std::ranges::find(view_.marchList, m_marchMission, &MarchTaskItem::m_fixData);
  if (open == view_.marchList.end()) {
    InitView();
    return OpenFirstMission();
  }
  (*open)->MarkAsOpen();
  ShowHeroes();
  ShowArmsAnew();
  CheckRoleId();
}

bool RedarPanelCtrl::HaveTast(int missionID) const {
  HOOK(&RedarPanelCtrl::HaveTast, this, missionID);
  return !model::Missions().GetMarchMissionNetByMissionID(missionID).eventGUID.empty();
}

bool RedarPanelCtrl::IsListed(const MarchMissionFix& mission) const {
  if (HaveTast(mission.MissionID)) return false;
  const auto* next = StaticData::Current().StaticFix<AchievementFixData>(model::Achievements().nextAchieveID);
  if (next) {
    const std::vector<int> shown = AchievementInfo::ShowSceneIdList(*next);
    if (shown.empty()) return false;
    if (shown[0] != kAllMissions) return std::ranges::count(shown, mission.MissionID) > 0;
  }
  if (model::Relay().role_pvpe && LeavesTheMotel(mission)) return false;
  if (IsInLesson() && !mission.IsOpen) {
    const ILessonCast* lesson = Provided<ILessonCast>();
    return lesson && lesson->TargetMissionId() == mission.MissionID;
  }
  return mission.MissionType == MissionActiveType::Normal &&
         (IsInLesson() || mission.DangerValue <= model::Buildings().SignalTowerLevel());
}

std::vector<std::shared_ptr<MarchMissionFix>> RedarPanelCtrl::ListedMissions() const {
  std::vector<std::shared_ptr<MarchMissionFix>> listed;
  for (const MarchMissionList& entry : model::Missions().allMarchInfo)
    if (IsListed(*entry.item)) listed.push_back(entry.item);
  return listed;
}

void RedarPanelCtrl::InitTaskList() {
  HOOK(&RedarPanelCtrl::InitTaskList, this);
  ListMissions();
  OpenFirstMission();
}

void RedarPanelCtrl::ListMissions() {
  if (IsInLesson()) model::Missions().InitViturlInfo();
  std::ranges::stable_sort(model::Missions().allMarchInfo, [](auto& x, auto& y) { return MarchInfoSort(x, y) < 0; });
  view_.marchList.clear();
  Window()["MarchTaskContent_c/MarchTaskItem"].Repeat(ListedMissions(), [this](kit::Node row, const auto& mission) {
    auto& item = row.As<MarchTaskItem>();
    item.InitTaskItem(mission, &view_);
    item.DefaultClose();
    view_.marchList.push_back(&item);
  });
}

void RedarPanelCtrl::OpenFirstMission() {
  const auto open = std::ranges::find_if(view_.marchList, [](const Ref<MarchTaskItem>& item) {
    const auto* button = item->Owner().Get<ui::Control>();
    return !button || button->interactable;
  });
  if (open != view_.marchList.end()) (*open)->DefaultOpen();
}

// ShowDetailInfo keeps the chosen hero and the gear, because the player may choose them before the place.
void RedarPanelCtrl::ShowDetailInfo(const MarchMissionFix& mission) {
  HOOK(&RedarPanelCtrl::ShowDetailInfo, this, mission);
  const auto row = StaticData::Current().AllStaticFix<MarchMissionFix>().Get(mission.MissionID);
  if (!row) return;
  m_marchMission = row;
  const kit::Node window = Window();
  window["TaskDetaiPanel"].Show();
  window["TaskName_New"].Text(row->MarchName);
  window["MissionDesc"].Text(Format(row->MissionDesc));
  window["BonusDesc"].Text(Format(row->BonusDesc));
  window["PlacePicture"].Icon(ui::Sprite::Find(fmt::format("Pictures/Large/{}", row->MissionID)));
  window["BonusDescHead"].Text(TxT::outMission_title);
  const bool takesGear = TaskType(row->BehaviorType) != TaskType::TeachPve;  // a lesson hands out its own gear
  for (const char* part : {"GearHead_n", "Gear_n", "MaxBtn"}) window[part].Show(takesGear);
  InitEquipList(false);
  ShowHeroes();
  CheckRoleId();
}

void RedarPanelCtrl::ShowHeroes() {
  std::vector<int> listed = heroes::Recruited();
  const ILessonCast* lesson = IsInLesson() ? Provided<ILessonCast>() : nullptr;
  if (lesson) std::erase_if(listed, [&](int id) { return !lesson->ShowsHero(id); });

  const int chosen = sRId;
  std::vector<MarchHeadIconItem*> free;
  Window()["HeadGrid_c/HeadIconToggle"].Repeat(listed, [&](kit::Node card, int id) {
    auto& item = card.As<MarchHeadIconItem>();
    if (item.InitHeadIcon(model::Heroes().allHeroNet[id], &view_)) free.push_back(&item);
  });
  const auto card = std::ranges::find(free, chosen, [](const auto* item) { return item->m_data->heroId; });
  if (card != free.end()) return (*card)->Change(true);
  SetSelectRoleId(0);
  InitEquipPanel();
  if (auto* group = Window()["HeadGrid_c"].Get()->Get<ui::ToggleGroup>()) group->SwitchAllOff();
  const auto healthiest = std::ranges::min_element(free, {}, &MarchHeadIconItem::radiationNum);
  if (healthiest != free.end()) (*healthiest)->Change(true);
}

void RedarPanelCtrl::SetSelectRoleId(int heroId) {
  HOOK(&RedarPanelCtrl::SetSelectRoleId, this, heroId);
  sRId = heroId;
  heroes::ShowStanding(Window()["Hero_n"], heroId);
  CheckRoleId();
}

void RedarPanelCtrl::CheckRoleId() {
  HOOK(&RedarPanelCtrl::CheckRoleId, this);
  SetGoBtn(m_marchMission && WhyNot().empty());
}

void RedarPanelCtrl::CheckGoBtn() {
  HOOK(&RedarPanelCtrl::CheckGoBtn, this);
  SetGoBtn(sRId != 0);
}

void RedarPanelCtrl::SetGoBtn(bool shown) {
  HOOK(&RedarPanelCtrl::SetGoBtn, this, shown);
  Window()["GoBtn"].Enable(shown);
  const kit::Node caption = Window()["GoTxt"].Text(TxT::outMission_go);
  if (sRId != 0) caption.Text(kSetsOut, heroes::Role(sRId).defaultName);
  const bool toAMatch = m_marchMission && TaskType(m_marchMission->BehaviorType) == TaskType::PVPTask;
  Window()["LoadoutBtn"].Show(shown && toAMatch).Text(kCompareGear);
  const std::string note = !m_marchMission ? "" : shown ? LastCall() : WhyNot();
  Window()["txt_CannotGo"].Show(!note.empty()).Text(note);
}

std::string RedarPanelCtrl::FormatTime(int seconds) const {
  HOOK(&RedarPanelCtrl::FormatTime, this, seconds);
  return FormatClock(seconds, ClockStyle::HoursMinutesSeconds);
}

ItemInfo RedarPanelCtrl::ConvertResouceData(const std::string& text) const {
  HOOK(&RedarPanelCtrl::ConvertResouceData, this, text);
  cells::Entry entry(text);
  return {ItemType(entry.Int()), entry.Int(), entry.Int()};
}

void RedarPanelCtrl::ShowScanTaskIcon(const MarchMissionFix& mission) {
  HOOK(&RedarPanelCtrl::ShowScanTaskIcon, this, mission);
}

TYPES(RedarPanelCtrl);

}  // namespace game
