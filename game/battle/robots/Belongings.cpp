/*
 * Holds the tasks by which a robot finds, collects, drops and uses goods. They work in pairs
 * through the explore blackboard: SearchThing leaves a thing there for CollectThing, and
 * HasConsumable leaves an id for UseConsumable. The tasks do not change the player's belongings
 * themselves, but write a request into the command. A checking task therefore has to succeed
 * before its partner runs, since the partner does not check again.
 */
#include "game/battle/robots/Belongings.h"

#include "game/battle/geometry/RandomStream.h"
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Lessons.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

// WantsArm accepts stones while there is room, and a weapon that is better than the one in hand.
bool WantsArm(PlayerEntity& player, const ThingStatePVPArms& arm) {
  if (!arm.isThrown) return GradeOfWeapon(arm.thingArmsID) > GradeOfWeapon(player.weaponInHand());
  const WeaponRangedFix* thrown = StaticData::Current().StaticFix<WeaponRangedFix>(arm.thingArmsID);
  // The smaller of the two limits counts: with 5 and 3, a player with 2 stones wants more and one
  // with 3 does not. An id without a row is refused.
  return thrown && player.truth().currArmsNum < std::min(thrown->maxNum, player.role().maxStoneNum);
}

// WantsArmour accepts a piece only for a bare place: a piece that is taken off falls to the ground, and would be wanted
// in turn.
bool WantsArmour(PlayerEntity& player, const ThingStatePVPEquip& piece) {
  const EquipFix* row = StaticData::Current().StaticFix<EquipFix>(piece.thingEquipID);
  // A place counts as bare when its hit points are used up, not just when nothing was ever worn
  // there.
  return row && player.role().currEquibHp.Get(row->EquibType).currHp <= 0;
}

}  // namespace

TaskStatus SearchThing::OnUpdate() {
  HOOK_OVER(&SearchThing::OnUpdate, Task::OnUpdate, this);
  // One draw serves three arguments of the search, so that it does not favour one direction: 13
  // gives 3, 0 and 1.
  const int spin = Chance().Int(0, 16);
  searchThing.clear();
  exceptThing.clear();
  // A missing cell or one without things does not count as a find. LookInto fills the two lists as
  // a side effect.
  const auto holdsSomething = [this, &cells = map->allMap[0]](Int2 node) {
    GridNodePVP* cell = CellAt(cells, node);
    return cell && !cell->thingOthers.empty() && LookInto(*cell);
  };
  if (!map->IsSpiralSpace(nowGrid->Node, *sarDis, holdsSomething, spin / 4, spin & 2, spin & 1))
    return TaskStatus::Failure;
  const auto distance = [this](const ThingStatePVP* thing) {
    return ToolsUtil::GetDistance(thing->quadTrans.position, nowGrid->nodeTSPosition);
  };
  // The list cannot be empty here if the search has succeeded on LookInto's word. It is read
  // backwards, and min_element keeps the first of equals, so the thing added last wins a tie.
  explore->thing = *std::ranges::min_element(searchThing.rbegin(), searchThing.rend(), {}, distance);
  return TaskStatus::Success;
}

bool SearchThing::LookInto(GridNodePVP& cell) {
  // Empty references have to go first, because the loop passes each thing on by reference.
  std::erase(cell.thingOthers, nullptr);
  for (auto each = cell.thingOthers.rbegin(); each != cell.thingOthers.rend(); ++each) {
    ThingStatePVP* thing = each->Get();
    // A refused thing is remembered, so it is not checked again when another cell holds it too.
    if (std::ranges::count(exceptThing, thing) == 0)
      (CollectCheck(*thing) ? searchThing : exceptThing).push_back(thing);
  }
  return !searchThing.empty();
}

// The kind of goods decides the test: containers depend on the weight carried, arms and armour on
// what the player has, and a ThingPick is taken whatever the weight.
bool SearchThing::CollectCheck(ThingStatePVP& thing) const {
  HOOK(&SearchThing::CollectCheck, this, thing);
  if (!thing.goods.valuable || IsKeptForLesson(thing)) return false;
  switch (thing.goods.type) {
    case GoodsType::ThingPharos:
    case GoodsType::ThingSearch:
    case GoodsType::ThingSearchList:
    case GoodsType::ThingDeadDrop:
      return player->truth().currItemWeight < ShareOf(Prop_PVP::LOAD, *sarRate);
    case GoodsType::ThingArms:
      // A cast to a reference throws if the object is of another class, so goods.type must agree
      // with the class of the thing.
      return WantsArm(*player, dynamic_cast<ThingStatePVPArms&>(thing));
    case GoodsType::ThingEquip:
      return WantsArmour(*player, dynamic_cast<ThingStatePVPEquip&>(thing));
    default:
      return thing.goods.type == GoodsType::ThingPick;
  }
}

FP CollectThing::GetSearchTime(PlayerEntity& searcher, ThingStatePVP& thing) {
  HOOK(&CollectThing::GetSearchTime, searcher, thing);
  return thing.goods.type == GoodsType::PVPShop ? FP()
                                                : Service<ItemService>().SetSearchTime(searcher, thing.goods.SID);
}

// Also covers a thing that has vanished, so callers may use explore->thing after a true result.
bool CollectThing::IsAtAList() const {
  const ThingStatePVP* thing = explore->thing.Get();
  return thing && (thing->goods.type == GoodsType::ThingSearchList || thing->goods.type == GoodsType::ThingDeadDrop);
}

