// The behaviour tree that leads the local player to the exit, through prediction and truth, at the real places.
#include <gmock/gmock.h>

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LockstepLauncher.h"
#include "game/battle/places/BattlePlace.h"
#include "game/battle/robots/Walking.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/SafeZones.h"
#include "tests/support/Battles.h"
#include "tests/support/PostedMessages.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

struct Thumb : IInputService {
  void Capture(InputCmd& cmd) override { cmd.SetJoyStickLeft(stick); }
  FPVec3 stick;
};

class Retreat : public WorldTest, public Entry, public INetworkService {
 protected:
  void Begin(GameSceneID scene, int spawn, int players = 1) {
    launcher.reset();
    battle.reset();
    FillMatch(match, scene, players, 1);
    match.roleNets[0]->posIndex = spawn;
    match.roleNets[0]->allRoleProps[Prop_PVP::RADIATION_DEFENCE].ReplaceValue(0, 0, true);
    battle = std::make_unique<BattleWorld>(scene, match);
    thumb = &static_cast<Thumb&>(battle->services.AddService<IInputService, Thumb>());
    battle->services.AddService<INetworkService>(*this);
    StartWithoutMonsters(*battle);  // the tree does not fight
    launcher.emplace().DoAwake(*battle);
    launcher->StartRun();
    player = AllPlayers()[0];
    guide = player->Get<BehaviorComponent>().value;
    frames = 0;
  }

  void StartFrom(FPVec3 place) {
    PutPlayer(*player, place);
    player->Get<OPPositionComponent>().value = player->Get<ABPositionComponent>().value = place;
  }

  // While the line is gone, the match goes on without the player's commands.
  void SendMessageToServer(const InputCmd& cmd) override {
    if (lineIsGone) return void(++missed);
    for (; missed > 0; --missed) {
      OutputFrame frame{.frameNum = ++frames};
      frame.AddInput({.actorNr = cmd.actorNr, .inputIndex = frames, .filler = true});
      Service<FrameService>().OfferOutput(frame);
    }
    OutputFrame frame{.frameNum = ++frames};
    InputCmd received{.actorNr = cmd.actorNr};
    received.SetKeyFromBytes(cmd.GetKeyBytes());
    frame.AddInput(received);
    Service<FrameService>().OfferOutput(frame);
  }

  void Play(float seconds) {
    for (int tick = 0; tick < seconds / 0.066f && !player->isDead(); ++tick) {
      RunFrames(1, 0.066);
      launcher->DoUpdate();
    }
  }

  RelayInfo match;
  std::unique_ptr<BattleWorld> battle;
  std::optional<LockstepLauncher> launcher;
  Thumb* thumb = nullptr;
  PlayerEntity* player = nullptr;
  std::shared_ptr<BehaviorTree_Lockstep> guide;
  int frames = 0, missed = 0;
  bool lineIsGone = false;
};

TEST_F(Retreat, BringsThePlayerOutOfEveryMatchPlace) {
  for (const GameSceneID scene : MatchPlaces()) {
    for (const int spawn : {0, 1}) {
      Begin(scene, spawn);
      guide->SetEnabled(true);
      Play(270);  // the toughest thorns stand for 240 seconds
      const std::optional<AcccountData>& result = player->truth().scoreData;
      EXPECT_TRUE(result && result->accountType == SettleAccountsType::Winner)
          << battle->place->name << ": ends at " << player->position().x.ToFloat() << ","
          << player->position().z.ToFloat();
    }
  }
  EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
}

TEST_F(Retreat, LeadsOutOfEveryRoom) {
  int rooms = 0;
  for (const GameSceneID scene : BattlePlace::All()) {
    Begin(scene, 0);
    Play(130);  // until the thorns are gone
    std::vector<FPVec3> doors;
    for (const auto& [id, door] : battle->goods->allThingStatePortal)
      if (door->roomID >= 1) doors.push_back(door->portalPosition);
    if (doors.empty()) continue;
    ++rooms;
    StartFrom((doors.front() + doors.back()) / 2);
    guide->SetEnabled(true);
    Play(60);
    EXPECT_TRUE(player->truth().scoreData) << battle->place->name << ": ends at " << player->position().x.ToFloat()
                                           << "," << player->position().z.ToFloat();
  }
  EXPECT_EQ(rooms, 6);
}

TEST_F(Retreat, WaitsForThornsAndNotBeforeCrates) {
  Begin(GameSceneID::PVP_Plumbum_Pak, 0);
  StartFrom({24, 0, 19});  // on the island, where crates stand on two bridges
  PostedMessages log({UIMsgBoxTip::Show});
  guide->SetEnabled(true);
  Play(20);
  constexpr float kThorns[] = {6.5f, 32.5f};
  const float z = player->position().z.ToFloat();
  EXPECT_TRUE(std::ranges::any_of(kThorns, [&](float thorns) { return std::abs(z - thorns) < 2; })) << z;
  const FPVec3 place = player->position();
  Play(3);
  EXPECT_EQ(player->position(), place) << "a player who paces about is heard";
  EXPECT_EQ(log.Ids().size(), 1u) << "the reason for waiting is told once";
  guide->SetEnabled(false);
  guide->SetEnabled(true);
  Play(1);
  EXPECT_EQ(log.Ids().size(), 2u) << "and again when the player asks again";
}

