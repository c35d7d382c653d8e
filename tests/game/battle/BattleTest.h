// BattleTest is the fixture of battles without a scene: four players in the arena, of whom the first is the local one,
// and the truth pass tick by tick.
#pragma once

#include <gmock/gmock.h>

#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/ToolsService.h"
#include "tests/support/Battles.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

class BattleTest : public WorldTest {
 protected:
  using State = PlayerBehaviorState;
  using UseType = InputCmdUseType;
  static constexpr FPVec3 kEast{1, 0, 0}, kWest{-1, 0, 0}, kNorth{0, 0, 1};

  BattleTest() { Begin(GameSceneID::PVP_Fuel_Hsp); }
  ~BattleTest() override { EXPECT_THAT(TakeComplaints(), testing::IsEmpty()) << "the test has not taken these"; }

  void Begin(GameSceneID mode, bool withMonsters = false) {
    battle.reset();
    FillMatch(match, mode, 4, 1);
    battle = std::make_unique<BattleWorld>(mode, match);
    LoadArena(*battle, withMonsters);
    battle->Start();
    std::tie(ada, bob, cy, di) = std::tie(AllPlayers()[0], AllPlayers()[1], AllPlayers()[2], AllPlayers()[3]);
    reports.clear();
    listening_ = battle->reports.OnLocalPlayerDead.Subscribe(
        [this](const PlayerEndReport& report) { reports.push_back(report); });
  }

  // Order is the command that the player gives in the next tick. It is empty unless the test fills it.
  InputCmd& Order(PlayerEntity* player) { return orders_[player->number()]; }

  void Tick(int count = 1) {
    for (; count > 0; --count) {
      OutputFrame frame{.frameNum = ++frames_, .systemInputs = std::exchange(relayWord, {})};
      for (PlayerEntity* player : AllPlayers()) {
        frame.AddInput(Order(player));
        frame.inputs.back().actorNr = player->number();
      }
      orders_.Clear();
      battle->Reconcile(frame);
    }
  }

  // Finish runs ticks until the player stands idle, has a list open or is dead. It returns their number.
  int Finish(PlayerEntity* player) {
    int ticks = 0;
    do Tick();
    while (++ticks < 1000 && !BelongTo(player->state(), State::Idle | State::ListItem | State::Dead));
    return ticks;
  }
  int Do(PlayerEntity* player, UseType use, int id = 0, int count = 0) {
    Order(player).Use(use, id, count);
    return Finish(player);
  }
  int Do(PlayerEntity* player, CmdKey key) {
    Order(player).Set(key);
    return Finish(player);
  }

  void Walk(PlayerEntity* player, FPVec3 direction, int ticks, std::optional<CmdKey> gait = {}) {
    for (; ticks > 0; --ticks) {
      Order(player).SetJoyStickLeft(direction);
      Order(player).Set(CmdKey::Move);
      if (gait) Order(player).Set(*gait);
      Tick();
    }
  }

  void Put(PlayerEntity* player, FPVec3 position, FPVec3 facing = kNorth) {
    PutPlayer(*player, position);
    player->Get<TSRotationComponent>().value = facing;
    Tick();
  }

  // Find returns the last thing of its class, and GoTo puts the player one metre south of it.
  template <class Thing>
  Thing* Find() {
    for (int SID = 100; SID > 0; --SID)
      if (auto* thing = dynamic_cast<Thing*>(FindThing(SID)); thing && thing->quadTrans.position.x < 30) return thing;
    return nullptr;
  }
  template <class Thing>
  Thing& GoTo(PlayerEntity* player) {
    Thing* thing = Find<Thing>();
    if (!thing) throw std::runtime_error("the arena has no such thing");
    Put(player, thing->quadTrans.position - kNorth);
    return *thing;
  }

  static void SetValue(PlayerEntity* player, Prop_PVP prop, FP value) {
    player->role().allRoleProps[prop].ReplaceValue(0, value, true);
  }
  static bool Give(PlayerEntity* player, ItemType type, int id, int count) {
    return Service<ItemService>().SetItem(*player, type, id, count);
  }
  static float Hp(PlayerEntity* player) { return player->truth().currHp.ToFloat(); }
  static float Breath(PlayerEntity* player) { return player->sync().motionData.currVit.ToFloat(); }

  RelayInfo match;
  std::unique_ptr<BattleWorld> battle;
  PlayerEntity *ada = nullptr, *bob = nullptr, *cy = nullptr, *di = nullptr;
  SystemInputs relayWord;  // the relay's entries for the next tick
  std::vector<PlayerEndReport> reports;

 private:
  Dictionary<int, InputCmd> orders_;
  int frames_ = 0;
  Subscription listening_;
};

}  // namespace game
