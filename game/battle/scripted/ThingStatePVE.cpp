/*
 * Sets up scene things from table rows, rolls what they hold, and tracks whether the player stands
 * in their trigger. The Init method of each kind calls InitStatePVE for the shared texts and
 * distance, then fills the loot: picks and searches roll slots, search lists draw by weight, and
 * garbage lists ask BonusUtil. InitGoods listens to the trigger, and SetInside passes each change
 * on to SceneGoods.
 */
#include "game/battle/scripted/ThingStatePVE.h"

#include <numeric>

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/TriggerRelay.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/data/loot/BonusUtil.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

void PutStack(ItemGoodsPackage& package, ItemType type, int id, int count) {
  package.PutInItemGoods(std::make_shared<ItemGoods>(id, GoodsItemPlugins::ToGoods(type), count));
}

// FillFromSlots returns false if there is no such row.
bool FillFromSlots(ItemGoodsPackage& package, int bonusId) {
  package = {};
  const BounsDataFix* row = StaticData::Current().StaticFix<BounsDataFix>(bonusId);
  if (!row) return false;
  // itemRatio is a percentage. Range leaves out its upper bound, so the roll is 0 to 99: a ratio
  // of 30 wins on 0 to 29, 100 wins every time, and 0 never does.
  const auto wins = [](const BounsDataFix_Item& slot) { return Random::Range(0, 100) < slot.itemRatio; };
  for (const SearchListData& stack : loot::Remaining(loot::RollSlots(*row, wins)))
    PutStack(package, stack.itemType, stack.itemId, stack.itemNum);
  return true;
}

// DrawInto makes one draw by weight, in which the point 0 gives nothing.
void DrawInto(ItemGoodsPackage& package, std::vector<BonusConfigData>& left) {
  // With weights 3 and 5 the point is 0 to 8. Points 1 to 3 take the first entry; point 4 exceeds
  // 3, becomes 1, and takes the second. The point is at most the total, so the walk stops before
  // the end of the list.
  const int total = std::accumulate(left.begin(), left.end(), 0, [](int sum, auto& it) { return sum + it.weight; });
  int point = Random::Range(0, total + 1);
  if (point <= 0) return;
  auto drawn = left.begin();
  for (; point > drawn->weight; ++drawn) point -= drawn->weight;
  // An entry marked isEmpty is a blank: it gives nothing, yet is used up below. An item missing
  // from the tables returns early instead, and stays in the list.
  if (!drawn->isEmpty) {
    if (!loot::TableItems()(drawn->type, drawn->id)) return;
    PutStack(package, drawn->type, drawn->id, Random::Range(drawn->minNum, drawn->maxNum + 1));
  }
  // A drawn entry cannot come again. The next call adds up the weights afresh, so the entries that
  // remain become likelier.
  left.erase(drawn);
}

}  // namespace

void ThingStatePVE::InitStatePVE(const Thing_Fix& row) {
  HOOK(&ThingStatePVE::InitStatePVE, this, row);
  thingName = row.name;
  talkTitle = row.talkTitle;
  distanceToAction = float(row.distanceToAction) / RatioParameter;
}

void ThingStatePVE::InitGoods(const ThingGoods& identity) {
  HOOK_OVER(&ThingStatePVE::InitGoods, ThingState::InitGoods, this, identity);
  ThingState::InitGoods(identity);
  SG = SceneGoods::goods();
  TriggerRelay& relay = obj->Add<TriggerRelay>();
  relay.onlyTag = "Player";
  // The callbacks hold a Ref and test it, so an event that arrives after the thing is gone does
  // nothing.
  const auto tell = [self = Ref<ThingStatePVE>(this)](bool inside) {
    return [self, inside](Collider*) {
      if (self) self->SetInside(inside);
    };
  };
  relay.entered.Add(tell(true));
  relay.exited.Add(tell(false));
}

void ThingStatePVE::SetInside(bool inside) {
  inTrigger = inside;
  if (!SG) return;
  if (inside)
    SG->EnterThingState(this);
  else
    SG->ExitThingState(this);
}

