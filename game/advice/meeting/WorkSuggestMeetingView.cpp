#include "game/advice/meeting/WorkSuggestMeetingView.h"

#include <span>

#include "engine/core/Random.h"
#include "engine/core/Strings.h"
#include "game/base/goal/GoalChances.h"
#include "game/base/goal/GoalStep.h"
#include "game/base/night/NightScene.h"
#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Advice.h"
#include "game/framework/ui/kit/Arrivals.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/net/News.h"

namespace game {
namespace {

constexpr TxT kTipsTitle{26001};
// Each list has wordings of one line, which take turns from morning to morning.
constexpr TxT kDoorNeedsMending[] = {TxT{26002}, TxT{26020}, TxT{26021}, TxT{26022}};
constexpr TxT kTowerFirst[] = {TxT{26003}, TxT{26030}, TxT{26031}, TxT{26032}};
constexpr TxT kQuietNight[] = {TxT{26004}, TxT{26010}, TxT{26011}, TxT{26012},
                               TxT{26013}, TxT{26014}, TxT{26015}, TxT{26016}};
constexpr TxT kOffToWork[] = {TxT::meetingtext, TxT{26040}, TxT{26041}, TxT{26042}, TxT{26043}};
constexpr int kDoorFell = 1584, kTowerFell = 1585, kHeld = 1586, kToWork = 3000;
constexpr float kSecondsPerLetter = 0.03f;

MeetingFix TodaysLine(std::span<const TxT> wordings) {
  MeetingFix line;
  line.dialogue = TxTExtensions::txt(wordings[size_t(std::max(0, model::Player().currDays - 1)) % wordings.size()]);
  return line;
}

bool IsTowerDown() {
  const auto tower = model::Buildings().GetSignalTower();
  return tower && !tower->IsSound();
}

bool IsAnyPumpRunning() {
  return std::ranges::any_of(model::Buildings().GetBuildingsWithType(BuildType::WaterPump),
                             [](const auto& pump) { return pump->State() == BuildState::Making; });
}

// The server chooses the tips in the morning. A tip holds until its cause is gone, or until dusk, when it is too late
// to act on it.
bool StillHolds(const MeetingFix& tip) {
  enum Lack { kNothing, kDoor, kFood, kWater, kFuel, kTower };
  if (!model::Player().IsDay()) return false;
  if (tip.conditionType == kWater && IsAnyPumpRunning()) return false;  // the water is on its way
  if (tip.conditionType == kFood)
    return Stock::Count(IdentityValueType::Food) < tip.conditionCount * heroes::FoodForSupper();
  constexpr std::pair<int, IdentityValueType> kStocks[] = {{kWater, IdentityValueType::Water},
                                                           {kFuel, IdentityValueType::Energy}};
  for (const auto& [lack, stock] : kStocks)
    if (tip.conditionType == lack) return Stock::Count(stock) < tip.conditionCount;
  if (tip.conditionType == kTower) return IsTowerDown();
  return tip.conditionType != kDoor || model::Buildings().GetDefenceDoorHpPercentage() < tip.conditionCount;
}

// TipsReadToday has the ids of the tips that the player has read. It outlives the window, which is deleted when the
// motel is left.
std::vector<int>& TipsReadToday() {
  struct ReadTips {
    std::pair<std::string, int> day;  // the player and the day
    std::vector<int> ids;
  };
  ReadTips& read = PerWorld<ReadTips>();
  std::pair today(model::Login().UserID, model::Player().currDays);
  if (std::exchange(read.day, today) != today) read.ids.clear();
  return read.ids;
}

// ShowTheWay leads to the first of the tip's places that the player does not stand at yet, if possible one where the
// player has what it takes.
void ShowTheWay(const std::shared_ptr<MeetingFix>& tip) {
  std::vector<Wanted> open;
  for (const auto& [way, place] : tip->ways) {
    const Wanted next = WishFor(way, place);
    const GoalStep step = NextStepOf(next);
    if (step.spot || step.button) open.push_back(next);  // a building that is at work has no place for the player
  }
  std::stable_partition(open.begin(), open.end(), [](const Wanted& next) { return CanGetOnWith(next); });
  std::optional<Wanted> wish;
  for (const Wanted& next : open)
    if (!wish || IsAvatarThere(NextStepOf(*wish))) wish = next;
  if (!wish) return kit::Tell(TxT(rules::Refusal::AtWork));
  ShowWish(*wish, [wish, tip] { return StillHolds(*tip) && !IsAvatarThere(NextStepOf(*wish)); });
}

// TakeLetter also takes the tags before the letter, because a tag is not seen.
void TakeLetter(std::string_view& rest) {
  while (rest.starts_with('<') && rest.find('>') != rest.npos) rest.remove_prefix(rest.find('>') + 1);
  if (!rest.empty()) PopCharacter(rest);
}

}  // namespace

PanelTables WorkSuggestMeetingView::Tables() {
  return {.children = {{"txt_Meeting", meeting}, {"HeroIcon", heroIcon}},
          .clicks = {{"MeetingGround", Act<&WorkSuggestMeetingView::NextMeeting>(this)},
                     {"CloseBtn", Act<&WorkSuggestMeetingView::EndMeeting>(this)}}};
}

void WorkSuggestMeetingView::OnCreated() {
  On<&WorkSuggestMeetingView::SuggestMeeting>(WorkSuggest::ShowMeeting);
  WordTheLines();
}

void WorkSuggestMeetingView::WordTheLines() {
  extra = {{kDoorFell, TodaysLine(kDoorNeedsMending)},
           {kTowerFell, TodaysLine(kTowerFirst)},
           {kHeld, TodaysLine(kQuietNight)},
           {kToWork, TodaysLine(kOffToWork)}};
}

void WorkSuggestMeetingView::Show() {
  HOOK_OVER(&WorkSuggestMeetingView::Show, UIPanel::Show, this);
  UIPanel::Show();
  if (list.empty()) ChooseLines(false);  // the window was made anew, and the message does not come again
  Txt_Meeting(list.front().dialogue);
}

void WorkSuggestMeetingView::ChooseLines(bool first) {
  const NightResultInfo& night = model::NightResult();
  const bool towerIsDown = night.towerDestroyed == 1 || IsTowerDown();  // destroyed last night or earlier
  WordTheLines();
  list.clear();
  if (!first) list.push_back(extra.Get(towerIsDown ? kTowerFell : night.gateDestroyed == 1 ? kDoorFell : kHeld));
  list.push_back(extra.Get(kToWork));
}

// SuggestMeeting opens the meeting when the player has read the night's result. If the day has run out by then, there
// is no meeting.
void WorkSuggestMeetingView::SuggestMeeting(bool first) {
  HOOK(&WorkSuggestMeetingView::SuggestMeeting, this, first);
  ChooseLines(first);
  StopRoutines();
  if (IsVisible()) return Txt_Meeting(list.front().dialogue);
  const auto isDay = [] { return model::Player().IsDay(); };
  const auto sendReceipt = [] { News::HaveShown(model::NightResult().meeting); };
  kit::Arrivals::HandIn({.rank = kit::Rank::Meeting,
                         .id = "meeting",
                         .holds = isDay,
                         .isReady = [] { return !PerWorld<MorningNews>().isToCome; },
                         .window = WindowID::WorkSuggestMeeting,
                         .read = sendReceipt});
}

void WorkSuggestMeetingView::Txt_Meeting(const std::string& txt) {
  HOOK(&WorkSuggestMeetingView::Txt_Meeting, this, txt);
  constexpr int kFirstHero = 1001, kHeroes = 4;
  kit::Node(heroIcon).Icon("Reusing_TeachIcon_Atlas", fmt::format("{}_big", kFirstHero + Random::Range(0, kHeroes)));
  if (txt.empty() || !meeting) return;
  runTxt = true;
  Run(TypeOut(txt));
}

Routine WorkSuggestMeetingView::TypeOut(std::string line) {
  std::string_view rest = line;
  float due = 0;
  while (!rest.empty()) {
    for (due += Clock::Delta(); due >= kSecondsPerLetter && !rest.empty(); due -= kSecondsPerLetter) TakeLetter(rest);
    meeting->SetText(line.substr(0, line.size() - rest.size()));
    AWAIT(NextFrame());
  }
  runTxt = false;
}

void WorkSuggestMeetingView::NextMeeting() {
  HOOK(&WorkSuggestMeetingView::NextMeeting, this);
  if (list.empty() || runTxt) return;
  list.erase(list.begin());
  if (!list.empty()) return Txt_Meeting(list.front().dialogue);
  EndMeeting();
}

void WorkSuggestMeetingView::EndMeeting() {
  StopRoutines();
  runTxt = false;
  SendMsgEasy(BuildShowTime::ShowAlpha, model::Player().currDays, model::Player().nickName);
  CloseWindow();
}

PanelTables WorkSuggestTipsView::Tables() {
  return {.captions = {{"txt_Title", kTipsTitle}},
          .clicks = {{"CloseBtn", Act<&WorkSuggestTipsView::Fold>(this)},
                     {"HeadBtn", Act<&WorkSuggestTipsView::PressHead>(this)}}};
}

void WorkSuggestTipsView::OnCreated() {
  On<&WorkSuggestTipsView::ShowTips>(WorkSuggest::ShowTips);
}

// The first message comes when the player enters the motel or a day begins, each later one when the player asks for the
// list. Only then does a list that has been read unfold again.
void WorkSuggestTipsView::ShowTips() {
  HOOK(&WorkSuggestTipsView::ShowTips, this);
  const bool isAskedFor = std::exchange(hasBeenOffered_, true);
  SuggestTips();
  if (list.empty()) return;
  OpenWindow();
  if (isAskedFor || HasNewTip())
    Unfold();
  else
    Fold();
}

void WorkSuggestTipsView::Show() {
  HOOK_OVER(&WorkSuggestTipsView::Show, UIPanel::Show, this);
  UIPanel::Show();
  if (!list.empty()) return;
  SuggestTips();  // the window was made anew
  HasNewTip() ? Unfold() : Fold();
}

void WorkSuggestTipsView::FillAnew() {
  HOOK_OVER(&WorkSuggestTipsView::FillAnew, UIPanel::FillAnew, this);
  SuggestTips();
  if (list.empty()) return CloseWindow();
  if (IsFolded() && HasNewTip()) Unfold();
}

bool WorkSuggestTipsView::IsFolded() const {
  return !kit::Node(this)["List_n"].Get()->IsActive();
}

bool WorkSuggestTipsView::HasNewTip() const {
  return std::ranges::any_of(list, [](const auto& tip) { return std::ranges::count(TipsReadToday(), tip->id) == 0; });
}

void WorkSuggestTipsView::Unfold() {
  kit::Node(this)["List_n"].Show();
  folding_.Stop();
  folding_ = Run(FoldOnceRead());
}

void WorkSuggestTipsView::Fold() {
  kit::Node(this)["List_n"].Hide();
  for (const auto& tip : list)
    if (std::ranges::count(TipsReadToday(), tip->id) == 0) TipsReadToday().push_back(tip->id);
}

void WorkSuggestTipsView::PressHead() {
  IsFolded() ? Unfold() : Fold();
}

// FoldOnceRead counts only the time in which the list is seen, because windows hide it.
Routine WorkSuggestTipsView::FoldOnceRead() {
  constexpr float kSecondsToRead = 20;
  for (float seen = 0; seen < kSecondsToRead;) {
    AWAIT(NextFrame());
    if (IsVisible() && kit::Node(this)["Notes_n"].As<Aside>().HasRoom()) seen += Clock::Delta();
  }
  Fold();
}

void WorkSuggestTipsView::SuggestTips() {
  HOOK(&WorkSuggestTipsView::SuggestTips, this);
  const auto& tips = StaticData::Current().AllStaticFix<MeetingFix>();
  list.clear();
  for (const int id : model::Player().suggestTips)
    if (const auto* tip = tips.Find(id); tip && StillHolds(**tip)) list.push_back(*tip);
  std::ranges::stable_sort(list, {}, &MeetingFix::order);
  kit::Node(this)["Item_c"].Repeat(
      list, [](kit::Node row, const auto& tip) { row["text"].Text(tip->note); },
      [](const auto& tip) { ShowTheWay(tip); });
}

TYPES(WorkSuggestMeetingView, WorkSuggestTipsView);
LIVES(InTheMotel, WorkSuggestTips, WorkSuggestMeeting);

}  // namespace game
