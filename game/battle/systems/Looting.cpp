/*
 * Moves things between the ground, containers and the players' bags. PickBehavior times a pick-up
 * or a search, and its End in the truth pass hands the thing to PickUp or FinishSearch. A
 * container or shop leads on to ListBehavior, which shows the panels, while separate steps of the
 * truth pass take stacks out or drop them. Things are looked up again by id in each step, because
 * another player may have removed them since the last tick. The prediction only animates, shows
 * progress and handles panels.
 */
#include "game/battle/systems/Looting.h"

#include "game/battle/goods/BonusService.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/rules/Reach.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

// Each caller here makes this its last use of the thing.
void RemoveThing(ThingStatePVP& thing) {
  BattleWorld::Current().goods->RemoveThingState(thing.goods.SID);
}

// These two kinds lead to the state ListItem instead of giving something at once.
// PickBehavior::End asks the same question, so that the prediction knows when to wait.
bool OpensAList(const ThingStatePVP& thing) {
  return thing.goods.type == GoodsType::ThingSearchList || thing.goods.type == GoodsType::PVPShop;
}

// TakeFind gives what is in a find, whether it lies on the ground or must be searched for. What does not fit into the
// bag stays in the find.
void TakeFind(PlayerEntity& player, ThingStatePVPFind& find) {
  if (find.isEmpty) return TellLine(player, TxT::isExplored);
  // On failure the find stays unmarked, so the player can make room and try again.
  if (!Service<BonusService>().SendBonusItem(player, find)) return;
  // Must be set before RecheckValue, so that the recheck sees an empty find.
  find.isEmpty = true;
  find.goods.RecheckValue();
  if (find.needHideBeenSearch) RemoveThing(find);
}

void PickUp(PlayerEntity& player, ThingStatePVP& thing) {
  // The first cast that fits decides, and a thing of none of these types is left as it is.
  BonusService& bonus = Service<BonusService>();
  if (auto* stack = dynamic_cast<ThingStatePVPPickDrop*>(&thing)) {
    Service<ItemService>().SetItem(player, stack->type, stack->id, stack->num) ? RemoveThing(thing)
                                                                               : TellLine(player, TxT::BagHaveNoRoom);
  } else if (auto* arm = dynamic_cast<ThingStatePVPArms*>(&thing)) {
    ComposeService& weapons = Service<ComposeService>();
    // A thrown weapon is given as a bonus, a dropped one is taken up from its own stored data, and
    // any other is made from its id. The cast to void is needed because both branches of a
    // conditional must have one type.
    arm->isThrown  ? bonus.SendBonusArms(player, arm->thingArmsID)
    : arm->dropped ? weapons.TakeUp(player, *arm->dropped)
                   : void(weapons.TakeUp(player, arm->thingArmsID));
    RemoveThing(thing);
  } else if (auto* armour = dynamic_cast<ThingStatePVPEquip*>(&thing)) {
    bonus.SendBonusEquip(player, armour->thingEquipID, armour->thingEquipHp);
    RemoveThing(thing);
  } else if (auto* find = dynamic_cast<ThingStatePVPPick*>(&thing)) {
    TakeFind(player, *find);
  }
}

void FinishSearch(PlayerEntity& player, ThingStatePVP& thing) {
  BonusService& bonus = Service<BonusService>();
  if (OpensAList(thing)) {
    // Set before the request, because ListBehavior finds its container or shop through listId.
    player.truth().listId = thing.goods.SID;
    player.Request(PlayerBehaviorState::ListItem);
  } else if (auto* find = dynamic_cast<ThingStatePVPSearch*>(&thing)) {
    TakeFind(player, *find);
  } else if (auto* lighthouse = dynamic_cast<ThingStatePVPPharos*>(&thing)) {
    bonus.SendBonusItem(player, lighthouse->thingBonusID, true);
  } else if (auto* remains = dynamic_cast<ThingStatePVPDeadDrop*>(&thing)) {
    if (remains->isEmpty) return TellLine(player, TxT::isExplored);
    // The dead entity may be missing; the remains then count as explored without giving anything.
    if (remains->deadEntity) bonus.SendDeadDropBonus(player, *remains->deadEntity);
    remains->isEmpty = true;
    remains->goods.RecheckValue();
  }
}

