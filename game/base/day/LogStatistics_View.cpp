#include "game/base/day/LogStatistics_View.h"

#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/Model.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/NetHandler.h"
#include "game/net/requests/DayRequests.h"

namespace game {
namespace {

constexpr int kReportedHeroes[] = {1001, 1002, 1003, 1004};
// The text nodes, by HeroPROP from 1.
constexpr const char* kGainTexts[] = {"txt_Hp",       "txt_Vit",     "txt_Speed",  "txt_Atk", "txt_AtkSpeed",
                                      "txt_Critical", "txt_Defence", "txt_Search", "txt_Heal"};

void ShowGain(kit::Node text, float amount) {
  text.Text(Format("+{0}", amount)).Tint(amount > 0 ? kit::Ink::Good : kit::Ink::LockedText);
}

void ShowHeroGains(kit::Node row, const HistoryHero& gains) {
  for (const char* text : kGainTexts) ShowGain(row[text], 0);
  for (const PropNet& gain : gains.props) {
    if (const size_t index = size_t(gain.id) - 1; index < std::size(kGainTexts))
      ShowGain(row[kGainTexts[index]], gain.val);
  }
  ShowGain(row["txt_WorkExp"], float(gains.work.value_or(HistoryWork{}).level));
}

}  // namespace

NET_HANDLER(ClearHistoryResponse, StopWithTip) {}

PanelTables LogStatistics_View::Tables() {
  return {.captions = {{"txt_Title", TxT::LogStatistics_Title},
                       {"txt_WaterKey", TxT::LogStatistics_Water},
                       {"txt_EnergyKey", TxT::LogStatistics_Energy},
                       {"txt_OemKey", TxT::LogStatistics_Oem},
                       {"txt_PBKey", TxT::LogStatistics_Pb},
                       {"txt_DoorHpKey", TxT::LogStatistics_Door},
                       {"txt_DoorDesc", TxT::LogStatistics_DoorDesc},
                       {"txt_True", TxT::Offline_True}},
          .clicks = {{"TrueButton", [this] { CloseWindow(); }}, {"CloseBtn", [this] { CloseWindow(); }}}};
}

void LogStatistics_View::Show() {
  HOOK_OVER(&LogStatistics_View::Show, UIPanel::Show, this);
  auto& report = static_cast<LogStatistics_Ctrl&>(*ctrlComponent);
  report.TakeWaitingReport();
  report.UpdateUISub();
  report.UpdateResource();
  UIPanel::Show();
}

void LogStatistics_View::Hide() {
  HOOK_OVER(&LogStatistics_View::Hide, UIPanel::Hide, this);
  ClearHistoryRequest().Request();
  UIPanel::Hide();
}

void LogStatistics_Ctrl::OnRegister() {
  HOOK_OVER(&LogStatistics_Ctrl::OnRegister, ICtrl::OnRegister, this);
  if (TakeWaitingReport()) AwaitTurn();
}

// The model has the latest report, also for a window that is made anew meanwhile.
void LogStatistics_Ctrl::AwaitTurn() {
  const auto open = [] {
    GameData::Dynamic().netClient.logStatisticShow = true;
    UIWindows::OpenWindow(WindowID::LogStatisticsPanel);
  };
  kit::Arrivals::HandIn(
      {.rank = kit::Rank::Absence, .id = "absence", .window = WindowID::LogStatisticsPanel, .open = open});
}

bool LogStatistics_Ctrl::TakeWaitingReport() {
  NetClientData& client = GameData::Dynamic().netClient;
  if (!std::exchange(client.logStatisticShow, false)) return false;
  net = client.historyNet;
  return true;
}

LogStatistics_Ctrl::LogStatistics_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  On<&LogStatistics_Ctrl::ShowHistory>(UILogStatistics::Refresh);
}

void LogStatistics_Ctrl::ShowHistory(const OfflineHistoryNet& history) {
  GameData::Dynamic().netClient.historyNet = history;
  TakeWaitingReport();
  net = history;
  AwaitTurn();
}

void LogStatistics_Ctrl::UpdateUISub() {
  HOOK(&LogStatistics_Ctrl::UpdateUISub, this);
  const OfflineHistoryNet history = net.value_or(OfflineHistoryNet{});
  for (const int id : kReportedHeroes) {
    const auto* role = StaticData::Current().StaticFix<RoleFix>(id);
    if (!role) continue;
    const kit::Node row = kit::Node(ViewComponent)[fmt::format("Role{}_c", id)].Show();
    row["RoleIcon"].Icon(role->bigIconAtlasName, role->bigIconSpriteName);
    row["txt_RoleName"].Text(role->defaultName);
    ShowHeroGains(row, {});
    for (const HistoryHero& gains : history.heros) {
      if (model::Heroes().GetHeroIdFromGUID(gains.heroGUID) == id) ShowHeroGains(row, gains);
    }
  }
}

void LogStatistics_Ctrl::UpdateResource() {
  HOOK(&LogStatistics_Ctrl::UpdateResource, this);
  const OfflineHistoryNet history = net.value_or(OfflineHistoryNet{});
  const kit::Node window(ViewComponent);
  ShowGain(window["txt_WaterValue"], float(history.pump.value_or(HistoryPump{}).water));
  ShowGain(window["txt_EnergyValue"], float(history.tower.value_or(HistoryTower{}).fuel));
  ShowGain(window["txt_OemValue"], float(history.oem.value_or(HistoryOem{}).score));
  ShowGain(window["txt_PBValue"], float(history.guest.value_or(HistoryGuest{}).pb));
  const int lost = history.defense.value_or(HistoryDefense{}).hp;
  window["txt_DoorHpValue"]
      .Text(Format(net ? "-{0}" : "+{0}", lost))
      .Tint(lost > 0 ? kit::Ink::Short : kit::Ink::LockedText);
  window["txt_Time"].Text(TxTExtensions::txt(TxT::LogStatistics_Time) + ": " +
                          FormatClock(history.time, ClockStyle::HoursMinutesSeconds));
}

TYPES(LogStatistics_View, LogStatistics_Ctrl);
LIVES(InTheMotel, LogStatisticsPanel);

}  // namespace game
