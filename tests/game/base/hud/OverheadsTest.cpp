// Bars, bubbles and notices: what they show, that they disappear again, and that none covers another.
#include <boost/json/parse.hpp>

#include "engine/ui/Canvases.h"
#include "engine/ui/visuals/Group.h"
#include "game/base/hud/BarWidgets.h"
#include "game/base/hud/Headroom.h"
#include "game/data/Model.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/Account.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/ui/ScrollViewTool.h"
#include "game/framework/ui/kit/Aside.h"
#include "tests/support/MotelTest.h"
#include "tests/support/WindowTest.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

using ui::Player;

class OverheadsTest : public MotelTest {
 protected:
  OverheadsTest() { ClearTheYard(); }

  static BuildCell& BusyAt(BuildType type, Int2 cell, int secondsLeft, BuildState state = BuildState::Normal) {
    BuildCell& building = Conjure(type, cell, state);
    auto job = std::make_shared<BuildingProcessNet>();
    job->buildLeftTime = secondsLeft;
    building.Build()->progressDict.Set(1, job);
    return building;
  }

  // PlatesOf returns the plates of that style that a window shows.
  static std::vector<ui::Area> PlatesOf(WindowID window, std::string_view style) {
    std::vector<ui::Area> areas;
    for (const auto* plate : dynamic_cast<UIPanel&>(*UIWindows::Loaded(window)).Owner().GetAllBelow<ui::Plate>())
      if (plate->style == style && IsShownByScale(plate->Owner())) areas.push_back(plate->Box().ScreenArea());
    return areas;
  }

  static bool AllApart(const std::vector<ui::Area>& areas) {
    for (size_t i = 0; i < areas.size(); ++i)
      for (size_t j = 0; j < i; ++j)
        if (!areas[i].Within(areas[j]).IsEmpty()) return false;
    return true;
  }
};

TEST_F(OverheadsTest, NothingOverOneBuildingCoversAnythingElse) {
  BuildCell& pump = BusyAt(BuildType::WaterPump, kOpenGround, 3661, BuildState::Making);
  BusyAt(BuildType::Desk, kOpenGround + Int2{1, 0}, 42);
  OldMan().SetPosition(pump.Owner().Position());
  RunSeconds(0.5);
  for (const MsgId talk : {UISmallTalkPanel::ShowTalk, UISmallTalkPanel::ShowTalks, UISmallTalkPanel::ShowTalks})
    MsgCenter::SendMsgEasy(talk, &pump.Owner(), "One room, please. With walls.");
  RunFrames(2);
  EXPECT_TRUE(Player::Sees("01:01:01") && Player::Sees("00:00:42"));

  std::vector<ui::Area> all = PlatesOf(WindowID::ProgressBar, "Plate");
  for (const ui::Area& bubble : PlatesOf(WindowID::SmallTalkPanel, "Bubble")) all.push_back(bubble);
  EXPECT_EQ(all.size(), 7u);  // two jobs, the water, the sign, three bubbles
  EXPECT_TRUE(AllApart(all));
}

TEST_F(OverheadsTest, NothingHangsUnderThePlatesOfTheMainScreen) {
  OldMan().SetPosition(Conjure(BuildType::Desk, kOpenGround, BuildState::Normal).Owner().Position());
  for (const Int2 aside : {Int2{-17, 0}, {-19, 3}, {21, 1}, {3, 9}}) BusyAt(BuildType::Desk, kOpenGround + aside, 42);
  RunSeconds(1);
  const std::vector<ui::Area> bars = PlatesOf(WindowID::ProgressBar, "Plate");
  EXPECT_GT(bars.size(), 2u);
  for (const WindowID window : {WindowID::MainPanel, WindowID::RoleState})
    for (const auto* plate : dynamic_cast<UIPanel&>(*UIWindows::Loaded(window)).Owner().GetAllBelow<HudPlate>())
      for (const ui::Area& bar : bars)
        EXPECT_TRUE(!ui::IsShown(plate->Owner()) ||
                    bar.Within(ui::Rectangle::Of(plate->Owner()).ScreenArea()).IsEmpty())
            << plate->Owner().name;
}

