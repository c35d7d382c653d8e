/*
 * Builds a battle's things from scene files or on request, finds them by number, and removes them
 * at set points of a frame. For PVP, both Attach and the AddThingStatePVP overloads end in
 * AttachThingStatePVP, which makes the class for the kind, fills it from its row, registers and
 * indexes it, and adds its colliders. A thing's SID is tied to its slot in allThingState, so a
 * removal empties the slot and does not close the gap. SetMap must come before things are attached
 * if their colliders are to enter the map.
 */
#include "game/battle/goods/SceneGoods.h"

#include "engine/core/Files.h"
#include "engine/scene/Scenes.h"
#include "game/battle/world/BattleWorld.h"
#include "game/bundles/LocalManager.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

// ThingKind describes a kind of thing: its class, its table and how the thing is filled from its row.
struct ThingKind {
  GoodsType type{};
  bool onTheMap = false;  // the map panels show it
  std::shared_ptr<ThingStatePVP> (*make)() = nullptr;
  // Gives null for an id that the kind's table does not have.
  const Thing_Fix* (*row)(int id) = nullptr;
  // The thing and the row must both belong to this kind, because they are cast down without a
  // check.
  void (*init)(ThingStatePVP& thing, const Thing_Fix& row, const std::string& extraId) = nullptr;
};

// Builds a table entry from lambdas without captures; these convert to plain function pointers,
// which lets the table be constexpr. Thing, Row and kInit must fit together. The casts hold
// because AttachThingStatePVP takes the maker, the row and the initializer from one and the same
// entry.
template <class Thing, class Row, auto kInit>
constexpr ThingKind KindOf(GoodsType type, bool onTheMap = false) {
  return {type, onTheMap, []() -> std::shared_ptr<ThingStatePVP> { return std::make_shared<Thing>(); },
          [](int id) -> const Thing_Fix* { return StaticData::Current().StaticFix<Row>(id); },
          [](ThingStatePVP& thing, const Thing_Fix& row, [[maybe_unused]] const std::string& extraId) {
            // Only the initializer of a special thing takes extraId. With `if constexpr` the
            // unused call is discarded for each class, where it would not compile.
            if constexpr (std::is_same_v<Thing, ThingStatePVPSpecial>)
              (static_cast<Thing&>(thing).*kInit)(static_cast<const Row&>(row), extraId);
            else
              (static_cast<Thing&>(thing).*kInit)(static_cast<const Row&>(row));
          }};
}

const ThingKind* FindKind(GoodsType type) {
  using enum GoodsType;
  // InitPortal is overloaded, so the one that takes a row has to be picked by its type.
  // AttachThingStatePVP uses the one that takes an id, for a portal without a row.
  constexpr auto kInitPortal = script::overload<void(const Thing_7PoFix&)>(&ThingStatePVPPortal::InitPortal);
  // The table is static, so the pointer that FindKind returns stays valid after the call.
  static constexpr ThingKind kKinds[] = {
      KindOf<ThingStatePVPPharos, Thing_1PhFix, &ThingStatePVPPharos::InitPharos>(ThingPharos, true),
      KindOf<ThingStatePVPArms, Thing_2ArFix, &ThingStatePVPArms::InitArms>(ThingArms, true),
      KindOf<ThingStatePVPEquip, Thing_3EqFix, &ThingStatePVPEquip::InitEquip>(ThingEquip),
      KindOf<ThingStatePVPPick, Thing_4PiFix, &ThingStatePVPPick::InitPick>(ThingPick, true),
      KindOf<ThingStatePVPSearch, Thing_5SeFix, &ThingStatePVPSearch::InitSearch>(ThingSearch, true),
      KindOf<ThingStatePVPSearchList, Thing_6SeLiFix, &ThingStatePVPSearchList::InitSearchList>(ThingSearchList, true),
      KindOf<ThingStatePVPPortal, Thing_7PoFix, kInitPortal>(ThingPortal),
      KindOf<ThingStatePVPDeadDrop, Thing_8DeFix, &ThingStatePVPDeadDrop::InitDeadDrop>(ThingDeadDrop),
      KindOf<ThingStatePVPThorn, Thing_9ThFix, &ThingStatePVPThorn::InitThron>(ThingThorn),
      KindOf<ThingStatePVPDropBox, Thing_10BoFix, &ThingStatePVPDropBox::InitDropBox>(ThingDropBox),
      KindOf<ThingStatePVPPickDrop, Thing_11PiDrFix, &ThingStatePVPPickDrop::InitPickDrop>(ThingPickDrop),
      KindOf<ThingStatePVPShop, Thing_12CastShopFix, &ThingStatePVPShop::InitShop>(PVPShop, true),
      KindOf<ThingStatePVPSpecial, Thing_80SpFix, &ThingStatePVPSpecial::InitSpecial>(GoodsType::ThingSpecial),
  };
  const ThingKind* kind = std::ranges::find(kKinds, type, &ThingKind::type);
  // `find` gives the end of the table for a type without an entry; callers get null instead and
  // must test for it.
  return kind == std::end(kKinds) ? nullptr : kind;
}

