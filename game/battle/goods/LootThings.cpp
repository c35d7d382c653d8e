/*
 * Fills a battle's loot, gear and dropped stacks from their table rows, hands out what they hold,
 * and feeds their state to a hash. Each method that takes a thing's own row calls InitStatePVP
 * first and then sets the fields of its class. Search lists and corpses keep a LootList, from
 * which the loot functions take one stack or all of them. A dropped stack ends in two steps:
 * UpdateTime marks it, and Des queues its removal.
 */
#include "game/battle/goods/LootThings.h"

#include "game/battle/goods/BonusService.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/Parameters.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

constexpr Parameter kDroppedStackLife{5301};

// The count goes in with the type and id, so two lists that differ only in the size of a stack
// feed the hash differently.
void HashStacks(StateHash& hash, const std::vector<SearchListData>& stacks) {
  for (const SearchListData& stack : stacks) hash.Add(stack.itemType, stack.itemId, stack.itemNum);
}

}  // namespace

void ThingStatePVPFind::Hash(StateHash& hash) const {
  hash.Add(isEmpty);
  HashStacks(hash, leftOver);
}

void ThingStatePVPPick::InitPick(const Thing_4PiFix& row) {
  HOOK(&ThingStatePVPPick::InitPick, this, row);
  InitStatePVP(row);
  thingBonusID = row.thingBonusID;
  needHideBeenSearch = row.needHideBeenSearch;
  isEmpty = false;
}

void ThingStatePVPSearch::InitSearch(const Thing_5SeFix& row) {
  HOOK(&ThingStatePVPSearch::InitSearch, this, row);
  InitStatePVP(row);
  thingBonusID = row.thingBonusID;
  // The row counts in hundredths, so a value of 250 stands for 2.5 seconds.
  searchSpeed = Hundredths(row.searchSpeed);
  needHideBeenSearch = row.needHideBeenSearch;
  isEmpty = false;
}

void ThingStatePVPSearchList::InitSearchList(const Thing_6SeLiFix& row) {
  HOOK(&ThingStatePVPSearchList::InitSearchList, this, row);
  InitStatePVP(row);
  thingBonusID = row.thingBonusConfigID;
  searchSpeed = Hundredths(row.searchSpeed);
  // The list is cleared first, so kNoLoot leaves it empty whatever an earlier call put there. An
  // id for which the service returns no list gives an empty one as well, and `isEmpty` becomes
  // true in both cases.
  searchListDic.Clear();
  if (thingBonusID != kNoLoot)
    searchListDic = Service<BonusService>().InitSearchList_NewMethod(thingBonusID).value_or(LootList());
  isDesWhenEmpty = row.needHideBeenSearch;
  isEmpty = searchListDic.Empty();
}

void ThingStatePVPSearchList::InitDeadList(PlayerEntity& dead) {
  HOOK(&ThingStatePVPSearchList::InitDeadList, this, dead);
  searchListDic = Service<BonusService>().InitDeadList(dead);
  // IsWorthTaking answers from `isEmpty`, so this is settled before the value is checked again.
  // The test asks for the remaining stacks, not for the entries of the dictionary.
  isEmpty = GetAllAndItem().empty();
  goods.RecheckValue();
}

std::optional<SearchListData> ThingStatePVPSearchList::GetPoolItem(ItemType type, int id) {
  HOOK(&ThingStatePVPSearchList::GetPoolItem, this, type, id);
  return loot::Take(searchListDic, type, id);
}

void ThingStatePVPSearchList::SetPoolItem(ItemType type, int id, int num) {
  HOOK(&ThingStatePVPSearchList::SetPoolItem, this, type, id, num);
  // The pointer leads into the list, so SetNum changes the stored stack. A type and id that cannot
  // be found change nothing, and no new entry is made.
  if (SearchListData* stack = loot::Find(searchListDic, type, id)) stack->SetNum(num);
}

// Taking the stacks does not touch `isEmpty`, which tells only how the container began.
// IsWorthTaking therefore gives the same answer before and after.
std::vector<SearchListData> ThingStatePVPSearchList::GetAllAndClearPoolItem() {
  HOOK(&ThingStatePVPSearchList::GetAllAndClearPoolItem, this);
  std::vector<SearchListData> stacks = loot::TakeAll(searchListDic);
  loot::SortBestFirst(stacks);
  return stacks;
}

std::vector<SearchListData> ThingStatePVPSearchList::GetAllAndItem() const {
  HOOK(&ThingStatePVPSearchList::GetAllAndItem, this);
  return loot::Remaining(searchListDic);
}

void ThingStatePVPSearchList::Hash(StateHash& hash) const {
  HashStacks(hash, loot::Remaining(searchListDic));
}

void ThingStatePVPDeadDrop::InitDeadDrop(const Thing_8DeFix& row) {
  HOOK(&ThingStatePVPDeadDrop::InitDeadDrop, this, row);
  InitStatePVP(row);
  searchSpeed = Hundredths(row.searchSpeed);
  isEmpty = false;
}

void ThingStatePVPDeadDrop::InitDeadEntity(PlayerEntity& dead) {
  HOOK(&ThingStatePVPDeadDrop::InitDeadEntity, this, dead);
  deadEntity = &dead;
  deadDic = Service<BonusService>().InitDeadList(dead);
}

std::optional<SearchListData> ThingStatePVPDeadDrop::GetPoolItem(ItemType type, int id) {
  HOOK(&ThingStatePVPDeadDrop::GetPoolItem, this, type, id);
  return loot::Take(deadDic, type, id);
}

