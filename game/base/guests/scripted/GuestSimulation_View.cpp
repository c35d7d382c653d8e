/*
 * Connects the simulation window to the simulator in the scene. A button raises one of the view's
 * signals, and the controller answers it by showing or hiding a panel or by giving the simulator
 * an order. Results come back separately, through the GuestSimulation events SetUIInfo and
 * SetTipUIInfo, which the controller passes to the view. The view itself never touches the
 * simulator.
 */
#include "game/base/guests/scripted/GuestSimulation_View.h"

#include "engine/scene/World.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/base/guests/scripted/MotelSimulationManager.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {
namespace {

constexpr TxT kSimTitle{15001}, kSimTime{15002}, kSimPaid{15003}, kSimCame{15004}, kSimStayed{15005};
constexpr TxT kSimOneStep{15006}, kSimEightSteps{15007}, kSimReset{15008}, kSimDetails{15009};

// Takes the order as a pointer to a member function, so each button shares one lookup. Without a
// simulator in the scene the order is dropped.
void RunSimulator(void (MotelSimulationManager::*order)()) {
  if (auto* simulator = World::Current().FindByType<MotelSimulationManager>()) (simulator->*order)();
}

}  // namespace

std::shared_ptr<UICtrl> GuestSimulation_View::NewCtrl() {
  HOOK(&GuestSimulation_View::NewCtrl, this);
  return std::make_shared<GuestSimulation_Ctrl>(this);
}

PanelTables GuestSimulation_View::Tables() {
  // The event is captured by reference, not copied, so a click reaches whoever has subscribed to
  // the view's own signal by then. The signal must live as long as the click table.
  const auto raises = [](Signal<>& event) { return Action<>([&event] { event.Raise(); }); };
  return {.captions = {{"txt_Title", kSimTitle},
                       {"txt_Time", kSimTime},
                       {"txt_Paid", kSimPaid},
                       {"txt_Came", kSimCame},
                       {"txt_Stayed", kSimStayed},
                       {"txt_One", kSimOneStep},
                       {"txt_Eight", kSimEightSteps},
                       {"txt_Clear", kSimReset},
                       {"txt_Details", kSimDetails},
                       {"txt_Ok", TxT::panel_confirm}},
          .clicks = {{"DetailsBtn", raises(Act_OpenTip)},
                     {"OkBtn", raises(Act_CloseTip)},
                     {"Simu_1Btn", raises(Act_SimulationA)},
                     {"Simu_8Btn", raises(Act_SimulationB)},
                     {"ClearBtn", raises(Act_Clear)},
                     {"CloseBtn", Act<&UIPanel::CloseWindow>(this)}}};
}

void GuestSimulation_View::OnStarted() {
  HOOK_OVER(&GuestSimulation_View::OnStarted, Component::OnStarted, this);
  // The tip is hidden by the controller, not here, so this works only once OnRegister has
  // subscribed to Act_CloseTip.
  Act_CloseTip.Raise();
  SetTipInfo("");
  // An empty GuestShowInof puts the totals back to their default values.
  ShowSummaryInfo({});
}

void GuestSimulation_View::ShowSummaryInfo(const GuestShowInof& totals) {
  HOOK(&GuestSimulation_View::ShowSummaryInfo, this, totals);
  const kit::Node window(this);
  window["CurrTimeTxt"].Text(totals.curTime);
  window["SumExpense"].Text(Format("{0}", totals.sumExpense));
  window["ArriveNum"].Text(totals.arriveNum);
  window["CheckInNum"].Text(totals.checkInNmu);
}

void GuestSimulation_View::SetTipInfo(const std::string& lines) {
  HOOK(&GuestSimulation_View::SetTipInfo, this, lines);
  kit::Node(this)["TipInfo"].Text(lines);
  // The position is set with each new text, so the list does not stay where the last one was
  // scrolled to.
  kit::Node(this)["Lines"].As<ui::ScrollView>().SetNormalizedPosition({0, 1});
}

void GuestSimulation_View::InterButton() {
  HOOK(&GuestSimulation_View::InterButton, this);
  // The button is optional: if the window has no "btn", nothing is done.
  if (const kit::Node button = kit::Node(this).Find("btn")) button.Enable(false);
}

GuestSimulation_Ctrl::GuestSimulation_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  // The simulator's events are connected on construction, whereas the view's signals wait for
  // OnRegister.
  On<&GuestSimulation_Ctrl::ShowTotals>(GuestSimulation::SetUIInfo);
  On<&GuestSimulation_Ctrl::ShowTip>(GuestSimulation::SetTipUIInfo);
}

void GuestSimulation_Ctrl::ShowTotals(const GuestShowInof& totals) {
  ViewAs<GuestSimulation_View>().ShowSummaryInfo(totals);
}

void GuestSimulation_Ctrl::ShowTip(const std::string& lines) {
  // New lines open the tip by themselves, without a click on DetailsBtn.
  ShowPanel("Tip", true);
  ViewAs<GuestSimulation_View>().SetTipInfo(lines);
}

void GuestSimulation_Ctrl::OnRegister() {
  HOOK_OVER(&GuestSimulation_Ctrl::OnRegister, UICtrl::OnRegister, this);
  Face::facade().ModifyModel<GuestSimulation_Model>();
  GuestSimulation_View& view = ViewAs<GuestSimulation_View>();
  // Each subscription is stored in listening_, because most of the handlers capture this or the
  // view.
  const auto on = [this](Signal<>& event, const Action<>& action) { listening_.push_back(event.Subscribe(action)); };
  on(view.Act_btn, [this] { btn_click(); });
  // No entry in Tables raises Act_btn, Act_OpenDetail or Act_CloseDetail; DetailsBtn opens Tip,
  // which is a panel apart from Details.
  on(view.Act_OpenDetail, [this] { ShowPanel("Details", true); });
  on(view.Act_CloseDetail, [this] { ShowPanel("Details", false); });
  on(view.Act_OpenTip, [this] { ShowPanel("Tip", true); });
  on(view.Act_CloseTip, [this] { ShowPanel("Tip", false); });
  on(view.Act_SimulationA, [] { RunSimulator(&MotelSimulationManager::StepTime); });
  on(view.Act_SimulationB, [] { RunSimulator(&MotelSimulationManager::StepTimeWithEightTime); });
  // The window is emptied here and does not wait for the simulator to report, so it is cleared
  // even if no simulator is in the scene.
  on(view.Act_Clear, [&view] {
    RunSimulator(&MotelSimulationManager::ClearCurrData);
    view.ShowSummaryInfo({});
    view.SetTipInfo("");
  });
}

void GuestSimulation_Ctrl::btn_click() {
  HOOK(&GuestSimulation_Ctrl::btn_click, this);
  Log::Info("btn_click");
}

void GuestSimulation_Ctrl::ShowPanel(const char* name, bool shown) {
  ShowByScale(kit::Node(ViewComponent)[name].Get(), shown);
}

TYPES(GuestSimulation_View, GuestSimulation_Ctrl, GuestSimulation_Model);

}  // namespace game
