// The frames that the relay writes, as a match's client reads them, also when they arrive damaged.
#include <gmock/gmock.h>

#include <random>
#include <set>

#include "engine/relay/RelayClient.h"
#include "game/battle/lobby/RelayGameUtil.h"
#include "game/battle/net/FrameList.h"
#include "game/data/roles/RelayRoleNet.h"
#include "services/relay/FrameLog.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using services::SystemInput;

std::string SomeFrames() {
  services::FrameLog log;
  services::FrameEntries first, second;
  InputCmd cmd{.inputIndex = 7, .keyBits = 3};
  cmd.Use(InputCmdUseType::Pills, 1002, 2);
  const std::vector<uint8_t> bytes = cmd.GetKeyBytes();
  first.AddCommand(3, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
  first.AddSystem(SystemInput::BuyItem, {3, 200, 1001, 1, 10001});
  second.AddSystem(SystemInput::Disconnect, {2, 3});
  second.AddSystem(SystemInput::Offline, {1});
  log.Add(first);
  log.Add(second);
  services::FrameEntries aside;
  aside.AddSystem(SystemInput::Dead, {3, 2, 1, 1});
  std::string list;
  log.Write(0, 10, {{2, aside}}, list);
  return list;
}

class RelayFrames : public WorldTest {};

TEST_F(RelayFrames, ArriveAsTheyWereWritten) {
  std::vector<int> lost;
  FrameListReader reader;
  reader.lineChanged = [&](int actor, bool online) { lost.push_back(online ? -actor : actor); };
  const auto frames = reader.Read(SomeFrames());
  ASSERT_TRUE(frames);
  ASSERT_EQ(frames->size(), 2u);
  const OutputFrame &first = frames->at(0), &second = frames->at(1);
  EXPECT_EQ(first.inputs.at(0).useID, 1002);
  EXPECT_EQ(dynamic_cast<BuyItemInfo&>(*first.systemInputs.at(0)).shopID, 10001);
  ASSERT_EQ(second.inputs.size(), 2u);
  EXPECT_FALSE(second.inputs[1].IsOwnTick()) << "a disconnection is no tick of the player's";
  EXPECT_EQ(dynamic_cast<PlayerDeadInfo&>(*second.systemInputs.at(0)).rank, 2);
  EXPECT_THAT(lost, testing::ElementsAre(1));
}

TEST_F(RelayFrames, ThatAreCutShortOrOverwrittenNeverReachTheBattleByHalves) {
  const std::string whole = SomeFrames();
  for (size_t size = 0; size < whole.size(); ++size)
    EXPECT_FALSE(FrameListReader().Read(std::string_view(whole).substr(0, size))) << size;
  std::mt19937 chance(1);
  for (int round = 0; round < 20000; ++round) {
    std::string damaged = whole;
    for (int hits = 0; hits < 3; ++hits) damaged[chance() % damaged.size()] = char(chance());
    const auto frames = FrameListReader().Read(damaged);
    EXPECT_TRUE(!frames || frames->size() <= damaged.size());
  }
}

// Two devices that draw from the same seed must put each player in the same place, and no two players in one.
TEST_F(RelayFrames, EachPlayerGetsADifferentSpawnPoint) {
  const auto draw = [](int seed) {
    std::vector<int> drawn;
    for (const auto& role : RelayGameUtil::GetPlayerRoleNets(seed, GameSceneID::PVP_Pharos_Wsl))
      drawn.push_back(role->posIndex);
    return drawn;
  };
  json::object room{{"robotCount", 16}};
  for (int robot = 1; robot <= 16; ++robot)
    room["robot#" + std::to_string(kRobotActors + robot)] = json::object{{"0", kRobotActors + robot}, {"1", 1001}};
  const_cast<RelayRoom&>(PerWorld<RelayClient>().Room()).properties = room;
  std::set<std::vector<int>> draws;
  for (const int seed : {0, 1, -7, 123456, INT32_MIN, INT32_MAX}) {
    const std::vector<int> drawn = draw(seed);
    EXPECT_EQ(std::set<int>(drawn.begin(), drawn.end()).size(), 16u) << seed;
    EXPECT_EQ(drawn, draw(seed));
    draws.insert(drawn);
  }
  EXPECT_GT(draws.size(), 3u);
  EXPECT_THROW(RelayGameUtil::GetPlayerRoleNets(1, GameSceneID::PVP_Fuel_Hsp), std::runtime_error) << "it has four";
}

}  // namespace
}  // namespace game
