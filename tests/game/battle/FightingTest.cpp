// Walking, blows, stones, buffs, zones and the ends of a match, in the truth pass.
#include "game/battle/goods/LootThings.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/map/PVPSceneMap.h"
#include "game/battle/monsters/Monster.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/SafeZones.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/Face.h"
#include "tests/game/battle/BattleTest.h"

namespace game {
namespace {

using Fighting = BattleTest;
using testing::ElementsAre;

// HitNumbers notes the numbers that float up before the local player.
struct HitNumbers : IEvent {
  // The facade is given the object's own address, so the destructor has to sign it off before the
  // address goes stale.
  HitNumbers() { Face::facade().RegisterEvent(this); }
  ~HitNumbers() override { Face::facade().RemoveEvent(this); }
  std::vector<MsgId> MessageID() const override { return {PVP_RoleDamageInfoPanel::SetDamage}; }
  void Process(IMessage& message) override {
    // A message whose body is of another type is passed over, and the order of arrival is kept in
    // seen.
    if (const auto* hit = message.Body->Get<RoleDamageInfo>()) seen.emplace_back(hit->type, hit->damage);
  }

  std::vector<std::pair<DamageInfoType, int>> seen;
};

TEST_F(Fighting, ReceivedFramesAreSplitIntoOneCommandEachAndStrangersAreDropped) {
  FrameService& frames = Service<FrameService>();
  frames.OfferOutput({.frameNum = 1});
  // The pairs are player number and command index. Player 1 has three commands here, so this one
  // frame has to be spread over three, while number 2 belongs to nobody in the match.
  frames.OfferOutput({.frameNum = 2,
                      .inputs = {{1, 1}, {1, 2}, {3, 1}, {2, 1}, {.actorNr = 1, .inputIndex = 900, .filler = true}},
                      .systemInputs = {std::make_shared<GameOverInfo>()}});
  std::vector<std::string> merged;
  while (const auto frame = frames.CaptureOutput()) {
    merged.push_back(fmt::format("{}:{}", frame->frameNum, frame->systemInputs.empty() ? "" : " over"));
    for (const InputCmd& cmd : frame->inputs) merged.back() += fmt::format(" {}/{}", cmd.actorNr, cmd.inputIndex);
  }
  // The frames that come out are numbered afresh. The first takes one command from each player and
  // the end of the game, which is not repeated, and the filler 900 comes last.
  EXPECT_THAT(merged, ElementsAre("1: over 1/1 3/1", "2: 1/2", "3: 1/900"));
  EXPECT_EQ(frames.ServerTick, 2) << "a filler is no tick of the player's";
}

TEST_F(Fighting, APredictedStepSlidesAlongWhatIsInItsWayAndLeavesTheTruthAlone) {
  // Bob is the obstacle of the last case, where Ada comes from x 11.1 a little to the north of him
  // and has to slip by on that side.
  Put(bob, {12, 0, 8});
  const struct {
    const char* what;
    FPVec3 from, towards;
    int x, z;  // the signs of the step
  } cases[] = {
      {"in the open", {8, 0, 8}, {1, 0, 1}, 1, 1},
      {"head on into a wall", {FP::FromFloat(1.0), 0, 8}, kWest, 0, 0},
      {"slanting into a wall", {FP::FromFloat(1.0), 0, 8}, {-1, 0, 1}, 0, 1},
      {"past another player", {FP::FromFloat(11.1), 0, FP::FromFloat(8.2)}, kEast, 1, 1},
  };
  // The hash is taken before any prediction and compared after all of them, so a single write to
  // the truth would show.
  const uint64_t before = battle->Hash().Value();
  for (const auto& each : cases) {
    InputCmd cmd;
    cmd.SetJoyStickLeft(each.towards);
    // The start is passed in and the result comes back in cmd, whose direction is rewritten. Ada
    // lends only her collider and stays where she is.
    Service<ToolsService>().TransformPrediction(each.from, kNorth, *ada->truth().Phycis->quadCollider, 4, 1, 1, cmd);
    // Steps of up to 0.05 count as none, so a slight push off a wall is not taken for movement.
    const auto sign = [](FP value) { return value.ToFloat() > 0.05f ? 1 : value.ToFloat() < -0.05f ? -1 : 0; };
    EXPECT_EQ(std::pair(sign(cmd.Direction().x), sign(cmd.Direction().z)), std::pair(each.x, each.z)) << each.what;
    // The look has to follow the direction that was wished for, even where the step was turned
    // aside or came to nothing.
    EXPECT_TRUE(cmd.Has(CmdKey::Look) && Dot(cmd.JoyStickRight(), each.towards) > 0) << each.what;
  }
  EXPECT_EQ(battle->Hash().Value(), before);
}

// The truth pass may run a command at another place than the prediction did, and a forged command was never checked at
// all.
TEST_F(Fighting, NoCommandLeadsThroughAThingAndAPlayerInsideOneGetsOut) {
  // Expects Ada one metre south of the thing, where GoTo has put her. She first walks against it,
  // is then set 0.2 south of its middle and pushes north again, and at last walks out to the
  // south, farther than one metre from the middle.
  const auto tryToCross = [this](const ThingStatePVP& thing) {
    const FPVec3 middle = thing.quadTrans.position;
    Walk(ada, kNorth, 12);
    EXPECT_LT(ada->position().z, middle.z - FP::FromFloat(0.6f)) << thing.name;
    Put(ada, middle - kNorth / 5);
    Walk(ada, kNorth, 12);
    EXPECT_LT(ada->position().z, middle.z) << thing.name;
    Walk(ada, -kNorth, 6);
    EXPECT_LT(ada->position().z, middle.z - 1) << thing.name;
  };
  tryToCross(GoTo<ThingStatePVPThorn>(ada));
  tryToCross(GoTo<ThingStatePVPSearchList>(ada));
}

TEST_F(Fighting, ASprintIsLoudAndEndsInAJogAfterWhichBreathReturns) {
  Put(bob, {1, 0, 8});
  // With 5 of breath the sprint starts, but cannot last through the thirty ticks that follow.
  bob->sync().motionData.currVit = 5;
  Walk(bob, kEast, 4, CmdKey::GhostRun);
  // Four ticks of 0.066 at a speed of 3.5 make 0.924, which the sprint's percentage then
  // stretches. The start at x 1 is added.
  EXPECT_NEAR(bob->position().x.ToFloat(), 1 + 4 * 0.066 * 3.5 * Hundredths(Parameter::SprintSpeed).ToFloat(), 0.01);
  EXPECT_EQ(bob->truth().noiseData.noiseState, RoleNoiseState::Level_Two);

  // The command still asks for the sprint, yet without breath it has to come out as a jog.
  Walk(bob, kEast, 30, CmdKey::GhostRun);
  EXPECT_EQ(bob->state(), State::Move_Jogging);
  EXPECT_EQ(Breath(bob), 0);
  Tick(200);
  EXPECT_EQ(Breath(bob), 100);
  EXPECT_EQ(bob->truth().noiseData.noiseState, RoleNoiseState::None);

  Walk(bob, kEast, 200);
  EXPECT_NEAR(bob->position().x.ToFloat(), 23.4, 0.15) << "a command that ignores the wall still ends at it";
}

TEST_F(Fighting, ABlowCountsByWhereItLandsAndFromWhichSide) {
  // An empty factor means that the blow must not land. Ada looks east from x 10, so a Bob at x 11
  // who looks east as well has his back to her.
  const struct {
    const char* what;
    FPVec3 at, facing;
    int critical;
    std::optional<Parameter> factor;
  } cases[] = {
      {"face to face", {11, 0, 8}, kWest, 0, Parameter::FrontalHit},
      {"from the side", {11, 0, 8}, kNorth, 0, Parameter::FrontalHit},
      {"from behind", {11, 0, 8}, kEast, 0, Parameter::HitFromBehind},
      {"critical", {11, 0, 8}, kEast, 2, Parameter::CriticalHit},
      {"out of reach", {12, 0, 8}, kWest, 0, {}},
      {"beside the swing", {10, 0, 9}, kWest, 0, {}},
  };
  // A defence of a quarter lets three quarters through, which is the 0.75 in the expected loss
  // below.
  SetValue(bob, Prop_PVP::DEFENCE, FP(1) / 4);
  Put(ada, {10, 0, 8}, kEast);
  for (const auto& each : cases) {
    SetValue(ada, Prop_PVP::CRITICAL, each.critical);
    // Health is refilled for each case, so that the loss can be read as 100 minus what is left.
    bob->truth().currHp = 100;
    Put(bob, each.at, each.facing);
    Order(ada).Set(CmdKey::Attack_Light);
    Tick(3);
    EXPECT_EQ(bob->state(), each.factor ? State::Hurt : State::Idle_Normal) << each.what;
    // Ada has to finish her swing, or the order of the next case would meet her still busy.
    Finish(ada);
    const float factor = each.factor ? Hundredths(*each.factor).ToFloat() : 0;
    // With a damage of 20 and a factor of 150 percent, the loss would be 20 * 1.5 * 0.75 = 22.5.
    // Without a hit the factor is 0, and so is the loss.
    EXPECT_NEAR(100 - Hp(bob), ada->truth().atkDamage.ToFloat() * factor * 0.75, 0.001) << each.what;
  }
}

TEST_F(Fighting, EachSwingHasItsOwnReachAndABatsSkillStuns) {
  Service<ComposeService>().TakeUp(*ada, 1002);
  // A chance above 100 percent takes the luck out of the skill, so the stun can be demanded.
  StaticData::Current().GetWeaponCommonFix().Get(1002)->SkillTriggerPercent = 200;
  Put(ada, {10, 0, 8}, kEast);
  Put(bob, {12, 0, 8}, kWest);  // beyond the bat, within its skill
  Order(ada).Set(CmdKey::Attack_Hight);
  Order(cy).Set(CmdKey::Attack_Light);
  Tick(3);
  ASSERT_EQ(bob->state(), State::Stun);
  // Ten ticks of walking orders must not move a stunned player at all.
  Walk(bob, kEast, 10);
  EXPECT_EQ(bob->position(), (FPVec3{12, 0, 8}));

  // Bob's stun does not matter here: the question is whether Ada can start the skill again so
  // soon.
  Order(ada).Set(CmdKey::Attack_Hight);
  Tick();
  EXPECT_EQ(ada->state(), State::Idle_Normal) << "the skill is still cooling down";
}

TEST_F(Fighting, AFoundWeaponsAttackCountsInPlaceOfTheOldOnesWhichStaysAsGoodAsItWas) {
  constexpr int kAttack = int(ArmAbilityType::AtkDmg), kPace = int(ArmAbilityType::AtkSpd);
  // Both values are read before any weapon is taken up, so the later differences are what the
  // weapon adds.
  const FP fist = ada->Value(Prop_PVP::ATTACK), pace = ada->Value(Prop_PVP::ATTACK_SPPED);
  const auto more = [&] { return (ada->Value(Prop_PVP::ATTACK) - fist).ToInt(); };
  ComposeService& weapons = Service<ComposeService>();
  Put(ada, {10, 0, 8}, kEast);
  // This weapon brings its own values for attack and pace, and the attack has to rise by just its
  // 19.
  weapons.TakeUp(*ada, RoleNetEquipData{.id = 1001, .propDic = {{kAttack, 19}, {kPace, 4}}});
  EXPECT_EQ(more(), 19);
  EXPECT_GT(ada->Value(Prop_PVP::ATTACK_SPPED), pace);

  weapons.TakeUp(*ada, 2001);
  // The new weapon's value replaces the 19 and is not added to it. The pace falls back to what it
  // was, as nothing of the first weapon may stay behind.
  EXPECT_EQ(more(), StaticData::Current().StaticFix<WeaponCommonFix>(2001)->AbilityCount1);
  EXPECT_EQ(ada->Value(Prop_PVP::ATTACK_SPPED), pace);
  EXPECT_NEAR(Service<AttackService>().SetAtkDmg(*ada, PlayerAtkType::AttackLight).ToFloat(),
              ada->Value(Prop_PVP::ATTACK).ToFloat(), 5);

  // The first weapon now lies on the ground. Picked up again it must still give 19, so its own
  // values have to travel with the thing and not only its id.
  Do(ada, UseType::Collect, Find<ThingStatePVPArms>()->goods.SID);
  EXPECT_EQ(ada->weaponInHand(), 1001);
  EXPECT_EQ(more(), 19);
}

TEST_F(Fighting, AKillIsCreditedReportedOnceAndLeavesABag) {
  constexpr int kBandageDoses = 1001;
  Give(bob, ItemType::Pills, kBandage, 2);
  bob->role().kill = 2;
  bob->truth().currHp = 1;
  Put(ada, {10, 0, 8}, kEast);
  Put(bob, {11, 0, 8});
  // The bandage is already at work when the blow falls, so its later doses meet a dead player and
  // must not raise his health from 0.
  Service<PVPBuffService>().AddBuff(*bob, kBandageDoses);
  Do(ada, CmdKey::Attack_Light);
  // Leaving after death is a second occasion for a report, but only one may be sent.
  Do(bob, CmdKey::Disconnect);
  Tick(60);
  EXPECT_EQ(Hp(bob), 0) << "a bandage is of no use after death";

  ASSERT_EQ(reports.size(), 1u);
  // Bob is number 3 and his killer Ada is number 1. He is the first of four to fall, and so takes
  // rank 4.
  EXPECT_EQ(std::tuple(reports[0].actorNr, reports[0].reason, reports[0].killer, reports[0].rank),
            std::tuple(3, 1, 1, 4));
  EXPECT_EQ(match.currRoleNum, 3);
  // Only the kill itself counts for Ada; the two that Bob had made stay with him.
  EXPECT_EQ(ada->role().kill, 1);
  EXPECT_EQ(ada->Value(Prop_PVP::LOAD), 20000 + 6000);

  const int bag = Find<ThingStatePVPSearchList>()->goods.SID;
  // Looting takes two commands: Collect opens the bag's list, at which Finish stops, and
  // AllListItem then empties it.
  Do(ada, UseType::Collect, bag);
  Do(ada, UseType::AllListItem, bag);
  EXPECT_EQ(CountInBag(*ada, ItemType::Pills, kBandage), 2);
}

TEST_F(Fighting, NoCommandTalksADeathAway) {
  const int door = GoTo<ThingStatePVPPortal>(bob).goods.SID;
  for (PlayerEntity* player : {bob, cy}) Service<HpService>().AddPlayerRadiation(*player, 150);
  // Both commands arrive in the very tick in which the radiation kills, and either would ask for
  // another state.
  Order(bob).Use(UseType::Collect, door);
  Order(cy).Use(UseType::CloseListItem);
  Tick();
  EXPECT_TRUE(bob->isDead() && cy->isDead());
  // The dose was 150, but the report stops at 99.
  EXPECT_EQ(reports.back().radiation, 99);

  // The thing that a dying player was picking up has gone; that must not help either.
  const int find = GoTo<ThingStatePVPPick>(di).goods.SID;
  Order(di).Use(UseType::Collect, find);
  Tick();
  // The find is removed between the start of the picking and the death, so the state that is
  // broken off refers to a thing that is no longer there.
  battle->goods->RemoveThingState(find);
  Do(di, UseType::TestDead);
  Walk(di, kEast, 3);
  EXPECT_EQ(di->state(), State::Dead);
}

TEST_F(Fighting, APlayerWhoLeavesByTheExitKeepsTheHaulAndIsGoneForGood) {
  Give(bob, ItemType::Pills, kBandage, 2);
  Put(bob, {5, 0, 1});
  Walk(bob, kWest, 25);
  // Having escaped counts as dead for the rules, which is why the later orders have no effect on
  // him.
  ASSERT_TRUE(bob->isDead());
  const FPVec3 last = bob->position();
  Walk(bob, kEast, 5);
  // Going offline after the escape must neither lower the number of players again nor send a
  // second report.
  Do(bob, CmdKey::Disconnect);

  EXPECT_EQ(bob->position(), last);
  EXPECT_EQ(match.currRoleNum, 3);
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_EQ(reports[0].reason, PlayerEndReport::kEscaped);
  // The haul is reported as a flat row of numbers, in which the item's id is followed by its
  // count.
  EXPECT_THAT(reports[0].items, ElementsAre(1, kBandage, 2));
}

TEST_F(Fighting, AStoneStunsUnlessItGrazesOrMeetsAGuard) {
  const float damage = 3.0f * float(StaticData::Current().StaticFix<WeaponRangedFix>(1001)->baseAtk);
  const float guarded = std::floor(damage * Hundredths(Parameter::GuardStoneHp).ToFloat());
  const struct {
    const char* what;
    // This is how far Ada stands beside the line of flight: at 0.6 the stone still costs her the
    // full damage but no longer stuns, and at 1.5 it misses.
    float aside;
    std::optional<FPVec3> guardTowards;
    int breath;
    float lost;
    State then;
  } cases[] = {
      {"full on", 0, {}, 100, damage, State::Stun},
      {"a graze", 0.6f, {}, 100, damage, State::Idle_Normal},
      {"a miss", 1.5f, {}, 100, 0, State::Idle_Normal},
      {"a guard", 0, kWest, 100, guarded, State::Defence},
      {"a guard the wrong way", 0, kEast, 100, damage, State::Stun},
      {"a guard without breath", 0, kWest, 1, guarded, State::LayDown},
  };
  for (const auto& each : cases) {
    // Each case gets a new battle, so that no wound, stun or spent breath is carried into the
    // next.
    Begin(GameSceneID::PVP_Fuel_Hsp);
    bob->role().bioLevel = 3;
    bob->truth().currArmsNum = 1;
    // Without recovery the 1 of breath in the last case stays too little until the stone arrives.
    SetValue(ada, Prop_PVP::ENERGY_RECOVER, 0);
    ada->sync().motionData.currVit = each.breath;
    Put(bob, {8, 0, 8}, kEast);
    // Bob throws from x 8 to x 12, so a guard that looks west meets the stone and one that looks
    // east has its back to it.
    Put(ada, {12, 0, 8 + FP::FromFloat(each.aside)}, each.guardTowards.value_or(kNorth));
    Order(bob).Use(UseType::ThrowStone);
    for (int tick = 0; tick < 12; ++tick) {
      // Tick clears the orders after use, so a guard has to be ordered anew for each tick in which
      // it should hold.
      Order(ada).Set(CmdKey::Define, each.guardTowards.has_value());
      Tick();
    }
    EXPECT_EQ(100 - Hp(ada), each.lost) << each.what;
    EXPECT_EQ(ada->state(), each.then) << each.what;
    // One tick means that Bob was idle again at once, so no second throw began.
    EXPECT_EQ(Do(bob, UseType::ThrowStone), 1) << "it was Bob's only stone";
  }
}

TEST_F(Fighting, TheThrowerSeesTheDamageThatHasPassedTheGuard) {
  HitNumbers numbers;
  ada->role().bioLevel = 3;
  ada->truth().currArmsNum = 1;
  Put(ada, {8, 0, 8}, kEast);
  Put(bob, {12, 0, 8}, kWest);
  Order(ada).Use(UseType::ThrowStone);
  for (int tick = 0; tick < 12; ++tick) {
    Order(bob).Set(CmdKey::Define);
    Tick();
  }
  ASSERT_LT(Hp(bob), 100);
  // The guard's cost in breath is shown first, then the health really lost: if Bob is left with
  // 94, the second number is -6.
  EXPECT_THAT(numbers.seen, ElementsAre(std::pair(DamageInfoType::Define_Normal, -Whole(Parameter::GuardStoneVit)),
                                        std::pair(DamageInfoType::PlayerDmg, int(Hp(bob)) - 100)));
}

// The cuts are reckoned for a knife and a hero of the same level, without other equipment.
TEST_F(Fighting, TwoCutsOfAKnifeDoNotKillAHealthyHero) {
  for (const auto& [id, knife] : StaticData::Current().GetWeaponCommonFix()) {
    if (knife->WeaponType != WeaponCommonType::Knife) continue;
    const auto& hero = *StaticData::Current().StaticFix<BioLevelFix>(int(knife->Level));
    // In whole numbers, an attack of 20, a knife of 10 and 150 percent give 30 * 150 / 100 = 45.
    // Two such cuts take 90, which must stay below the hero's health.
    const int cut = (hero.Atk + knife->AbilityCount1) * knife->SkillDmgPercent / 100;
    EXPECT_LT(2 * cut, hero.Vit) << knife->Name;
  }
}

// A monster halts at its attack distance, and a player who strikes there must reach it.
TEST_F(Fighting, WhateverIsInHandReachesTheMonsterThatHasComeToBite) {
  // Each weapon is paired with each monster, so the shortest reach has to exceed the longest halt.
  // Being equal is not enough.
  for (const auto& [id, weapon] : StaticData::Current().GetWeaponCommonFix())
    for (const auto& [kind, monster] : StaticData::Current().AllStaticFix<MonsterFix>())
      EXPECT_GT(weapon->AtkDis, monster->InterDis) << weapon->Name << " and " << monster->MonsterName;
}

TEST_F(Fighting, ABuffLowersAnAttributeForItsTimeAndAnAuraCanKill) {
  constexpr int kChilled = 3001;
  const FP speed = bob->Value(Prop_PVP::MOVE_SPEED);
  SetValue(cy, Prop_PVP::Freeze_Cd_Factor, 100);
  // Bob gets the same buff twice, yet his speed must fall to 0.8 and not to 0.8 * 0.8 = 0.64.
  for (PlayerEntity* player : {bob, bob, cy}) Service<PVPBuffService>().AddBattleBuff(*player, kChilled);
  Tick(60);
  EXPECT_NEAR(bob->Value(Prop_PVP::MOVE_SPEED).ToFloat(), speed.ToFloat() * 0.8, 0.001) << "it excludes itself";
  EXPECT_EQ(cy->Value(Prop_PVP::MOVE_SPEED), speed) << "Cy resists it altogether";
  // The buff still holds after 60 ticks and has to be gone with the next, the speed returning to
  // its exact old value.
  Tick();
  EXPECT_EQ(bob->Value(Prop_PVP::MOVE_SPEED), speed);

  ada->role().currPassiveList.Add(PassiveSkillType::Freeze, {PassiveSkillType::Freeze, 1, 3, 60, 2, kChilled});
  Put(ada, {10, 0, 8});
  Put(bob, {12, 0, 8});
  Tick(16);
  // One pulse of the aura takes 60 of Bob's 100. The second would take more than the 40 left, so
  // it kills him.
  EXPECT_EQ(Hp(bob), 40);
  EXPECT_LT(bob->Value(Prop_PVP::MOVE_SPEED), speed);
  Tick(16);
  EXPECT_EQ(bob->state(), State::Dead);
  EXPECT_EQ(Hp(cy), 100);
}

TEST_F(Fighting, MonstersHuntAndDieAndAGroupHasOneWaveAtATime) {
  Begin(GameSceneID::PVP_Fuel_Hsp, true);
  MonsterService& monsters = Service<MonsterService>();
  // Looked up only after Begin, which destroys the battle that the fixture had made. The Ref turns
  // empty when the monster goes, and the check after Ada's blow relies on that.
  const Ref<MonsterEntity> skitter = battle->contexts.monster.GetEntityWithNumber(0);
  // With so much attack a single light blow has to be enough.
  SetValue(ada, Prop_PVP::ATTACK, 10000);
  Put(ada, PositionOf(*skitter) + kWest * 2, kEast);
  // Stops at the first loss of health, so that exactly one bite is measured, and gives up after
  // 300 ticks.
  for (int tick = 0; tick < 300 && Hp(ada) == 100; ++tick) Tick();
  EXPECT_EQ(Hp(ada), 100 - skitter->monsData().attack);

  Put(ada, PositionOf(*skitter) + kWest / 2, kEast);
  Do(ada, CmdKey::Attack_Light);
  EXPECT_FALSE(skitter);

  CharacterWrapper entry = battle->goods->allCharacter.front();
  // The entry is a copy, so its new group number leaves the arena's own entry as it was.
  entry.extraId = 7;
  for (int count = 0; count < 2; ++count) monsters.AddSpawnMonster(entry);
  // The second call must create nothing while the first wave lives, so the group holds two numbers
  // and not four.
  for (int count = 0; count < 2; ++count) monsters.CreateSpawnMonster(7);
  EXPECT_THAT(monsters.spawnNumbers[7], ElementsAre(2, 3));
  monsters.DestroyMonster(3);
  // One of the two is still alive, and a group counts as dead only when its last monster has gone.
  EXPECT_FALSE(monsters.SpawnMonsterAllDead(7));
  monsters.DestroyMonster(2);
  EXPECT_TRUE(monsters.SpawnMonsterAllDead(7));
  monsters.level = 6;
  EXPECT_FALSE(monsters.CreateMonster(entry));
}

// A monster that gets stuck at a corner would walk on the spot for the rest of the match.
TEST_F(Fighting, AMonsterThatScrapesAlongAWallGetsRoundItsCorner) {
  Begin(GameSceneID::PVP_Fuel_Hsp, true);
  Monster& skitter = *battle->contexts.monster.GetEntityWithNumber(0)->body;
  const FPVec3 behindTheWall{10, 0, 6};
  // Twenty starts, each a thousandth apart, run from z 4.490 to 4.509, because getting stuck may
  // depend on a tiny difference in position.
  for (int from = 0; from < 20; ++from) {
    skitter.quadTrans.position = {9, 0, FP(4490 + from) / 1000};
    // The monster has been moved by hand, so paths found from the previous start are thrown away.
    battle->map->ResetSearch();
    const auto arrived = [&] { return skitter.IsWithin(behindTheWall, FP(1) / 10); };
    // The limit of 100 ticks turns a monster that walks on the spot into a failed check and not an
    // endless loop.
    for (int tick = 0; tick < 100 && !arrived(); ++tick) {
      skitter.SyncNowGrid();
      if (skitter.Move(behindTheWall, FP(13) / 10)) skitter.ShowWalking();
    }
    EXPECT_TRUE(arrived()) << from;
  }
}

TEST_F(Fighting, OnlyAMeatTrapLeavesABaitAndTheirNumberIsLimited) {
  const auto& monsters = battle->contexts.monster.GetEntities();
  SetValue(bob, Prop_PVP::HP, 100000);
  // Both the attribute and the present health are raised, so that Bob lasts through all the traps
  // to come.
  bob->truth().currHp = 100000;
  Put(bob, {10, 0, 8}, kEast);
  Do(bob, UseType::TrapHole);
  Do(bob, UseType::TrapMeat);
  // Two traps were set but only one bait is there, so the hole has left none.
  EXPECT_EQ(monsters.size(), 1u);
  for (int again = 0; again < 20; ++again) Do(bob, UseType::TrapMeat);
  // Twenty-one meat traps have been set by now, and the number of baits stops at 8.
  EXPECT_EQ(monsters.size(), 8u);
}

TEST_F(Fighting, AZoneGoesThroughItsStagesAndMeasuresARoomAtItsDoor) {
  const struct {
    GameSceneID mode;
    int lastRange, stages;
  } cases[] = {
      {GameSceneID::PVP_Pharos_Tns, 3, 2}, {GameSceneID::PVP_Pharos_Wsl, 1, 3}, {GameSceneID::PVP_Pharos_whf, 20, 3}};
  for (const auto& each : cases) {
    Begin(each.mode);
    SCOPED_TRACE(EnumName(each.mode));
    Put(ada, {12, 0, 8});
    // Bob spends the rest of the case in the room behind this door, while Ada stays outside at 12,
    // 8.
    Do(bob, UseType::Portal, GoTo<ThingStatePVPPortal>(bob).goods.SID);
    ASSERT_EQ(bob->truth().roomId, 1);
    Tick(60);
    EXPECT_EQ(bob->Value(Prop_PVP::RADIATION), 0) << "the room lies outside the zone, but its door inside";

    // Together with the 60 ticks above, this is time enough for the zone to run through its stages
    // and stand still at its last range.
    Tick(640);
    EXPECT_TRUE(CurrentZone()->finishWork);
    EXPECT_EQ(CurrentZone()->realSafeDis(), each.lastRange);
    EXPECT_EQ(CurrentZone()->pharosData.workTime, each.stages);
    EXPECT_TRUE(bob->isDead());
    EXPECT_EQ(ada->isDead(), each.mode == GameSceneID::PVP_Pharos_whf);
  }
}

TEST_F(Fighting, WhenTheTimeIsOverTheRichestIsFirst) {
  Begin(GameSceneID::PVP_Pharos_Tns);
  // Cy owns the most and Ada comes next. Di and Bob own nothing given here, so Bob's lower health
  // has to put him last.
  Give(cy, ItemType::Pills, kBandage, 2);
  Give(ada, ItemType::Pills, kBandage, 1);
  bob->truth().currHp = 50;
  match.surplusTime = FP(1) / 10;
  Tick(2);
  // The end must come neither early nor late: after two ticks the match still runs, and with the
  // third the ranks are there.
  EXPECT_FALSE(Service<LiveService>().gameOver);
  Tick();

  std::vector<int> ranks;
  for (PlayerEntity* player : {cy, ada, di, bob}) ranks.push_back(player->truth().scoreData.value().rank.ToInt());
  EXPECT_THAT(ranks, ElementsAre(1, 2, 3, 4));
  Do(cy, CmdKey::Disconnect);
  EXPECT_EQ(cy->truth().scoreData->accountType, SettleAccountsType::TimeOver) << "going home is no second end";
  // The end by time is no death, so the listener for the local player's death hears nothing.
  EXPECT_TRUE(reports.empty());
}

}  // namespace
}  // namespace game
