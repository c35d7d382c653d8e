#include "game/tutorial/log/TeachLogView.h"

#include "engine/scene/Template.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/framework/ui/kit/Node.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

struct LessonCounter {
  IdentityValueType kind{};
  const char* name = "";
  TxT label{};
  int Teach_PveModel::*amount = nullptr;
  GameSceneID battle{};  // the match in which the counter is shown
  int hint = 0;          // the text for a player who lacks only this
};

constexpr LessonCounter kCounters[] = {
    {IdentityValueType::Energy, "PointTxt_Energy", TxT(1848), &Teach_PveModel::energy,
     GameSceneID::TrainStation_PVE_Teach, 25030},
    {IdentityValueType::Food, "PointTxt_Food", TxT(1849), &Teach_PveModel::Food, GameSceneID::Teach_PVE, 25043},
    {IdentityValueType::Water, "PointTxt_Water", TxT(1850), &Teach_PveModel::Water, GameSceneID::Teach_PVE, 25044}};

constexpr TxT kFoundOf_f3{25042};
constexpr int kTakeBoth = 25031, kNowLeave = 25040;
constexpr float kSecondsToLookRound = 2, kSecondsToRead = 12, kSecondsBetweenHints = 40;

int HintNow() {
  const auto* model = Face::facade().RetrieveModel<Teach_PveModel>();
  int hint = kNowLeave;
  for (const LessonCounter& counter : kCounters) {
    if (counter.battle != GameScene::CurrentGSID()) continue;
    if (model && model->*counter.amount >= Teach_PveModel::kEnough) continue;
    hint = hint == kNowLeave ? counter.hint : kTakeBoth;
  }
  return hint;
}

void CountDown(bool& runs, float& left, kit::Node line) {
  if (!runs || (left -= Clock::Delta()) >= 0) return;
  runs = false;
  line.Hide();
}

}  // namespace

void TeachLogView::OnCreated() {
  On<&TeachLogView::ShowLog_Time>(TeachLogPanel::ShowTime);
  On<&TeachLogView::ShowLog_Trigger>(TeachLogPanel::ShowTrigger);
  On<&TeachLogView::ShowPoint>(TeachLogPanel::ShowPoint);
  On<&TeachLogView::Off_Trigger>(TeachLogPanel::ShowOff);
}

void TeachLogView::Initial() {
  HOOK_OVER(&TeachLogView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  const kit::Node window(this);
  for (const char* line : {"ShowTxt_Time", "ShowTxt_Trigger", "OffLine_Txt"}) window[line].Hide();
  window["SettingBtn"].Show(IDExtensions::IsTeachPVE(GameScene::CurrentGSID()));
  for (const LessonCounter& counter : kCounters) {
    window[counter.name].Show(counter.battle == GameScene::CurrentGSID());
    if (counter.battle == GameScene::CurrentGSID()) ShowPoint(counter.kind);
  }
  if (IDExtensions::IsTeachPVE(GameScene::CurrentGSID())) Run(SayWhatToTake());
}

void TeachLogView::ShowPoint(IdentityValueType kind) {
  HOOK(&TeachLogView::ShowPoint, this, kind);
  const auto* model = Face::facade().RetrieveModel<Teach_PveModel>();
  for (const LessonCounter& counter : kCounters)
    if (model && counter.kind == kind)
      kit::Node(this)[counter.name].Text(kFoundOf_f3, TxTExtensions::txt(counter.label), model->*counter.amount,
                                         Teach_PveModel::kEnough);
}

Routine TeachLogView::SayWhatToTake() {
  AWAIT(Seconds(kSecondsToLookRound));
  while (true) {
    const int hint = HintNow();
    ShowLog_Time(hint, kSecondsToRead);
    const double again = Clock::PreciseTime() + kSecondsBetweenHints;
    AWAIT(Until([hint, again] { return HintNow() != hint || Clock::PreciseTime() >= again; }));
  }
}

void TeachLogView::ShowLog_Time(int textId, float seconds) {
  HOOK(&TeachLogView::ShowLog_Time, this, textId, seconds);
  kit::Node(this)["ShowTxt_Time"].Show().Text(TxT(textId));
  timeTime = seconds;
  timeStart = true;
}

void TeachLogView::ShowLog_Trigger(int textId, float seconds) {
  HOOK(&TeachLogView::ShowLog_Trigger, this, textId, seconds);
  kit::Node(this)["ShowTxt_Trigger"].Show().Text(TxT(textId));
  triggerTime = seconds;
  triggerStart = true;
}

void TeachLogView::Off_Trigger(int textId) {
  HOOK(&TeachLogView::Off_Trigger, this, textId);
  const kit::Node pattern = kit::Node(this)["OffLine_Txt"];
  if (!pattern) return;
  Object& line = Copy(*pattern.Get(), pattern.Get()->Parent());
  line.SetActive(true);
  line.GetOrAdd<TeachBtnComponent>().Init(textId);
}

void TeachLogView::OnFrame() {
  const kit::Node window(this);
  if (timeStart) CountDown(timeStart, timeTime, window["ShowTxt_Time"]);
  if (triggerStart) CountDown(triggerStart, triggerTime, window["ShowTxt_Trigger"]);
}

Routine TeachLogView::CloseUI(Ref<Object> line, float seconds) {
  HOOK_ROUTINE(&TeachLogView::CloseUI, this, line, seconds);
  AWAIT(Seconds(seconds));
  ShowByScale(line.Get(), false);
}

void TeachBtnComponent::Init(int textId) {
  HOOK(&TeachBtnComponent::Init, this, textId);
  const kit::Node line(this);
  line["Text"].Text(TxT(textId));
  line["Button"].OnClick([object = Ref<Object>(&Owner())] { Destroy(object.Get()); });
}

TYPES(TeachLogView, TeachBtnComponent, Teach_CollectTriggerView);

}  // namespace game
