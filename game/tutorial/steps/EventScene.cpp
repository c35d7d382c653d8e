#include "game/tutorial/steps/EventScene.h"

#include "game/account/LoginScene.h"
#include "game/data/Model.h"
#include "game/data/outings/Teach_PveModel.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/framework/ui/UIWindows.h"
#include "game/scene/GameScene.h"
#include "game/tutorial/steps/StepTypes.h"
#include "game/tutorial/steps/TeachRequest.h"
#include "game/tutorial/talk/TeachTalk.h"

namespace game {
namespace {

constexpr float kReportAgainAfter = 8;  // seconds

struct LiveEventScene {
  Ref<EventScene> scene;
};

// SceneAfter returns nothing if no scene is to be loaded.
std::optional<GameSceneID> SceneAfter(Event_Teach target) {
  if (target == Event_Teach::Erro || target == Event_Teach::None) return {};
  // A player who signs in without a guide begins in the yard, from which the way leads to the basement.
  return target == Event_Teach::TeachBasement_Enter ? GameSceneID::Teach_Basement
                                                    : LoginScene::SceneOfGuide(int(target));
}

Teach_PveModel& StockedModel(bool inBasement) {
  Face& face = Face::facade();
  const std::string& player = model::Login().UserID;
  auto* last = face.RetrieveModel<Teach_PveModel>();
  if (last && last->player != player) face.RemoveModel(last);  // another player has signed in since
  if (!face.HasModel<Teach_PveModel>()) {
    auto& model = face.ModifyModel<Teach_PveModel>();
    model.player = player;
    model.maxFood = model.maxWater = model.maxEnergy = 100;
    if (!inBasement) model.Food = model.Water = model.energy = 100;
  }
  return *face.RetrieveModel<Teach_PveModel>();
}

}  // namespace

EventScene* EventScene::eventScene() {
  HOOK_AS("EventScene.get_eventScene", &EventScene::eventScene);
  return PerWorld<LiveEventScene>().scene.Get();
}

void EventScene::OnCreated() {
  PerWorld<LiveEventScene>().scene = this;
  On<&EventScene::InitEvent>(EventSceneCheck::StartEvent);
  On<&EventScene::FinishAction>(EventSceneCheck::FinishAction);
  On<&EventScene::OnFinishEvent>(EventSceneCheck::FinishEvent);
  On<&EventScene::OnNextEvent>(EventSceneCheck::NextEvent);
  On<&EventScene::OnNextEventAlone>(EventSceneCheck::NextEvent);
  eventList.clear();
  for (ExcuteActionBase* step : Owner().GetAllBelow<ExcuteActionBase>()) eventList.push_back(step);
  for (size_t index = 0; index < eventList.size(); ++index) eventList[index]->InitalAction(*this, int(index));
  if (eventList.empty()) Complete();
}

void EventScene::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&EventScene::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  MsgProcess::ProcessEvent(msg);
}

void EventScene::InitEvent() {
  HOOK(&EventScene::InitEvent, this);
  const GameSceneID scene = GameScene::CurrentGSID();
  if (scene == GameSceneID::Teach_Basement_ItemCheck && obj_1001) obj_1001->SetActive(false);
  if (IDExtensions::IsTeach(scene)) {
    // If the answer to a skip comes while the hero is out in a match, the match still leads back to this scene. The
    // scene then goes on to the motel.
    if (std::ranges::count(model::Player().teachGuides, int(Event_Teach::TeachBuild_BuildCheck_8)) > 0)
      // The scene is left in the next frame, because it must have begun before.
      return CallAfter(0, Act<&EventScene::OnNextEventAlone>(this));
    SendMsgEasy(UIMainPanel::Hide);
    UIWindows::OpenWindow(WindowID::TeachMainPanle);
    const Teach_PveModel& model = StockedModel(IDExtensions::IsBaseMent(scene));
    SendMsgEasy(TeachMain::ShowIdentityValue, IdentityValueType::Energy, model.energy);
    // The guide is reported at once, so that the goods count even if the player quits during the talk.
    if (HasWhatItAsksFor()) Run(ReportGuide());
  }
  Log::Info("IN");
  EventEnter();
}

// A step may end before its ActionEnter returns, and so may the steps after it. Then ActionExcute must not run for it.
void EventScene::EventEnter() {
  HOOK(&EventScene::EventEnter, this);
  if (currEventId >= int(eventList.size())) return Complete();
  const int entered = currEventId;
  excutingEvent = eventList[size_t(entered)];
  const Ref<ExcuteActionBase> step = excutingEvent;
  if (step) step->ActionEnter();
  if (step && currEventId == entered) step->ActionExcute();
}

// A FinishAction that comes before the first step has begun does not belong to a step.
void EventScene::FinishAction() {
  HOOK(&EventScene::FinishAction, this);
  if (!excutingEvent || complete_) return;
  const bool hasWorked = WaitsForWork();
  excutingEvent->AllActionComplete();
  ++currEventId;
  // The guide is reported before the talk that follows, so that a player who quits there need not do the work again.
  if (hasWorked && !IsMoreWorkAhead()) Run(ReportGuide());
  EventEnter();
}