TEST_F(OverheadsTest, PlatesPushNothingOutOfThePictureNorOverAnotherBuilding) {
  RunSeconds(0.5);
  const ui::Area picture{{}, ui::ScreenSize()};
  Object& clock = Build(json::parse(R"({"Rectangle": {"width": 180, "height": 50}})"), &UIWindows::canvas()->Owner());
  const ui::Area at = ui::Rectangle::Of(clock).ScreenArea();
  int pushed = 0, strayed = 0, hidden = 0;
  for (float x = 0; x < picture.max.x; x += 40)
    for (float y = 0; y < picture.max.y; y += 40) {
      RunFrames(1);
      const Vec2 asked = Vec2{x, y} - at.Center();
      const Vec3 place = clock.Position() + Vec3{asked.x, asked.y, 0}, given = Headroom::Claim(clock, place);
      if (given == Headroom::kOutOfSight) {
        ++hidden;
        continue;
      }
      const Vec2 way{given.x - place.x, given.y - place.y};
      const Vec2 wanted = at.Moved(asked).Within(picture).Size(), seen = at.Moved(asked + way).Within(picture).Size();
      pushed += seen.x < wanted.x - 1 || seen.y < wanted.y - 1;
      strayed += std::abs(way.x) > at.Size().x || std::abs(way.y) > at.Size().y;
    }
  EXPECT_EQ(pushed, 0);
  EXPECT_EQ(strayed, 0);
  EXPECT_GT(hidden, 0);
}

TEST_F(OverheadsTest, NoWarningCoversWhatIsWrittenOverABuilding) {
  OldMan().SetPosition(BusyAt(BuildType::Desk, kOpenGround, 42).Owner().Position());
  model::Player().currHopeValue = 0;
  RunSeconds(1);
  Object* words = Player::Find("'00:00:42'");
  Object* warning = Player::Find("StarvWarning");
  ASSERT_TRUE(words && warning);
  Object& bar = *words->Parent();
  const ui::Area at = ui::Rectangle::Of(bar).ScreenArea(), covered = ui::Rectangle::Of(*warning).ScreenArea();
  const Vec2 under = covered.Center() - at.Center();
  const Vec3 given = Headroom::Claim(bar, bar.Position() + Vec3{under.x, under.y, 0}) - bar.Position();
  EXPECT_TRUE(at.Moved({given.x, given.y}).Within(covered).IsEmpty());
}

TEST_F(OverheadsTest, BubblesKeepClearOfThePortraitsAndTheMenus) {
  const BuildCell& middle = Conjure(BuildType::Desk, kOpenGround, BuildState::Normal);
  OldMan().SetPosition(middle.Owner().Position());
  RunSeconds(1);
  const ui::Area room = ui::Rectangle::Of(*Player::Find("talkGroup")).ScreenArea();
  for (const int aside : {-9, 9}) {
    Object& speaker = Conjure(BuildType::Desk, kOpenGround + Int2{aside, 0}, BuildState::Normal).Owner();
    MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &speaker, "Nobody asked the fish.");
    RunFrames(2);
    const float wanted = UIWindows::WorldToCanvasPoint(speaker.Position()).x;
    ASSERT_TRUE(wanted > 0 && wanted < ui::ScreenSize().x);
    const std::vector<ui::Area> bubbles = PlatesOf(WindowID::SmallTalkPanel, "Bubble");
    ASSERT_EQ(bubbles.size(), 1u);
    EXPECT_TRUE(bubbles[0].min.x > room.min.x - 1 && bubbles[0].max.x < room.max.x + 1);
  }
}

