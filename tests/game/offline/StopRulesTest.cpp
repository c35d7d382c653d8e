#include <set>

#include "engine/ui/Canvases.h"
#include "game/app/SceneHelper.h"
#include "game/battle/hud/markers/RoleDamageInfoPanelView.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Texts.h"
#include "game/maps/plans/Plan.h"
#include "game/offline/road/HousePicture.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "tests/support/StopTest.h"
#include "tests/support/engine/Shots.h"

namespace game::offline {
namespace {

using StopRulesTest = StopTest;

TEST_F(StopRulesTest, ADriveHasFiveDifferentStopsThatCanBeLoadedAndGrowRicher) {
  OffLineSceneChoose& choice = OffLineSceneChoose::singleton();
  std::set<int> seen;
  for (int drive = 0; drive < 200; ++drive) {
    choice.InitOffLineGame();
    std::set<int> stops;
    for (const OffLineSceneData& stop : choice.sceneDataList) {
      stops.insert(stop.id);
      for (const int distance : stop.disList) EXPECT_TRUE(distance >= stop.minDis && distance <= stop.maxDis);
    }
    ASSERT_EQ(stops.size(), 5u);
    const int first = choice.sceneDataList.front().id;
    EXPECT_LT(first, 1025) << "it is a hard one";
    EXPECT_LT(choice.sceneDataList.front().real, choice.sceneDataList.back().real);
    seen.merge(stops);
  }
  EXPECT_EQ(seen.size(), 7u);
  for (const int id : seen) EXPECT_TRUE(SceneHelper::Instance().SceneNames.Contains(id)) << id;
}

TEST_F(StopRulesTest, TheLongerWayLeavesMoreToFind) {
  OffLineSceneChoose& choice = OffLineSceneChoose::singleton();
  choice.InitOffLineGame();
  for (int stage = 0; stage < 5; ++stage) {
    const OffLineSceneData& stop = choice.sceneDataList[size_t(stage)];
    EXPECT_LT(stop.BoxesLeft(stop.minDis), stop.BoxesLeft(stop.maxDis)) << stop.sceneName;
    for (const int kilometres : {stop.maxDis, stop.minDis}) {
      choice.TakeRoad(stage, kilometres);
      EXPECT_EQ(stop.real, stop.RealAt(kilometres));
    }
  }
  // The stop keeps as many boxes as its pin has announced.
  const OffLineSceneData& first = choice.sceneDataList[0];
  Enter(first.sceneName);
  model::Dungeon().isSingle = false;
  model::Dungeon().pointData.pointID = 1;
  world.FindByType<OffLineBoxChoose>()->OnStarted();
  const std::vector<BoxCollectionUnit*> boxes = world.FindAllByType<BoxCollectionUnit>();
  const auto isBox = [](const BoxCollectionUnit* box) { return box->searchType != OffLineType::BrickPick; };
  EXPECT_EQ(std::ranges::count_if(boxes, isBox), first.BoxesLeft(first.minDis));
}

TEST_F(StopRulesTest, ABubbleIsCutByCharactersNotBytes) {
  const std::pair<const char*, const char*> cases[] = {
      {"", ""}, {"abc", "abc"}, {"abcdefg", "abc\ndef\ng"}, {"此路不通！", "此路不\n通！"}};
  for (const auto& [line, cut] : cases) EXPECT_EQ(PVENPCTalk_OBJ::CutTextContent(line, 3), cut);
}

TEST_F(StopRulesTest, NoLineOfTheRoadsCharactersIsCutByItsBubble) {
  constexpr int kCharactersPerLine = 15;
  for (const auto& [id, line] : StaticData::Current().AllStaticFix<MonsterTalkFix>()) {
    const std::string cut = PVENPCTalk_OBJ::CutTextContent(line->value, kCharactersPerLine);
    const auto isLetter = [&](size_t at) { return std::isalpha(static_cast<unsigned char>(cut[at])) != 0; };
    for (size_t end = cut.find('\n'); end != std::string::npos; end = cut.find('\n', end + 1))
      EXPECT_FALSE(isLetter(end - 1) && isLetter(end + 1)) << cut;
  }
}

TEST_F(StopRulesTest, ArmourKeepsItsShareOfEachWoundOff) {
  Enter("PVE022");
  NPCOfflineView& foe = *People().at(0);
  foe.Numbers().crt = -1;  // no critical blow
  const auto woundBehind = [&](float armour) {
    OffLineCharactorData& hero = Hero().Numbers();
    hero.def = armour;
    const float before = hero.hp;
    Hero().BeHurt(&foe, 10, HurtSendType::Hurt, false);
    return before - hero.hp;
  };
  EXPECT_FLOAT_EQ(woundBehind(0), 10);
  EXPECT_FLOAT_EQ(woundBehind(0.3f), 7);
}

struct Speech : StopTest {
  std::vector<std::string> said;

