/*
 * Sends a hero out, brings the haul home and checks that it is booked once and told until it has
 * been seen. SendOutFor returns the GUID by which BringHome and FindOuting know the outing
 * afterwards. Most tests work on the player directly through Edit, and need a client just for the
 * pushes. Remember and Gained measure the stock, and ToldAtSignIn collects the lists that a new
 * sign-in brings. The last two tests ask Findable what a place can give, and in what time.
 */
#include "services/outings/Outings.h"

#include "services/motel/Jobs.h"
#include "tests/services/ServicesTest.h"

namespace services {
namespace {

constexpr int kForest = 1000, kNowhere = 4711;
// Two tins count as 20 food once they are home, so the tests look for them under Food and not as
// items.
constexpr ItemInfo kRubbish{ItemType::Material_Rubbish, 1001, 3}, kTins{ItemType::Food, 1001, 2};

class OutingsTest : public ServicesTest {
 protected:
  // It is the first hero each time, so a second call sends out the same one again, which some
  // tests rely on.
  std::string SendOutFor(int seconds, int place = kForest) {
    std::string guid;
    Edit([&](Player& player) { guid = SendOut(player, player.account.heroes[0], place, seconds).guid; });
    return guid;
  }

  bool Free() {
    bool free = false;
    Edit([&](Player& player) { free = CheckFree(player, &player.account.heroes[0]) == Code::Ok; });
    return free;
  }

  // Opens a new line each time, since the lists are told as the player enters. Other pushes are
  // left out.
  std::vector<json::object> ToldAtSignIn() {
    client.emplace(servers->GamePort());
    client->Enter(ada);
    std::vector<json::object> news;
    for (const auto& [name, body] : client->TakePushes())
      if (name == "OnBroughtHome") news.push_back(body);
    return news;
  }

  // Gained returns how much more of `kind` the player has than at the call of Remember.
  int Gained(const ItemInfo& kind) {
    // A kind that was not remembered counts from 0, because the map creates a missing entry with
    // that value.
    int count = 0;
    Edit([&](Player& player) { count = player.Count(kind); });
    return count - before_[{kind.itemType, kind.itemID}];
  }

  // At the first call for a kind the entry is still 0, so Gained returns the full count: 50 in
  // stock are kept as 50. Call it once for a kind, as a second call would store a difference and
  // not the count.
  void Remember(const ItemInfo& kind) { before_[{kind.itemType, kind.itemID}] = Gained(kind); }