TEST_F(OverheadsTest, TheDaysListCoversNothingThatIsSaidBesideIt) {
  model::Player().currAssestsData.Set(IdentityValueType::Food, 0);
  model::Player().suggestTips = {1002};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  RunSeconds(1);
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &OldMan(), "The dog knows more than she says.");
  RunSeconds(0.5);
  KeepShot("said-beside-the-list");
  std::vector<ui::Area> all = PlatesOf(WindowID::WorkSuggestTips, "Plate");
  for (const ui::Area& bubble : PlatesOf(WindowID::SmallTalkPanel, "Bubble")) all.push_back(bubble);
  EXPECT_EQ(all.size(), 2u);
  EXPECT_TRUE(AllApart(all));
}

TEST_F(OverheadsTest, ASignThatMakesRoomStillPointsAtItsBuilding) {
  const BuildCell& desk = Conjure(BuildType::Desk, kOpenGround, BuildState::Normal);
  OldMan().SetPosition(desk.Owner().Position());
  RunSeconds(1);
  const auto areaOf = [](const char* part) { return ui::Rectangle::Of(*Player::Find(part)).ScreenArea(); };
  const ui::Area sign = areaOf("InteractTarget");
  const float building = areaOf("Sign_n/Tail_n").Center().x;
  Object& plate = UIWindows::canvas()->Owner().AddChild("Plate");
  plate.Add<ui::Rectangle>().SetSize({100, 300});
  plate.Add<HudPlate>();
  for (const float side : {-1.f, 1.f}) {
    plate.SetPosition({sign.Center().x + side * (sign.Size().x / 2 + 30), sign.Center().y, 0});
    RunFrames(3);
    EXPECT_LT((areaOf("InteractTarget").Center().x - sign.Center().x) * side, -10) << "it keeps off the plate";
    EXPECT_NEAR(areaOf("Sign_n/Tail_n").Center().x, building, 2);
  }
}

TEST_F(OverheadsTest, TheAvatarIsSeenThroughWhatHangsOverABuildingAndItsWordsAreStillRead) {
  BuildCell& desk = BusyAt(BuildType::Desk, kOpenGround, 42);
  OldMan().SetPosition(desk.Owner().Position() + Vec3{0, 0, -4});
  RunSeconds(1);
  Object& bar = *desk.progressBar;
  const auto isClear = [&] {
    RunSeconds(0.5);
    return bar.Get<ui::Plate>()->color.a == 1;
  };
  const auto isLegible = [] {
    const Object& words = *Player::Find("'00:00:42'");
    const auto* fade = words.GetAbove<ui::Group>();
    return words.Get<ui::Text>()->outline > 0 && (!fade || fade->alpha == 1);
  };
  EXPECT_TRUE(isClear());
  bool wasBehind = false;
  for (float north = 0; north < 8; ++north) {
    OldMan().SetPosition(desk.Owner().Position() + Vec3{0, 0, north});
    RunSeconds(0.5);
    const Vec3 chest = UIWindows::WorldToCanvasPoint(OldMan().Position() + Vec3::Up());
    if (!ui::Rectangle::Of(bar).ScreenArea().Contains({chest.x, chest.y})) continue;
    wasBehind = true;
    EXPECT_FALSE(isClear()) << north;
    EXPECT_TRUE(isLegible()) << north;
    KeepShot("seen-through-a-bar");
  }
  EXPECT_TRUE(wasBehind);
  OldMan().SetPosition(desk.Owner().Position() + Vec3{0, 0, -4});
  EXPECT_TRUE(isClear());
}

