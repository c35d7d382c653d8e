// What the scene does for its NPCs: it assigns them to frame groups, and makes the boxes that they drop.
#include "game/framework/Resources.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr int kGroupSize = 5;

int JoinGroup(int& group, int& takers) {
  return ++takers % kGroupSize == 0 ? ++group : group;
}

void LeaveGroup(int& group, int& takers) {
  if (--takers % kGroupSize == 0) --group;
}

template <class Filling>
void PutBox(const Object* box, Vec3 position, Quat rotation, Filling filling) {
  if (!box) return;
  Object& copy = Copy(*box, position, rotation);
  copy.SetActive(true);
  copy.GetOrAdd<BoxCollectionUnit>().Init(filling);
}

// Beside returns a place one step aside, where a box can be seen. If there is no ground, it returns the place itself.
Vec3 Beside(Vec3 feet) {
  constexpr float kStep = 0.9f;
  for (const Vec3 way : {Vec3{1, 0, 0}, Vec3{-1, 0, 0}, Vec3{0, 0, -1}, Vec3{0, 0, 1}}) {
    const Vec3 beside = feet + way * kStep;
    const auto path = NavMesh::Active() ? NavMesh::Active()->FindPath(feet, beside) : std::nullopt;
    if (path && path->complete && path->corners.size() == 2) return beside;
  }
  return feet;
}

const Object* PlainBox() {
  return game::Resources::Load("BoxCollect");
}

}  // namespace

int OffLineScene::CHECKNUM() {
  HOOK_AS("OffLineScene.get_CHECKNUM", &OffLineScene::CHECKNUM, this);
  return JoinGroup(checkNum, reciveNum);
}

int OffLineScene::TRIGGERNUM() {
  HOOK_AS("OffLineScene.get_TRIGGERNUM", &OffLineScene::TRIGGERNUM, this);
  return JoinGroup(triggerCheck, triggerNum);
}

int OffLineScene::NPCAIUPDATE() {
  HOOK_AS("OffLineScene.get_NPCAIUPDATE", &OffLineScene::NPCAIUPDATE, this);
  return JoinGroup(npcAiUpdate, npcNum);
}

void OffLineScene::DeadNpc() {
  HOOK(&OffLineScene::DeadNpc, this);
  DeadNUM();
  DeadCheck();
  DeadAi();
}

void OffLineScene::DeadCheck() {
  HOOK(&OffLineScene::DeadCheck, this);
  LeaveGroup(checkNum, reciveNum);
}

void OffLineScene::DeadNUM() {
  HOOK(&OffLineScene::DeadNUM, this);
  LeaveGroup(triggerCheck, triggerNum);
}

void OffLineScene::DeadAi() {
  HOOK(&OffLineScene::DeadAi, this);
  LeaveGroup(npcAiUpdate, npcNum);
}

void OffLineScene::DropItem(Object* place, int id) {
  HOOK(script::overload<void(Object*, int)>(&OffLineScene::DropItem), this, place, id);
  DropItem(place->Position(), place->Rotation(), id);
}

void OffLineScene::DropItem(Vec3 position, Quat rotation, int id) {
  HOOK(script::overload<void(Vec3, Quat, int)>(&OffLineScene::DropItem), this, position, rotation, id);
  PutBox(PlainBox(), position, rotation, id);
}

void OffLineScene::DropItem(Object* place, INpcContent* content) {
  HOOK(script::overload<void(Object*, INpcContent*)>(&OffLineScene::DropItem), this, place, content);
  PutBox(PlainBox(), place->Position(), place->Rotation(), content);
}

void OffLineScene::DropItem(Object* box, Object* place, int id) {
  HOOK(script::overload<void(Object*, Object*, int)>(&OffLineScene::DropItem), this, box, place, id);
  PutBox(box, place->Position() + offset, place->Rotation(), id);
}

void OffLineScene::DropItem(Object* box, Vec3 position, Quat rotation) {
  HOOK(script::overload<void(Object*, Vec3, Quat)>(&OffLineScene::DropItem), this, box, position, rotation);
  if (box) Copy(*box, position + offset, rotation);
}

void OffLineScene::DropItem(Object* box, Object* place, INpcContent* content) {
  HOOK(script::overload<void(Object*, Object*, INpcContent*)>(&OffLineScene::DropItem), this, box, place, content);
  PutBox(box, place->Position(), place->Rotation(), content);
}

void OffLineScene::LayDown(const ItemInfo& stack) {
  HOOK(&OffLineScene::LayDown, this, stack);
  constexpr float kOnePlace = 1.5f;  // metres
  const Vec3 place = playerView->PlaceOutdoors().Flat();
  if (!sack || GroundDistance(sack->Point(), place) > kOnePlace) {
    if (!PlainBox()) return;
    sack = &Copy(*PlainBox(), Beside(place), {}).GetOrAdd<BoxCollectionUnit>();
    sack->itemDic = std::make_shared<LootList>();
  }
  loot::Add(*sack->itemDic, {stack.itemType, stack.itemID, stack.itemCount});
  sack->PostRows();
}

}  // namespace game::offline
