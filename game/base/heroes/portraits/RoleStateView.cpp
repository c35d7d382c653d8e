/*
 * Shows a strip of heroes who are at work or about to leave, each with a bar and a text for its
 * progress. The view collects the rows from the pending outing and the building jobs, and each row
 * then keeps itself up to date. What a row shows depends on its task: a countdown that starts a
 * solo outing, the time of a job or march, or the number of players who are ready. isFinish ends
 * the updates of a row until it is set up again. A lesson can also show a timed row of its own,
 * which the view runs frame by frame.
 */
#include "game/base/heroes/portraits/RoleStateView.h"

#include "engine/ui/visuals/Text.h"
#include "game/base/heroes/Departure.h"
#include "game/base/work/HeroFacts.h"
#include "game/base/yard/BuildingKind.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/kit/Talk.h"
#include "game/net/handlers/JobSteps.h"

namespace game {
namespace {

constexpr TxT kReallyCallBack{1581};
constexpr int kLessonHero = 1003;

struct StripRow {
  int heroId = 0;
  TaskType task{};
  std::string buildingGUID{};
};

}  // namespace

void RoleStateView::OnCreated() {
  On<&RoleStateView::Hide>(UIRoleStatePanel::Hide);
  On<&RoleStateView::CountReady>(UIRoleStatePanel::UpdateReadyCount);
  On<&RoleStateView::TeachTime>(UIRoleStatePanel::TeachTime);
}

void RoleStateView::InitRoleStateList() {
  HOOK(&RoleStateView::InitRoleStateList, this);
  std::vector<StripRow> rows;
  // A remembered hero alone is not enough: one of these flags must also say that an outing is
  // pending. That row comes first and has no building.
  const bool pending = model::Relay().role_pvpe || model::Dungeon().isSingle || model::Dungeon().isMap;
  if (pending && m_pvpeRoleId != 0) rows.push_back({m_pvpeRoleId, m_pvpe});
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    for (const auto& [id, job] : building->progressDict) {
      // One row is made per hero, not per job: a building with one job of 1 hero and another of 2
      // gives three rows.
      for (const int heroId : HeroesOf(*job)) rows.push_back({heroId, TaskType::BaseBuildTask, guid});
    }
  }
  kit::Node(this)["RoleStateItem"].Repeat(rows, [](kit::Node node, const StripRow& row) {
    // The component is reused if the node already has one, which lets InitRoleStateItem recognise
    // a countdown that is still running.
    node.Get()->GetOrAdd<RoleStateItem>().InitRoleStateItem(row.heroId, row.task, row.buildingGUID, 0);
  });
  rows.empty() ? SendMsgEasy(UIRoleStatePanel::Hide) : Show();
}

void RoleStateView::CountReady(int ready, int all) {
  for (RoleStateItem* row : Owner().GetAllBelow<RoleStateItem>()) {
    // Other rows show time in the same fields, and a count would overwrite it.
    if (row->m_taskType == TaskType::PVPTask) row->UpdateReadyCount(ready, all);
  }
}

void RoleStateView::TeachTime(float seconds, int textId) {
  HOOK(&RoleStateView::TeachTime, this, seconds, textId);
  Show();
  // From here OnFrame runs the clock. A second call starts again from zero with the new length and
  // text.
  isTeach = true;
  currTime = 0;
  targetTime = seconds;
  const kit::Node row = kit::Node(this)["TeachItem"].Show();
  heroes::ShowFace(row["roleImage"], kLessonHero);
  row["txt_TaskName"].Text(TxT(textId));
}

void RoleStateView::OnFrame() {
  if (!isTeach) return;
  // The time is capped at the target, so the rest shown cannot fall below zero: at 9.9 of 10
  // seconds, a frame of 0.3 gives 10 and a rest of 0. The same frame ends the lesson and hides the
  // row.
  currTime = std::min(currTime + Clock::Delta(), targetTime);
  isTeach = currTime < targetTime;
  const kit::Node row = kit::Node(this)["TeachItem"].Show(isTeach);
  row["txt_Process"].Text(FormatClock(targetTime - currTime, ClockStyle::MinutesSeconds));
  row["leftTimeProcessImg"].Fill(InverseLerp(0, targetTime, currTime));
}

void RoleStateItem::InitRoleStateItem(int roleId, TaskType taskType, const std::string& eventGUID, int messageId) {
  HOOK(&RoleStateItem::InitRoleStateItem, this, roleId, taskType, eventGUID, messageId);
  // This must be worked out before the fields below are overwritten. The strip is rebuilt while an
  // outing counts down, and the same hero with the same task must not get a fresh countdown each
  // time.
  const bool goesOn = !isFinish && heroID == roleId && m_taskType == taskType;
  if (!goesOn) left_pve = Departure::kCountdown;
  heroID = roleId;
  m_taskType = taskType;
  m_eventGUID = eventGUID;
  isFinish = false;
  // Only building jobs have a progress record here; for other tasks null sends OnUpdate on to its
  // other cases.
  progress = taskType == TaskType::BaseBuildTask ? heroes::Record(roleId).processNet : nullptr;

  const bool leaving = Departure::IsSolo(taskType) || taskType == TaskType::PVPTask;
  const kit::Node row(this);
  heroes::ShowFace(row["roleImage"], roleId);
  row["txt_TaskName"].Text(leaving ? TxTExtensions::txt(TxT::role_out) : TaskName(messageId));
  row["txt_CancelExplain"].Show(leaving).Text(TxT::role_RoleState);
  row.OnClick(Act<&RoleStateItem::BtnCallBack>(this));
  // A PVP row shows how many are ready instead of a time, so it must not go on to the countdown.
  if (taskType == TaskType::PVPTask) return UpdateReadyCount(Departure::Seats().ready, Departure::Seats().all);
  // Zero seconds draws the countdown without using any of it up. Other rows are drawn at once
  // instead of waiting for the next update.
  leaving ? UpdateTime_PVE(0) : OnUpdate();
}