  // Hears notes what the first NPC of that kind says, until `over`.
  bool Hears(const std::string& kind, FunctionRef<bool()> over) {
    SendAway(kind);
    const Ref<NPCOfflineView> speaker = People().at(0);
    const auto& bubble = *speaker->Owner().Get<PVENPCTalk_OBJ>();
    const auto listen = [&] {
      if (bubble.isTalk && (said.empty() || said.back() != bubble.talkList.front()))
        said.push_back(bubble.talkList.front());
      return over();
    };
    return WalkTo(speaker->Position(), listen) || RunUntil(listen, 20);
  }
};

TEST_F(Speech, AForemanHasAWordForEveryMoment) {
  Enter("PVE026");
  EXPECT_TRUE(Hears("foreman", [&] { return !said.empty() && said.back() == "Sign here!"; }));
  EXPECT_EQ(said, (std::vector<std::string>{"Hard hats only!", "Got a permit?", "Sign here!"}));
}

TEST_F(Speech, APatrollingWardenReports) {
  Enter("PVE022");
  EXPECT_TRUE(Hears("warden", [&] { return !said.empty(); }));
  EXPECT_EQ(said.at(0), "All quiet.");
}

TEST_F(Speech, WhatASpeakerLosesDoesNotCoverTheWords) {
  Enter("PVE022");
  SendAway("warden");
  NPCOfflineView& warden = *People().at(0);
  PutHero(warden.Position() - Vec3{0, 0, 5});  // too far away to lose anything, too
  RunSeconds(0.7);                             // for the camera
  warden.BeHurt(&Hero(), 5, HurtSendType::Hurt, false);
  ASSERT_TRUE(warden.IsSpeaking());
  const auto areaOf = [](Object& part) { return ui::Rectangle::Of(part).ScreenArea(); };
  RunSeconds(0.15);  // the number pops up larger than it stays
  int shown = 0;
  for (int frame = 0; frame < 15; ++frame) {
    RunFrames();
    const ui::Area words = areaOf(*warden.talkMod->txtParent->FindChild("Bubble_n"));
    for (Object* number : world.FindByType<RoleDamageInfoPanelView>()->Owner().Children()) {
      if (!ui::IsShown(*number)) continue;
      ++shown;
      EXPECT_TRUE(areaOf(*number).Within(words).IsEmpty()) << frame;
    }
    if (frame == 5) KeepShot("hit-speaker");
  }
  EXPECT_GT(shown, 10);
}

TEST_F(StopRulesTest, WhatBlocksTheWayInAHouseMustBeSeen) {
  const std::string head = "name 2001 Hut\nfloor 1,1 3,2 boards #4F7F82\n";
  const std::string rows = "\n#####\n#%%.#\n#.@.#\n##D##\n";
  AddContent("Plans/Road/Hut.txt", head + "furniture bed 1,1 2,1\n" + rows);
  AddContent("Plans/Road/BareHut.txt", head + "furniture boxes 1,1 1,1\n" + rows);
  Object& street = Object::Create("Street");
  EXPECT_EQ(DrawHouse("Hut", street).titleID, 2001);
  try {
    DrawHouse("BareHut", street);
    FAIL() << "nothing covers the second cell";
  } catch (const PlanError& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("BareHut.txt:6:3: "));
  }
}

}  // namespace
}  // namespace game::offline