void CollectThing::OnStart() {
  HOOK_OVER(&CollectThing::OnStart, Task::OnStart, this);
  // Stays true until OnUpdate has finished waiting, which tells OnEnd whether the task was cut
  // off.
  abort = true;
  if (!explore->thing) return;
  startTime = Time();
  waitDuration = GetSearchTime(*player, *explore->thing);
}

TaskStatus CollectThing::OnUpdate() {
  HOOK_OVER(&CollectThing::OnUpdate, Task::OnUpdate, this);
  // The end of the wait still counts as waiting: started at 10 with a duration of 2, the task goes
  // on at 12 and finishes after it. If the thing vanishes, the wait ends at once.
  if (explore->thing && Time() <= startTime + waitDuration) return TaskStatus::Running;
  abort = false;
  if (!IsAtAList()) return TaskStatus::Success;
  // The list counts as open even if the state is only requested so far. Otherwise the robot would
  // close a list that is just opening.
  const bool open = player->sync().nextRequest.state() == PlayerBehaviorState::ListItem ||
                    player->state() == PlayerBehaviorState::ListItem;
  cmd->Use(open ? InputCmdUseType::AllListItem : InputCmdUseType::CloseListItem, explore->thing->goods.SID);
  return StatusOf(open);
}

void CollectThing::OnEnd() {
  HOOK_OVER(&CollectThing::OnEnd, Task::OnEnd, this);
  // Closes the list only after an interruption, because a finished OnUpdate has already sent its
  // own request.
  if (abort && IsAtAList()) cmd->Use(InputCmdUseType::CloseListItem, explore->thing->goods.SID);
}

// The order of itemTypes decides what goes first. The first stack that is not used up is given
// whole, and an empty result means that nothing was found.
ItemDeserializationData DiscardThing::GetOneThing() const {
  HOOK(&DiscardThing::GetOneThing, this);
  for (const ItemType type : itemTypes) {
    const auto* stacks = player->role().currItemBag.Find(type);
    if (!stacks) continue;
    for (const auto& [id, stack] : *stacks)
      if (stack.itemNum > 0) return ItemDeserializationData::Pack(type, id, stack.itemNum);
  }
  return {};
}

TaskStatus DiscardThing::OnUpdate() {
  HOOK_OVER(&DiscardThing::OnUpdate, Task::OnUpdate, this);
  const ItemDeserializationData stack = GetOneThing();
  cmd->Use(InputCmdUseType::DropItem, stack.index, stack.num);
  return TaskStatus::Success;
}

TaskStatus WeightOver::OnUpdate() {
  HOOK_OVER(&WeightOver::OnUpdate, Task::OnUpdate, this);
  // The share itself is not yet too much, but CollectCheck already refuses containers there. With
  // equal rates, a robot exactly at the limit neither drops nor searches.
  return StatusOf(player->truth().currItemWeight > ShareOf(Prop_PVP::LOAD, *sarRate));
}

TaskStatus HasMaterial::OnUpdate() {
  HOOK_OVER(&HasMaterial::OnUpdate, Task::OnUpdate, this);
  const ComposeService& workshop = Service<ComposeService>();
  if (option == MaterialOptions::MakeOrUpgradeWeapon) return StatusOf(workshop.ComposeCheck(*player));
  // An option that is neither of the two fails.
  return StatusOf(option == MaterialOptions::RepairWeapon && workshop.RepairCheck(*player));
}

int UseMaterial::ComposeID() const {
  HOOK(&UseMaterial::ComposeID, this);
  return Service<ComposeService>().NextWeapon(*player);
}

int UseMaterial::RepairID() const {
  HOOK(&UseMaterial::RepairID, this);
  const ComposeService& workshop = Service<ComposeService>();
  // Without a carried weapon, the request names the workshop's default id for an empty hand.
  return workshop.CarriedWeapon(*player).value_or(workshop.defaultEmptyWeaponId);
}

TaskStatus UseMaterial::OnUpdate() {
  HOOK_OVER(&UseMaterial::OnUpdate, Task::OnUpdate, this);
  if (option == MaterialOptions::MakeOrUpgradeWeapon) cmd->Use(InputCmdUseType::WeaponMake, ComposeID());
  if (option == MaterialOptions::RepairWeapon) cmd->Use(InputCmdUseType::WeaponRepair, RepairID());
  // Success means that the request is written, not that the weapon is made or repaired.
  return TaskStatus::Success;
}

TaskStatus HasConsumable::OnUpdate() {
  HOOK_OVER(&HasConsumable::OnUpdate, Task::OnUpdate, this);
  if (option != ConsumableOptions::Pill_HP && option != ConsumableOptions::Pill_AP) return TaskStatus::Failure;
  // The order of the list is the order of preference: the first pill with at least one in the bag
  // is chosen. If there is none, explore->consumable keeps its former value.
  for (const int id : option == ConsumableOptions::Pill_HP ? hps : aps) {
    if (CountInBag(*player, ItemType::Pills, id) < 1) continue;
    explore->consumable = id;
    return TaskStatus::Success;
  }
  return TaskStatus::Failure;
}

TaskStatus UseConsumable::OnUpdate() {
  HOOK_OVER(&UseConsumable::OnUpdate, Task::OnUpdate, this);
  cmd->Use(InputCmdUseType::Pills, explore->consumable);
  return TaskStatus::Success;
}

LIVE_FIELDS(SearchThing, searchThing, exceptThing);
LIVE_FIELDS(CollectThing, startTime, waitDuration, abort);
TYPES(SearchThing, CollectThing, DiscardThing, WeightOver, MaterialOptions, HasMaterial, UseMaterial, ConsumableOptions,
      HasConsumable, UseConsumable);

}  // namespace game