std::string RoleStateItem::TaskName(int messageId) const {
  if (m_taskType == TaskType::MarchTask) {
    const auto* march = StaticData::Current().StaticFix<MarchMissionFix>(messageId);
    return march ? march->MarchName : TxTExtensions::txt(TxT::role_outTask);
  }
  // A building that cannot be found is treated as type None, and a kind without a crew gets the
  // general text for work.
  const auto building = model::Buildings().Find(m_eventGUID);
  const auto& crew = BuildingKind::Of(building ? building->Kind() : BuildType::None).crew;
  return TxTExtensions::txt(crew ? TxT(crew->strip) : TxT::role_inWork);
}

void RoleStateItem::OnUpdate() {
  HOOK(&RoleStateItem::OnUpdate, this);
  // A finished row stays as it is, and a countdown stands still while its row is hidden. PVP rows
  // match none of the cases below and change only through UpdateReadyCount.
  if (isFinish || !Owner().IsActive()) return;
  if (Departure::IsSolo(m_taskType)) return UpdateTime_PVE(1);
  if (progress) return UpdateTimeProcess(float(progress->buildLeftTime), float(progress->usedTime));
  if (m_taskType != TaskType::MarchTask) return;
  const MarchMissionNet march = model::Missions().GetMarchMissionNetByEventID(m_eventGUID);
  UpdateTimeProcess(float(march.leftTime), float(march.usedTime));
}

void RoleStateItem::UpdateTimeProcess(float leftTime, float usedTime) {
  HOOK(&RoleStateItem::UpdateTimeProcess, this, leftTime, usedTime);
  const kit::Node row(this);
  // The bar shows the used share of the whole time: 90 used and 30 left fill it to 0.75.
  row["leftTimeProcessImg"].Fill(InverseLerp(0, leftTime + usedTime, usedTime));
  row["txt_Process"].Text(FormatTime(int(leftTime)));
  isFinish = leftTime <= 0;
}

// If the portraits of RoleState_View are loaded, they count as well, and start the outing instead.
void RoleStateItem::UpdateTime_PVE(int second) {
  HOOK(&RoleStateItem::UpdateTime_PVE, this, second);
  left_pve -= second;
  UpdateTimeProcess(float(left_pve), float(Departure::kCountdown - left_pve));
  // Since isFinish also stops OnUpdate, the outing is started once and not again at each later
  // update.
  if (isFinish && !UIWindows::Loaded(WindowID::RoleState)) Departure::Start(m_taskType, heroID);
}

void RoleStateItem::UpdateReadyCount(int readyCount, int allCount) {
  HOOK(&RoleStateItem::UpdateReadyCount, this, readyCount, allCount);
  const kit::Node row(this);
  // An empty group would divide by zero, so it gets an empty bar. With 3 of 4 ready, the bar is at
  // 0.75 and the text is 3/4.
  row["leftTimeProcessImg"].Fill(allCount > 0 ? float(readyCount) / float(allCount) : 0);
  row["txt_Process"].Text(Format("{0}/{1}", readyCount, allCount));
}

std::string RoleStateItem::FormatTime(int leftTime) const {
  HOOK(&RoleStateItem::FormatTime, this, leftTime);
  return FormatClock(leftTime, ClockStyle::HoursMinutesSeconds);
}

void RoleStateItem::BtnCallBack() {
  HOOK(&RoleStateItem::BtnCallBack, this);
  // Only outings can be called off here; a click on a job or march does nothing.
  if (Departure::IsSolo(m_taskType) || m_taskType == TaskType::PVPTask)
    kit::Ask(kReallyCallBack, Act<&RoleStateItem::CallOff>(this));
}

void RoleStateItem::CallOff() {
  // The countdown may run out while the question is still open. The row is then already finished,
  // and a late yes does nothing. Otherwise the flag is set now, which stops the countdown before
  // the outing is called off.
  if (std::exchange(isFinish, true)) return;
  Departure::CallOff(m_taskType, heroID);
  MsgCenter::SendMsgEasy(UIRoleStatePanel::Show);
}

// Gives scripts the task name's text as if it were a member of the row. It is looked up at each
// call, so the row must have a child of that name.
struct TextsOfItem {
  static ui::Text* get_taskName(const RoleStateItem& item) {
    return item.Owner().FindBelow("txt_TaskName")->Get<ui::Text>();
  }
};
const bool kTaskNameExposed = script::Expose<&TextsOfItem::get_taskName>("RoleStateItem");
TYPES(RoleStateView, RoleStateItem);

}  // namespace game
