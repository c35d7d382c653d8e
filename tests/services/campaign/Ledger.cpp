/*
 * Turns snapshots of an account's stock into a daily record of income and spending, and prints it.
 * StockOf flattens an account into one map, and Book compares two such maps and adds the
 * differences to the newest page, so a day has to be begun before anything is booked on it. The
 * sums read the pages by day number, while Text and Month leave out pages whose tower level is
 * still 0.
 */
#include "tests/services/campaign/Ledger.h"

#include <fmt/format.h>

#include "game/data/tables/rows/Item_Fix.h"

namespace services {
namespace {

// 840 seconds make a day here, so an hour is 35 seconds. Four heroes have 96 hours a day between
// them: 1,680 idle seconds print as 48 of 96 hours.
constexpr float kSecondsOfAnHour = 840.f / 24;
constexpr int kHoursOfFourHeroes = 4 * 24;

// The title stands on the first line only: std::exchange hands it out once and leaves three
// blanks, which keep the later lines aligned. Without flows the text is empty, title included.
std::string LinesOf(const Design& design, const char* title, const std::map<std::string, Amounts>& flows) {
  std::string text;
  for (const auto& [source, amounts] : flows)
    text += fmt::format("    {} {:<17} {}\n", std::exchange(title, "   "), source, ListOf(design, amounts));
  return text;
}

}  // namespace

Amounts StockOf(const Account& account) {
  const Resources& resource = account.resource;
  // Amounts holds whole numbers, so a fraction of petrol is cut off: 2.9 counts as 2.
  Amounts stock;
  for (const ItemInfo& amount : {Food(resource.food), Water(resource.water), Fuel(resource.fuel), Pb(resource.pb),
                                 Petrol(int(resource.gas)), Score(resource.score), Renown(resource.reputation)})
    stock[{amount.itemType, amount.itemID}] = amount.itemCount;
  for (const Stack& stack : account.items) stock[{ItemType(stack.itemType), stack.itemID}] = stack.count;
  return stock;
}

// Only the type and id of `kind` are used, which is why callers can pass Food(0) as a mere key. A
// kind that is absent counts as 0.
int CountIn(const Amounts& amounts, const ItemInfo& kind) {
  const auto found = amounts.find({kind.itemType, kind.itemID});
  return found == amounts.end() ? 0 : found->second;
}

// Kinds with a count of 0 are left out. Petrol and renown are named here without the item table,
// and an item that the table lacks prints as a question mark.
std::string ListOf(const Design& design, const Amounts& amounts) {
  std::string text;
  for (const auto& [kind, count] : amounts) {
    if (count == 0) continue;
    const game::Item_Fix* item = design.FindItem(int(kind.first), kind.second);
    const std::string name = kind.first == ItemType::Gas      ? "Petrol"
                             : kind.first == ItemType::Renown ? "Renown"
                             : item                           ? item->itemName
                                                              : "?";
    text += fmt::format("{}{} {}", text.empty() ? "" : ", ", count, name);
  }
  return text;
}

// Bookings for the same source on one day add up. With 30 food before and 22 after, the change is
// -8, and subtracting it raises the spending by 8, so both maps hold positive numbers.
void Ledger::Book(const std::string& source, const Amounts& before, const Amounts& after) {
  DayPage& page = pages.back();
  for (const auto& [kind, count] : after) {
    const int change = count - CountIn(before, {kind.first, kind.second});
    if (change > 0) page.income[source][kind] += change;
    if (change < 0) page.spending[source][kind] -= change;
  }
}

// The pointer to a member lets one loop serve both income and spending. Both `first` and `last`
// are included.
int Ledger::Sum(std::map<std::string, Amounts> DayPage::*flows, const ItemInfo& kind, int first, int last) const {
  int sum = 0;
  for (const DayPage& page : pages)
    if (page.day >= first && page.day <= last)
      for (const auto& [source, amounts] : page.*flows) sum += CountIn(amounts, kind);
  return sum;
}

// A page holds the fees and damage of the night before, so the first night is on the page of day
// 2: days 2 to 11 give 0, days 12 to 21 give 1. Day 1 needs its own check, because (1 - 2) / 10 is
// cut to 0 as well. Mending is rounded down for each night: 39 hit points cost 3 PB.
int Ledger::LeftByGuests(int tenNights) const {
  int left = 0;
  for (const DayPage& page : pages)
    if ((page.day - 2) / 10 == tenNights && page.day > 1) left += page.guestFees - page.doorDamage / kHitPointsForOnePb;
  return left;
}

std::string Ledger::Month() const {
  std::string text =
      "\n| evening | food | water | fuel | petrol | PB | supper | a night asleep / on watch burns | door | tower | "
      "goal in hand, how many finished ones were held back, and for how many minutes "
      "|\n|---|---|---|---|---|---|---|---|---|---|---|\n";
  // Only pages with a tower level have their evening figures, so a day just begun gets no row.
  for (const DayPage& page : pages)
    if (page.towerLevel > 0)
      text += fmt::format("| {} | {} | {} | {} | {} | {} | {} | {} / {} | {}% | {} | {}, {}, {} |\n", page.day,
                          CountIn(page.stock, Food(0)), CountIn(page.stock, Water(0)), CountIn(page.stock, Fuel(0)),
                          CountIn(page.stock, Petrol(0)), CountIn(page.stock, Pb(0)), page.supper, page.burntAsleep,
                          page.burntOnWatch, page.doorPercent, page.towerLevel, page.goal, page.goalsHeldBack,
                          page.goalsWaitFor);
  return text;
}

std::string Ledger::Text(const Design& design) const {
  std::string text = "\n";
  for (const DayPage& page : pages) {
    if (page.towerLevel == 0) continue;  // this day has only begun
    Amounts currencies;
    // Of the whole stock, only these six are shown in the day's heading; other items appear just
    // where they came in or went out.
    for (const ItemInfo& kind : {Food(0), Water(0), Fuel(0), Pb(0), Petrol(0), Score(0)})
      currencies[{kind.itemType, kind.itemID}] = CountIn(page.stock, kind);
    text += fmt::format("day {}: tower {} with {} points, door {}% at dawn; the night cost {} PB, guests left {}; {}\n",
                        page.day, page.towerLevel, page.buildPoints, page.doorPercent,
                        page.doorDamage / kHitPointsForOnePb, page.guestFees, ListOf(design, currencies));
    text += LinesOf(design, "in ", page.income) + LinesOf(design, "out", page.spending);
    if (!page.deeds.empty()) text += fmt::format("    did {}\n", fmt::join(page.deeds, ", "));
    text += fmt::format("    the heroes were idle for {:.0f} of {} hours; the next tower level lacks {}\n",
                        float(page.idleSeconds) / kSecondsOfAnHour, kHoursOfFourHeroes, page.blocks);
  }
  return text;
}

}  // namespace services