TEST_F(OverheadsTest, NothingSaidBesideABusyBuildingHidesTheAvatarsHeadOrTheSign) {
  BuildCell& desk = BusyAt(BuildType::Desk, kOpenGround, 4200);
  Object& speaker = desk.Owner().Parent()->AddChild("Guest");
  for (const Vec3 stand : {Vec3{2, 0, 3}, {-2, 0, 3}, {0, 0, -3}}) {
    OldMan().SetPosition(desk.Owner().Position() + stand);
    RunSeconds(2.5, 0.1);
    const ui::Area sign = ui::Rectangle::Of(*Player::Find("Sign_n")).ScreenArea();
    ui::Area head = Headroom::FigureAt(OldMan().Position());
    head.min.y = head.Center().y;
    for (const Vec3 beside : {Vec3{-1, 0, 0}, {1, 0, 0}, {-1, 0, 1}, {1, 0, 1}, {0, 0, -2}, {-3, 0, 0}, {3, 0, 0}}) {
      speaker.SetPosition(OldMan().Position() + beside);
      MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &speaker, "Do give my regards to the dog.");
      RunFrames(3);
      const std::string name = fmt::format("guest-{}-{}-of-{}-{}", beside.x, beside.z, stand.x, stand.z);
      KeepShot(name);
      const ui::Area bubble = ui::Rectangle::Of(*Player::Find("talkTran/Bubble_n")).ScreenArea();
      EXPECT_LT(Headroom::ShareBehind(bubble, head), 0.1f) << name;
      EXPECT_LT(Headroom::ShareBehind(bubble, sign), 0.1f) << name;
    }
  }
}

TEST_F(OverheadsTest, ASignMakesRoomForANotice) {
  const BuildCell& desk = Conjure(BuildType::Desk, kOpenGround, BuildState::Normal);
  OldMan().SetPosition(desk.Owner().Position());
  RunSeconds(1);
  Object& sign = *Player::Find("Sign_n");
  const Vec2 place = Player::MiddleOf("Sign_n");
  Player::Find("MessageLogPanel")->FindBelow("Rows_n")->SetPosition({place.x - 400, place.y + 30, 0});
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, "The pump is mended.");
  RunSeconds(0.6);
  EXPECT_TRUE(Player::Sees("The pump is mended."));
  std::vector<ui::Area> all = PlatesOf(WindowID::MessageLogPanel, "Plate");
  ASSERT_EQ(all.size(), 1u);
  const ui::Area moved = ui::Rectangle::Of(sign).ScreenArea(), building = Headroom::AreaOf(desk.Owner());
  EXPECT_FALSE(moved.Within(building.Grown(moved.Size().y / 2)).IsEmpty()) << "the sign has left its building";
  all.push_back(ui::Rectangle::Of(sign).ScreenArea());
  EXPECT_TRUE(AllApart(all));
}

TEST_F(OverheadsTest, NothingStacksUpUnderAPlate) {
  Object& speaker = Conjure(BuildType::Desk, kOpenGround, BuildState::Normal).Owner();
  OldMan().SetPosition(speaker.Position());
  RunSeconds(1);
  for (int guests = 0; guests < 2; ++guests)
    MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalks, &speaker, "One room, please. With walls.");
  RunFrames(2);
  const ui::Area upper = PlatesOf(WindowID::SmallTalkPanel, "Bubble").at(1);
  Object& plate = World::Current().FindByTag("MainCanvas")->AddChild("Plate");
  plate.Add<ui::Rectangle>().SetSize({112, 112});
  plate.SetPosition({upper.Center().x, upper.max.y + 40, 0});
  plate.Add<HudPlate>();
  RunFrames(2);
  std::vector<ui::Area> all = PlatesOf(WindowID::SmallTalkPanel, "Bubble");
  ASSERT_EQ(all.size(), 2u);
  all.push_back(ui::Rectangle::Of(plate).ScreenArea());
  EXPECT_TRUE(AllApart(all));
}

TEST_F(OverheadsTest, PumpsThatComeAndGoNeverShareABar) {
  BuildCell& first = Conjure(BuildType::WaterPump, kOpenGround, BuildState::Making);
  const Vec3 home = first.Owner().Position();
  OldMan().SetPosition(home + Vec3{0, 0, -6});
  RunSeconds(1);
  ASSERT_TRUE(first.waterProgress && first.progressBar);
  const Ref<Object> lent = first.waterProgress;

  first.Owner().SetPosition(home + Vec3{200, 0, 0});
  RunFrames(2);
  EXPECT_FALSE(first.waterProgress || first.progressBar);
  first.RemoveFromBase();
  const BuildCell& second = Conjure(BuildType::WaterPump, kOpenGround + Int2{-5, 0}, BuildState::Making);
  const BuildCell& third = Conjure(BuildType::WaterPump, kOpenGround + Int2{5, 0}, BuildState::Making);
  RunFrames(3);
  EXPECT_NE(second.waterProgress, third.waterProgress);
  EXPECT_TRUE(second.waterProgress == lent || third.waterProgress == lent);
}

