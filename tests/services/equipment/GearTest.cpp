// The squad's equipment and the heroes' emblems: their prices, their conditions, and which heroes they help.
#include "services/motel/Gear.h"

#include "services/outings/Fighters.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

using game::EquipmentBaseType;
using game::HeroPROP;

// The fixture signs the test player in when it is built, so a test may send requests from its
// first line. Own, Count, Piece and Attribute reach the stored player through Edit, while Act and
// Fit take the route that a client takes, so a test can set up state directly and still check the
// server's refusals.
class GearTest : public ServicesTest {
 protected:
  GearTest() { Enter(); }

  void Own(ItemType type, int id, int count) {
    Edit([&](Player& player) { player.Give({type, id, count}); });
  }
  int Count(ItemType type, int id) {
    int count = 0;
    Edit([&](Player& player) { count = player.Count({type, id}); });
    return count;
  }
  // The piece is a copy, so a change made by a route shows up after another call of Piece. If no
  // piece has the type, the result is a default GearPiece with no useful GUID.
  GearPiece Piece(EquipmentBaseType type) {
    GearPiece found;
    Edit([&](Player& player) {
      for (const GearPiece& piece : player.State<Gear>().pieces)
        if (piece.armType == int(type)) found = piece;
    });
    return found;
  }
  // The value is worked out anew by AttributeOf at each call, which lets the tests compare it
  // before and after a change. An ID that no hero has gives 0.
  float Attribute(int heroID, HeroPROP attribute) {
    float points = 0;
    Edit([&](Player& player) {
      for (const Hero& hero : player.account.heroes)
        if (hero.heroID == heroID) points = AttributeOf(player, hero, attribute);
    });
    return points;
  }

  // `more` is taken by value because the piece's GUID is added to it before it is sent. The GUID
  // is looked up at each call, so the caller names just the type.
  Code Act(const char* route, EquipmentBaseType type, json::object more = {}) {
    more["armGUID"] = Piece(type).armGUID;
    return CodeOf(Ask(std::string("logic.armHandler.") + route, more));
  }
  // The slot and the item go out unchecked, so that tests can send slots and items which the
  // server must refuse.
  Code Fit(EquipmentBaseType type, int slot, ItemType kind, int id) {
    return Act("usePart", type, {{"slotID", slot}, {"item", {{"itemType", int(kind)}, {"itemID", id}, {"count", 1}}}});
  }

  static constexpr int kDot = 1001, kAmos = 1003;  // a woman and a man
};

TEST_F(GearTest, StrengtheningCostsShimsAndStopsAtTheStarsLimit) {
  // Both heroes are measured before anything changes, since the bat has to help the man and leave
  // the woman's attack as it was.
  const float before = Attribute(kAmos, HeroPROP::ATTACK), hers = Attribute(kDot, HeroPROP::ATTACK);
  EXPECT_EQ(Act("enhance", EquipmentBaseType::Bat, {{"times", 1}}), Code::NotEnoughItems);
  Own(ItemType::EnhanceParts, 1001, 5);
  // Five parts would pay for three times, so this refusal comes from the lack of room and not from
  // the stock.
  EXPECT_NE(Act("enhance", EquipmentBaseType::Bat, {{"times", 3}}), Code::Ok) << "there is room for two";
  EXPECT_EQ(Count(ItemType::EnhanceParts, 1001), 5) << "and a refusal costs nothing";
  // A negative number of times must not turn the price into a gift.
  EXPECT_EQ(Act("enhance", EquipmentBaseType::Bat, {{"times", -2}}), Code::BadRequest);
  EXPECT_EQ(Act("enhance", EquipmentBaseType::Bat, {{"times", 2}}), Code::Ok);
  // Two times cost one part each: 5 - 2 = 3. The two refusals before took nothing.
  EXPECT_EQ(Count(ItemType::EnhanceParts, 1001), 3);
  EXPECT_EQ(Attribute(kAmos, HeroPROP::ATTACK), before + 2);
  EXPECT_EQ(Attribute(kDot, HeroPROP::ATTACK), hers) << "women fight with the knife";
}

TEST_F(GearTest, NoPieceOutgrowsTheTower) {
  Own(ItemType::EnhanceParts, 1002, 50);
  EXPECT_EQ(Act("upgrade", EquipmentBaseType::Mask), Code::Ok);
  EXPECT_EQ(Act("upgrade", EquipmentBaseType::Mask), Code::Ok);
  // After two upgrades 44 of the 50 parts are left, so it is the tower and not the price that
  // stops the third.
  EXPECT_EQ(Act("upgrade", EquipmentBaseType::Mask), Code::TowerLevelTooLow);
  EXPECT_EQ(Piece(EquipmentBaseType::Mask).armID, 3003);
  // The first upgrade costs 2 and the second 4. The refused third would show here if it had been
  // charged.
  EXPECT_EQ(Count(ItemType::EnhanceParts, 1002), 50 - 2 - 4);
}

