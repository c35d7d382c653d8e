/*
 * Checks which connected client has to go when a server is full, by a table of line-ups in order
 * of arrival. A visitor's standing comes from a callback, and the answer is compared by address
 * with the expected element of the list.
 */
#include "services/lines/Door.h"

#include <gtest/gtest.h>

#include <list>

namespace services {
namespace {

// Visitor has its account's number once it has signed in, and 0 before.
struct Visitor {
  int account = 0;
  bool plays = false;
  // The userID is made from `account`, which must therefore be declared first: {7} gives the
  // userID "7".
  std::string address = "here", userID = std::to_string(account);
};

TEST(Door, AFullServerDropsTheLinesOfACrowdFirst) {
  constexpr int kMostLines = 8;
  const auto standingOf = [](const Visitor& visitor) {
    return visitor.plays ? Standing::InAMatch : visitor.account ? Standing::Known : Standing::Stranger;
  };
  // Four strangers among eight make the first stranger go, while two are spared and known account
  // 6 goes instead. Account 17 is dropped both before an older 1 and after a newer 18.
  struct Case {
    const char* what;
    std::list<Visitor> inOrder;
    int leaves;  // the index of the visitor that must go
  };
  for (auto& [what, visitors, leaves] : {
           Case{"the last", {{1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}}, 7},
           Case{"not the last, whose motel is older", {{11}, {12}, {13}, {14}, {15}, {16}, {17}, {1}}, 6},
           Case{"not the first, whose motel is newer", {{18}, {11}, {12}, {13}, {14}, {15}, {16}, {17}}, 7},
           Case{"the first of many strangers", {{1}, {0}, {0}, {0}, {2}, {3}, {4}, {5}}, 1},
           Case{"no stranger, if they are few", {{1}, {2}, {3}, {4}, {5}, {6}, {0}, {0}}, 5},
           Case{"no client in a match", {{9, true}, {8, true}, {1}, {7, true}, {6, true}, {5, true}, {0}, {0}}, 2},
       }) {
    // The cases are constant, so the search gets a copy, and the expected pointer must point into
    // that same copy.
    std::list<Visitor> all = visitors;
    EXPECT_EQ(FindClientToDrop(all, "here", kMostLines, standingOf), &*std::next(all.begin(), leaves)) << what;
    // The list is just as full, but nobody in it comes from that address, so nobody is dropped.
    EXPECT_EQ(FindClientToDrop(all, "elsewhere", kMostLines, standingOf), nullptr);
  }
}

}  // namespace
}  // namespace services