TEST_F(OverheadsTest, EveryLineHasItsTwoSeconds) {
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowMultiTalk, &OldMan(), std::vector<std::string>{"Eenie", "Meenie"});
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &OldMan(), "Early");
  RunSeconds(1.5);
  EXPECT_TRUE(Player::Sees("Eenie"));
  MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalk, &OldMan(), "Belated");
  RunSeconds(1.5);
  EXPECT_TRUE(Player::Sees("Meenie") && Player::Sees("Belated"));
  RunSeconds(1.2);
  EXPECT_TRUE(PlatesOf(WindowID::SmallTalkPanel, "Bubble").empty());
}

TEST_F(OverheadsTest, NewsAndGainsStackUpAndLeave) {
  for (int burst = 0; burst < 2; ++burst) {
    for (int i = 0; i < 4; ++i) {
      MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, fmt::format("News {}", i));
      MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{"Brick", i, 2}, true);
    }
    RunSeconds(0.7);
    EXPECT_GT(Player::MiddleOf("'News 3'").y, Player::MiddleOf("'News 0'").y);
    for (const WindowID window : {WindowID::MessageLogPanel, WindowID::RolePickItemInfoPanel}) {
      EXPECT_EQ(PlatesOf(window, "Plate").size(), 4u);
      EXPECT_TRUE(AllApart(PlatesOf(window, "Plate")));
    }
    RunSeconds(1.9);
    EXPECT_FALSE(Player::Sees("News") || Player::Sees("Brick"));
  }
}

TEST_F(OverheadsTest, NewsThatAWindowCoversCanBeReadAfterwards) {
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, "The pump is mended.");
  RunSeconds(0.2);
  MsgCenter::SendMsgEasy(BuildEmail::Show);
  RunSeconds(5);
  MsgCenter::SendMsgEasy(BuildEmail::Hide);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("The pump is mended."));
  RunSeconds(3);
  EXPECT_FALSE(Player::Sees("The pump is mended."));
}

TEST_F(OverheadsTest, NewsOfTheNightLeavesTheFightInSightAndCanBeReadAfterwards) {
  UIWindows::OpenWindow(WindowID::NightMainPanel);
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, "The pump is mended.");
  for (int time = 0; time < 30; ++time) {
    RunSeconds(0.1);
    ASSERT_FALSE(Player::Sees("The pump is mended."));
  }
  UIWindows::CloseWindow(WindowID::NightMainPanel);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("The pump is mended."));
}

TEST_F(OverheadsTest, NewsWhosePlaceTheDaysListTakesCanBeReadBelowIt) {
  for (const IdentityValueType lacking : {IdentityValueType::Food, IdentityValueType::Water, IdentityValueType::Energy})
    model::Player().currAssestsData.Set(lacking, 0);
  MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, "The guests have paid 120 PB");
  RunSeconds(0.5);
  model::Player().suggestTips = {1002, 1003, 1004};
  MsgCenter::SendMsgEasy(WorkSuggest::ShowTips);
  int seen = 0;  // tenths of a second
  for (int time = 0; time < 40; ++time) {
    RunSeconds(0.1);
    seen += Player::Sees("The guests have paid 120 PB");
    if (time == 10) KeepShot("news-below-the-list");
  }
  EXPECT_GE(seen, 18);
}

