// The part of SceneGoods that makes and removes the things on the engine's colliders.
#include "engine/physics/Collider.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/scripted/ThingStatePVE.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Battle.h"

namespace game {
namespace {

// Filled makes a Thing and lets init fill it from the row with this id. The row type is deduced
// from init, so each kind names its table by its own function. An id without a row still gives a
// thing, left at its defaults.
template <class Thing, class Row>
std::shared_ptr<ThingStatePVE> Filled(void (Thing::*init)(const Row&), int id) {
  const auto thing = std::make_shared<Thing>();
  if (const Row* row = StaticData::Current().StaticFix<Row>(id)) (*thing.*init)(*row);
  return thing;
}

// A type outside the four gets a plain ThingStatePVE, so the result is never null.
std::shared_ptr<ThingStatePVE> MakeThing(GoodsType type, int id) {
  if (type == GoodsType::ThingPick) return Filled(&ThingStatePVEPick::InitPick, id);
  if (type == GoodsType::ThingSearch) return Filled(&ThingStatePVESearch::InitSearch, id);
  if (type == GoodsType::ThingSearchList) return Filled(&ThingStatePVESearchList::InitSearchList, id);
  if (type == GoodsType::GarbageList) return Filled(&ThingStatePVEGarbageList::Init, id);
  return std::make_shared<ThingStatePVE>();
}

}  // namespace

using script::overload;

// A record brings its own model, colliders and precision, so it goes to the overload that asks no
// table for them.
void SceneGoods::AddRecordPVE(const ThingWrapper& record) {
  AddThingStatePVE(record.id, GoodsType(record.type), record.modelName, record.modelRoot, record.Position().ToFloat(),
                   record.Forward().ToFloat(), record.modelFixCollider, record.modelFixTrigger, record.precision,
                   root.Get());
}

ThingStatePVE* SceneGoods::AddThingStatePVE(int aid, Vec3 position, Vec3 forward, Object* parent) {
  HOOK(overload<ThingStatePVE*(int, Vec3, Vec3, Object*)>(&SceneGoods::AddThingStatePVE), this, aid, position, forward,
       parent);
  // An aid packs both parts as type * IDPOWER + id. Were IDPOWER 1000, an aid of 2005 would split
  // into type 2 and id 5.
  return AddThingStatePVE(aid % Goods::IDPOWER, GoodsType(aid / Goods::IDPOWER), position, forward, parent);
}

ThingStatePVE* SceneGoods::AddThingStatePVE(int id, GoodsType type, Vec3 position, Vec3 forward, Object* parent) {
  HOOK(overload<ThingStatePVE*(int, GoodsType, Vec3, Vec3, Object*)>(&SceneGoods::AddThingStatePVE), this, id, type,
       position, forward, parent);
  // A garbage list takes its model and colliders from the ThingSearchList row with the same id.
  // The bound on the next line keeps RowOf from being asked for types beyond that one, so the
  // order of GoodsType matters. Such types, like missing rows, add nothing.
  const GoodsType table = type == GoodsType::GarbageList ? GoodsType::ThingSearchList : type;
  const Thing_Fix* row = table <= GoodsType::ThingSearchList ? RowOf(table, id) : nullptr;
  if (!row) return nullptr;
  return AddThingStatePVE(id, type, row->modelName, row->modelRoot, position, forward, row->modelFixCollider,
                          row->modelFixTrigger, GoodsWrapper::kUsualPrecision, parent);
}

ThingStatePVE* SceneGoods::AddThingStatePVE(int id, GoodsType type, const std::string& name, const std::string& path,
                                            Vec3 position, Vec3 forward, int collider, int trigger, int precision,
                                            Object* parent) {
  HOOK(overload<ThingStatePVE*(int, GoodsType, const std::string&, const std::string&, Vec3, Vec3, int, int, int,
                               Object*)>(&SceneGoods::AddThingStatePVE),
       this, id, type, name, path, position, forward, collider, trigger, precision, parent);
  // The parent goes to CreateGO here, and the next overload is called with its default.
  return AddThingStatePVE(id, type, &CreateGO(name, parent, {}, path), position, forward, collider, trigger, precision);
}

ThingStatePVE* SceneGoods::AddThingStatePVE(int id, GoodsType type, Object* object, Vec3 position, Vec3 forward,
                                            int collider, int trigger, int precision, Object* parent) {
  HOOK(overload<ThingStatePVE*(int, GoodsType, Object*, Vec3, Vec3, int, int, int, Object*)>(
           &SceneGoods::AddThingStatePVE),
       this, id, type, object, position, forward, collider, trigger, precision, parent);
  if (!object) return nullptr;
  ResetGoodsGOPVE(object, position, forward, parent);
  const std::shared_ptr<ThingStatePVE> thing = MakeThing(type, id);
  // The links are set before Register and the colliders come last, so a collider added here never
  // belongs to an unregistered thing. Register gets the shared_ptr, the caller only a bare
  // pointer.
  thing->registry = this;
  thing->name = object->name;
  thing->obj = object;
  Register(thing, ThingGoods(id, type));
  if (type == GoodsType::GarbageList) allShowOnUI.push_back(thing.get());
  // Both models go onto the same object, and one without a row adds no collider.
  for (const int model : {collider, trigger}) AttachModelFixPVE(object, model, float(precision));
  return thing.get();
}

// One number gives shape and kind: the magnitude of type picks the shape, and a negative sign
// makes the collider a trigger, so -2 is a sphere trigger. Lengths are whole numbers divided by
// precision: 1500 at a precision of 1000 gives 1.5. A missing object or row, a precision of 0 or
// below, or an unknown type returns null before anything is added.
Collider* SceneGoods::AttachModelFixPVE(Object* object, int model, float precision) {
  HOOK(&SceneGoods::AttachModelFixPVE, object, model, precision);
  constexpr int kBox = 1, kSphere = 2, kCapsule = 3;
  const ModelFix* row = StaticData::Current().StaticFix<ModelFix>(model);
  if (!object || !row || precision <= 0) return nullptr;
  const auto metres = [precision](int length) { return float(length) / precision; };
  Collider* collider = nullptr;
  if (std::abs(row->type) == kBox) {
    auto& box = object->Add<BoxCollider>();
    box.size = {metres(row->colliderSizeX), metres(row->colliderSizeY), metres(row->colliderSizeZ)};
    collider = &box;
  } else if (std::abs(row->type) == kSphere) {
    auto& sphere = object->Add<SphereCollider>();
    sphere.radius = metres(row->colliderRadius);
    collider = &sphere;
  } else if (std::abs(row->type) == kCapsule) {
    auto& capsule = object->Add<CapsuleCollider>();
    capsule.radius = metres(row->colliderRadius);
    capsule.height = metres(row->colliderHeight);
    collider = &capsule;
  } else {
    return nullptr;
  }
  collider->center = {metres(row->colliderCenterX), metres(row->colliderCenterY), metres(row->colliderCenterZ)};
  collider->isTrigger = row->type < 0;
  return collider;
}

void SceneGoods::EnterThingState(ThingState* state) {
  HOOK(&SceneGoods::EnterThingState, this, state);
  if (!state) return;
  // A state is listed once however often it enters, so a single ExitThingState takes it off again.
  if (std::count(allTriggers.begin(), allTriggers.end(), state) == 0) allTriggers.push_back(state);
  // States that are gone are swept out before hasTriggers is set, so that it speaks only for live
  // ones.
  std::erase(allTriggers, nullptr);
  hasTriggers = !allTriggers.empty();
}

void SceneGoods::ExitThingState(ThingState* state) {
  HOOK(&SceneGoods::ExitThingState, this, state);
  if (!state) return;
  std::erase_if(allTriggers, [state](const Ref<ThingState>& listed) { return !listed || listed == state; });
  hasTriggers = !allTriggers.empty();
}

}  // namespace game