// PostContents need not ask who took something: the panel ignores the message unless it shows this container.
void PostContents(ThingStatePVPSearchList& container) {
  std::vector<RoleItemListPanelSetItemData> rows;
  for (const SearchListData& stack : container.GetAllAndItem())
    rows.push_back({stack.itemId, stack.itemType, stack.itemNum});
  PostToHud(PvP_RoleItemListPanel::UpdateData, rows, container.goods.SID);
}

// The stacks must already be out of the container, since only those that do not fit are put back.
// With stacks of 3, 0 and 5 and room for the first alone, 3 go into the bag, the empty stack is
// skipped and 5 return to the container with a message.
void TakeStacks(PlayerEntity& player, ThingStatePVPSearchList& container, const std::vector<SearchListData>& stacks) {
  bool tooHeavy = false;
  for (const SearchListData& stack : stacks) {
    if (stack.itemNum < 1 || Service<ItemService>().SetItem(player, stack.itemType, stack.itemId, stack.itemNum))
      continue;
    container.SetPoolItem(stack.itemType, stack.itemId, stack.itemNum);
    tooHeavy = true;
  }
  // Sent before the early returns, so the panel is brought up to date whether or not everything
  // fitted.
  PostContents(container);
  if (tooHeavy) return TellLine(player, TxT::BagHaveNoRoom);
  if (!container.isDesWhenEmpty || !container.GetAllAndItem().empty()) return;
  RemoveThing(container);
  RefreshPrompts(player);
}

}  // namespace

void PickBehavior::Enter(Turn& turn) {
  const ThingStatePVP* thing = FindThing(turn.motion.sID);
  // Nothing is set up for a thing that is gone; the reach check in Update ends the state.
  if (!thing) return;
  const bool searching = turn.State() == PlayerBehaviorState::SearchItem;
  turn.working.stateDelayTime = Service<ItemService>().SetSearchTime(turn.player, turn.motion.sID);
  // Aims by writing the direction to the thing into the command as if the player had used the
  // right stick. MakeTurn runs later in the same pass and turns the player by it.
  turn.cmd.SetJoyStickRight(ToolsUtil::GetRelative(turn.position, thing->quadTrans.position));
  turn.cmd.Set(CmdKey::Look);
  turn.Play(searching ? PlayerAnimState::Search : PlayerAnimState::Pick);
  if (!searching) return;
  // The truth pass plays the sound of searching, and the prediction shows the bar and title. Exit
  // undoes them with the same split.
  if (!turn.predicted) return turn.player.view().SearchSound(true);
  TellProgress(turn.player, turn.working.stateDelayTime);
  PostToHud(PvP_RoleTyperLogInfoPanel::ShowlogInfo, thing->talkTitle);
}

void PickBehavior::Exit(Turn& turn, PlayerBehaviorState left) {
  const bool searched = left == PlayerBehaviorState::SearchItem;
  if (turn.predicted) {
    if (searched) PostToHud(PvP_RoleCollectBarPanel::Hide);
    return TellNoTouch(turn.player);
  }
  if (searched) turn.player.view().SearchSound(false);
  RefreshPrompts(turn.player);
}

void PickBehavior::Update(Turn& turn) {
  // The thing is out of reach if another player was quicker, or if this player has left by a command that asks for no
  // state, such as that for a door.
  if (!ThingWithinReach(turn.position, turn.motion.sID)) {
    // Exit comes before EndState here and in End, while State() still names the state that is
    // being left.
    Exit(turn, turn.State());
    return turn.EndState();
  }
  if (RunClock(turn)) return;
  // A search holds the player on its first tick only, so a later step can break it off. A pick-up
  // goes on to clear the direction in each tick.
  if (turn.State() == PlayerBehaviorState::SearchItem && !turn.JustEntered()) return;
  turn.cmd.ClearDirection();
  turn.HoldStillButAimOnce();
}

