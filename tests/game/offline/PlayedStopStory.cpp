// PlayedStopStory plays whole stops with a bat, as a careful player and as a careless one. After a change to a plan or
// to the characters' numbers, the careful player must still win at every stop, and the careless one must not.
#include "engine/input/Input.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

struct PlayedStop {
  const char* scene;
  int stopOfTheDrive;  // the later the stop, the stronger its NPCs
  double waitsFor = 0;
  int bioLevel = 1;  // of the hero

  friend void PrintTo(const PlayedStop& stop, std::ostream* out) { *out << stop.scene; }
};

class PlayedStopStory : public StopTest, public testing::WithParamInterface<PlayedStop> {
 protected:
  static constexpr int kBat = 1001, kGames = 3;
  static constexpr float kLongestRun = 400;

  void Arrive(int game) {
    RestartWorld();
    StaticData& tables = StaticData::Current();
    rules::Attributes attributes =
        rules::BornWith(*tables.StaticFix<BioLevelFix>(GetParam().bioLevel), *tables.StaticFix<RoleFix>(1001));
    rules::PutOn(attributes, rules::AbilitiesOf(*tables.StaticFix<WeaponCommonFix>(kBat), {.value1Percent = 90}));
    DungeonInfo& outing = model::Dungeon();
    outing.StartDungeon("outing");
    outing.isSingle = false;
    outing.carMaxWeight = 30'000;
    outing.pointData.pointID = GetParam().stopOfTheDrive - 1;
    outing.heroNet = std::make_shared<DungeonHeroNet>();
    outing.heroNet->RoleId = 1001;
    outing.heroNet->InitAttribute(rules::InAFight(attributes, 0), RoleControl::Manual);
    outing.heroNet->InitEquip({{"bat", kBat, int(ArmWeaponType::Weapon), int(ArmRareType::White), 100}});
    model::Heroes().Find(1001)->bioLevel = GetParam().bioLevel;
    Enter(GetParam().scene);
    Random::Seed(game);
  }

  // Play returns true if the hero gets home.
  bool Play(bool careful) {
    const float start = Clock::Time();
    LookAround();
    if (careful) RunSeconds(GetParam().waitsFor, kStride);
    while (!IsOver() && Clock::Time() < start + kLongestRun) {
      if (careful) Fight();
      if (careful) TreatHero();
      const Ref<Object> box = NextBox(careful);
      if (!box || (careful && (IsLosing() || Hero().HpRate() < 0.4f)))
        RunForTheExit();
      else
        Loot(box, careful);
    }
    Input::FeedReleaseOfAll();
    TakeComplaints();  // the report gets no answer
    return !Hero().IsDead() && OffLineScene::Current()->IsClosed();
  }
};

TEST_P(PlayedStopStory, ACarefulPlayerComesHomeWithMostOfTheLoot) {
  int wins = 0;
  for (int game = 0; game < kGames; ++game) {
    Arrive(game);
    wins += Play(true) && looted >= 7;
  }
  EXPECT_GE(wins, kGames - 1);
}

TEST_P(PlayedStopStory, ACarelessPlayerDiesOrBarelyEscapes) {
  int lessons = 0;
  for (int game = 0; game < kGames; ++game) {
    Arrive(game);
    lessons += !Play(false) || Hero().HpRate() < 0.25f;
  }
  EXPECT_GE(lessons, kGames - 1);
}

INSTANTIATE_TEST_SUITE_P(StopStory, PlayedStopStory,
                         testing::Values(PlayedStop{"Forest_01", 1}, PlayedStop{"PVE021", 1}, PlayedStop{"PVE022", 2},
                                         PlayedStop{"PVE023", 3}, PlayedStop{"PVE024", 4}, PlayedStop{"PVE025", 5},
                                         PlayedStop{"PVE026", 5, 70}),
                         [](const auto& stop) { return std::string(stop.param.scene); });

// The foes of a drive grow with the hero, but a hero who has grown may still carry the first bat.
using GrownHeroStory = PlayedStopStory;

TEST_P(GrownHeroStory, WithTheFirstBatACarefulPlayerStillKeepsMostOfTheHealth) {
  float health = 0;
  for (int game = 0; game < kGames; ++game) {
    Arrive(game);
    health += Play(true) ? Hero().HpRate() : 0;
  }
  EXPECT_GT(health / kGames, 0.55f);
}

INSTANTIATE_TEST_SUITE_P(StopStory, GrownHeroStory,
                         testing::Values(PlayedStop{"PVE023", 3, 0, 2}, PlayedStop{"PVE024", 4, 0, 3},
                                         PlayedStop{"PVE026", 5, 70, 5}),
                         [](const auto& stop) { return fmt::format("Level{}", stop.param.bioLevel); });

}  // namespace
}  // namespace game::offline
