#include "game/battle/hud/feed/RoleShowLogView.h"

#include "engine/animation/Tween.h"
#include "engine/ui/visuals/Text.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/SlidingLine.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void RoleShowLogView::OnCreated() {
  HOOK_OVER(&RoleShowLogView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PVP_RoleShowLogPanel::Show, PVP_RoleShowLogPanel::Hide);
  On<&RoleShowLogView::ShowInfo>(PVP_RoleShowLogPanel::ShowStringData);
  On<&RoleShowLogView::ShowNowAndThen>(PVP_RoleShowLogPanel::ShowStringHaveCD);
}

void RoleShowLogView::Initial() {
  HOOK_OVER(&RoleShowLogView::Initial, HudPanel::Initial, this);
  InitialBases();
  gridPool = WidgetPool(Child("ShowItem"));
}

// ShowNowAndThen is for notices that come in every frame while a key is held. It ignores words that are on the screen
// already.
void RoleShowLogView::ShowNowAndThen(const std::string& words) {
  const auto saysIt = [&](const Ref<Object>& line) { return line->GetBelow<ui::Text>()->GetText() == words; };
  const bool isWaiting = words == latest_ && count > int(currInfos.size());
  if (Clock::PreciseTime() < quietUntil_ || isWaiting || std::ranges::any_of(currInfos, saysIt)) return;
  quietUntil_ = Clock::PreciseTime() + showCD;
  AudioController::Instance().SoundPlay("Sound/error");
  ShowInfo(words);
}

void RoleShowLogView::ShowInfo(const std::string& words) {
  HOOK_AS("RoleShowLogCtrl.ShowInfo", &RoleShowLogView::ShowInfo, this, words);
  latest_ = words;
  CallAfter(SlidingLine::kSecondsApart * float(count++), [this, words] { FlyTo(words); });
}

void RoleShowLogView::FlyTo(const std::string& words) {
  HOOK_AS("RoleShowLogGrid.FlyTo", &RoleShowLogView::FlyTo, this, words);
  constexpr float kAway = 720;
  const bool isBesideMap = GlobalConfig::IsOnPhone() && !UIWindows::IsVisible(WindowID::HouseMapPanel);
  Child("Corner_n").Get()->SetPosition(Child(isBesideMap ? "BesideMap_n" : "BelowMap_n").Get()->Position());
  for (const Ref<Object>& older : currInfos) older->Get<SlidingLine>()->StepDown();
  Object& line = gridPool.Take();
  currInfos.emplace_back(&line);
  kit::Node(&line)["txt_Show"].Text(words);
  const auto done = [this, &line] {
    std::erase(currInfos, Ref<Object>(&line));
    --count;
    gridPool.Give(line);
  };
  line.GetOrAdd<SlidingLine>().Slide({kAway / 3, 0}, 0, kAway).OnComplete({this, done});
}

TYPES(RoleShowLogView);
LIVE_FIELDS(RoleShowLogView, gridPool);

}  // namespace game
