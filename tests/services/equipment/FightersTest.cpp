// The strength of a hero in a fight, by the arms that the hero takes along.
#include "services/outings/Fighters.h"

#include "services/outings/Outings.h"
#include "services/production/Armoury.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using game::ArmRareType;
using game::ArmWeaponType;
using game::HeroPROP;
using testing::ElementsAre;
using testing::FloatNear;

// Builds arms for the armoury and reads a Fighter back by property and by arms worn, so that the
// tests can compare a hero with and without them.
class FightersTest : public ServicesTest {
 protected:
  static OwnedArm Arm(const char* guid, ArmWeaponType type, int id, ArmRareType quality, int uses = 2) {
    return {.weaponGUID = guid,
            .weaponID = id,
            .weaponType = int(type),
            .quality = int(quality),
            .leftTime = uses,
            .value1Percent = 100,
            .value2Percent = 100};
  }

  // Returns -1 for a property that the fighter does not list, which keeps it apart from one that
  // is listed as 0.
  static float In(const Fighter& fighter, HeroPROP prop) {
    const auto found = std::ranges::find(fighter.props, int(prop), &game::PropNet::id);
    return found == fighter.props.end() ? -1 : found->val;
  }

  static std::vector<std::string> Worn(const Fighter& fighter) {
    std::vector<std::string> guids;
    for (const auto& arm : fighter.weapons) guids.push_back(arm.weaponGUID);
    return guids;
  }
};

TEST_F(FightersTest, AnArmCountsByItsQualityAndOnlyForAHeroWhoMayWearIt) {
  Edit([](Player& player) {
    player.State<Armoury>().arms = {Arm("plain bat", ArmWeaponType::Weapon, 1001, ArmRareType::White),
                                    Arm("sound boots", ArmWeaponType::Defense, 1001, ArmRareType::Green),
                                    Arm("more boots", ArmWeaponType::Defense, 1001, ArmRareType::White),
                                    Arm("great axe", ArmWeaponType::Weapon, 2005, ArmRareType::White)};
    const std::string hero = player.account.heroes.front().heroGUID;
    Code refusal{};
    // The bare hero is the yardstick: the checks below look at differences, so they don't depend
    // on the hero's own strength.
    const Fighter bare = FighterOf(player, hero, {}, &refusal);
    EXPECT_EQ(refusal, Code::Ok);
    const Fighter armed = FighterOf(player, hero, {"plain bat", "sound boots"}, &refusal);
    EXPECT_EQ(refusal, Code::Ok);

    EXPECT_EQ(In(armed, HeroPROP::ATTACK), In(bare, HeroPROP::ATTACK) + 12);
    EXPECT_EQ(In(armed, HeroPROP::ATTACK_SPPED), In(bare, HeroPROP::ATTACK_SPPED)) << "a plain arm has one ability";
    EXPECT_EQ(In(armed, HeroPROP::ENERGY), In(bare, HeroPROP::ENERGY) + 8) << "a sound one has two";
    // The gain of 0.175 is a difference of two floats, so it is compared with a small tolerance.
    EXPECT_THAT(In(armed, HeroPROP::MOVE_SPEED) - In(bare, HeroPROP::MOVE_SPEED), FloatNear(0.05f * 3.5f, 1e-4f));

    // Three of these five must be turned down: an axe that this hero may not wear, an arm that is
    // not in the armoury, and a second pair of boots. The order matters: the bat comes after the
    // refused axe and must still be taken, and of the two pairs the first one named is kept.
    const Fighter greedy =
        FighterOf(player, hero, {"great axe", "plain bat", "his neighbour's", "sound boots", "more boots"}, &refusal);
    // A refusal does not leave the hero without arms: the code reports it, and the fighter still
    // comes back with the arms that were accepted.
    EXPECT_NE(refusal, Code::Ok);
    EXPECT_THAT(Worn(greedy), ElementsAre("plain bat", "sound boots"));
    EXPECT_EQ(In(greedy, HeroPROP::ATTACK), In(armed, HeroPROP::ATTACK));

    // An unknown hero yields a fighter with id 0, and the code names the reason.
    EXPECT_EQ(FighterOf(player, "nobody", {}, &refusal).heroID, 0);
    EXPECT_EQ(refusal, Code::NoSuchHero);
  });
}

// An arm that is out belongs to the hero who took it: that hero can still be reckoned with it,
// another cannot until the outing is brought home.
TEST_F(FightersTest, OneBatDoesNotGoOutWithTwoHeroes) {
  Edit([](Player& player) {
    player.State<Armoury>().arms = {Arm("bat", ArmWeaponType::Weapon, 1001, ArmRareType::White)};
    const std::vector<Hero>& heroes = player.account.heroes;
    // The outing's guid is kept, since BringHome needs it to release the bat.
    const std::string outing = SendOut(player, heroes[0], 15, 60, {"bat"}).guid;
    Code refusal{};
    EXPECT_THAT(Worn(FighterOf(player, heroes[0].heroGUID, {"bat"}, &refusal)), ElementsAre("bat"));
    EXPECT_EQ(refusal, Code::Ok) << "this hero has it";
    EXPECT_THAT(Worn(FighterOf(player, heroes[1].heroGUID, {"bat"}, &refusal)), testing::IsEmpty());
    EXPECT_NE(refusal, Code::Ok);
    BringHome(player, outing);
    EXPECT_THAT(Worn(FighterOf(player, heroes[1].heroGUID, {"bat"})), ElementsAre("bat"));
  });
}

// Both properties are shares, where 1 would be the whole. The lower bound shows that 1,000 points
// do count, the upper one that they level off well before 1.
TEST_F(FightersTest, NoHeroIsInvulnerableWithAnyNumberOfPoints) {
  Edit([](Player& player) {
    const Hero& hero = player.account.heroes.front();
    Grow(player, hero, HeroPROP::DEFENCE, 1000);
    Grow(player, hero, HeroPROP::CRITICAL, 1000);
    const Fighter veteran = FighterOf(player, hero.heroGUID, {});
    for (const HeroPROP share : {HeroPROP::DEFENCE, HeroPROP::CRITICAL}) {
      EXPECT_GT(In(veteran, share), 0.5f);
      EXPECT_LT(In(veteran, share), 0.9f);
    }
  });
}

// Arm gives the bat 2 uses, so two outings wear it out.
TEST_F(FightersTest, OutingsUseAnArmUpAndTheGameHearsOfIt) {
  Edit([](Player& player) {
    player.State<Armoury>().arms = {Arm("bat", ArmWeaponType::Weapon, 1001, ArmRareType::White)};
  });
  // The player enters before the bat is used, so that there is a client to receive the pushes.
  Enter();
  for (const int left : {1, 0}) {
    // The unknown guid must neither stop the wear of the bat nor take the first place in the push,
    // where the next check looks.
    Edit([](Player& player) { WearOut(player, {"bat", "nobody's"}); });
    // The game is told of the last use as well: a push with 0 uses left goes out, although the arm
    // itself is then gone from the armoury.
    EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnUpdateWeapon"), "/weapons/0/leftTime"), left);
  }
  Edit([](Player& player) { EXPECT_TRUE(player.State<Armoury>().arms.empty()); });
}

}  // namespace
}  // namespace services
