// BuildAchievementView lists all achievements with their rewards.
#include "game/account/goals/GoalList.h"
#include "game/data/Model.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Loot.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/kit/ItemLook.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

namespace {

// The player has to collect the rewards in the order of the goals.
constexpr TxT kRewardsComeInOrder{23016};

bool IsCollected(const std::shared_ptr<AchievementFixData>& goal) {
  return model::Achievements().allAchievement.Get(goal->achieveID).received == 1;
}

bool HasItsRewardReady(const std::shared_ptr<AchievementFixData>& goal) {
  return model::Achievements().allAchievement.Get(goal->achieveID).achieved == 1 && !IsCollected(goal);
}

}  // namespace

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
  void TellWhatHoldsUpRewards();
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
      shown.As<kit::ItemSlot>().Show(ItemInfo{slot.itemType, slot.itemID, slot.itemCount});
  }
}

PanelTables BuildAchievementView::Tables() {
  return {.captions = {{"txt_Achievement", TxT::motel_achieve}, {"txt_DayRewards", TxT::AliveDays_tip}},
          .clicks = {{"CloseBtn", [this] { CloseWindow(); }}, {"DayRewardsBtn", [this] {
                                                                 CloseWindow();
                                                                 UIWindows::OpenWindow(WindowID::SurvivalRewardPanel);
                                                               }}}};
}

void BuildAchievementView::Show() {
  HOOK_OVER(&BuildAchievementView::Show, UIPanel::Show, this);
  UIPanel::Show();
  FillAnew();
  RevealNext();
}

void BuildAchievementView::FillAnew() {
  HOOK_OVER(&BuildAchievementView::FillAnew, UIPanel::FillAnew, this);
  kit::Node(this)["AchievementItem"].Repeat(GoalsInOrder(), [](kit::Node row, const auto& goal) {
    row.As<BuildAchievementItem>().InitData(goal->achieveID);
  });
  TellWhatHoldsUpRewards();
}

void BuildAchievementView::TellWhatHoldsUpRewards() {
  const auto goals = GoalsInOrder();
  const auto inHand = std::ranges::find_if_not(goals, IsCollected);
  const bool isHeldUp = inHand != goals.end() && std::any_of(inHand + 1, goals.end(), HasItsRewardReady);
  const kit::Node note = kit::Node(this)["txt_Order"].Show(isHeldUp);
  if (isHeldUp) note.Text(kRewardsComeInOrder, (*inHand)->desc);
}

// RevealNext scrolls the first unfinished achievement to the top.
void BuildAchievementView::RevealNext() {
  const auto goals = GoalsInOrder();
  const auto next = std::ranges::find_if(
      goals, [](const auto& goal) { return model::Achievements().allAchievement.Get(goal->achieveID).achieved != 1; });
  if (next == goals.end()) return;
  const std::vector<kit::Node> rows = kit::Node(this)["AchievementItem"].Copies(int(goals.size()));
  items::ScrollTo(rows[size_t(next - goals.begin())]);
}

TYPES(BuildAchievementView, BuildAchievementItem);
LIVES(InTheMotel, AchievementPanel);

}  // namespace game
