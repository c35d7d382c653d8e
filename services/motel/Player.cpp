/*
 * Works on one account: finds its records, pays and gives goods, and collects what the game and
 * the features must hear. Payments and gifts end in Change or BurnPetrol, which alter the totals
 * and report it. Item changes wait in changed_ and gained_ until WithStock puts them into a
 * message, and reports wait in unheard_ until TellListeners hands them on. PushUntoldStock sends
 * what no message has carried, so it belongs after the last change.
 */
#include "services/motel/Player.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "game/data/rules/Allowances.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Shortage.h"
#include "services/motel/Draft.h"
#include "services/motel/Feature.h"
#include "services/motel/Timers.h"

namespace services {
namespace {

constexpr int64_t kMostOfAnything = 999'999'999;
constexpr size_t kMostHappenings = 10'000;  // of one rule; more means that listeners are answering each other

struct ResourceKind {
  ItemType type;
  int id;  // 0 for any
  int Resources::*counter;
};

// The first match wins, and two kinds may share a counter: Resource 1004 and Score both lead to
// `score`.
constexpr ResourceKind kResources[] = {
    {ItemType::Resource, 1001, &Resources::food},
    {ItemType::Resource, 1002, &Resources::water},
    {ItemType::Resource, 1003, &Resources::fuel},
    {ItemType::Resource, 1004, &Resources::score},
    {ItemType::Score, 0, &Resources::score},
    {ItemType::Resource, 1005, &Resources::pb},
    {ItemType::PB, 0, &Resources::pb},
    {ItemType::Renown, 0, &Resources::reputation},
};

const ResourceKind* ResourceKindOf(const ItemInfo& item) {
  return FindIn(kResources, [&](const ResourceKind& kind) {
    return kind.type == item.itemType && (kind.id == 0 || kind.id == item.itemID);
  });
}

Stack* FindStack(std::vector<Stack>& stacks, const ItemInfo& item) {
  return FindIn(stacks, [&](const Stack& s) { return s.itemType == int(item.itemType) && s.itemID == item.itemID; });
}

// The reference holds only until the next new stack, which may move the vector's elements.
Stack& StackIn(std::vector<Stack>& stacks, const ItemInfo& item) {
  if (Stack* stack = FindStack(stacks, item)) return *stack;
  stacks.push_back({int(item.itemType), item.itemID, 0});
  return stacks.back();
}

// An id of 0 makes a slot empty whatever its count, so Pay and Give pass over it.
bool IsEmptySlot(const ItemInfo& item) {
  return item.itemType == ItemType::None || item.itemID == 0 || item.itemCount <= 0;
}

}  // namespace

// An unfinished building is never broken, however few hit points it has.
bool IsBroken(const Design& design, const Building& building) {
  return building.Finished() &&
         !game::rules::IsSound(building.curHp, design.Get<game::BuildingLvFix>(building.buildingLvID));
}

// The totals at the start count as told, so that PushUntoldStock can see what has changed since.
Player::Player(Account& account, const Design& design, const AccountStore& everyone, Draft* draft)
    : account(account),
      design(design),
      everyone(everyone),
      draft_(draft),
      toldResource_(WriteNested(account.resource)) {}

Building* Player::FindBuilding(const std::string& guid) const {
  return FindIn(account.buildings, [&](const Building& building) { return building.buildingGUID == guid; });
}

Building* Player::FindFinished(BuildType type) const {
  return FindIn(account.buildings, [&](const Building& building) { return building.Is(type) && building.Finished(); });
}

Hero* Player::FindHero(const std::string& guid) const {
  return FindIn(account.heroes, [&](const Hero& hero) { return hero.heroGUID == guid; });
}

// One counter serves all kinds: with lastGuid at 41, 'n' gives "n42". The result is unique within
// this account only.
std::string Player::NewGuid(char kind) {
  return kind + std::to_string(++account.lastGuid);
}

// Roll draws the numbers of SplitMix64, whose whole state is one counter.
int Player::Roll(int least, int end) {
  uint64_t bits = uint64_t(++account.chance) * 0x9E3779B97F4A7C15;
  bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
  // The width is taken in 64 bits because end - least may not fit an int. Roll(1, 4) takes the
  // remainder by 3 and gives 1, 2 or 3.
  return end <= least ? least : int(least + int64_t((bits ^ bits >> 31) % uint64_t(int64_t{end} - least)));
}

const game::BuildingFix& Player::TypeOf(const Building& building) const {
  return design.Get<game::BuildingFix>(building.buildingID);
}

const game::BuildingLvFix& Player::LevelOf(const Building& building) const {
  return design.Get<game::BuildingLvFix>(building.buildingLvID);
}

int Player::TowerLevel() const {
  const Building* tower = FindFinished(BuildType::SignalTower);
  return tower ? LevelOf(*tower).BuildingLv : 0;
}

int Player::BuildPoints() const {
  int points = 0;
  for (const Building& building : account.buildings) {
    if (building.Finished()) points += game::rules::BuildPointsOf(LevelOf(building), design.All<game::BuildingLvFix>());
  }
  return points;
}

// Negative hit points do damage. The result stays between 0 and the level's HP: 80 of 100 plus 30
// gives 100.
void Player::Mend(Building& building, int hitPoints) const {
  building.curHp = std::clamp(building.curHp + hitPoints, 0, LevelOf(building).HP);
  const bool produces = FindIn(account.timers, [&](const Timer& timer) {
    return timer.buildingGUID == building.buildingGUID && KindOf(timer).isProducing;
  });
  building.status = produces ? BuildState::Making : BuildState::Normal;
  // Comes last because broken outranks producing: a building whose production timer still runs is
  // shown as broken.
  if (IsBroken(design, building)) building.status = BuildState::Broken;
}

// The reference may dangle once another activity is added, because the new record can move the
// vector's elements.
Activity& Player::ActivityOf(const std::string& heroGUID, ActivityType type) {
  const auto matches = [&](const Activity& known) {
    return known.heroGUID == heroGUID && known.activityType == int(type);
  };
  if (Activity* activity = FindIn(account.activities, matches)) return *activity;
  return account.activities.emplace_back(Activity{heroGUID, int(type), 0});
}

int Player::AllowanceLeft(const Hero& hero, ActivityType type) {
  const auto* level = design.Find<game::BioLevelFix>(hero.level);
  // Not held at 0: the result is negative if more has been accumulated than the allowance.
  return game::rules::AllowanceOf(type, level, design.All<game::ConfigFix>()) -
         ActivityOf(hero.heroGUID, type).accumulated;
}

void Player::PushActivities() {
  Push("OnUpdateHeroActivity", {{"activities", WriteNested(account.activities)}});
}

int Player::Count(const ItemInfo& kind) const {
  // The fraction is dropped, so 2.9 of petrol counts as 2. BurnPetrol compares the exact amount
  // instead.
  if (kind.itemType == ItemType::Gas) return static_cast<int>(account.resource.gas);
  if (const ResourceKind* resource = ResourceKindOf(kind)) return account.resource.*resource->counter;
  const Stack* stack = FindStack(account.items, kind);
  return stack ? stack->count : 0;
}

Code Player::Pay(const ItemInfo& price) {
  if (IsEmptySlot(price)) return Code::Ok;
  if (price.itemType == ItemType::Gas) return BurnPetrol(float(price.itemCount));
  const ResourceKind* resource = ResourceKindOf(price);
  // Only pb may go below zero. With 5 pb and an overdraft of 10, a price of 12 is accepted and
  // leaves -7.
  const int overdraft = resource && resource->counter == &Resources::pb ? design.Value(Config::PBOverdraftNum) : 0;
  if (Count(price) + overdraft < price.itemCount) return Code(game::rules::ShortageOf(price.itemType, price.itemID));
  Change(price, -price.itemCount);
  return Code::Ok;
}

Code Player::Pay(std::span<const ItemInfo> price) {
  // Each part sees what the earlier ones took: with 5 food, a price of 3 and 3 again pays the
  // first part and refuses the second.
  for (const ItemInfo& part : price) {
    if (const Code code = Pay(part); code != Code::Ok) return code;
  }
  return Code::Ok;
}

Code Player::PayWaterFor(int workPoints, int savedPercent) {
  return Pay(Water(game::rules::WaterFor(workPoints, design.All<game::ConfigFix>(), savedPercent)));
}

Code Player::BurnPetrol(float amount) {
  // Put this way round, the test refuses NaN as well as negative amounts.
  if (!(amount >= 0)) return Code::BadRequest;
  if (account.resource.gas < amount) return Code::NotEnoughPetrol;
  account.resource.gas -= amount;
  // Listeners get whole numbers: burning 0.4 is reported as 0, though the account loses the
  // fraction.
  Report({happened::kSpent, Petrol(0).itemID, static_cast<int>(std::lround(amount)), int(ItemType::Gas)});
  return Code::Ok;
}

void Player::Give(const ItemInfo& goods) {
  GiveUntold(goods);
  const bool isCounted = goods.itemType == ItemType::Gas || ResourceKindOf(goods);  // their gain shows in the totals
  if (!isCounted && !IsEmptySlot(goods)) StackIn(gained_, goods).count += goods.itemCount;
}

void Player::GiveUntold(const ItemInfo& goods) {
  if (!IsEmptySlot(goods)) Change(goods, goods.itemCount);
}

// What this returns counts as told from now on, so the caller has to send it.
json::value Player::ResourceRecord() {
  account.resource.propBuild = BuildPoints();
  return toldResource_ = WriteNested(account.resource);
}

json::object Player::WithStock(json::object body) {
  body["resource"] = ResourceRecord();
  // The exchange empties the list, so that a change goes out in one message. "items" holds new
  // totals and "delta" the gains: Give 3 to a stack of 5 sends 8 and 3.
  if (!changed_.empty()) body["items"] = WriteNested(std::exchange(changed_, {}));
  if (!gained_.empty()) body["delta"] = WriteNested(std::exchange(gained_, {}));
  return body;
}

void Player::Push(std::string_view name, json::object body) {
  if (isConnected) pushes.emplace_back(name, std::move(body));
}

void Player::Report(Happening happening) {
  unheard_.push_back(std::move(happening));
}

void Player::Report(const char* what, const Building& building, int amount) {
  Report({.what = what, .id = building.buildingID, .amount = amount, .buildingGUID = building.buildingGUID});
}

void Player::LookAway() {
  Report({.what = happened::kLeft});
  Company().SetSeen(*this, false);
}

void Player::LookBack() {
  // A leftAt of 0 means no known absence and gives 0. Otherwise, leftAt 1000 and a clock of 1600
  // give 600 seconds.
  const int64_t away = account.leftAt ? Now() - account.leftAt : 0;
  Report({.what = happened::kCameBack, .amount = static_cast<int>(std::clamp<int64_t>(away, 0, INT_MAX))});
  account.leftAt = Now();
  Company().SetSeen(*this, true);
}

Player* Player::Other(const std::string& userID) {
  return Company().Open(userID);
}

void Player::Join(const std::string& channel) {
  Company().Join(*this, channel, true);
}

void Player::Leave(const std::string& channel) {
  Company().Join(*this, channel, false);
}

bool Player::IsIn(const std::string& channel) const {
  return Company().IsIn(*this, channel);
}

bool Player::IsInvited(const std::string& channel) const {
  return Company().IsInvited(*this, channel);
}

void Player::Broadcast(const std::string& channel, std::string_view name, json::object body) {
  Company().Broadcast(channel, std::string(name), std::move(body));
}

bool Player::TellListeners() {
  for (size_t index = 0; index < unheard_.size(); ++index) {
    // A copy, and a loop by index, because a listener may report more, and the growing vector
    // would move the elements under a reference. What it adds is heard in this same pass.
    const Happening happening = unheard_[index];
    if (index == kMostHappenings) throw std::logic_error("no end of happenings such as " + happening.what);
    for (const auto& [what, listener] : Features::All().listeners) {
      // A listener registered with an empty name hears everything.
      if (what.empty() || what == happening.what) listener(*this, happening);
    }
  }
  return !std::exchange(unheard_, {}).empty();
}

// PushUntoldStock compares with the last totals that the game will hear: pushes follow the answer, and the game keeps
// what comes last.
void Player::PushUntoldStock() {
  // Copied first, because WithStock and ResourceRecord overwrite toldResource_, and a comparison
  // with that would find nothing new.
  json::value heard = toldResource_;
  for (const auto& push : pushes) {
    if (const json::value* resource = push.second.if_contains("resource")) heard = *resource;
  }
  if (!changed_.empty()) Push("OnUpdateItems", WithStock());
  if (heard != ResourceRecord()) Push("OnUpdateUser", WithStock());
}

// Expects no empty slots; the callers filter them out. Petrol comes here only as a gift, since Pay
// sends it to BurnPetrol.
void Player::Change(const ItemInfo& kind, int by) {
  // Added in 64 bits, so that a large gift is cut to the cap instead of overflowing. There is no
  // lower limit, which the pb overdraft needs.
  const int count = static_cast<int>(std::min(int64_t{Count(kind)} + by, kMostOfAnything));
  if (kind.itemType == ItemType::Gas) {
    // Adding the difference of whole numbers keeps the fraction: 2.5 plus 3 makes count 5, less
    // the counted 2 is 3, and the tank holds 5.5.
    account.resource.gas += float(count - Count(kind));
  } else if (const ResourceKind* resource = ResourceKindOf(kind)) {
    account.resource.*resource->counter = count;
  } else {
    // Both lists get the new total, so repeated changes to one item leave a single, final entry in
    // changed_.
    StackIn(account.items, kind).count = StackIn(changed_, kind).count = count;
  }
  Report({by > 0 ? happened::kGained : happened::kSpent, kind.itemID, std::abs(by), int(kind.itemType)});
}

// Throws for a player made without a draft, as in Realm::AccountNamed. Founding a motel must
// therefore not touch channels, other players or LookBack.
Draft& Player::Company() const {
  if (!draft_) throw std::logic_error("this player is alone");
  return *draft_;
}

}  // namespace services