template <class T>
void DropEmptyEntries(Dictionary<int, Ref<T>>& things) {
  // The loop goes over the keys and not over the entries, because it removes entries as it goes.
  for (const int sid : things.Keys())
    if (!things[sid]) things.Remove(sid);
}

// Callers get an object even when there is no model: if "crate" cannot be loaded, they get a new
// object named "emptyGoods_crate". A loaded one is renamed to the requested name and switched on.
Object& Instantiate(const std::string& name, const std::string& path) {
  Object* object = name.empty() ? nullptr : Resources::LoadGO(name, path);
  if (!object) return Object::Create("emptyGoods_" + name);
  object->name = name;
  object->SetActive(true);
  return *object;
}

}  // namespace

using script::overload;

SceneGoods::SceneGoods(std::string sceneName) : sceneName_(std::move(sceneName)) {
  HOOK_NEW(sceneName_);
  // This is only the default. The loader is a field, so one that is set before Attach reads the
  // files instead.
  loader = [](const std::string& block, const std::string& path) {
    return LocalManager::Instance().LoadFile(block, path);
  };
}

SceneGoods::~SceneGoods() = default;

SceneGoods* SceneGoods::goods() {
  HOOK_AS("SceneGoods.get_goods", &SceneGoods::goods);
  const BattleWorld* world = BattleWorld::CurrentIfAny();
  // The result is null while there is no current world, so callers must test it.
  return world ? world->goods.get() : nullptr;
}

std::string SceneGoods::LoadedGoodsPath() const {
  HOOK_AS("SceneGoods.get_LoadedGoodsPath", &SceneGoods::LoadedGoodsPath, this);
  // With no name of its own, it asks for the active scene at each call, so the path follows a
  // change of scene.
  return "SceneGoods/" + (sceneName_.empty() ? Scenes::ActiveName() : sceneName_);
}

std::string SceneGoods::SavedGoodsPath() {
  HOOK_AS("SceneGoods.get_SavedGoodsPath", &SceneGoods::SavedGoodsPath);
  const Files::Path map = SceneMap::SavedMapPath();
  // The folder that holds the map is swapped for SceneGoods, and the file name stays:
  // "data/Maps/town.json" gives "data/SceneGoods/town.json".
  return map.parent_path().parent_path() / "SceneGoods" / map.filename();
}

void SceneGoods::SetMap(PVPSceneMap* battleMap) {
  HOOK(&SceneGoods::SetMap, this, battleMap);
  map_ = battleMap;
}

void SceneGoods::AttachThings(PVPSceneMap& onto, Action<> complete) {
  // The map has to be known first, because each collider enters it as soon as it is made.
  SetMap(&onto);
  Attach(SceneGoodsType::ThingStatePVP, std::move(complete));
}