TEST_F(GearTest, ASlotTakesWhatFitsItAndGivesItBack) {
  // The battery and the leech share the number 1001, and just their ItemType tells them apart. A
  // check of the ID alone would let one pass for the other.
  constexpr int kBattery = 1001, kFilter = 1007, kLeech = 1001;
  for (const int part : {kBattery, kFilter}) Own(ItemType::ArmParts, part, 1);
  Own(ItemType::ArmEmblen, kLeech, 1);
  const float before = Attribute(kDot, HeroPROP::ATTACK_SPPED);

  EXPECT_NE(Fit(EquipmentBaseType::Knife, 1, ItemType::ArmParts, kFilter), Code::Ok) << "that is for masks";
  EXPECT_NE(Fit(EquipmentBaseType::Knife, 1, ItemType::ArmEmblen, kLeech), Code::Ok) << "that is for the second slot";
  EXPECT_NE(Fit(EquipmentBaseType::Knife, 2, ItemType::ArmEmblen, kLeech), Code::Ok) << "which is still shut";
  // No part 1003 was ever given to the player, so a part that suits the slot is still refused for
  // want of stock.
  EXPECT_EQ(Fit(EquipmentBaseType::Knife, 1, ItemType::ArmParts, 1003), Code::NotEnoughItems);
  EXPECT_EQ(Fit(EquipmentBaseType::Knife, 1, ItemType::ArmParts, kBattery), Code::Ok);
  EXPECT_EQ(Count(ItemType::ArmParts, kBattery), 0);
  EXPECT_EQ(Attribute(kDot, HeroPROP::ATTACK_SPPED), before + 3);
  EXPECT_NE(Fit(EquipmentBaseType::Knife, 1, ItemType::ArmParts, kBattery), Code::Ok) << "it is taken";

  EXPECT_EQ(Act("removePart", EquipmentBaseType::Knife, {{"slotID", 1}}), Code::Ok);
  // The slot is empty by now. A second removal that succeeded would make two batteries out of one,
  // which the count of 1 below rules out.
  EXPECT_NE(Act("removePart", EquipmentBaseType::Knife, {{"slotID", 1}}), Code::Ok);
  EXPECT_EQ(Count(ItemType::ArmParts, kBattery), 1);
  EXPECT_EQ(Attribute(kDot, HeroPROP::ATTACK_SPPED), before);
  // The battery is back in stock and slot 1 is free, so these refusals come from the slot number.
  // Values such as -1 and 1 << 30 must be turned down before they are used to find a slot.
  for (const int slot : {0, -1, 6, 1 << 30}) {
    EXPECT_NE(Act("removePart", EquipmentBaseType::Knife, {{"slotID", slot}}), Code::Ok);
    EXPECT_NE(Fit(EquipmentBaseType::Knife, slot, ItemType::ArmParts, kBattery), Code::Ok);
  }
  // Two parts pay for the knife's first upgrade, which opens the second slot: the same leech that
  // was refused there before fits at the end of this test.
  Own(ItemType::EnhanceParts, 1002, 2);
  EXPECT_EQ(Act("upgrade", EquipmentBaseType::Knife), Code::Ok);
  EXPECT_NE(Fit(EquipmentBaseType::Knife, 2, ItemType::ArmEmblen, 0), Code::Ok) << "that is no emblem";
  EXPECT_EQ(Fit(EquipmentBaseType::Knife, 2, ItemType::ArmEmblen, kLeech), Code::Ok);
}

TEST_F(GearTest, AFullSetOfEmblemsCountsTwice) {
  const float before = Attribute(kDot, HeroPROP::HP);
  // The pieces are written directly, without prices or slot checks. The sum sets the last digit of
  // armID to 2: 3001 becomes 3001 + 1 - 1 + 1 = 3002, and 3002 stays 3002, so repeated calls don't
  // raise a piece further. `count` goes down just for pieces whose armType is above 2, because &&
  // stops before it for the others.
  const auto fit = [&](int count) {
    Edit([&](Player& player) {
      for (GearPiece& piece : player.State<Gear>().pieces) {
        piece.armID += 1 - piece.armID % 10 + 1;
        piece.slot2 = piece.armType > 2 && count-- > 0 ? 1001 : 0;
      }
    });
  };
  // The upgrade itself adds hit points, so the emblems are measured against upgraded pieces with
  // empty slots.
  fit(0);
  const float upgraded = Attribute(kDot, HeroPROP::HP);
  EXPECT_GT(upgraded, before);
  fit(3);
  // Three emblems give 3 points each, which makes 9. The fourth completes the set, and 4 * 3 = 12
  // is doubled to 24.
  EXPECT_EQ(Attribute(kDot, HeroPROP::HP), upgraded + 9);
  fit(4);
  EXPECT_EQ(Attribute(kDot, HeroPROP::HP), upgraded + 24);
}

TEST_F(GearTest, AnEmblemAsksForLevelAbilityAndScore) {
  std::string hero;
  // The first hero has to be kDot, because the attribute below is read by that ID while the route
  // gets this GUID.
  Edit([&](Player& player) { hero = player.account.heroes.front().heroGUID; });
  const auto raise = [&] {
    return CodeOf(
        Ask("logic.emblemHandler.upgrade", {{"heroGUID", hero}, {"emblemType", int(game::EmblemType::Work)}}));
  };
  EXPECT_EQ(raise(), Code::NotEnoughScore);
  Edit([](Player& player) { player.Give(Score(6000)); });
  const float before = Attribute(kDot, HeroPROP::WORK);
  EXPECT_EQ(raise(), Code::Ok);
  EXPECT_EQ(Attribute(kDot, HeroPROP::WORK), before + 3);
  EXPECT_EQ(raise(), Code::Ok);
  EXPECT_NE(raise(), Code::Ok) << "the third asks for a higher bio level";
  // Level and ability are raised together, so that neither holds back the remaining levels.
  Edit([](Player& player) {
    Hero& grown = player.account.heroes.front();
    grown.level = 5;
    Grow(player, grown, HeroPROP::WORK, 400);
  });
  // Two raises have succeeded so far, so the loop starts with level 3 and ends with the tenth. No
  // score is added after the 6000 points, which have to last for all of them.
  for (int level = 3; level <= 10; ++level) EXPECT_EQ(raise(), Code::Ok) << level;
  EXPECT_EQ(raise(), Code::HighestLevel);
}

}  // namespace
}  // namespace services