std::vector<SearchListData> ThingStatePVPDeadDrop::GetAllAndClearPoolItem() {
  HOOK(&ThingStatePVPDeadDrop::GetAllAndClearPoolItem, this);
  // The stacks keep the order in which TakeAll gives them; unlike the search list, a corpse does
  // not sort them.
  const std::vector<SearchListData> stacks = loot::TakeAll(deadDic);
  for (const SearchListData& stack : stacks)
    Log::Info("{0}   {1}   {2}", int(stack.itemType), stack.itemId, stack.itemNum);
  return stacks;
}

std::vector<SearchListData> ThingStatePVPDeadDrop::GetAllAndItem() const {
  HOOK(&ThingStatePVPDeadDrop::GetAllAndItem, this);
  return loot::Remaining(deadDic);
}

void ThingStatePVPDeadDrop::Hash(StateHash& hash) const {
  hash.Add(isEmpty);
  HashStacks(hash, loot::Remaining(deadDic));
}

void ThingStatePVPArms::InitArms(const Thing_2ArFix& row) {
  HOOK(&ThingStatePVPArms::InitArms, this, row);
  InitStatePVP(row);
  thingArmsID = row.thingArmsID;
  // An id in the ranged table counts as thrown, even if the melee table has the same id.
  isThrown = StaticData::Current().AllStaticFix<WeaponRangedFix>().Contains(thingArmsID);
}

void ThingStatePVPArms::SetWeapon(const WeaponCommonFix& row, RoleNetEquipData weapon) {
  HOOK(&ThingStatePVPArms::SetWeapon, this, row, weapon);
  thingArmsID = row.ID;
  thingName = row.Name;
  // The flag is set outright, because looking the id up could find a throwable with the same
  // number. InitArms would overwrite both the id and this flag, so it must not run after
  // SetWeapon.
  isThrown = false;
  dropped = std::move(weapon);
}

void ThingStatePVPArms::Hash(StateHash& hash) const {
  hash.Add(thingArmsID, isThrown);
  // A weapon that was never dropped by a player is described by its id and flag alone. For a
  // dropped one the property values count too, so two weapons with one id can still be told apart.
  if (!dropped) return;
  for (const auto& [ability, value] : dropped->propDic) hash.Add(value);
}

void ThingStatePVPEquip::InitEquip(const Thing_3EqFix& row) {
  HOOK(&ThingStatePVPEquip::InitEquip, this, row);
  InitStatePVP(row);
  thingEquipID = row.thingEquipID;
  // An id without a row leaves thingEquipHp as it was.
  if (const EquipFix* piece = StaticData::Current().StaticFix<EquipFix>(thingEquipID)) thingEquipHp = piece->EquibHp;
}

void ThingStatePVPEquip::SetHp(FP hp) {
  HOOK(&ThingStatePVPEquip::SetHp, this, hp);
  const EquipFix* piece = StaticData::Current().StaticFix<EquipFix>(thingEquipID);
  // If a new piece has 100, then 120 is cut to 100 and 60 stays 60. Without a row there is no cap.
  thingEquipHp = piece ? std::min<FP>(hp, piece->EquibHp) : hp;
}

void ThingStatePVPEquip::Hash(StateHash& hash) const {
  hash.Add(thingEquipHp);
}

void ThingStatePVPPickDrop::InitPickDrop(const Thing_11PiDrFix& row) {
  HOOK(&ThingStatePVPPickDrop::InitPickDrop, this, row);
  InitStatePVP(row);
  SetItem(row.itemAID, row.itemNum);
  liveTime = Hundredths(kDroppedStackLife);
}

void ThingStatePVPPickDrop::SetItem(int aid, int count) {
  HOOK(script::overload<void(int, int)>(&ThingStatePVPPickDrop::SetItem), this, aid, count);
  ItemType itemType{};
  int itemId = 0;
  // An AID that is no item leaves the previous stack in place, its count included.
  if (SceneGoods::ParseAID(aid, itemType, itemId)) SetItem(itemType, itemId, count);
}

// The time left is not reset, so a stack that is given another item here keeps its old countdown.
void ThingStatePVPPickDrop::SetItem(ItemType itemType, int itemId, int count) {
  HOOK(script::overload<void(ItemType, int, int)>(&ThingStatePVPPickDrop::SetItem), this, itemType, itemId, count);
  type = itemType;
  id = itemId;
  num = count;
}

void ThingStatePVPPickDrop::UpdateTime() {
  HOOK(&ThingStatePVPPickDrop::UpdateTime, this);
  if (liveTime > 0) liveTime -= kTick;
  // The test follows the subtraction, so the tick that uses up the time also marks the stack. One
  // that starts at 0 is marked on its first update. SceneGoods::SyncFrame reads the mark and calls
  // Des.
  if (liveTime <= 0) needDes = true;
}

void ThingStatePVPPickDrop::Des() {
  HOOK(&ThingStatePVPPickDrop::Des, this);
  // SyncFrame has already swapped out its queue when it calls Des, so the removal happens at the
  // start of the next SyncFrame.
  registry->RemoveThingStateDelay(goods.SID);
}

void ThingStatePVPPickDrop::Hash(StateHash& hash) const {
  hash.Add(type, id, num, liveTime);
}

TYPES(ThingStatePVPFind, ThingStatePVPPick, ThingStatePVPSearch, ThingStatePVPSearchList, ThingStatePVPDeadDrop,
      ThingStatePVPArms, ThingStatePVPEquip, ThingStatePVPPickDrop, ThingStatePVPFlyItem);

}  // namespace game