void SceneGoods::Attach(SceneGoodsType type, Action<> complete) {
  HOOK(&SceneGoods::Attach, this, type, complete);
  // The test relies on the order of the enum's values. For a type outside the range nothing is
  // loaded, and `complete` is not called.
  if (type < SceneGoodsType::ThingStatePVP || type > SceneGoodsType::Character) return;
  // The stored callback doubles as the sign that a load is under way. While it is set, a second
  // Attach of the same sort returns without calling its own `complete`. Both sorts of things share
  // one field, and characters have the other. A call with an empty `complete` leaves the sign
  // unset.
  Action<>& underWay = type == SceneGoodsType::Character ? OnCompleteCharacter : OnCompleteThing;
  if (underWay) return;
  underWay = complete;
  // This clears the sign at the end of the scope, whichever way the method is left. It runs after
  // `complete`, so a callback that calls Attach for the same sort again finds the sign still set
  // and gets nothing.
  AtEnd done(this, [&underWay](SceneGoods&) { underWay = {}; });
  if (type == SceneGoodsType::Character) {
    const std::string path = LoadedGoodsPath() + ".ch.json";
    allCharacter = ReadGoodsFile<CharacterWrapper>(path, loader(dataBlock, path));
  } else {
    LoadThings(type);
  }
  if (complete) complete();
}

void SceneGoods::LoadThings(SceneGoodsType type) {
  const std::string path = LoadedGoodsPath() + ".th.json";
  allThing = ReadGoodsFile<ThingWrapper>(path, loader(dataBlock, path));
  for (const ThingWrapper& record : allThing) {
    // A record that ThingCheck refuses puts nothing into the battle, but it stays listed in
    // allThing.
    if (ThingCheck && !ThingCheck(record)) continue;
    if (type == SceneGoodsType::ThingStatePVE) {
      AddRecordPVE(record);
      continue;
    }
    // Position and Forward divide by the record's precision, which ReadGoodsFile has already made
    // positive.
    AttachThingStatePVP({ThingGoods(record.id, GoodsType(record.type)), record.modelName, record.extraId,
                         ObjectFor(record.modelName, record.modelRoot, nullptr), record.Position(), record.Forward(),
                         record.modelFixCollider, record.modelFixTrigger, record.precision});
  }
}

// Null can mean an unknown type as well as an unknown id.
const Thing_Fix* SceneGoods::RowOf(GoodsType type, int id) {
  const ThingKind* kind = FindKind(type);
  return kind ? kind->row(id) : nullptr;
}

Object* SceneGoods::ObjectFor(const std::string& name, const std::string& path, Object* parent) const {
  // Without a root no object is made, even if a parent is given, and the thing exists as state
  // alone.
  return root ? &CreateGO(name, parent ? parent : root.Get(), {}, path) : nullptr;
}

ThingStatePVP* SceneGoods::AddThingStatePVP(int aid, FPVec3 position, FPVec3 forward, Object* parent) {
  HOOK(overload<ThingStatePVP*(int, FPVec3, FPVec3, Object*)>(&SceneGoods::AddThingStatePVP), this, aid, position,
       forward, parent);
  return AddThingStatePVP(aid % Goods::IDPOWER, GoodsType(aid / Goods::IDPOWER), position, forward, parent);
}

ThingStatePVP* SceneGoods::AddThingStatePVP(int id, GoodsType type, FPVec3 position, FPVec3 forward, Object* parent) {
  HOOK(overload<ThingStatePVP*(int, GoodsType, FPVec3, FPVec3, Object*)>(&SceneGoods::AddThingStatePVP), this, id, type,
       position, forward, parent);
  // A portal counts as having no row here, so this overload never adds one. The overloads that
  // take a name or an object do accept portals.
  const Thing_Fix* row = type == GoodsType::ThingPortal ? nullptr : RowOf(type, id);
  if (!row) return nullptr;
  // The position is already in metres, so the precision passed here matters only for the colliders
  // made from the models.
  return AddThingStatePVP(id, type, row->modelName, row->modelRoot, position, forward, row->modelFixCollider,
                          row->modelFixTrigger, GoodsWrapper::kUsualPrecision, parent);
}

ThingStatePVP* SceneGoods::AddThingStatePVP(int id, GoodsType type, const std::string& name, const std::string& path,
                                            FPVec3 position, FPVec3 forward, int collider, int trigger, int precision,
                                            Object* parent) {
  HOOK(overload<ThingStatePVP*(int, GoodsType, const std::string&, const std::string&, FPVec3, FPVec3, int, int, int,
                               Object*)>(&SceneGoods::AddThingStatePVP),
       this, id, type, name, path, position, forward, collider, trigger, precision, parent);
  return AttachThingStatePVP(
      {ThingGoods(id, type), name, "", ObjectFor(name, path, parent), position, forward, collider, trigger, precision});
}

