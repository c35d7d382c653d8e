// A day in each of the homes that earlier versions have saved: all rewards that are due can be claimed, once, and no
// news is repeated.
#include "game/account/goals/GoalList.h"
#include "game/data/rules/Names.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/rows/Account.h"
#include "tests/support/KeptHomes.h"
#include "tests/support/NightTest.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class KeptHomeStory : public NightTest, public testing::WithParamInterface<std::string> {
 protected:
  KeptHomeStory() {
    Quit();
    servers.reset();
    std::filesystem::remove_all(home / "services");
    const services::Account kept = services::MoveInto(home / "services", GetParam());
    servers = std::make_unique<services::Services>(
        services::Options{.home = home, .content = content, .speed = 0, .now = kept.clock + 8 * 60 * 60});
    name_ = rules::Trimmed(kept.name);
    ComeIn();
  }

  void ComeIn() {
    Launch();
    SignIn(name_);
    RunSeconds(2, 0.1);
  }

  static bool IsOpen(WindowID window) { return UIWindows::IsVisible(window); }

  void SleepThroughTheNight() {
    HaveSupper(Player::CanPress("CostFood") ? "CostFood" : "CostPB");
    Player::Click("SkipButton");
    GreetTheMorning();
  }

  // FirstGoal returns the first goal whose reward has not been taken.
  static AchievementNet FirstGoal() {
    for (const auto& goal : GoalsInOrder())
      if (const AchievementNet record = model::Achievements().allAchievement.Get(goal->achieveID); record.received != 1)
        return record;
    return {};
  }

  // ClaimWhatIsDue claims all reached goals in a row. Each sends one mail, which opens by itself.
  void ClaimWhatIsDue() {
    for (AchievementNet goal = FirstGoal(); goal.achieved == 1; goal = FirstGoal()) {
      RunSeconds(1, 0.1);
      const size_t mails = model::Mail().allEmail.Size();
      if (!Player::Find("RewardBtn")) Player::Click("AchievementAbbrBtn");
      Player::Click("RewardBtn");
      Await("the next goal", [goal] { return FirstGoal().achievementID != goal.achievementID; });
      Await("the mail", [] { return IsOpen(WindowID::BuildEmailShow); });
      RunSeconds(1, 0.1);
      EXPECT_EQ(model::Mail().allEmail.Size(), mails + 1);
      Player::Click("GetItem");
      Await("the reward", [mails] { return model::Mail().allEmail.Size() == mails; });
      if (mails > 0) Player::Click("GetAll");
      Await("the rewards", [] { return model::Mail().allEmail.Empty(); });
      if (IsOpen(WindowID::BuildEmail)) Player::Press(Key::Escape);
    }
  }

  std::string name_;
};

TEST_P(KeptHomeStory, GoesOnForADay) {
  const std::string age = std::filesystem::path(GetParam()).stem();
  if (IsOpen(WindowID::GetItem)) Player::Click("GetItemPanel/CloseBtn");
  if (IsOpen(WindowID::LogStatisticsPanel)) Player::Click("TrueButton");
  if (IsOpen(WindowID::NightBeginePanel)) SleepThroughTheNight();
  ClaimWhatIsDue();
  KeepShot("kept-" + age);
  const int day = model::Player().currDays;
  ReachDusk();
  SleepThroughTheNight();
  EXPECT_EQ(model::Player().currDays, day + 1);
  EXPECT_TRUE(InStep());

  Quit();
  ComeIn();
  KeepShot("again-" + age);
  EXPECT_FALSE(IsOpen(WindowID::LogStatisticsPanel)) << "the player has not been away";
  EXPECT_FALSE(IsOpen(WindowID::GetItem)) << "told before";
  EXPECT_FALSE(Player::Sees("is back from the outing")) << "told before";
  EXPECT_TRUE(InStep());
}

INSTANTIATE_TEST_SUITE_P(Each, KeptHomeStory, testing::ValuesIn(services::KeptHomes()), services::NameOfKeptHome);

}  // namespace
}  // namespace game