TEST_F(OverheadsTest, NewsOfMailIsNotToldOnceTheMailHasBeenTaken) {
  const std::string news = TxTExtensions::txt(TxT::achievement_TipItem);
  for (const bool taken : {false, true}) {
    MsgCenter::SendMsgEasy(BuildEmail::Show);
    MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, news);
    RunSeconds(1);
    EXPECT_FALSE(Player::Sees(news));
    if (taken) model::Mail().allEmail.Clear();
    MsgCenter::SendMsgEasy(BuildEmail::Hide);
    RunSeconds(0.5);
    EXPECT_EQ(Player::Sees(news), !taken);
    RunSeconds(3);
  }
}

TEST_F(OverheadsTest, NewsOfAGoalIsNotToldOnceItsRewardHasBeenClaimed) {
  constexpr int kStillHere = 1008;
  const std::string news = NewsOfReaching(*StaticData::Current().StaticFix<AchievementFixData>(kStillHere));
  for (const bool claimed : {false, true}) {
    model::Achievements().UpdateAchievementInfo({kStillHere, 1, 1, 0});
    UIWindows::OpenWindow(WindowID::WarehousePanel);
    MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, news);
    RunSeconds(1);
    EXPECT_FALSE(Player::Sees(news));
    if (claimed) model::Achievements().UpdateAchievementInfoOfReceived(kStillHere);
    UIWindows::CloseWindow(WindowID::WarehousePanel);
    RunSeconds(0.5);
    EXPECT_EQ(Player::Sees(news), !claimed);
    RunSeconds(3);
  }
}

TEST_F(OverheadsTest, GainsWaitForAWindowToCloseAndCanThenAllBeRead) {
  constexpr int kGains = 12;
  const auto nameOf = [](int gain) { return fmt::format("Brick {:02}", gain); };
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  for (int i = 0; i < kGains; ++i)
    MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{nameOf(i), 1, 2}, true);
  RunSeconds(3);
  EXPECT_FALSE(Player::Sees("Brick"));
  Player::Press(Key::Escape);
  std::array<int, kGains> tenths{};  // tenths of a second for which each is seen
  for (int time = 0; time < 100; ++time) {
    RunSeconds(0.1);
    for (int i = 0; i < kGains; ++i) tenths[size_t(i)] += Player::Sees(nameOf(i));
  }
  EXPECT_GT(std::ranges::min(tenths), 15);
}

TEST_F(OverheadsTest, ALongListOfGainsNeverLeavesTheScreen) {
  constexpr int kGains = 20;
  for (int i = 0; i < kGains; ++i)
    MsgCenter::SendMsgEasy(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{"Brick", 1, 2}, true);
  for (int time = 0; time < 90; ++time) {
    RunSeconds(0.1);
    for (const ui::Area& line : PlatesOf(WindowID::RolePickItemInfoPanel, "Plate")) ASSERT_GE(line.min.y, 0) << time;
  }
}

TEST_F(OverheadsTest, NewsStepsDownOnlyToWhereItCanStillBeRead) {
  Build(json::parse(R"({"Rectangle": {"left": 600, "top": 330, "width": 300, "height": 60}, "KeepClear": {}})"),
        &UIWindows::canvas()->Owner());
  std::map<std::string, int> tenths{{"One", 0}, {"Two", 0}, {"Three", 0}};  // tenths of a second for which each is seen
  int covered = 0;                                                          // tenths in which one lies over another
  for (const auto& [news, seen] : tenths) MsgCenter::SendMsgEasy(BuildMessageLog::ShowString, news);
  for (int time = 0; time < 80; ++time) {
    RunSeconds(0.1);
    for (auto& [news, seen] : tenths) seen += Player::Sees(news);
    covered += !AllApart(PlatesOf(WindowID::MessageLogPanel, "Plate"));
  }
  EXPECT_LT(covered, 4);  // only while one slides in over the last
  for (const auto& [news, seen] : tenths) EXPECT_GT(seen, 15) << news;
}

