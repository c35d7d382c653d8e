// How long a noise lasts and how far it carries.
#include "game/battle/rules/Noise.h"

#include "tests/game/battle/BattleTest.h"

namespace game {
namespace {

using Hearing = BattleTest;

TEST_F(Hearing, ADeathIsHeardOnceWhetherOrNotTheDeadSendMoreCommands) {
  bob->Request(State::Dead);
  cy->Request(State::Dead);
  Tick();
  ASSERT_TRUE(bob->isDead() && cy->isDead());

  // Bob has left the match: no frame has a command from him.
  std::vector<RoleNoiseState> ofBob, ofCy;
  for (int frame = 2; frame < 120; ++frame) {
    battle->Reconcile({.frameNum = frame, .inputs = {{.actorNr = ada->number()}, {.actorNr = cy->number()}}});
    ofBob.push_back(bob->truth().noiseData.noiseState);
    ofCy.push_back(cy->truth().noiseData.noiseState);
  }
  EXPECT_EQ(ofCy.front(), RoleNoiseState::Level_Five);
  EXPECT_EQ(ofCy.back(), RoleNoiseState::None);
  EXPECT_TRUE(std::ranges::is_sorted(ofCy, std::greater()));
  EXPECT_EQ(ofBob, ofCy);
}

TEST_F(Hearing, TheVolumeFallsWithDistanceAndStopsAtTheReachAndAtDoors) {
  SoundService& sound = Service<SoundService>();
  sound.NoiseMaxValue = 1;
  sound.NoiseMinValue = FP(1) / 4;
  const struct {
    RoleNoiseState level;
    FP distance;
    int room;
    float volume;
  } cases[] = {
      {RoleNoiseState::Level_One, 3, 0, 0.625f},
      {RoleNoiseState::Level_One, 6, 0, 0.25f},
      {RoleNoiseState::Level_One, FP(61) / 10, 0, 0},
      {RoleNoiseState::Level_Two, 8, 0, 0.4f},
      {RoleNoiseState::Level_Five, 1, 1, 0},
      {RoleNoiseState::None, 1, 0, 0},
      {RoleNoiseState::None, 0, 0, 1},
  };
  for (const auto& each : cases) {
    bob->Get<TSPositionComponent>().value = ada->position() + kEast * each.distance;
    bob->truth().noiseData.noiseState = each.level;
    bob->truth().roomId = each.room;
    EXPECT_NEAR(sound.VolumeOf(*bob, *ada).ToFloat(), each.volume, 0.001f) << "case " << &each - cases;
  }
}

}  // namespace
}  // namespace game