void PickBehavior::End(Turn& turn) {
  ThingStatePVP* thing = FindThing(turn.motion.sID);
  const bool searched = turn.State() == PlayerBehaviorState::SearchItem;
  if (turn.predicted) {
    // The prediction stays in the search if the thing opens a list, since the truth is about to go
    // to ListItem. In every other case it ends the state itself.
    if (!searched || !thing || !OpensAList(*thing)) turn.EndState();
    return TellNoTouch(turn.player);
  }
  // If the thing has gone, nothing is given, but the state still ends below.
  if (thing) searched ? FinishSearch(turn.player, *thing) : PickUp(turn.player, *thing);
  Exit(turn, turn.State());
  turn.EndState();
}

void ListBehavior::Enter(Turn& turn) {
  turn.Play(PlayerAnimState::Idle_Normal);
  // Other players' figures just stand idle; the panels belong to the local player.
  if (!turn.player.isMain()) return;
  ThingStatePVP* thing = FindThing(turn.truth.listId);
  if (auto* shop = dynamic_cast<ThingStatePVPShop*>(thing); shop && !turn.predicted)
    PostToHud(PvP_CastItemPanel::Show, shop);
  auto* container = dynamic_cast<ThingStatePVPSearchList*>(thing);
  // Also leaves here for a shop or a missing thing, as the cast then gives null.
  if (!container) return;
  PostToHud(PvP_RoleItemListPanel::SetName, container->thingName);
  PostToHud(PvP_RoleItemListPanel::SetItemListID, turn.truth.listId);  // must come before the rows, which name this id
  PostContents(*container);
  PostToHud(PvP_RoleItemListPanel::Show);
}

void ListBehavior::Exit(Turn& turn, PlayerBehaviorState) {
  if (turn.predicted || !turn.player.isMain()) return;
  const ThingStatePVP* thing = FindThing(turn.truth.listId);
  // If the thing is gone, its kind can no longer be told, so both panels are hidden.
  if (!thing || thing->goods.type == GoodsType::PVPShop) PostToHud(PvP_CastItemPanel::Hide);
  if (!thing || thing->goods.type != GoodsType::PVPShop) PostToHud(PvP_RoleItemListPanel::Hide);
  RefreshPrompts(turn.player);
}

void DropStack(Turn& turn) {
  if (!turn.cmd.Uses(InputCmdUseType::DropItem) || turn.cmd.useNum < 1) return;
  turn.truth.dropItemId = turn.cmd.useID;
  turn.truth.dropItemNum = turn.cmd.useNum;
  const auto item = ItemDeserializationData::Unpack(turn.cmd.useID, turn.cmd.useNum);
  Service<ItemService>().DropItem(turn.player, item.type, item.id, item.num, Service<RandomService>().hero);
}

void TakeAllStacks(Turn& turn) {
  if (!turn.cmd.Uses(InputCmdUseType::AllListItem)) return;
  turn.truth.allListId = turn.cmd.useID;
  // The container is emptied first, and TakeStacks puts back what does not fit. It is named by the
  // command itself, not by listId.
  if (auto* container = WithinReachAs<ThingStatePVPSearchList>(turn.position, turn.truth.allListId))
    TakeStacks(turn.player, *container, container->GetAllAndClearPoolItem());
}

// TakeOneStack takes the whole stack, whatever count the command names, from the container that the player opened last.
void TakeOneStack(Turn& turn) {
  if (!turn.cmd.Uses(InputCmdUseType::ListItem)) return;
  turn.truth.listIndex = turn.cmd.useID;
  turn.truth.listNum = turn.cmd.useNum;
  auto* container = WithinReachAs<ThingStatePVPSearchList>(turn.position, turn.truth.listId);
  if (!container) return;
  // Despite its name, listIndex is no place in the list but a packed item type and id. If that
  // stack has been taken meanwhile, nothing happens.
  const auto item = ItemDeserializationData::Unpack(turn.truth.listIndex);
  if (const auto stack = container->GetPoolItem(item.type, item.id)) TakeStacks(turn.player, *container, {*stack});
}

}  // namespace game
