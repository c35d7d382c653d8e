// BuildAchievementView lists all achievements with their rewards. The player may collect them here in any order, so
// that no reward waits for the goals before it.
#include "game/account/goals/GoalList.h"
#include "game/data/Model.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/AccountRequests.h"

namespace game {

class BuildAchievementItem : public Component {
 public:
  FIELDS(BuildAchievementItem)

  void InitData(int achievementID);
};

class BuildAchievementView : public UIPanel {
 public:
  FIELDS(BuildAchievementView)

  PanelTables Tables() override;
  void Show() override;
  void FillAnew() override;

 private:
  void Claim(kit::Node button, int achievementID);
  Routine ComeBack();
  void RevealNext();
};

void BuildAchievementItem::InitData(int achievementID) {
  HOOK(&BuildAchievementItem::InitData, this, achievementID);
  StaticData& tables = StaticData::Current();
  const auto* goal = tables.StaticFix<AchievementFixData>(achievementID);
  const auto* mail = goal ? tables.StaticFix<MailFix>(goal->mailId) : nullptr;
  const auto* reward = mail ? tables.StaticFix<BounsDataFix>(mail->bonusId) : nullptr;
  if (!reward) return;

  const AchievementNet progress = model::Achievements().allAchievement.Get(achievementID);
  const kit::Node row(this);
  row["txt_Des"].Text(goal->desc);
  row["txt_Type"].Text(ReplaceAll(goal->content, "*n", "\n"));
  const bool isReady = model::Achievements().IsRewardReady(achievementID);
  row["RewardBtn"].Show(isReady).Text(TxT::achievement_AchievedTarget);
  row["txt_Progress"].Show(!isReady);
  progress.achieved == 1
      ? row["txt_Progress"].Text(TxT::role_hasCompleted).Tint(kit::Ink::Good)
      : row["txt_Progress"].Text(TxT::item_divide_f2, progress.progress, goal->achieveCount).Tint(kit::Ink::Text);
  if (const auto* icon = tables.StaticFix<AchieveIconFixData>(goal->achieveNum))
    row["AchievementType"].Icon(icon->achieveAtlas, icon->achieveIcon);

  int number = 0;
  for (const BounsDataFix_Item& slot : reward->Slots()) {
    const kit::Node shown = row[fmt::format("Item{}", ++number)];
    shown.Show(slot.itemType != ItemType::None);
    if (tables.FindItem(slot.itemType, slot.itemID))
      shown.As<kit::ItemSlot>().ShowReward(ItemInfo{slot.itemType, slot.itemID, slot.itemCount});
  }
}

PanelTables BuildAchievementView::Tables() {
  return {.captions = {{"txt_Achievement", TxT::motel_achieve}, {"txt_DayRewards", TxT::AliveDays_tip}},
          .clicks = {{"CloseBtn", [this] { CloseWindow(); }},
                     {"DayRewardsBtn",
                      [this] { kit::LeadOn(*this, [] { UIWindows::OpenWindow(WindowID::SurvivalRewardPanel); }); }}}};
}

void BuildAchievementView::Show() {
  HOOK_OVER(&BuildAchievementView::Show, UIPanel::Show, this);
  UIPanel::Show();
  FillAnew();
  RevealNext();
}

void BuildAchievementView::FillAnew() {
  HOOK_OVER(&BuildAchievementView::FillAnew, UIPanel::FillAnew, this);
  kit::Node(this)["AchievementItem"].Repeat(GoalsInOrder(), [this](kit::Node row, const auto& goal) {
    row.As<BuildAchievementItem>().InitData(goal->achieveID);
    const kit::Node button = row["RewardBtn"];
    button.OnClick([this, button, id = goal->achieveID] { Claim(button, id); });
  });
}

void BuildAchievementView::Claim(kit::Node button, int achievementID) {
  AchievementConfirmRequest request;
  request.achievementID = achievementID;
  // The window closes, because it would cover the mail with the reward.
  RequestLock::Send(button.Get(), request, {this, [this](const NetMessage& outcome) {
                                              if (!outcome.OK()) return;
                                              CloseWindow();
                                              Run(ComeBack());
                                            }});
}

// ComeBack opens the window again once the player has closed the mail with the reward, also after the last one, because
// an Escape that is meant for this window would open the menu instead. If something else has opened, such as the
// supper, the window stays closed.
Routine BuildAchievementView::ComeBack() {
  const auto isRead = [] { return UIWindows::IsVisible(WindowID::BuildEmailShow); };
  const auto isListOpen = [] { return UIWindows::IsVisible(WindowID::BuildEmail); };
  AWAIT(NextFrame());  // the same answer opens the list of mails
  AWAIT(Until([=] { return isRead() || !isListOpen(); }));
  AWAIT(Until([=] { return !isRead(); }));
  if (isListOpen()) UIWindows::CloseWindow(WindowID::BuildEmail);
  if (!kit::WindowInFrontOfAllBut(*this)) OpenWindow();
}

// RevealNext scrolls the first reward that waits to the top, or else the first unfinished achievement.
void BuildAchievementView::RevealNext() {
  const auto goals = GoalsInOrder();
  const AchievementInfo& progress = model::Achievements();
  auto next = std::ranges::find_if(goals, [&](const auto& goal) { return progress.IsRewardReady(goal->achieveID); });
  if (next == goals.end()) {
    next = std::ranges::find_if(
        goals, [&](const auto& goal) { return progress.allAchievement.Get(goal->achieveID).achieved != 1; });
  }
  if (next == goals.end()) return;
  const std::vector<kit::Node> rows = kit::Node(this)["AchievementItem"].Copies(int(goals.size()));
  items::ScrollTo(rows[size_t(next - goals.begin())]);
}

TYPES(BuildAchievementView, BuildAchievementItem);
LIVES(InTheMotel, AchievementPanel);

}  // namespace game
