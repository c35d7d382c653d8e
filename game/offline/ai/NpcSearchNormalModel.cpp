/*
 * Tracks which boxes a looting NPC may search and which are near it, and collects their contents.
 * Initial turns collectableList into collectList, listens to the trigger on the NPC's own object
 * and makes this model the NPC's content. Enter and exit events then keep currCollectList, from
 * which GetCollectableUnit picks the nearest box, and GetAllItem moves that box's stacks into the
 * content. A listed box also holds this model in its focus list, so the two sides have to be
 * changed together.
 */
#include "game/offline/Offline.h"

namespace game::offline {

NpcSearchNormalModel::NpcSearchNormalModel(NPCOfflineView* npc) : view(npc) {
  HOOK_NEW(npc);
  isUnfixedContent = true;
}

Object* NpcSearchNormalModel::Pos() const {
  HOOK_AS("NpcSearchNormalModel.get_Pos", &NpcSearchNormalModel::Pos, this);
  return &view->Owner();
}

void NpcSearchNormalModel::Initial() {
  HOOK(&NpcSearchNormalModel::Initial, this);
  InitialCollectableUnit();
  InitialTrigger();
  view->lifeData.npcContent = this;
}

void NpcSearchNormalModel::InitialCollectableUnit() {
  HOOK(&NpcSearchNormalModel::InitialCollectableUnit, this);
  // Clearing first keeps a repeated Initial from listing the boxes twice.
  collectList.clear();
  for (const Ref<Object>& box : collectableList)
    if (box) collectList.push_back(box->Get<ICollectableUnit>());
}

void NpcSearchNormalModel::InitialTrigger() {
  HOOK(&NpcSearchNormalModel::InitialTrigger, this);
  // NpcVisualFieldTriggerModel listens to the same object for characters, so one trigger can serve
  // as sight for both. The handlers here pick out the boxes.
  CommonTriggerFun::Listen(Pos(), Act<&NpcSearchNormalModel::OnCollectBoxEnterTrigger>(this),
                           Act<&NpcSearchNormalModel::OnCollectBoxExitTrigger>(this));
}

void NpcSearchNormalModel::ClearSearch() {
  HOOK(&NpcSearchNormalModel::ClearSearch, this);
  CommonTriggerFun::Forget(Pos(), Act<&NpcSearchNormalModel::OnCollectBoxEnterTrigger>(this),
                           Act<&NpcSearchNormalModel::OnCollectBoxExitTrigger>(this));
}

void NpcSearchNormalModel::OnCollectBoxEnterTrigger(Collider* other) {
  HOOK(&NpcSearchNormalModel::OnCollectBoxEnterTrigger, this, other);
  auto* unit = other->Owner().Get<ICollectableUnit>();
  // The last test keeps a box from being listed twice, for example when it has several colliders
  // and each one reports an entry.
  if (!unit || unit->isEmpty || Contains(currCollectList, unit)) return;
  // A special box is accepted even if it is not in collectList, so an NPC with an empty list can
  // still loot those.
  if (unit->isSpecial || Contains(collectList, unit)) AddCollectToList(unit);
}

void NpcSearchNormalModel::OnCollectBoxExitTrigger(Collider* other) {
  HOOK(&NpcSearchNormalModel::OnCollectBoxExitTrigger, this, other);
  auto* unit = other->Owner().Get<ICollectableUnit>();
  // Boxes that were refused on entry leave the trigger, too. They were not added to a focus list
  // here, so they are skipped.
  if (unit && Contains(currCollectList, unit)) RemoveCollectFromList(unit);
}

void NpcSearchNormalModel::AddCollectToList(ICollectableUnit* unit) {
  HOOK(&NpcSearchNormalModel::AddCollectToList, this, unit);
  currCollectList.push_back(unit);
  unit->AddToFocusList(this);
}

void NpcSearchNormalModel::RemoveCollectFromList(ICollectableUnit* unit) {
  HOOK(&NpcSearchNormalModel::RemoveCollectFromList, this, unit);
  std::erase(currCollectList, unit);
  unit->RemoveFocusList(this);
}

bool NpcSearchNormalModel::GetCollectableUnit(Vec3 position, Ref<ICollectableUnit>& unit) {
  HOOK(&NpcSearchNormalModel::GetCollectableUnit, this, position, unit);
  const Ref<ICollectableUnit> nearest = Nearest(
      currCollectList, [position](const ICollectableUnit& box) { return Distance(box.Pos()->Position(), position); });
  // If no box is near, the caller's unit keeps its old value, and the false result is the sign not
  // to use it.
  if (nearest) unit = nearest;
  return bool(nearest);
}

void NpcSearchNormalModel::GetAllItem(ICollectableUnit* unit) {
  HOOK(&NpcSearchNormalModel::GetAllItem, this, unit);
  if (!unit) return;
  for (const SearchListData& stack : unit->GetAllAndClearPoolItem())
    SetItem(this, stack.itemType, stack.itemId, stack.itemNum);
  // The stacks are taken out before the box may be destroyed. In the other order they would be
  // read from a destroyed box.
  if (unit->isDesWhenEmpty) unit->OnCollectableDestroy();
}

bool NpcSearchNormalModel::SetItem(INpcContent* content, ItemType type, int id, int count) {
  HOOK(&NpcSearchNormalModel::SetItem, this, content, type, id, count);
  if (content) loot::Add(*content->Content(), {type, id, count});
  // False means that there was no content to add to. GetAllItem passes this model itself, so it
  // can ignore the result.
  return content != nullptr;
}

void NpcSearchNormalModel::OnTargetCollectUnitDestroy(ICollectableUnit* unit) {
  // A destroyed box must vanish from every place that the AI picks from: both lists, and the two
  // fields below if they name it. Unlike RemoveCollectFromList, this does not call back into the
  // box's focus list.
  HOOK(&NpcSearchNormalModel::OnTargetCollectUnitDestroy, this, unit);
  std::erase(currCollectList, unit);
  std::erase(collectList, unit);
  if (searchedUnit == unit) searchedUnit = nullptr;
  if (searchTargetUnit == unit) searchTargetUnit = nullptr;
}

void NpcSearchNormalModel::GetSearchTrigger() {
  HOOK(&NpcSearchNormalModel::GetSearchTrigger, this);
  Log::Info("设置触发盒");
  if (!searchTriggerBox) searchTriggerBox = Pos()->FindBelow("SearchTrigger");
  CommonTriggerFun::Listen(searchTriggerBox, Act<&NpcSearchNormalModel::CollectableEnterTrigger>(this));
}

void NpcSearchNormalModel::CollectableEnterTrigger(Collider* other) {
  HOOK(&NpcSearchNormalModel::CollectableEnterTrigger, this, other);
  auto* unit = other->Owner().Get<ICollectableUnit>();
  // Once searchTargetUnit is set, further boxes are ignored; until then, a later box replaces the
  // earlier searchedUnit. A special box has no privilege here: it must be in collectList like the
  // rest.
  if (searchTargetUnit || !unit || unit->isEmpty || !Contains(collectList, unit)) return;
  Log::Info("可采集物进入触发");
  searchedUnit = unit;
}

}  // namespace game::offline
