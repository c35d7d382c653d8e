#include "game/battle/hud/feed/PVPGamePlayView.h"

#include "engine/core/Clock.h"
#include "engine/core/Strings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Rectangle.h"
#include "game/battle/hud/HudActions.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/outings/Destination.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

const MarchMissionFix* MissionOfPlace(GameSceneID place) {
  const MarchMissionFix* mission = MissionTo(place);
  if (!mission) Log::Error("no mission leads to the scene {}", int(place));
  return mission;
}

std::string WithLineBreaks(std::string_view text) {
  return ReplaceAll(ReplaceAll(text, "*n", "\n"), "|", "\n");
}

}  // namespace

PanelTables PVPGamePlayView::Tables() {
  return {.captions = {{"TitleTxt", TxT::outTask_gamePlayNotes_playTitle}},
          .clicks = {{"CloseBtn", [this] { OnCloseBtnDown(); }},
                     {"MinBtn", [this] { PressMinus(); }},
                     {"CloseNotesPanelBtn", [this] { PressTitle(); }},
                     {"MaxBtn", [this] { ShowForGood(); }},
                     {"MoreBtn", [this] { ShowForGood(); }}}};
}

// ShowForGood shows the notes until the player puts them away.
void PVPGamePlayView::ShowForGood() {
  folding_.Stop();
  ShowPlayNotesPanel();
}

// PressTitle shows the rules again after they have folded below their title, and folds everything otherwise.
void PVPGamePlayView::PressTitle() {
  Child("Rules_n").Get()->IsActive() ? HidePlayNotesPanel() : ShowForGood();
}

// PressMinus puts away only the rules, and not what changes.
void PVPGamePlayView::PressMinus() {
  folding_.Stop();
  Fold();
}

void PVPGamePlayView::OnCreated() {
  HOOK_OVER(&PVPGamePlayView::OnCreated, Component::OnCreated, this);
  On<&PVPGamePlayView::Init>(GameDescPanel::Init);
  On<&PVPGamePlayView::SetOfflinePveSceneInitialPlayNotes>(GameDescPanel::SetOfflineSceneDesc);
  On<&PVPGamePlayView::SetPVPSceneInitialPalyNotes>(GameDescPanel::SetPVPSceneDesc);
  On<&PVPGamePlayView::UpdateBoxNum>(GameDescPanel::UpdateBoxNum);
  On<&PVPGamePlayView::TellTips>(TeachPanel::Open);
  On<&PVPGamePlayView::StrikeOutTask>(Companions::Arrived);
}

void PVPGamePlayView::Initial() {
  HOOK_OVER(&PVPGamePlayView::Initial, HudPanel::Initial, this);
  HudPanel::Initial();
  constexpr float kWidthOnPhone = 650;  // so that even the longest notes end above the stick
  if (GlobalConfig::IsOnPhone()) Child("GamePlayNotesPanel").As<ui::Rectangle>().SetSizeOn(ui::kAcross, kWidthOnPhone);
  ShowPlayNotesPanel();
}

void PVPGamePlayView::OnStarted() {
  HOOK_OVER(&PVPGamePlayView::OnStarted, HudPanel::OnStarted, this);
  HudPanel::OnStarted();
  SetBoxSurplusNumInitialDesc();
}

void PVPGamePlayView::Init(GameSceneID place) {
  HOOK(&PVPGamePlayView::Init, this, place);
  const MarchMissionFix* mission = MissionOfPlace(place);
  if (!mission) return Hide();
  Child("Desc").Show().Text(WithLineBreaks(mission->GameDesc));
  ShowNotes(Destination::Of(place).name, mission->GamePlay);
}

void PVPGamePlayView::SetPVPSceneInitialPalyNotes(GameSceneID place) {
  HOOK(&PVPGamePlayView::SetPVPSceneInitialPalyNotes, this, place);
  if (!IDExtensions::IsPVP(GameScene::CurrentGSID()) && !IDExtensions::IsPVP(place)) return;
  const MarchMissionFix* mission = MissionOfPlace(place);
  if (!mission) return;
  ShowNotes(Destination::Of(place).name, mission->GamePlay);
  OpenWindow();
}

void PVPGamePlayView::SetOfflinePveSceneInitialPlayNotes() {
  HOOK(&PVPGamePlayView::SetOfflinePveSceneInitialPlayNotes, this);
  if (!HudActions::Current().IsStop()) return;
  ShowNotesOfStop(true);
  OpenWindow();
}

void PVPGamePlayView::StrikeOutTask() {
  ShowNotesOfStop(false);
}

