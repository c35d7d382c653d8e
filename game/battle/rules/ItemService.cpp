#include "game/battle/rules/ItemService.h"

#include "game/battle/geometry/TSVectorExtensions.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Lessons.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Items.h"

namespace game {
namespace {

constexpr int kStoneThing = 1001;
constexpr int kDroppedStackThing = 1001;
constexpr float kDropSpread = 1.5f;

const Item_Fix* ItemRow(ItemType type, int id) {
  return StaticData::Current().FindItem(type, id);
}

// AmountOf returns what one unit restores; nothing for a row of another table.
template <class Row, int Row::*kAmount>
std::optional<int> AmountOf(const Item_Fix* item) {
  const auto* row = dynamic_cast<const Row*>(item);
  return row ? std::optional(row->*kAmount) : std::nullopt;
}
constexpr auto kWaterOf = AmountOf<Item_7WaFix, &Item_7WaFix::RestoreWater>;
constexpr auto kFuelOf = AmountOf<Item_12FuFix, &Item_12FuFix::RestoreFuel>;
constexpr auto kFoodOf = AmountOf<Item_6FoFix, &Item_6FoFix::RestoreFood>;

// CounterRule turns items into one of the role's resources. Each resource has a rule by which only the living keep it,
// and one by which the dead keep it too. Water is lost with its bearer under either rule.
struct CounterRule {
  ItemChangeRule living, always;
  int RelayRoleNet::*counter;
  std::optional<int> (*amountOf)(const Item_Fix*);
};
constexpr CounterRule kCounterRules[] = {
    {ItemChangeRule::Live_Water, ItemChangeRule::Water, &RelayRoleNet::water, kWaterOf},
    {ItemChangeRule::Live_Fuel, ItemChangeRule::Fuel, &RelayRoleNet::fuel, kFuelOf},
    {ItemChangeRule::Live_Food, ItemChangeRule::Food, &RelayRoleNet::food, kFoodOf},
    {ItemChangeRule::Live_Pb, ItemChangeRule::Pb, &RelayRoleNet::pb, AmountOf<Item_26PbFix, &Item_26PbFix::RestorePB>},
    {ItemChangeRule::Live_Renown, ItemChangeRule::Renown, &RelayRoleNet::renown,
     AmountOf<Item_27RenownFix, &Item_27RenownFix::RestoreRenown>},
    {ItemChangeRule::Live_Score, ItemChangeRule::Score, &RelayRoleNet::resource,
     AmountOf<Item_28ScoreFix, &Item_28ScoreFix::RestoreScore>},
    {ItemChangeRule::Live_Gasoline, ItemChangeRule::Gasoline, &RelayRoleNet::gasoline,
     AmountOf<Item_29GasolineFix, &Item_29GasolineFix::RestoreGasoline>},
};

// BringHome adds a stack to the role's result. False if the stack stays in the bag.
bool BringHome(RelayRoleNet& role, const Item_Fix& item, int count, bool dead) {
  const ItemChangeRule rule = item.ChangeRule;
  if (rule == ItemChangeRule::None) return true;
  if (rule == ItemChangeRule::Misc || (rule == ItemChangeRule::Spoils && !dead)) {
    role.allItem.insert(role.allItem.end(), {int(item.itemType), item.itemID, count});
    return true;
  }
  for (const CounterRule& each : kCounterRules) {
    if (rule != each.living && rule != each.always) continue;
    const std::optional<int> amount = each.amountOf(&item);
    if (!amount || (dead && (rule == each.living || rule == ItemChangeRule::Water))) return false;
    role.*each.counter += count * *amount;
    return true;
  }
  return false;
}

void ShowStack(PlayerEntity& player, const Item_Fix& item, ItemType type, int gained, int count) {
  player.role().UI.SetWeight(player.truth().currItemWeight);
  if (gained >= 1)
    PostToHud(PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{item.itemName, gained, item.itemQuality});
  if (type == ItemType::Material_Battle) {
    PostToHud(PvP_RoleWeaponInfoPanel::SetCurrNum, RoleWeaponInfoPanelItemCurrNum{item.itemID, count});
  } else if (type == ItemType::Pills && item.itemID == kBandage) {
    PostToHud(PvP_RoleUseItemTip::ShowBandage, count);
    PostToHud(PvP_RoleSkillPanel::Mobile_ShowBandage, count);
  } else {
    PostToHud(PvP_RoleCollectItemBagPanel::SetItemData,
              PvP_RoleCollectItemBagPanelView_ItemData{item.itemID, count, type});
  }
}

template <class Container>
FP ContainerTime(ThingState& thing, FP whenEmpty) {
  const auto* container = dynamic_cast<Container*>(&thing);
  return !container ? FP() : container->isEmpty ? whenEmpty : container->searchSpeed;
}

}  // namespace

ItemDeserializationData ItemDeserializationData::Unpack(int index, int num) {
  HOOK(&ItemDeserializationData::Unpack, index, num);
  const int64_t packing = Whole(Parameter::ItemPacking);
  const int64_t type = packing ? index / packing : 0;
  return {ItemType(type), int(index - type * packing), num, index};
}

ItemDeserializationData ItemDeserializationData::Pack(ItemType type, int id, int num) {
  HOOK(&ItemDeserializationData::Pack, type, id, num);
  return {type, id, num, id + int(type) * Whole(Parameter::ItemPacking)};
}

int CountInBag(const PlayerEntity& player, ItemType type, int id) {
  const auto* stacks = player.role().currItemBag.Find(type);
  const ItemNumData* stack = stacks ? stacks->Find(id) : nullptr;
  return stack ? stack->itemNum : 0;
}

void ItemService::DoInit(const ServiceTable& table) {
  HOOK(&ItemService::DoInit, this, table);
  defaultLightMoveFactor = Hundredths(Parameter::LightLoadSpeed);
  defaultPickTime = Hundredths(Parameter::PickTime);
  defaultEmptyTime = Hundredths(Parameter::EmptySearchTime);
}

bool ItemService::SetItem(PlayerEntity& player, ItemType type, int id, int num, bool batteryCheck) {
  HOOK(&ItemService::SetItem, this, player, type, id, num, batteryCheck);
  auto* stacks = player.role().currItemBag.Find(type);
  ItemNumData* stack = stacks ? stacks->Find(id) : nullptr;
  const Item_Fix* item = stack ? ItemRow(type, id) : nullptr;
  if (!item || stack->itemNum + num < 0) return false;
  if (!StaticData::Current().AllStaticFix<RoleFix>().Contains(player.role().RoleId)) return false;
  TruthData& truth = player.truth();
  const FP weight = truth.currItemWeight + FP(item->itemWeight) * num;
  if (weight > player.Value(Prop_PVP::LOAD)) return false;

  stack->AddNum(num);
  truth.currItemWeight = weight;
  truth.moveSpeedWeightFacotr = defaultLightMoveFactor;
  if (num >= 1) CountForLesson(player, type, id, num);
  if (player.isMain()) ShowStack(player, *item, type, num, stack->itemNum);
  if (num >= 1 && batteryCheck && type == ItemType::Fuel && id == BattleWorld::Current().sceneData->batteryId)
    Service<LiveService>().BatterySet();
  return true;
}

void ItemService::SetArms(PlayerEntity& player, int num, int maxNum) {
  HOOK(&ItemService::SetArms, this, player, num, maxNum);
  int& stones = player.truth().currArmsNum;
  stones += num;
  if (stones > maxNum) {
    stones = maxNum;
    BattleWorld::Current().goods->AddThingStatePVP(kStoneThing, GoodsType::ThingArms, player.position(),
                                                   player.facing());
    return TellLine(player, TxT::ICantPick);
  }
  const auto* brick = StaticData::Current().StaticFix<WeaponRangedFix>(kStoneThing);
  if (num > 0 && brick)
    Tell(player, PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{brick->flyItemName, num, 2});
  Tell(player, PvP_RoleUseItemTip::ShowStone, stones);
  Tell(player, PvP_RoleSkillPanel::SetStoneNum, stones);
}

void ItemService::RandomDropItem(PlayerEntity& player, int typeNum) {
  HOOK(&ItemService::RandomDropItem, this, player, typeNum);
  std::vector<ItemNumData> carried;
  for (const auto& [type, stacks] : player.role().currItemBag)
    for (const auto& [id, stack] : stacks)
      if (stack.itemNum > 0) carried.push_back(stack);

  RandomStream& chance = Service<RandomService>().goods;
  for (int i = 0; i < typeNum && !carried.empty(); ++i) {
    const auto lost = carried.begin() + chance.Int(0, int(carried.size()));
    DropItem(player, lost->itemType, lost->itemId, lost->itemNum, chance);
    carried.erase(lost);
  }
}

bool ItemService::DropItem(PlayerEntity& player, ItemType type, int id, int num, RandomStream& chance) {
  HOOK(&ItemService::DropItem, this, player, type, id, num, chance);
  if (num < 1 || !SetItem(player, type, id, -num)) return false;
  const FPVec3 place = player.position() + InSpace(chance.Square(kDropSpread));
  ThingStatePVP* made =
      BattleWorld::Current().goods->AddThingStatePVP(kDroppedStackThing, GoodsType::ThingPickDrop, place, {0, 0, 1});
  if (auto* dropped = dynamic_cast<ThingStatePVPPickDrop*>(made)) dropped->SetItem(type, id, num);
  return true;
}

bool ItemService::EatCheck(PlayerEntity& player, int pillId) const {
  HOOK(&ItemService::EatCheck, this, player, pillId);
  return ItemRow(ItemType::Pills, pillId) && CountInBag(player, ItemType::Pills, pillId) > 0;
}

FP ItemService::GetEatTime(PlayerEntity& player, int pillId) const {
  HOOK(&ItemService::GetEatTime, this, player, pillId);
  const Item_Fix* pill = ItemRow(ItemType::Pills, pillId);
  return pill ? pill->time / player.Value(Prop_PVP::TREAT) : 0;
}

FP ItemService::SetSearchTime(PlayerEntity& player, int SID) const {
  HOOK(&ItemService::SetSearchTime, this, player, SID);
  ThingState* thing = BattleWorld::Current().goods->GetThingState(SID);
  if (!thing) return 0;
  if (const auto* lighthouse = dynamic_cast<ThingStatePVPPharos*>(thing)) return lighthouse->searchSpeed / 100;

  const FP skill = player.Value(Prop_PVP::EXPLORE);
  if (const auto* shop = dynamic_cast<ThingStatePVPShop*>(thing)) return FP::FromFloat(shop->searchSpeed) / skill;
  switch (thing->goods.type) {
    case GoodsType::ThingArms:
    case GoodsType::ThingEquip:
    case GoodsType::ThingPick:
    case GoodsType::ThingPickDrop:
      return defaultPickTime;
    case GoodsType::ThingSearch:
      return ContainerTime<ThingStatePVPSearch>(*thing, defaultEmptyTime) / skill;
    case GoodsType::ThingSearchList:
      return ContainerTime<ThingStatePVPSearchList>(*thing, defaultEmptyTime) / skill;
    case GoodsType::ThingDeadDrop:
      return ContainerTime<ThingStatePVPDeadDrop>(*thing, defaultEmptyTime) / skill;
    default:
      return 0;
  }
}

int ItemService::SetPveEnergy(int id, int num) const {
  HOOK(&ItemService::SetPveEnergy, this, id, num);
  return std::max(num, 0) * kFuelOf(ItemRow(ItemType::Fuel, id)).value_or(0);
}

int ItemService::SetPveFood(int id, int num) const {
  HOOK(&ItemService::SetPveFood, this, id, num);
  return std::max(num, 0) * kFoodOf(ItemRow(ItemType::Food, id)).value_or(0);
}

int ItemService::SetPveWater(int id, int num) const {
  HOOK(&ItemService::SetPveWater, this, id, num);
  return std::max(num, 0) * kWaterOf(ItemRow(ItemType::Water, id)).value_or(0);
}

void ItemService::SetPlayerScore(PlayerEntity& player) {
  HOOK(&ItemService::SetPlayerScore, this, player);
  RelayRoleNet& role = player.role();
  const bool dead = player.isDead();
  for (auto& [type, stacks] : role.currItemBag) {
    for (auto& [id, stack] : stacks) {
      const Item_Fix* item = stack.itemNum >= 1 ? ItemRow(type, id) : nullptr;
      if (!item || item->GoodsValue < 1 || !BringHome(role, *item, stack.itemNum, dead)) continue;
      if (!dead || item->ChangeRule != ItemChangeRule::None) role.resource += stack.itemNum * item->ScoreValue;
      stack.ReplaceNum(0);
    }
  }
  role.score = role.resource;
}

void ItemService::SetOffLineFinishItem() {
  HOOK(&ItemService::SetOffLineFinishItem, this);
}

}  // namespace game