ThingStatePVP* SceneGoods::AddThingStatePVP(int id, GoodsType type, Object* object, FPVec3 position, FPVec3 forward,
                                            int collider, int trigger, int precision, Object* parent) {
  HOOK(overload<ThingStatePVP*(int, GoodsType, Object*, FPVec3, FPVec3, int, int, int, Object*)>(
           &SceneGoods::AddThingStatePVP),
       this, id, type, object, position, forward, collider, trigger, precision, parent);
  if (!object) return nullptr;
  // The caller's own object is moved, turned and set back to a scale of 1. It keeps its present
  // parent if `parent` is null.
  ResetGoodsGOPVP(object, position, forward, parent);
  return AttachThingStatePVP(
      {ThingGoods(id, type), object->name, "", object, position, forward, collider, trigger, precision});
}

ThingStatePVP* SceneGoods::AttachThingStatePVP(const Order& order) {
  HOOK(&SceneGoods::AttachThingStatePVP, this, order);
  const ThingKind* kind = FindKind(order.identity.type);
  // A type without an entry still becomes a thing, of the plain base class and without any row
  // data.
  const std::shared_ptr<ThingStatePVP> thing = kind ? kind->make() : std::make_shared<ThingStatePVP>();
  thing->registry = this;
  thing->name = order.name;
  thing->quadTrans.node = thing->obj = order.object;
  thing->quadTrans.SetPosition(order.position);
  thing->quadTrans.SetForward(order.forward);
  // RowOf finds a row only through a kind, so `kind` cannot be null in this branch. A portal that
  // has no row is set up from its id alone.
  if (const Thing_Fix* row = RowOf(order.identity.type, order.identity.id))
    kind->init(*thing, *row, order.extraId);
  else if (auto* portal = dynamic_cast<ThingStatePVPPortal*>(thing.get()))
    portal->InitPortal(order.identity.id);

  // Register gives the thing its SID, which Index uses as a key, so it must come first.
  Register(thing, order.identity);
  Index(*thing);
  if (kind && kind->onTheMap) allShowOnUI.push_back(thing.get());
  // Each of the two models is optional: a number without a row adds no collider.
  for (const int model : {order.collider, order.trigger}) AttachModelFixPVP(*thing, model, order.precision);
  return thing.get();
}

void SceneGoods::Register(std::shared_ptr<ThingState> thing, ThingGoods identity) {
  // SIDs start at 1 and are one more than the slot's index, so the first thing has SID 1 in slot
  // 0. RemoveThingState empties slots without erasing them; otherwise the size would shrink and a
  // number could be given out twice.
  identity.SID = int(allThingState.size()) + 1;
  // The identity goes in before the package sees the thing, because PutInItem files it by its
  // type. The package then keeps a pointer into the thing, which stays valid as the vector grows,
  // since the thing itself does not move.
  thing->InitGoods(identity);
  gPackage.PutInItem(&thing->goods);
  allThingState.push_back(std::move(thing));
}

// The tests are independent, so one thing can land in several indexes. Portals are filed by the id
// of their kind, the other dictionaries by SID. A later lighthouse takes the place of an earlier
// one in PVPPharos.
void SceneGoods::Index(ThingStatePVP& thing) {
  const int sid = thing.goods.SID;
  if (auto* lighthouse = dynamic_cast<ThingStatePVPPharos*>(&thing)) PVPPharos = lighthouse;
  if (auto* portal = dynamic_cast<ThingStatePVPPortal*>(&thing)) allThingStatePortal.Add(thing.goods.id, portal);
  if (auto* breakable = dynamic_cast<ICanBreakbleThing*>(&thing)) allCanBreakbleThing.Add(sid, breakable);
  if (auto* bush = dynamic_cast<ThingStatePVPThorn*>(&thing)) allThornThing.Add(sid, bush);
  if (auto* stack = dynamic_cast<ThingStatePVPPickDrop*>(&thing)) allDropPick.Add(sid, stack);
  if (auto* special = dynamic_cast<ThingStatePVPSpecial*>(&thing)) sPackage.PutInItem(special->tspvp.get());
}

