#include "game/base/hud/BuildMessageLogView.h"

#include "engine/animation/Tween.h"
#include "engine/ui/visuals/Text.h"
#include "game/audio/AudioController.h"
#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/UIWindows.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/Node.h"

namespace game {
namespace {

constexpr float kRestX = 120;

// Text that is too long for one line is written smaller, on two lines in the same space, so that it does not reach over
// the strip of the goal.
void WriteToFit(ui::Text& line, const std::string& words) {
  constexpr float kRoom = 634, kUsualSize = 28, kSmallSize = 22;
  line.SetFontSize(kUsualSize);
  line.SetText(words);
  if (line.PreferredWidth() > kRoom) line.SetFontSize(kSmallSize);
}

// MakeRoomForLargePrint makes all rows higher on a phone, whose texts are larger: two lines would stand out of a row.
void MakeRoomForLargePrint(kit::Node row) {
  constexpr float kHeight = 84, kGap = 6;
  if (!GlobalConfig::IsOnPhone()) return;
  row.As<ui::Rectangle>().SetSizeOn(ui::kUp, kHeight + kGap);
  row["MessageImage_n"].As<ui::Rectangle>().SetSizeOn(ui::kUp, kHeight);
}

// GoalReachedIn returns the goal that has been reached according to the news, or 0.
int GoalReachedIn(const std::string& news) {
  for (const auto& [id, goal] : StaticData::Current().AllStaticFix<AchievementFixData>())
    if (news == NewsOfReaching(*goal)) return id;
  return 0;
}

// ConditionOf tells whether the news still holds, because it may wait for its place, or lie behind a window, until it
// is out of date: the mail has been taken, or the goal's reward has been claimed.
std::function<bool()> ConditionOf(const std::string& news) {
  if (news == TxTExtensions::txt(TxT::achievement_TipItem)) return [] { return !model::Mail().allEmail.Empty(); };
  if (const int goal = GoalReachedIn(news))
    return [goal] { return model::Achievements().allAchievement.Get(goal).received == 0; };
  return [] { return true; };
}

bool IsCovered(const UIPanel& notices, const SlidingLine& row) {
  return UIWindows::IsVisible(kLoadingWindow) ||
         (kit::WindowInFrontOfAllBut(notices) && !row.Owner().Get<Aside>()->HasRoom());
}

}  // namespace

// No code opens this window: it is visible from the start.
void BuildMessageLogView::Initial() {
  HOOK_OVER(&BuildMessageLogView::Initial, UIPanel::Initial, this);
  InitialBases();
  MakeRoomForLargePrint(kit::Node(this)["MessageItem_c"]);
  ShowByScale(GetSubGameObject("MessageItem_c"), false);
  ctrl = std::make_shared<BuildMessageLogCtrl>(this);
  On<&BuildMessageLogView::Tell>(BuildMessageLog::ShowString);
}

void BuildMessageLogView::Tell(const std::string& words) {
  Run(ctrl->Show(words));
}

Routine BuildMessageLogCtrl::Show(std::string words) {
  HOOK_ROUTINE(&BuildMessageLogCtrl::Show, this, words);
  const int before = itemCount++;
  if (before == 0) AudioController::Instance().SoundPlay("Sound/notice");
  AWAIT(Seconds(float(before) * SlidingLine::kSecondsApart));

  UISubManager* row = view->GetSubClone("MessageItem_c");
  if (!row) co_return;
  WriteToFit(kit::Node(row)["txt_MessageText_n"].As<ui::Text>(), words);
  SlidingLine* line = &row->Owner().GetOrAdd<SlidingLine>();
  const auto stillHolds = ConditionOf(words);
  bool hasLostPlace = false;  // to what has come up since, such as the day's list
  do {
    while (stillHolds() && !TakesItsPlace(*row)) AWAIT(NextFrame());
    if (!stillHolds()) co_return PutAway(row);
    Move(line);
    for (const Ref<SlidingLine>& earlier : messageItems) MoveY(earlier.Get());
    messageItems.push_back(line);
    hasLostPlace = false;
    while (!hasLostPlace && stillHolds() && std::ranges::count(messageItems, line)) {
      line->StandStill(IsCovered(*view, *line));
      AWAIT(NextFrame());
      const bool isHidden = !IsCovered(*view, *line) && !row->Owner().Get<Aside>()->HasRoom();
      hasLostPlace = isHidden && std::erase(messageItems, line) > 0;
      if (hasLostPlace) line->StandStill(true);  // or its slide would end while the row waits
    }
  } while (hasLostPlace);
  if (std::erase(messageItems, line)) PutAway(row);
}

// TakesItsPlace shows the new row if its place is free, and each older row has room to move one step down. A row that
// waits is hidden, because it would cover the older ones. The first row looks for a place below the day's list.
bool BuildMessageLogCtrl::TakesItsPlace(UISubManager& row) {
  constexpr int kLowestStep = 3;
  const Aside& place = *row.Owner().Get<Aside>();
  if (messageItems.empty()) top = 0;
  row.Owner().SetLocalPosition({kRestX, top, 0});
  ShowByScale(&row.Owner(), true);  // a hidden row takes up no room that could be asked for
  for (int step = 1; messageItems.empty() && step <= kLowestStep && !place.HasRoom(); ++step) {
    top -= ui::Rectangle::Of(row.Owner()).Size().y;
    row.Owner().SetLocalPosition({kRestX, top, 0});
  }
  const bool hasRoom = place.HasRoom() && std::ranges::all_of(messageItems, [](const Ref<SlidingLine>& earlier) {
                         return !earlier || earlier->Owner().Get<Aside>()->HasRoom({0, -1});
                       });
  ShowByScale(&row.Owner(), hasRoom);
  return hasRoom;
}

void BuildMessageLogCtrl::Move(SlidingLine* row) {
  HOOK(&BuildMessageLogCtrl::Move, this, row);
  row->Slide({0, top}, kRestX, -160).OnComplete({view.Get(), [this, row] {
                                                   std::erase(messageItems, row);
                                                   PutAway(row->Owner().Get<UISubManager>());
                                                 }});
}

void BuildMessageLogCtrl::PutAway(UISubManager* row) {
  Tween::KillAll(row->Owner());
  --itemCount;
  view->CacheSubClone(row);
  ShowByScale(&row->Owner(), false);
}

void BuildMessageLogCtrl::MoveY(SlidingLine* row) {
  HOOK(&BuildMessageLogCtrl::MoveY, this, row);
  if (row) row->StepDown();
}

TYPES(BuildMessageLogView, BuildMessageLogCtrl);
LIVE_FIELDS(BuildMessageLogView, ctrl);
LIVES(InTheMotel, MessageLogPanel);

}  // namespace game