TEST_F(Retreat, SaysNothingOfThornsThatBarTheExitNoLonger) {
  Begin(GameSceneID::PVP_Fuel_Smk, 0);
  guide->SetEnabled(true);
  Play(25);
  guide->SetEnabled(false);
  ThingStatePVPThorn* left = nullptr;  // the last of the thorns before the player
  for (const auto& [id, bush] : battle->goods->allThornThing) {
    if ((bush->currPos() - player->position()).ToFloat().Length() > 4) continue;
    if (left) left->Hurt(*player, 1000);
    left = bush.Get();
  }
  ASSERT_TRUE(left);
  Play(1);

  PostedMessages log({UIMsgBoxTip::Show});
  for (int times = 0; times < 60; ++times) {  // as an impatient player does
    guide->SetEnabled(false);
    guide->SetEnabled(true);
    Play(0.1f);
  }
  EXPECT_TRUE(player->truth().scoreData);
  EXPECT_THAT(log.Ids(), testing::IsEmpty());
}

// Without protection, radiation kills in 12.5 seconds.
TEST_F(Retreat, LeadsThroughRadiationOnlyWhomItDoesNotKill) {
  struct {
    const char* name;
    Vec3 from;
    int radius, notes;
    bool comesOut;
  } const ways[] = {{"all exits are safe", {56, 0, 52}, 76, 0, true},
                    {"a stretch of it", {56, 0, 52}, 40, 1, true},
                    {"too far", {56, 0, 52}, 24, 1, false},
                    {"the nearest exit is too far, another is not", {53, 0, 10}, 44, 1, true}};
  for (const auto& [name, from, radius, notes, comesOut] : ways) {
    Begin(GameSceneID::PVP_Pharos_Wsl, 0);
    Play(241);  // until the thorns are gone
    CurrentZone()->pharosRange = radius;
    CurrentZone()->finishWork = true;
    player->role().allRoleProps[Prop_PVP::RADIATION_DEFENCE].ReplaceValue(0, 8, true);
    StartFrom(FPVec3::FromFloat(from));
    PostedMessages log({UIMsgBoxTip::Show});
    guide->SetEnabled(true);
    Play(30);
    const std::optional<AcccountData>& result = player->truth().scoreData;
    EXPECT_EQ(result.has_value(), comesOut) << name;
    EXPECT_TRUE(!result || result->accountType == SettleAccountsType::Winner) << name;
    EXPECT_EQ(log.Ids().size(), size_t(notes)) << name;
  }
}

TEST_F(Retreat, LeadsAwayFromTheLineThoughThornsStillBarTheExit) {
  Begin(GameSceneID::PVP_Pharos_whf, 0);
  CurrentZone()->pharosRange = 132;
  StartFrom({31, 0, 133});
  guide->SetEnabled(true);
  Play(5);
  EXPECT_GT(player->position().z.ToFloat(), 140);
}

// The ways lead between benches, lamps and hedges, and along the back of a house.
TEST_F(Retreat, IsNotHeldUpAlongWalls) {
  constexpr float kSecondsPerMetre = 0.26f;  // a sprint takes 0.2, and turns take some time
  struct {
    GameSceneID scene;
    Vec3 from;
    float metres;  // of the shortest way until 3 metres before the exit
  } const ways[] = {
      {GameSceneID::PVP_Plumbum_Pak, {16, 0, 31}, 10.1f}, {GameSceneID::PVP_Plumbum_Pak, {36, 0, 31}, 13.2f},
      {GameSceneID::PVP_Plumbum_Pak, {31, 0, 1}, 11.7f},  {GameSceneID::PVP_Plumbum_Pak, {16, 0, 6}, 9.1f},
      {GameSceneID::PVP_Plumbum_Pak, {1, 0, 6}, 24.8f},   {GameSceneID::PVP_Pharos_Wsl, {26, 0, 101}, 21.1f}};
  for (const auto& [scene, from, metres] : ways) {
    if (!battle || battle->sceneId != scene) {
      Begin(scene, 0);
      Play(241);  // until the thorns are gone
    }
    StartFrom(FPVec3::FromFloat(from));
    Play(0.2f);
    guide->SetEnabled(true);
    const auto isOut = [&] {
      return std::ranges::any_of(guide->retreat->aims,
                                 [&](Vec3 exit) { return (player->position().ToFloat() - exit).Length() < 3; });
    };
    float seconds = 0;
    for (; !isOut() && seconds < 20; seconds += 0.066f) {
      player->sync().motionData.currVit = player->Get<OperateDataComponent>().motionData.currVit = 100;
      Play(0.066f);
    }
    EXPECT_LT(seconds, metres * kSecondsPerMetre) << "from " << from.x << "," << from.z;
    guide->SetEnabled(false);
    Play(0.3f);
  }
}