TSColliderQuad* SceneGoods::AttachModelFixPVP(ThingStatePVP& thing, int model, FP precision, bool colliderMap) {
  HOOK(&SceneGoods::AttachModelFixPVP, this, thing, model, precision, colliderMap);
  const ModelFix* row = StaticData::Current().StaticFix<ModelFix>(model);
  // Nothing is added and the result is null if the model has no row, the precision is not above 0,
  // or FromModel makes no collider.
  auto made = row && precision > 0 ? TSColliderQuad::FromModel(thing.quadTrans, *row, precision) : nullptr;
  if (!made) return nullptr;
  // The thing takes ownership before the map hears of the collider. Its list holds pointers, so
  // the collider stays where it is when the list grows. RemoveThingState takes it off the map
  // again.
  TSColliderQuad& collider = *thing.colliders.emplace_back(std::move(made));
  if (colliderMap && map_) map_->ColliderEnter(collider);
  return &collider;
}

ThingState* SceneGoods::GetThingState(int sid) const {
  HOOK(&SceneGoods::GetThingState, this, sid);
  // SID 3 reads slot 2. The result is null for a number out of range and also for a removed thing,
  // whose slot is empty.
  return sid >= 1 && sid <= int(allThingState.size()) ? allThingState[sid - 1].get() : nullptr;
}

void SceneGoods::RemoveThingState(int sid) {
  HOOK(&SceneGoods::RemoveThingState, this, sid);
  ThingState* thing = GetThingState(sid);
  if (!thing) return;
  // The thing is parked here and not freed, so `thing` stays usable for the rest of this method.
  // Pointers held elsewhere stay valid until the next SyncFrame clears the list.
  removed_.push_back(std::move(allThingState[sid - 1]));
  gPackage.TakeOutItem(&thing->goods);
  if (auto* special = dynamic_cast<ThingStatePVPSpecial*>(thing)) sPackage.TakeOutItem(special->tspvp.get());
  if (auto* placed = dynamic_cast<ThingStatePVP*>(thing); placed && map_)
    for (const auto& collider : placed->colliders) map_->ColliderExit(*collider);
  thing->Retire();
}

void SceneGoods::RemoveThingStateDelay(int sid) {
  HOOK(&SceneGoods::RemoveThingStateDelay, this, sid);
  // The same SID may be queued twice: the second removal finds an empty slot and does nothing.
  delaySIDs.push_back(sid);
}

void SceneGoods::SyncFrame() {
  HOOK(&SceneGoods::SyncFrame, this);
  // This comes before the removals below, so that things removed now last until the next frame.
  removed_.clear();
  // The queue is emptied before the loop starts. A SID that is queued during a removal therefore
  // waits for the next frame and does not change the list being walked.
  for (const int sid : std::exchange(delaySIDs, {})) RemoveThingState(sid);
  for (const auto& [sid, bush] : allThornThing) {
    // The entry of a removed thing can stay here as an empty reference until ClearThornDicData
    // drops it.
    if (!bush) continue;
    bush->TimeUpdate();
    bush->BurnUpdate();
    if (bush->needDes) bush->DesThorn();
  }
  for (const auto& [sid, stack] : allDropPick) {
    if (!stack) continue;
    stack->UpdateTime();
    if (stack->needDes) stack->Des();
  }
}

void SceneGoods::ClearCanBreakbleDicData() {
  HOOK(&SceneGoods::ClearCanBreakbleDicData, this);
  DropEmptyEntries(allCanBreakbleThing);
}

void SceneGoods::ClearThornDicData() {
  HOOK(&SceneGoods::ClearThornDicData, this);
  DropEmptyEntries(allThornThing);
}

void SceneGoods::Hash(StateHash& hash) const {
  for (const auto& entry : allThingState) {
    const auto* thing = dynamic_cast<const ThingStatePVP*>(entry.get());
    // This passes over the empty slots of removed things as well as things that are not PVP. The
    // rest go in by rising SID.
    if (!thing) continue;
    hash.Add(thing->goods.SID, thing->goods.AID, thing->goods.valuable, thing->quadTrans.position);
    thing->Hash(hash);
  }
}

