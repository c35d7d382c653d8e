// Guests take rooms each morning: the better the door has come through the night, the more of them. They pay on the
// next morning, by the door's state at nightfall.
#include "game/data/player/PlayerRecords.h"
#include "game/data/rules/GuestRules.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"

namespace services {
namespace {

using game::GuestFeeFix;
using game::GuestFix;
using game::GuestNet;

// `guests` begins with those who leave today.
struct GuestBook {
  std::vector<GuestNet> guests{};
  std::optional<int> doorAtNightfall{};  // percent; empty once the bills are settled
  FIELDS(GuestBook, guests, doorAtNightfall)
};

int DoorPercent(const Player& player) {
  const Building* door = player.FindFinished(BuildType::DefenseDoor);
  return door ? game::rules::HealthPercent(door->curHp, player.LevelOf(*door).HP) : 0;
}

const GuestFeeFix& FeeBehind(const Player& player, int doorPercent) {
  const auto& fees = player.design.All<GuestFeeFix>();
  return player.design.Get<GuestFeeFix>(game::rules::SafetyGrade(fees, doorPercent));
}

int RoomsOf(const Player& player) {
  const Building* tower = player.FindFinished(BuildType::SignalTower);
  const auto* level = tower ? player.design.Find<game::BuildingLvSpecialFix>(tower->buildingLvID) : nullptr;
  return level ? level->RoomCount : 0;
}

// LetRooms takes no kind of guest twice on a day. Nobody looks like another guest until every look has a room.
void LetRooms(Player& player, int count) {
  auto kinds = player.design.All<GuestFix>().Values(), strangers = kinds;
  for (int room = 1; room <= count && !kinds.empty(); ++room) {
    if (strangers.empty()) strangers = kinds;
    const auto guest = strangers[size_t(player.Roll(0, int(strangers.size())))];
    const std::string guid = "guest-" + std::to_string(player.account.day.dayCount) + "-" + std::to_string(room);
    player.State<GuestBook>().guests.push_back({guid, guest->GuestID, 0});
    std::erase(kinds, guest);
    std::erase_if(strangers, [&guest](const auto& other) { return other->GuestName == guest->GuestName; });
  }
}

// CountArrivals leaves one room empty at most if the door is sound. At least one guest comes, even to a ruin, so that a
// player without money can recover.
int CountArrivals(Player& player) {
  const int grades = int(player.design.All<GuestFeeFix>().Size());
  const int most = (RoomsOf(player) * FeeBehind(player, DoorPercent(player)).level + grades - 1) / grades;
  return player.Roll(std::max(1, most - 1), most + 1);
}

void AgreeOnFees(Player& player, const Happening&) {
  player.State<GuestBook>().doorAtNightfall = DoorPercent(player);
}

void SettleBills(Player& player) {
  const std::optional<int> agreed = std::exchange(player.State<GuestBook>().doorAtNightfall, {});
  const GuestFeeFix& fee = FeeBehind(player, agreed.value_or(DoorPercent(player)));
  std::vector<GuestNet>& guests = player.State<GuestBook>().guests;
  std::erase_if(guests, [](const GuestNet& guest) { return guest.checkOut != 0; });
  int bill = 0;
  for (GuestNet& guest : guests) {
    bill += game::rules::RoomFee(player.design.Get<GuestFix>(guest.guestID), fee);
    guest.checkOut = 1;
    player.Report({.what = happened::kGuestServed, .id = guest.guestID});
  }
  if (player.account.resource.hope == 0) bill /= 2;
  player.Give(Pb(bill));
  player.Report({.what = happened::kGuestsPaid, .id = int(guests.size()), .amount = bill});
}

void ChangeGuests(Player& player) {
  SettleBills(player);
  LetRooms(player, CountArrivals(player));
}

void PushGuests(Player& player) {
  player.Push("OnUpdateGuest", {{"guests", WriteNested(player.State<GuestBook>().guests)}});
}

// AddGuestsToMorning answers only the first request for a morning: with every list, the game sends the earlier guests
// away.
void AddGuestsToMorning(Player& player, json::object& answer) {
  if (!FromJson<game::DayNet>(answer.at("day")).isChange) return;
  answer["guests"] = WriteNested(player.State<GuestBook>().guests);
}

bool DropUnknownGuests(Player& player) {
  return std::erase_if(player.State<GuestBook>().guests,
                       [&](const GuestNet& guest) { return !player.design.Find<GuestFix>(guest.guestID); }) > 0;
}

}  // namespace

FEATURE(Guests) {
  feature.Keeps<GuestBook>([](Player& player) { LetRooms(player, RoomsOf(player)); });
  feature.AtLogin(PushGuests);
  feature.Hears(happened::kNightBegan, AgreeOnFees);
  feature.EachMorning(ChangeGuests);
  feature.AddsTo(kStartDayRoute, AddGuestsToMorning);
  feature.Mends(DropUnknownGuests);
}

}  // namespace services