// If the player is still inside, the exit is reported first, while the thing has not yet been
// retired by its base class.
void ThingStatePVE::Retire() {
  if (inTrigger) SetInside(false);
  ThingState::Retire();
}

void ThingStatePVEPick::InitPick(const Thing_4PiFix& row) {
  HOOK(&ThingStatePVEPick::InitPick, this, row);
  InitStatePVE(row);
  thingBonusID = row.thingBonusID;
  needHideBeenSearch = row.needHideBeenSearch;
  CreatePackage(thingBonusID);
}

void ThingStatePVEPick::CreatePackage(int bonusId) {
  HOOK(&ThingStatePVEPick::CreatePackage, this, bonusId);
  FillFromSlots(package, bonusId);
}

void ThingStatePVESearch::InitSearch(const Thing_5SeFix& row) {
  HOOK(&ThingStatePVESearch::InitSearch, this, row);
  InitStatePVE(row);
  thingBonusID = row.thingBonusID;
  searchSpeed = float(row.searchSpeed) / RatioParameter;
  needHideBeenSearch = row.needHideBeenSearch;
  // This must come before CreatePackage, which sets isEmpty to true but never back to false.
  isEmpty = false;
  CreatePackage(thingBonusID);
}

void ThingStatePVESearch::CreatePackage(int bonusId) {
  HOOK(&ThingStatePVESearch::CreatePackage, this, bonusId);
  // A missing row and an unlucky roll both leave the package empty, but only the roll marks the
  // thing as empty.
  if (FillFromSlots(package, bonusId) && package.isAllEmpty()) isEmpty = true;
}

void ThingStatePVESearchList::InitSearchList(const Thing_6SeLiFix& row) {
  HOOK(&ThingStatePVESearchList::InitSearchList, this, row);
  InitStatePVE(row);
  thingBonusConfigID = row.thingBonusConfigID;
  searchSpeed = float(row.searchSpeed) / RatioParameter;
  isEmpty = false;
  isDesWhenEmpty = row.needHideBeenSearch;
  CreatePackage(thingBonusConfigID);
}

void ThingStatePVESearchList::CreatePackage(int bonusId) {
  HOOK(&ThingStatePVESearchList::CreatePackage, this, bonusId);
  package = {};
  const auto row = StaticData::Current().GetBonusConfigFixData().Get(bonusId);
  if (!row) return;
  for (const BonusConfigData& entry : row->safeList)
    if (loot::TableItems()(entry.type, entry.id))
      PutStack(package, entry.type, entry.id, Random::Range(0, entry.maxNum + 1));

  // The draws erase entries, so they work on a copy and leave the table's row whole for the next
  // thing.
  std::vector<BonusConfigData> left = row->randomList;
  // Both bounds are included: 1 and 3 give one, two or three turns. A turn may still yield
  // nothing, through point 0 or a blank.
  int turns = Random::Range(row->RandomMin, row->RandomMax + 1);
  if (left.empty() || turns > int(left.size())) return;
  for (; turns > 0; --turns) DrawInto(package, left);
  if (package.isAllEmpty()) isEmpty = true;
}

void ThingStatePVEGarbageList::Init(const Thing_6SeLiFix& row) {
  HOOK(&ThingStatePVEGarbageList::Init, this, row);
  InitStatePVE(row);
  thingBonusID = row.thingBonusConfigID;
  searchSpeed = float(row.searchSpeed) / RatioParameter;
  // No result from BonusUtil counts as an empty list, so isEmpty becomes true below.
  searchListDic = InitSearchList_NewMethod(thingBonusID).value_or(LootList());
  isDesWhenEmpty = row.needHideBeenSearch;
  isEmpty = searchListDic.Empty();
}

std::optional<LootList> ThingStatePVEGarbageList::InitSearchList_NewMethod(int bonusId) {
  HOOK(&ThingStatePVEGarbageList::InitSearchList_NewMethod, this, bonusId);
  return BonusUtil::InitSearchList_OffLine(bonusId);
}

TYPES(ThingStatePVE, ThingStatePVEPick, ThingStatePVESearch, ThingStatePVESearchList, ThingStatePVEGarbageList);

}  // namespace game