TEST_F(OverheadsTest, RemarksKeepOffSignsTipsAndBanners) {
  const BuildCell& desk = Conjure(BuildType::Desk, kOpenGround, BuildState::Normal);
  OldMan().SetPosition(desk.Owner().Position());
  MsgCenter::SendMsgEasy(UIMainPanel::BackOriginAchievementState, 1002, AchievementAchievedState::Unachieved);
  MsgCenter::SendMsgEasy(UIMainPanel::OpenAchievementTips, 1002);
  MsgCenter::SendMsgEasy(BuildShowTime::ShowNight, 5, 3);
  RunSeconds(0.5);
  Object& remark =
      Build(json::parse(R"({"Rectangle": {"width": 20, "height": 20}, "Aside": {}})"), &UIWindows::canvas()->Owner());
  for (const auto& [read, rank] :
       {std::pair{"Sign_n", 1}, {"AchievementAbbrBtn", 9}, {"TipsSheet_n", 9}, {"Band_n", 9}}) {
    const Vec2 place = Player::MiddleOf(read);
    remark.SetPosition({place.x, place.y, 0});
    remark.Get<Aside>()->rank = rank;
    EXPECT_FALSE(remark.Get<Aside>()->HasRoom()) << read;
  }
}

TEST_F(OverheadsTest, TheEveningsBandWaitsBehindAWindowAndCountsOn) {
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  MsgCenter::SendMsgEasy(BuildShowTime::ShowNight, 5, 3);
  RunSeconds(2);
  EXPECT_FALSE(Player::Sees("food short"));
  Player::Press(Key::Escape);
  RunSeconds(0.5);
  EXPECT_TRUE(Player::Sees("food short"));
  UIWindows::OpenWindow(WindowID::WarehousePanel);
  RunSeconds(0.5);
  EXPECT_FALSE(Player::Sees("food short"));
  EXPECT_FALSE(Player::Find("MorningImage")) << "its light must not lie over the window";
  RunSeconds(3);
  EXPECT_FALSE(UIWindows::IsVisible(WindowID::BuildShowTime));
}

TEST_F(OverheadsTest, TheDogBegsUntilItIsFedOrGone) {
  const auto begs = [this] {
    RunFrames(2);
    return Player::Find("DogPop") != nullptr;
  };
  EXPECT_FALSE(begs());
  Motel().npcMgr->NpcToBorn();
  EXPECT_TRUE(begs());
  model::Missions().isFed = true;
  EXPECT_FALSE(begs());
}

using SmallWidgetsTest = WindowTest;

TEST_F(SmallWidgetsTest, ACountdownEndsOnceAndOneFromZeroAtOnce) {
  for (const int seconds : {3, 0}) {
    int ends = 0;
    Object::Create("Countdown").Add<Feature_AutoTime>().SetAutoTime("Dawn", seconds, [&ends] { ++ends; });
    RunSeconds(2.5);
    EXPECT_EQ(ends, seconds == 0 ? 1 : 0);
    RunSeconds(3);
    EXPECT_EQ(ends, 1);
  }
}

TEST_F(SmallWidgetsTest, ADraggedGridComesToRestOnAWholeRow) {
  Object& list = Build(json::parse(R"({
    "name": "Shelf", "use": "List", "Rectangle": {"width": 400, "height": 600},
    "children": [{"name": "View_n", "children": [{"name": "Content", "StackLayout": null, "ScrollViewTool": {},
      "GridLayout": {"cellSize": [100, 100]}, "Rectangle": {"height": 2050}}]}]})"),
                       &UIWindows::canvas()->Owner());
  auto& view = *list.Get<ui::ScrollView>();
  RunFrames(2);
  for (const auto& [start, dragged, rest] :
       {std::tuple{0.f, 230.f, 200.f}, {0.f, 280.f, 300.f}, {1300.f, 200.f, 1450.f}}) {
    view.SetContentPosition({0, start});
    const Vec2 from = Player::MiddleOf("Shelf");
    Player::Drag(from, from + Vec2{0, dragged});
    RunFrames(30);
    EXPECT_NEAR(view.ContentPosition().y, rest, 1);
  }
}

}  // namespace
}  // namespace game