 private:
  std::map<std::pair<ItemType, int>, int> before_;
};

TEST_F(OutingsTest, AHaulCountsOnceHoweverOftenItIsReported) {
  Remember(kRubbish);
  Remember(Food(1));
  const std::string guid = SendOutFor(600);
  EXPECT_FALSE(Free());
  // Both reports are answered with true, so a game that did not hear the first answer may repeat
  // it, but the stock grows by one haul. An unknown GUID gives false.
  for (int report = 0; report < 2; ++report)
    Edit([&](Player& player) { EXPECT_TRUE(BringHome(player, guid, {std::vector{kRubbish, kTins}, 60})); });
  EXPECT_TRUE(Free());
  EXPECT_EQ(Gained(kRubbish), 3);
  EXPECT_EQ(Gained(Food(1)), 20) << "a tin is worth ten";
  Edit([&](Player& player) { EXPECT_FALSE(BringHome(player, "e4711", {std::vector{kRubbish}, 60})); });
}

// Earlier versions kept the lists among the ended timers, and never learned which of them had been read.
TEST_F(OutingsTest, AListOfAnEarlierVersionIsToldOnlyIfThePlayerCannotHaveReadIt) {
  // One list came 60 seconds before the player left, the other 3. The seconds also serve as the
  // count of items, so a count of 3 in what is told shows that it was the unread one.
  servers->WithAccount(ada.userID, [](Account& account) {
    account.leftAt = account.clock;
    for (const auto& [guid, secondsBefore] : {std::pair{"read", 60}, {"unread", 3}})
      account.endedTimers.push_back(
          {.kind = "Homecoming",
           .eventGUID = guid,
           .payload = fmt::format(R"({{"items": [{{"itemType": 14, "itemID": 1001, "count": {}}}], "at": {}}})",
                                  secondsBefore, account.leftAt - secondsBefore)});
  });
  Restart();
  const std::vector<json::object> told = ToldAtSignIn();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(IntAt(told[0], "/items/0/count"), 3);
}

TEST_F(OutingsTest, TheGameIsToldOfTheHaulApartFromWhatWasGainedAtHome) {
  const ItemInfo petrol{ItemType::Gas, 1001, 1};
  Enter();
  const std::string guid = SendOutFor(600);
  // Clears what the sign-in and the departure have sent, so that the pushes below come from the
  // one Edit that follows.
  client->TakePushes();
  // Both gains fall into the same Edit on purpose: the four chips belong in OnUpdateItems and the
  // haul in OnBroughtHome, and neither may turn up in the other.
  Edit([&](Player& player) {
    player.Give({ItemType::Material_Chip, 1002, 4});
    BringHome(player, guid, {std::vector{kTins, kRubbish, petrol}, 60});
  });
  const auto pushes = client->TakePushes();
  const json::object told = PushNamed(pushes, "OnBroughtHome");
  const std::vector<Stack> haul{{int(ItemType::Resource), Food(1).itemID, 20},
                                {int(kRubbish.itemType), 1001, 3},
                                {int(petrol.itemType), 1001, 1}};
  EXPECT_EQ(told.at("items"), WriteNested(haul)) << "tins as the food that they are, and petrol in its can";
  const json::object atHome = PushNamed(pushes, "OnUpdateItems");
  EXPECT_EQ(atHome.at("delta").as_array().size(), 1u);
  EXPECT_EQ(IntAt(atHome, "/delta/0/count"), 4);
}

TEST_F(OutingsTest, WhatAnOutingHasBroughtOrCostIsToldUntilAGameHasShownIt) {
  for (const Bag bag : {Bag::IsHome, Bag::StayedThere}) {
    const std::string guid = SendOutFor(600);
    // The condition is the size of the vector: one stack of rubbish if the bag is home, none if it
    // stayed there. This needs the round brackets.
    const std::vector<ItemInfo> haul(bag == Bag::IsHome, kRubbish);
    Edit([&](Player& player) { BringHome(player, guid, {haul, 60}, bag); });
    // Signing in does not count as having read the news, so both sign-ins bring it. The game
    // reports it as shown at the second, and the third brings nothing.
    for (int signIn = 0; signIn < 2; ++signIn) {
      const std::vector<json::object> news = ToldAtSignIn();
      ASSERT_EQ(news.size(), 1u);
      EXPECT_EQ(news[0].at("isLost"), bag == Bag::StayedThere);
      if (signIn == 1) client->Ask("logic.userHandler.shown", {{"guid", news[0].at("guid")}});
    }
    EXPECT_TRUE(ToldAtSignIn().empty());
  }
}

TEST_F(OutingsTest, ABagThatWaitsOnAnotherMachineOutlivesTheHerosNextOuting) {
  Remember(kRubbish);
  const std::string elsewhere = SendOutFor(600);
  // The hero is home without a haul, and isUntold marks the outing as one whose bag is still to
  // come.
  Edit([&](Player& player) {
    BringHome(player, elsewhere);
    FindOuting(player, elsewhere)->isUntold = true;
  });
  const std::string next = SendOutFor(600);
  // The hero now belongs to the next outing, yet the earlier one must still be found by its GUID,
  // so that BookLate can add its three pieces.
  Edit([&](Player& player) {
    EXPECT_EQ(OutingOf(player, FindOuting(player, next)->heroGUID)->guid, next);
    BookLate(player, *FindOuting(player, elsewhere), std::vector{kRubbish});
  });
  EXPECT_EQ(Gained(kRubbish), 3);
}

TEST_F(OutingsTest, OnlyTheLastUnreadListsOfGainsAreKept) {
  constexpr int kOutings = 20;
  for (int outing = 0; outing < kOutings; ++outing) {
    const std::string guid = SendOutFor(600);
    Edit([&](Player& player) { BringHome(player, guid, {std::vector{kRubbish}, 60}); });
    // A second passes between the outings, so that they do not all end at the same time.
    servers->SkipTime(1);
  }
  // Of twenty lists at least one and at most ten are told. The exact limit is left open here.
  EXPECT_THAT(ToldAtSignIn().size(), testing::AllOf(testing::Ge(1u), testing::Le(size_t{kOutings / 2})));
}

// The hero is free once the 60 seconds are over, even across a restart, but a late report still
// brings the haul. The second half covers a hero who is sent out again without any report: the
// four pieces in the trunk are booked, 3 + 4 = 7, and the old outing can no longer be brought
// home.
TEST_F(OutingsTest, AHeroWhoseTimeIsUpComesHomeAndTheHaulIsNotLost) {
  Remember(kRubbish);
  const std::string guid = SendOutFor(60);
  Restart();
  servers->SkipTime(61);
  EXPECT_TRUE(Free());
  Edit([&](Player& player) { BringHome(player, guid, {std::vector{kRubbish}, 60}); });
  EXPECT_EQ(Gained(kRubbish), 3);

  const std::string second = SendOutFor(60);
  Edit([&](Player& player) { FindOuting(player, second)->trunk = {{int(kRubbish.itemType), kRubbish.itemID, 4}}; });
  SendOutFor(60);
  EXPECT_EQ(Gained(kRubbish), 7) << "what was in the trunk when the hero set out anew";
  Edit([&](Player& player) { EXPECT_FALSE(BringHome(player, second)); });
}

// After the restart the clock stands behind the hour of departure. If the time away were taken
// from it as it is, it would be negative, and a place gives nothing for no time, so the haul would
// be lost.
TEST_F(OutingsTest, AClockThatIsSetBackDuringAnOutingTakesNoTimeFromIt) {
  Remember(kRubbish);
  servers->SkipTime(3600);
  const std::string guid = SendOutFor(600);
  servers->SkipTime(60);
  Edit([](Player& player) { player.Give(Food(1)); });
  Restart();  // goes back to the machine's clock, without the skipped time
  Edit([&](Player& player) {
    BringHome(player, guid, {std::vector{kRubbish}, TimeAway(player, *FindOuting(player, guid))});
  });
  EXPECT_EQ(Gained(kRubbish), 3);
}

// Claims that the place cannot meet are cut or dropped without spoiling the rest: the tower core,
// the empty type and the negative count vanish, and the rubbish stays. Tins and food draw on one
// allowance, so the INT_MAX tins leave nothing for the food claimed after them.
TEST_F(OutingsTest, APlaceGivesNoMoreThanItHas) {
  const ItemInfo claims[] = {{ItemType::TowerCore, 1002, 1},
                             {ItemType::Food, 1001, INT_MAX},
                             {ItemType::None, 0, 5},
                             {ItemType::Material_Rubbish, 1001, -5},
                             Food(INT_MAX),
                             kRubbish};
  const std::vector<ItemInfo> found = Findable(design, kForest).Take(claims);
  ASSERT_EQ(found.size(), 2u);
  EXPECT_EQ(found[0].itemType, ItemType::Food);
  EXPECT_GT(found[0].itemCount, 10);
  EXPECT_LT(found[0].itemCount, 100) << "and the tins have used up what could be claimed as food";
  EXPECT_EQ(found[1], kRubbish);
  EXPECT_TRUE(Findable(design, kNowhere).Take(claims).empty());
}

TEST_F(OutingsTest, APlaceIsNotEmptiedInAMoment) {
  // Claims 1000 of each kind, so that the time and the place set the limit and not the claim. The
  // sum must be 0 at the start, grow with the seconds, and have reached its full height by 300.
  const auto found = [this](int seconds) {
    int things = 0;
    for (const ItemInfo& stack :
         Findable(design, kForest, seconds).Take(std::vector{Food(1000), ItemInfo{kRubbish.itemType, 1001, 1000}}))
      things += stack.itemCount;
    return things;
  };
  EXPECT_EQ(found(0), 0);
  EXPECT_LT(found(1), found(10));
  EXPECT_LT(found(10), found(300));
  EXPECT_EQ(found(300), found(Findable::kAsLongAsItTakes));
}

}  // namespace
}  // namespace services
