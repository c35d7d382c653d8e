// The heroes' portraits on the main screen: what their faces show, and when their words unfold.
#include "engine/ui/Canvases.h"
#include "game/base/hud/Headroom.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/MotelTest.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

class PortraitTest : public MotelTest {
 protected:
  static constexpr int kDot = 1001;

  PortraitTest() {
    Player::MoveTo(kAside);
    RunSeconds(5);
  }

  static bool Shows(const std::string& part) { return Player::Find("Role1001/" + part) != nullptr; }

  static constexpr Vec2 kAside{960, 500};
};

TEST_F(PortraitTest, AFoldedPortraitTellsWhetherTheHeroIsHurtBusyAwayOrHungry) {
  HeroAttribute& dot = *model::Heroes().Find(kDot);
  const auto job = std::make_shared<BuildingProcessNet>();
  job->status = BuildingProcessNet::kRunning;
  job->buildLeftTime = 100;
  const struct {
    const char *mark, *words;
    std::function<void(bool)> happens;
  } cases[] = {{"AwayIcon", "Away", [&](bool on) { dot.currNpcState = on ? NpcAiState::GoPVP : NpcAiState::None; }},
               {"BusyIcon", "Working", [&](bool on) { dot.processNet = on ? job : nullptr; }},
               {"HurtIcon", "20", [&](bool on) { dot.currRadiation = on ? 20 : 0; }},
               {"HungryIcon", "Hungry", [&](bool on) { model::Player().currHopeValue = on ? 0 : 50; }}};
  for (const auto& [mark, words, happens] : cases) {
    SCOPED_TRACE(mark);
    EXPECT_TRUE(Shows("txt_HeartCout") && !Shows(mark) && !Shows("txt_State"));
    happens(true);
    RunSeconds(1.5, 0.1);
    EXPECT_TRUE(Shows(mark));
    EXPECT_NE(Player::Read("Role1001/txt_State").find(words), std::string::npos) << Player::Read("Role1001/txt_State");
    RunSeconds(5, 0.1);
    EXPECT_TRUE(Shows(mark) && !Shows("txt_State")) << "it has been told";
    happens(false);
    RunSeconds(6, 0.1);
  }
}

TEST_F(PortraitTest, TheWordsUnfoldUnderThePointerAndWhileTheHerosBoxIsOpen) {
  Player::MoveTo(Player::MiddleOf("Role1001/Button"));
  RunFrames(2);
  EXPECT_TRUE(Shows("txt_State"));
  Player::MoveTo(kAside);
  RunFrames(2);
  EXPECT_FALSE(Shows("txt_State"));
  Player::Click("Role1001/Button");
  Player::MoveTo(kAside);
  RunFrames(2);
  EXPECT_TRUE(Shows("txt_State"));
}

TEST_F(PortraitTest, TheMainScreenLeavesMostOfTheYardToBeSeen) {
  const auto covered = [this] {
    RunSeconds(1, 0.1);
    float sum = 0;
    for (const HudPlate* plate : UIWindows::canvas()->Owner().GetAllBelow<HudPlate>()) {
      const Vec2 size = ui::Rectangle::Of(plate->Owner()).ScreenArea().Size();
      const bool isOffer = plate->Owner().name.starts_with("Touch_");  // the dog may happen to come near
      if (ui::IsShown(plate->Owner()) && !isOffer) sum += size.x * size.y;
    }
    return sum / (ui::ScreenSize().x * ui::ScreenSize().y);
  };
  EXPECT_LT(covered(), 0.24f);

  // A usual day: a goal, two advisers, and something that the motel lacks.
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1002, AchievementAchievedState::Unachieved);
  model::Player().currAssestsData.Set(IdentityValueType::Food, 0);
  model::Player().suggestTips = {1002};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  RunSeconds(15, 0.1);
  ASSERT_TRUE(Player::Find("RoleHeadIcon_II") && Player::Sees("Not enough food"));
  EXPECT_LT(covered(), 0.29f);
  RunSeconds(10, 0.1);
  EXPECT_LT(covered(), 0.275f) << "the list has been read";
}

}  // namespace
}  // namespace game