// These gaps are a single cell wide, hardly more than a player.
TEST_F(Retreat, LeadsOutFromBetweenTreesAndBenches) {
  Begin(GameSceneID::PVP_Plumbum_Pak, 0);
  Play(130);  // until the thorns are gone
  for (const Vec3 place : {Vec3{32.88f, 0, 1.11f}, Vec3{29.83f, 0, 36.94f}, Vec3{18.66f, 0, 29.66f}}) {
    const FPVec3 from = FPVec3::FromFloat(place);
    StartFrom(from);
    guide->SetEnabled(true);
    Play(2);
    EXPECT_GT((player->position() - from).Length().ToFloat(), 1) << place.x << "," << place.z;
    guide->SetEnabled(false);
    Play(0.2f);
  }
}

// A portal takes players on its own cell and on the four cells beside it, but not on those at its corners.
TEST_F(Retreat, StepsIntoThePortalOfEveryIsland) {
  Begin(GameSceneID::PVE_Fuel_Beh, 0);
  const PVPSceneMap& map = *battle->map;
  int tried = 0;
  for (const BattlePlace::Island& island : battle->place->islands) {
    guide->retreat->aims = {island.departure};
    for (const Vec3 corner : {Vec3{-1, 0, -0.6f}, Vec3{-0.6f, 0, 1}, Vec3{1, 0, 0.6f}, Vec3{0.6f, 0, -1}}) {
      const Vec3 from = island.departure + corner;
      if (!OpenGround(map).IsWalkable(map.GetNodeOnMap(from))) continue;
      ++tried;
      StartFrom(FPVec3::FromFloat(from));
      guide->SetEnabled(true);
      Play(2);
      const Int2 away = map.GetNodeOnMap(player->position().ToFloat()) - map.GetNodeOnMap(island.departure);
      EXPECT_LE(std::abs(away.x) + std::abs(away.y), 1) << island.name << " from " << corner.x << "," << corner.z;
      guide->SetEnabled(false);
      Play(0.2f);
    }
  }
  EXPECT_GT(tried, 30);
}

// A player between a crate and two enemies must not lose a second.
TEST_F(Retreat, GoesAroundFiguresInTheWay) {
  const Vec3 besideACrate[] = {{37.5f, 0, 29.8f}, {38, 0, 29.8f}};
  for (const Vec3 place : besideACrate) {
    for (const Vec3 second : {Vec3{0, 0, -1}, Vec3{0.8f, 0, -0.7f}}) {
      Begin(GameSceneID::PVP_Fuel_Cave, 0, 3);
      StartFrom(FPVec3::FromFloat(place));
      PutPlayer(*AllPlayers()[1], FPVec3::FromFloat(place + Vec3{-1, 0, 0.4f}));
      PutPlayer(*AllPlayers()[2], FPVec3::FromFloat(place + second));
      guide->SetEnabled(true);
      Play(3.5f);
      EXPECT_GT((player->position().ToFloat() - place).Length(), 2) << place.x << " with " << second.x;
    }
  }
}

// The prediction has shown the player's figure at the exit, and is then corrected to the place that the truth pass
// knows.
TEST_F(Retreat, LeadsOnAHeroWhoWasAlmostOutWhenTheLineBroke) {
  Begin(GameSceneID::PVP_Plumbum_Pak, 0);
  Play(130);  // until the thorns are gone
  const Vec3 exit = guide->retreat->aims.front();
  StartFrom(FPVec3::FromFloat(exit + Vec3{0, 0, exit.z < 20 ? 5.0f : -5.0f}));
  guide->SetEnabled(true);
  Play(0.2f);
  lineIsGone = true;
  Play(5);
  EXPECT_LT((player->Get<OPPositionComponent>().value.ToFloat() - exit).Length(), 1);
  lineIsGone = false;
  Play(5);
  EXPECT_TRUE(player->truth().scoreData) << "the player stands " << (player->position().ToFloat() - exit).Length()
                                         << " m away";
}

TEST_F(Retreat, SleepsUntilAskedAndYieldsToTheControls) {
  Begin(GameSceneID::PVP_Pharos_Wsl, 6);
  const auto movesBy = [&](float seconds) {
    const FPVec3 from = player->position();
    Play(seconds);
    return (player->position() - from).Length().ToFloat();
  };
  EXPECT_EQ(movesBy(1), 0);
  guide->SetEnabled(true);
  EXPECT_GT(movesBy(1), 2);

  thumb->stick = {1, 0, 0};
  Play(0.1f);
  thumb->stick = {};
  Play(0.3f);
  EXPECT_EQ(movesBy(1), 0);
  guide->SetEnabled(true);
  EXPECT_GT(movesBy(1), 2);
}

}  // namespace
}  // namespace game
