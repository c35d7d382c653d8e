// Ledger is a table of what came in, what went out and what was done on each day of a campaign, for tuning the economy.
#pragma once

#include <climits>
#include <map>

#include "services/motel/Player.h"

namespace services {

// Amounts holds things and currencies by kind and id.
using Amounts = std::map<std::pair<ItemType, int>, int>;

Amounts StockOf(const Account& account);
int CountIn(const Amounts& amounts, const ItemInfo& kind);
std::string ListOf(const Design& design, const Amounts& amounts);

inline constexpr int kHitPointsOfAKit = 20, kHitPointsForOnePb = 10;  // with kits from the shop

struct DayPage {
  int day = 0, towerLevel = 0, buildPoints = 0;         // in the evening
  int doorPercent = 0;                                  // at dawn
  int guestFees = 0, doorDamage = 0;                    // of the night before: PB and hit points
  Amounts stock{};                                      // in the evening
  std::map<std::string, Amounts> income{}, spending{};  // by purpose
  std::vector<std::string> deeds{};
  int supper = 0;                         // food
  int burntAsleep = 0, burntOnWatch = 0;  // the fuel of this night, if it is slept through and if not
  std::string goal{};                     // the goal in hand
  int goalsHeldBack = 0;                  // the most goals at once that were reached, but behind the one in hand…
  int goalsWaitFor = 0;                   // …and the longest time that one of them had been waiting, in minutes
  std::string goalInFront{};              // the goal in hand at that time
  int idleSeconds = 0;                    // of all heroes together
  std::string blocks{};                   // what the next tower level lacks
};

class Ledger {
 public:
  void Begin(int day) { pages.push_back({.day = day}); }
  void Book(const std::string& source, const Amounts& before, const Amounts& after);
  // LeftByGuests returns what the guests of ten nights leave after the price of mending the door; `tenNights` counts
  // from 0.
  int LeftByGuests(int tenNights) const;
  // Earned and Spent add up all purposes, from one day to another.
  int Earned(const ItemInfo& kind) const { return Sum(&DayPage::income, kind); }
  int Spent(const ItemInfo& kind, int first = 1, int last = INT_MAX) const {
    return Sum(&DayPage::spending, kind, first, last);
  }
  std::string Text(const Design& design) const;
  std::string Month() const;  // a line for each evening

  std::vector<DayPage> pages{DayPage{.day = 1}};

 private:
  int Sum(std::map<std::string, Amounts> DayPage::*flows, const ItemInfo& kind, int first = 1,
          int last = INT_MAX) const;
};

}  // namespace services