void SceneGoods::ParseAID(int aid, GoodsType& type, int& id) {
  HOOK(overload<void(int, GoodsType&, int&)>(&SceneGoods::ParseAID), aid, type, id);
  // An AID is the type times IDPOWER plus the id. If IDPOWER were 1000, 7012 would split into type
  // 7 and id 12.
  type = GoodsType(aid / Goods::IDPOWER);
  id = aid % Goods::IDPOWER;
}

bool SceneGoods::ParseAID(int aid, ItemType& type, int& id) {
  HOOK(overload<bool(int, ItemType&, int&)>(&SceneGoods::ParseAID), aid, type, id);
  const auto kind = GoodsType(aid / Goods::IDPOWER);
  // For a type that is no item the outputs become None and 0, so callers must look at the result
  // before they use them.
  type = IsItem(kind) ? GoodsItemPlugins::ToItem(kind) : ItemType::None;
  id = IsItem(kind) ? aid % Goods::IDPOWER : 0;
  return IsItem(kind);
}

int SceneGoods::CapsuleAID(GoodsType type, int id) {
  HOOK(overload<int(GoodsType, int)>(&SceneGoods::CapsuleAID), type, id);
  return Goods(id, type).AID;
}

int SceneGoods::CapsuleAID(ItemType type, int id) {
  HOOK(overload<int(ItemType, int)>(&SceneGoods::CapsuleAID), type, id);
  return CapsuleAID(GoodsItemPlugins::ToGoods(type), id);
}

Object& SceneGoods::CreateGO(const std::string& name, Object* parent, Vec3 localPosition, const std::string& path) {
  HOOK(&SceneGoods::CreateGO, name, parent, localPosition, path);
  Object& object = Instantiate(name, path);
  // The parent is set first, because the local position and rotation below are relative to it.
  if (parent) object.SetParent(parent);
  object.SetLocalPosition(localPosition);
  object.SetLocalRotation({});
  return object;
}

Object& SceneGoods::CreatGoodsGOPVP(const std::string& name, FPVec3 position, FPVec3 forward, Object* parent,
                                    const std::string& path) {
  HOOK(&SceneGoods::CreatGoodsGOPVP, name, position, forward, parent, path);
  Object& object = Instantiate(name, path);
  ResetGoodsGOPVP(&object, position, forward, parent);
  return object;
}

Object& SceneGoods::CreatGoodsGOPVE(const std::string& name, Vec3 position, Vec3 forward, Object* parent,
                                    const std::string& path) {
  HOOK(&SceneGoods::CreatGoodsGOPVE, name, position, forward, parent, path);
  Object& object = Instantiate(name, path);
  ResetGoodsGOPVE(&object, position, forward, parent);
  return object;
}

void SceneGoods::ResetGoodsGOPVP(Object* object, FPVec3 position, FPVec3 forward, Object* parent) {
  HOOK(&SceneGoods::ResetGoodsGOPVP, object, position, forward, parent);
  // A PVP position is in world space, so the shared step gets a zero position and the real one is
  // set once the parent is in place. Under an unturned, unscaled parent at x = 10, a position of x
  // = 12 ends up as a local x of 2. The facing is still applied relative to the parent.
  ResetGoodsGOPVE(object, {}, forward.ToFloat(), parent);
  if (object) object->SetPosition(position.ToFloat());
}

void SceneGoods::ResetGoodsGOPVE(Object* object, Vec3 position, Vec3 forward, Object* parent) {
  HOOK(&SceneGoods::ResetGoodsGOPVE, object, position, forward, parent);
  if (!object) return;
  if (parent) object->SetParent(parent);
  object->SetLocalPosition(position);
  object->SetLocalRotation(Quat::LookRotation(forward));
  object->SetLocalScale(Vec3::One());
}

const bool kSceneGoodsConstants =
    script::Expose<&SceneGoods::dataBlock, &SceneGoods::WrapperHead, &SceneGoods::WrapperTail>();
LIVE_FIELDS(SceneGoods, OnCompleteThing, OnCompleteCharacter, loader, ThingCheck, map_);
TYPES(SceneGoods, SceneGoodsType);

}  // namespace game
