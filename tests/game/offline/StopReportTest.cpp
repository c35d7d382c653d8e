// A stop as part of an outing: which hero it puts down, and what it reports to the server.
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/net/NetBehaviour.h"
#include "game/offline/Offline.h"
#include "game/offline/scene/OffLineSceneChoose.h"
#include "services/Faults.h"
#include "services/outings/Fighters.h"
#include "tests/support/MotelTest.h"

namespace game::offline {
namespace {

struct StopReportTest : MotelTest {
  static constexpr int kScout = 1002;

  static constexpr int kGuard = 1001;  // the row of the first stop's guard

  // A script may describe a hero by any attributes.
  static std::vector<PropNet> ByAScript() {
    using enum Prop_PVP;
    return {{int(HP), 200}, {int(RADIATION), 25}, {int(ENERGY_MULTIPLE), 2}};
  }

  std::vector<PropNet> ByTheServer(int level) {
    std::vector<PropNet> attributes;
    OnServer([&](services::Player& player) {
      services::Hero& scout =
          *services::FindIn(player.account.heroes, [](const auto& hero) { return hero.heroID == kScout; });
      scout.level = level;
      attributes = services::FighterOf(player, scout.heroGUID, {}).props;
    });
    model::Heroes().Find(kScout)->bioLevel = level;
    return attributes;
  }

  PlayerOffLineView& Arrive(const std::vector<PropNet>& attributes = ByAScript()) {
    const auto record = model::Dungeon().heroNet = std::make_shared<DungeonHeroNet>();
    record->RoleId = kScout;
    record->InitAttribute(attributes, RoleControl::Manual);
    GameScene::scene()->ToScene(GameSceneID::OffLine_PVE);
    WaitForScene(GameSceneID::OffLine_PVE);
    RunFrames(3);
    PlayerOffLineView& hero = *OffLineScene::Current()->playerView;
    EXPECT_TRUE(ItemUtil::SetItem(&hero, ItemType::Material_Chip, 1001, 3, false));
    return hero;
  }

  // The line is cut at the request, so the request can still be read.
  JsonObject ReportTo(const std::string& action, FunctionRef<void()> endTheStop) {
    servers->Faults().DropAt("logic.dungeonHandler." + action);
    endTheStop();
    const std::vector<NetMessage>& lost = NetBehaviour::Instance()->Unanswered();
    if (!WaitUntil([&] { return !lost.empty(); })) throw std::runtime_error("nothing was reported");
    return lost.at(0).message;
  }

  // HealthAt is the guard's health on a drive of a hero of that level, at a stop with that factor.
  static float HealthAt(int level, float stop = 1) {
    StaticData& tables = StaticData::Current();
    return tables.StaticFix<OffLineNPCFix>(kGuard)->Hp * stop * tables.StaticFix<OffLineNpcValueFix>(level)->BloodValue;
  }
  static float GuardsHealth() { return World::Current().FindByType<NPCOfflineView>()->Numbers().maxHp; }
};

TEST_F(StopReportTest, AStopOfADriveIsThinnedOutAndStrongerAndReportsTheBag) {
  model::Dungeon().StartDungeon("drive");
  model::Dungeon().pointData.pointID = 2;
  OffLineSceneChoose::singleton().InitOffLineGame();
  OffLineSceneChoose::singleton().sceneDataList[2].real = 0.5f;
  PlayerOffLineView& hero = Arrive();
  EXPECT_EQ(hero.Numbers().id, kScout);
  EXPECT_EQ(hero.Numbers().hp, 150);
  EXPECT_FLOAT_EQ(GuardsHealth(), HealthAt(2, 1.1f)) << "the third stop, and the second level";
  EXPECT_EQ(world.FindByType<OffLineBoxChoose>()->currSceneBoxCount, 7);

  const JsonObject report = ReportTo("finishFight", [&] { hero.m_Agent->Warp(world.FindByName("Exit")->Position()); });
  EXPECT_EQ(report.Get<int>("pointID"), 3);
  const auto items = report.Get<std::vector<ItemNet>>("items");
  ASSERT_EQ(items.size(), 1u);
  EXPECT_EQ(ItemsOf(hero.Numbers().currItemBag).at(0).itemID, items[0].itemID);
}

TEST_F(StopReportTest, TheFoesOfADriveGrowWithTheHeroWhomTheServerDescribes) {
  model::Dungeon().StartDungeon("drive");
  EXPECT_EQ(Arrive(ByTheServer(2)).Numbers().useVit_Throw, 15) << "only the foes grow";
  EXPECT_FLOAT_EQ(GuardsHealth(), HealthAt(2));
  EXPECT_GT(HealthAt(2), HealthAt(1));
}

TEST_F(StopReportTest, ASingleStopThatIsGivenUpBringsNothingHome) {
  model::Dungeon().StartSingle("run");
  model::Dungeon().isSingle = true;
  Arrive();
  EXPECT_EQ(GuardsHealth(), 30);
  const JsonObject report =
      ReportTo("singleFinish", [] { OffLineScene::Current()->CloseScene(OffLineScene::kGivenUp); });
  EXPECT_EQ(report.Get<int>("status"), int(PVEFinishStatus::PlayerDie));
  EXPECT_TRUE(report.Get<std::vector<ItemNet>>("items").empty());
}

}  // namespace
}  // namespace game::offline
