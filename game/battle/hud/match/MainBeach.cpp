#include "game/battle/hud/match/MainBeach.h"

#include "game/audio/AudioController.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/Model.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/tools/MathTools.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {

std::shared_ptr<UICtrl> MainBeach_View::NewCtrl() {
  HOOK(&MainBeach_View::NewCtrl, this);
  return std::make_shared<MainBeach_Ctrl>(this);
}

int MainBeach_View::beachTime() const {
  HOOK(&MainBeach_View::beachTime, this);
  const auto* island =
      StaticData::Current().StaticFix<MarchMissionFix>(IDExtensions::GetMarchID(GameSceneID::PVE_Fuel_Beh));
  return island ? island->CastTime : 0;
}

void MainBeach_View::AmountFilled(float share) {
  HOOK(&MainBeach_View::AmountFilled, this, share);
  kit::Node(this)["filled_left"].Fill(2 * share);
  kit::Node(this)["filled_right"].Fill(2 * share - 1);
}

void MainBeach_View::TopTime(int seconds) {
  HOOK(&MainBeach_View::TopTime, this, seconds);
  if (IDExtensions::IsBeachPVE(GameScene::CurrentGSID())) seconds = std::max(beachTime() - seconds, 0);
  kit::Node(this)["txt_Time"].Text(MathTools::SecondHours(seconds, "00:{0}", "{1}:{0}", "{2}:{1}:{0}", "00", "00"));
}

void MainBeach_View::TimeWarning(int seconds) {
  HOOK(&MainBeach_View::TimeWarning, this, seconds);
  const kit::Node warning = kit::Node(this)["Warning"];
  if (seconds > 0 && !warning.Get()->IsActiveSelf()) AudioController::Instance().SoundPlay("Sound/clock_warning");
  constexpr TxT kBoatLeaves{19153};  // the island has no gauge, and its clock is the boat's
  const bool isIsland = IDExtensions::IsBeachPVE(GameScene::CurrentGSID());
  warning.Show(seconds > 0)["txt_Warning"].Text(isIsland ? kBoatLeaves : TxT::pvpe_time_fuel_warning_f1, seconds);
}

void MainBeach_View::ActTop(bool shown) {
  HOOK(&MainBeach_View::ActTop, this, shown);
  kit::Node(this)["top"].Show(shown);
}

void MainBeach_View::ActBottom(bool shown) {
  HOOK(&MainBeach_View::ActBottom, this, shown);
  kit::Node(this)["bottom"].Show(shown);
}

void MainBeach_View::ActRadiant(bool shown) {
  HOOK(&MainBeach_View::ActRadiant, this, shown);
}

MainBeach_Ctrl::MainBeach_Ctrl(UIView* view) : UICtrl(view) {
  HOOK_NEW(view);
  const GameSceneID place = GameScene::CurrentGSID();
  if (IDExtensions::IsBeachPVE(place)) EnergyPart(false);
  const int missionId = IDExtensions::GetMarchID(place);
  const auto* mission = StaticData::Current().StaticFix<MarchMissionFix>(missionId);
  if (!mission) {
    Log::Error("{}", missionId == 0 ? "没有任务ID" : "没有这个任务");
    return;
  }
  isShowThorny = mission->IsThornsShow == 1;
  ShowThornyTime = float(mission->ThornsShowTime);
  kit::Node(view)["txt_thorny"].Text(mission->OutText);
}

void MainBeach_Ctrl::OnRegister() {
  HOOK_OVER(&MainBeach_Ctrl::OnRegister, ICtrl::OnRegister, this);
  Strip().ActRadiant(inRadia);
  Strip().AmountFilled(inRate);
  Strip().TopTime(inTime);
  Strip().OpenWindow();
}

void MainBeach_Ctrl::SyncFrame_Time() {
  HOOK(&MainBeach_Ctrl::SyncFrame_Time, this);
  const int now = model::Relay().elapsedTime.ToInt();
  if (std::exchange(inTime, now) == now) return;
  Strip().TopTime(now);
  if (ShowThornyTime > float(now) || !std::exchange(isShowThorny, false)) return;
  constexpr float kSecondsToRead = 8;  // short, because the hint hangs over the fight
  const kit::Node hint = kit::Node(&Strip())["Hint"].Show();
  Strip().CallAfter(kSecondsToRead, [hint] { hint.Hide(); });
}

void MainBeach_Ctrl::SyncFrame_Fuel() {
  HOOK(&MainBeach_Ctrl::SyncFrame_Fuel, this);
  constexpr float kWarnsBelow = 30;
  const float left = std::max(model::Relay().surplusTime.ToFloat(), 0.0f);
  Strip().TimeWarning(left < kWarnsBelow ? int(left) : 0);
  UpdateEnergy(ShareOf(left, model::Relay().limitedTime.ToFloat()));
}

void MainBeach_Ctrl::UpdateEnergy(float share) {
  HOOK(&MainBeach_Ctrl::UpdateEnergy, this, share);
  if (std::exchange(inRate, share) == share) return;
  Strip().AmountFilled(share);
  if (share == 0 && !std::exchange(inRadia, true)) Strip().ActRadiant(true);
}

void MainBeach_Ctrl::EnergyPart(bool shown) {
  HOOK(&MainBeach_Ctrl::EnergyPart, this, shown);
  Strip().ActBottom(shown);
}

void MainBeach_Ctrl::TimePart(bool shown) {
  HOOK(&MainBeach_Ctrl::TimePart, this, shown);
  Strip().ActTop(shown);
}

TYPES(MainBeach_View, MainBeach_Ctrl);

}  // namespace game