void EventScene::Complete() {
  HOOK(&EventScene::Complete, this);
  if (std::exchange(complete_, true)) return;
  UIWindows::DeleteWindow(WindowID::Construct);
  UIWindows::DeleteWindow(WindowID::ConstructPanel_Teach);
  SendMsgEasy(EventSceneCheck::FinishEvent);
}

bool EventScene::HasWhatItAsksFor() const {
  std::vector<const ResourceCheckExcuteAction*> checks;
  for (const Ref<ExcuteActionBase>& step : eventList)
    if (const auto* check = dynamic_cast<const ResourceCheckExcuteAction*>(step.Get())) checks.push_back(check);
  return !checks.empty() && std::ranges::all_of(checks, &ResourceCheckExcuteAction::IsMet);
}

bool EventScene::TellServer() const {
  TeachRequest request;
  request.guideID = int(SceneType);
  return request.Request();
}

void EventScene::OnFinishEvent() {
  if (isKept_)
    // GoToNext runs in the next frame, because the message of the last step is still being delivered.
    CallAfter(0, Act<&EventScene::GoToNext>(this));
  else
    Run(ReportGuide());
}

// The next scene depends on the server's answer, so the report is repeated until the answer comes. The server accepts a
// guide twice.
Routine EventScene::ReportGuide() {
  if (std::exchange(isReporting_, true)) co_return;
  while (!isKept_ && !isLeaving_) {
    constexpr float kLookForALineAfter = 1;
    const double again = Clock::RealTime() + (TellServer() ? kReportAgainAfter : kLookForALineAfter);
    AWAIT(Until([this, again] { return isKept_ || isLeaving_ || Clock::RealTime() >= again; }));
  }
}

// After a lost connection, the answer about an earlier lesson may come twice, the second time in this scene. It is
// ignored.
void EventScene::OnNextEvent(int guide) {
  if (guide == int(Event_Teach::TeachBuild_BuildCheck_8)) return GoOn(GameSceneID::Main_Motel);
  if (guide != int(SceneType)) return;
  isKept_ = true;
  if (complete_) GoToNext();  // otherwise the guide was reported before the end
}

void EventScene::GoToNext() {
  if (const auto next = SceneAfter(TargetType)) GoOn(*next);
}

void EventScene::GoOn(GameSceneID next) {
  if (std::exchange(isLeaving_, true)) return;
  targetMissionId = 0;  // a hero who is on the way to a match must not start it any more
  if (GameScene* scene = GameScene::scene()) scene->ToScene(next);
}

bool EventScene::WaitsForWork() const {
  HOOK(&EventScene::WaitsForWork, this);
  return !complete_ && dynamic_cast<const BuildCheckExcuteAction*>(excutingEvent.Get());
}

bool EventScene::IsMoreWorkAhead() const {
  const auto isWork = [](const Ref<ExcuteActionBase>& step) {
    return dynamic_cast<const BuildCheckExcuteAction*>(step.Get()) != nullptr;
  };
  return std::any_of(eventList.begin() + std::min(currEventId, int(eventList.size())), eventList.end(), isWork);
}

bool EventScene::ShowsHero(int heroId) const {
  constexpr std::pair<int, bool EventScene::*> kFlags[] = {{1001, &EventScene::showNpc_1001},
                                                           {1002, &EventScene::showNpc_1002},
                                                           {1003, &EventScene::showNpc_1003},
                                                           {1004, &EventScene::showNpc_1004}};
  for (const auto& [id, flag] : kFlags)
    if (id == heroId) return this->*flag;
  return false;
}

template <class Step>
void EventScene::AddStep() {
  Owner().AddChild(Step::kName).template Add<Step>();
}

#define STEP_ADDER(Method, Step)     \
  void EventScene::Method() {        \
    HOOK(&EventScene::Method, this); \
    AddStep<Step>();                 \
  }
STEP_ADDER(AddLogAction, LogExcuteAction)
STEP_ADDER(AddItemCheckAction, ItemCheckExcuteAction)
STEP_ADDER(AddResourceCheckAction, ResourceCheckExcuteAction)
STEP_ADDER(AddBuildCheckAction, BuildCheckExcuteAction)
STEP_ADDER(AddUICtrlAction, UICtrlExcuteAction)
STEP_ADDER(AddTeachMainPanelCtrlAction, TeachMainPanelExcuteAction)
STEP_ADDER(AddToSceneEvent, ToSceneExcuteAction)
STEP_ADDER(AddOldManCtrlEvent, OldManCtrlExcuteAction)
#undef STEP_ADDER

PROVIDES(ILessonCast, EventScene::eventScene());

TYPES(EventScene);
LIVE_FIELDS(EventScene, complete_);

}  // namespace game