// ShowNotesOfStop shows a stop's description. Without the task, only its first line is shown, which is the stop's name.
void PVPGamePlayView::ShowNotesOfStop(bool withItsTask) {
  constexpr TxT kRulesOfAStop{19135};
  const auto stops = StaticData::Current().AllStaticFix<OffLineSceneFix>().Values();
  const auto stop = std::ranges::find_if(stops, [](const auto& row) { return row->SceneName == Scenes::ActiveName(); });
  if (stop == stops.end()) return;
  const std::string& about = (*stop)->SceneDesc;
  const std::string name = about.substr(0, about.find('\n'));
  ShowNotes(name, (withItsTask ? about : name) + "\n" + TxTExtensions::txt(kRulesOfAStop));
}

// TellTips opens the window that shows the tips one after the other, in the middle of the screen.
void PVPGamePlayView::TellTips() {
  UIWindows::OpenWindow(WindowID::GamePlayPanel);
}

void PVPGamePlayView::ShowNotes(const std::string& place, const std::string& notes) {
  place_ = place;
  Child("PalyNotesTxt").Text(WithLineBreaks(notes));
  const PlayerInfo& player = model::Player();
  Child("Dusk_n").Show(player.recordTime && player.dayType == DayType::Day);
  OfferCross();
  dusk_.Stop();
  dusk_ = Run(TellOfDusk());
  folding_.Stop();
  folding_ = Run(FoldOnceRead());
}

// FoldOnceRead puts the rules away, because they would hide a monster that comes from their side; at the first blow the
// hero needs the view at once.
Routine PVPGamePlayView::FoldOnceRead() {
  constexpr float kSecondsToRead = 20;
  const float isReadAt = Clock::Time() + kSecondsToRead;
  for (float health = 0, before = 0; health >= before && Clock::Time() < isReadAt;) {
    AWAIT(NextFrame());
    before = std::exchange(health, HudActions::Current().HeroVitals().hp);
  }
  Fold();
}

void PVPGamePlayView::Fold() {
  TellsMore() ? FoldRules() : HidePlayNotesPanel();
}

// TellsMore says whether there is something that changes: the time until dusk, or the boxes that are left.
bool PVPGamePlayView::TellsMore() const {
  return Child("Dusk_n").Get()->IsActive() || Child("BoxSurplusNumDescTxt").Get()->IsActive();
}

// FoldRules leaves what changes, below the place's name. A plus stands where the minus was.
void PVPGamePlayView::FoldRules() {
  Child("Rules_n").Hide();
  Child("MoreBtn").Show();
  if (!place_.empty()) Child("TitleTxt").Text(place_);
}

// OfferCross shows the cross, which closes the whole panel, only if the panel tells nothing but the rules.
void PVPGamePlayView::OfferCross() {
  Child("CloseBtn").Show(!TellsMore());
}

Routine PVPGamePlayView::TellOfDusk() {
  constexpr TxT kDarkAtHomeIn{19140}, kSupperWaits{19146};
  const auto left = [] { return std::max(0, model::Player().endTime - model::Player().currTime); };
  for (;;) {  // endless, because the day at home may have waited while the line was down
    Child("txt_Dusk").Text(kDarkAtHomeIn);
    Child("DuskTime").Show().Countdown(left);
    AWAIT(Until([left] { return left() == 0; }));
    Child("txt_Dusk").Text(kSupperWaits);
    Child("DuskTime").Hide();
    AWAIT(Until([left] { return left() > 0; }));
  }
}

void PVPGamePlayView::ShowPlayNotesPanel() {
  HOOK(&PVPGamePlayView::ShowPlayNotesPanel, this);
  Child("GamePlayNotesPanel").Show();
  Child("Rules_n").Show();
  Child("MoreBtn").Hide();
  Child("TitleTxt").Text(TxT::outTask_gamePlayNotes_playTitle);
  Child("MaxBtn").Hide();
}

void PVPGamePlayView::HidePlayNotesPanel() {
  HOOK(&PVPGamePlayView::HidePlayNotesPanel, this);
  Child("GamePlayNotesPanel").Hide();
  Child("MaxBtn").Show();
}

void PVPGamePlayView::OnCloseBtnDown() {
  HOOK(&PVPGamePlayView::OnCloseBtnDown, this);
  Hide();
}

// SetBoxSurplusNumInitialDesc counts the boxes every half second, because most boxes stay where they are when they are
// emptied, and send no message.
void PVPGamePlayView::SetBoxSurplusNumInitialDesc() {
  HOOK(&PVPGamePlayView::SetBoxSurplusNumInitialDesc, this);
  if (HudActions::Current().IsStop())
    CallAfter(
        0, [this] { UpdateBoxNum(); }, 0.5f);
}

void PVPGamePlayView::UpdateBoxNum() {
  HOOK(&PVPGamePlayView::UpdateBoxNum, this);
  const HudActions::Boxes boxes = HudActions::Current().CountBoxes();
  count = boxes.left;
  maxCount = boxes.all;
  Child("BoxSurplusNumDescTxt").Show(maxCount > 0).Text(TxT::pve_BoxSurplusNum, count, maxCount);
  OfferCross();
}

TYPES(PVPGamePlayView);

}  // namespace game
