#include "services/motel/Player.h"

#include <algorithm>
#include <cmath>

namespace services {
namespace {

constexpr int64_t kMostOfAnything = 999'999'999;

struct ResourceKind {
  ItemType type;
  int id;  // 0 for any
  int Resources::*counter;
  Code shortage;
};

constexpr ResourceKind kResources[] = {
    {ItemType::Resource, 1001, &Resources::food, Code::NotEnoughFood},
    {ItemType::Resource, 1002, &Resources::water, Code::NotEnoughWater},
    {ItemType::Resource, 1003, &Resources::fuel, Code::NotEnoughFuel},
    {ItemType::Resource, 1004, &Resources::score, Code::NotEnoughScore},
    {ItemType::Score, 0, &Resources::score, Code::NotEnoughScore},
    {ItemType::Resource, 1005, &Resources::pb, Code::NotEnoughPb},
    {ItemType::PB, 0, &Resources::pb, Code::NotEnoughPb},
    {ItemType::Renown, 0, &Resources::reputation, Code::NotEnoughItems},
};

template <class List, class Test>
auto* FindIn(List& list, Test test) {
  const auto found = std::find_if(std::begin(list), std::end(list), test);
  return found == std::end(list) ? nullptr : &*found;
}

const ResourceKind* ResourceKindOf(const ItemInfo& item) {
  return FindIn(kResources, [&](const ResourceKind& kind) {
    return kind.type == item.itemType && (kind.id == 0 || kind.id == item.itemID);
  });
}

Stack* FindStack(std::vector<Stack>& stacks, const ItemInfo& item) {
  return FindIn(stacks, [&](const Stack& s) { return s.itemType == int(item.itemType) && s.itemID == item.itemID; });
}

Stack& StackIn(std::vector<Stack>& stacks, const ItemInfo& item) {
  if (Stack* stack = FindStack(stacks, item)) return *stack;
  stacks.push_back({int(item.itemType), item.itemID, 0});
  return stacks.back();
}

bool IsEmptySlot(const ItemInfo& item) {
  return item.itemType == ItemType::None || item.itemID == 0 || item.itemCount <= 0;
}

}  // namespace

Building* Player::FindBuilding(const std::string& guid) const {
  return FindIn(account.buildings, [&](const Building& building) { return building.buildingGUID == guid; });
}

Hero* Player::FindHero(const std::string& guid) const {
  return FindIn(account.heroes, [&](const Hero& hero) { return hero.heroGUID == guid; });
}

Job* Player::JobAt(const Building& building) const {
  return FindIn(account.jobs, [&](const Job& job) { return job.buildingGUID == building.buildingGUID; });
}

Job* Player::JobOf(const Hero& hero) const {
  return FindIn(account.jobs, [&](const Job& job) {
    return std::find(job.heroIdList.begin(), job.heroIdList.end(), hero.heroGUID) != job.heroIdList.end();
  });
}

Activity& Player::ActivityOf(const std::string& heroGUID, int type) {
  const auto matches = [&](const Activity& known) { return known.heroGUID == heroGUID && known.activityType == type; };
  if (Activity* activity = FindIn(account.activities, matches)) return *activity;
  account.activities.push_back({heroGUID, type, 0});
  return account.activities.back();
}

std::string Player::NewGuid(char kind) {
  return kind + std::to_string(++account.lastGuid);
}

const game::BuildingFix& Player::TypeOf(const Building& building) const {
  return design.Get<game::BuildingFix>(building.buildingID);
}

const game::BuildingLvFix& Player::LevelOf(const Building& building) const {
  return design.Get<game::BuildingLvFix>(building.buildingLvID);
}

int Player::TowerLevel() const {
  const Building* tower =
      FindIn(account.buildings, [](const Building& b) { return b.Is(BuildType::SignalTower) && b.Finished(); });
  return tower ? LevelOf(*tower).BuildingLv : 0;
}

int Player::BuildPoints() const {
  int points = 0;
  for (const Building& building : account.buildings) {
    const game::BuildingLvFix* level = building.Finished() ? &LevelOf(building) : nullptr;
    for (; level; level = design.Find<game::BuildingLvFix>(level->PreBuildingLvID)) points += level->BuildPointPlus;
  }
  return points;
}

void Player::Mend(Building& building, int hitPoints) const {
  const game::BuildingLvFix& level = LevelOf(building);
  building.curHp = std::clamp(building.curHp + hitPoints, 0, level.HP);
  building.status = building.curHp >= std::max(1, level.LeastWorkHP) ? BuildState::Normal : BuildState::Broken;
}

int Player::Count(const ItemInfo& kind) const {
  if (const int* counter = ResourceFor(kind)) return *counter;
  const Stack* stack = FindStack(account.items, kind);
  return stack ? stack->count : 0;
}

Code Player::Pay(const ItemInfo& price) {
  if (IsEmptySlot(price)) return Code::Ok;
  const int overdraft = price.itemType == ItemType::PB ? design.Value(Config::PBOverdraftNum) : 0;
  if (Count(price) + overdraft < price.itemCount) {
    const ResourceKind* resource = ResourceKindOf(price);
    return resource ? resource->shortage : Code::NotEnoughItems;
  }
  Change(price, -price.itemCount);
  return Code::Ok;
}

Code Player::Pay(std::span<const ItemInfo> price) {
  for (const ItemInfo& part : price) {
    if (const Code code = Pay(part); code != Code::Ok) return code;
  }
  return Code::Ok;
}

Code Player::PayWaterFor(int workPoints) {
  return Pay(Water(static_cast<int>(std::ceil(float(workPoints) * design.Value<float>(Config::CostWaterRate)))));
}

void Player::Give(const ItemInfo& goods) {
  if (IsEmptySlot(goods)) return;
  Change(goods, goods.itemCount);
  if (!ResourceFor(goods)) StackIn(gained_, goods).count += goods.itemCount;
}

json::value Player::ResourceRecord() {
  account.resource.propBuild = BuildPoints();
  return WriteNested(account.resource);
}

json::object Player::WithStock(json::object body) {
  body["resource"] = ResourceRecord();
  if (!changed_.empty()) body["items"] = WriteNested(std::exchange(changed_, {}));
  if (!gained_.empty()) body["delta"] = WriteNested(std::exchange(gained_, {}));
  return body;
}

void Player::Push(std::string_view name, json::object body) {
  pushes.emplace_back(name, std::move(body));
}

void Player::PushActivities() {
  Push("OnUpdateHeroActivity", {{"activities", WriteNested(account.activities)}});
}

int* Player::ResourceFor(const ItemInfo& kind) const {
  const ResourceKind* resource = ResourceKindOf(kind);
  return resource ? &(account.resource.*resource->counter) : nullptr;
}

void Player::Change(const ItemInfo& kind, int by) {
  const int count = static_cast<int>(std::min(int64_t{Count(kind)} + by, kMostOfAnything));
  if (int* counter = ResourceFor(kind)) {
    *counter = count;
    return;
  }
  StackIn(account.items, kind).count = StackIn(changed_, kind).count = count;
}

}  // namespace services
