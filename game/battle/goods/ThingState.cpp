/*
 * Gives a thing its identity and ties it to the scene object that may show it. InitGoods stores
 * the identity, works out the thing's value, completes its name and links the view; Retire undoes
 * the tie. The object is optional, so the code checks for it before each use.
 */
#include "game/battle/goods/ThingState.h"

#include "game/battle/goods/GoodsFiles.h"
#include "game/data/tables/rows/Things.h"

namespace game {
namespace {

IThingView* ViewOn(Ref<Object> object) {
  return object ? object->Get<IThingView>() : nullptr;
}

}  // namespace

// `state` must be set first, as RecheckValue may ask it.
void ThingGoods::InitState(ThingState* thing) {
  HOOK(&ThingGoods::InitState, this, thing);
  state = thing;
  RecheckValue();
}

void ThingGoods::RecheckValue() {
  HOOK(&ThingGoods::RecheckValue, this);
  using enum GoodsType;
  // These five kinds are valuable whatever their state; others ask IsWorthTaking. The result is
  // stored, so call this again when that answer changes.
  const bool always =
      type == ThingPharos || type == ThingArms || type == ThingEquip || type == ThingPick || type == ThingPickDrop;
  valuable = always || (state && state->IsWorthTaking());
}

void ThingState::InitGoods(const ThingGoods& identity) {
  HOOK(&ThingState::InitGoods, this, identity);
  goods = identity;
  goods.InitState(this);
  // The SID is appended, so call this once per thing: "Box" with SID 12 becomes "Box12", and a
  // second call would make "Box1212".
  name += std::to_string(goods.SID);
  if (!obj) return;
  obj->name = name;
  if (auto* marker = obj->Get<ThingCompile>()) DestroyNow(marker);
  if (IThingView* view = ViewOn(obj)) Guarded("the view of a thing", [&] { view->Link(*this); });
}

void ThingState::PlayHurtAnim() {
  HOOK(&ThingState::PlayHurtAnim, this);
  if (IThingView* view = ViewOn(obj)) view->PlayHurtAnim();
}

void ThingState::Retire() {
  // References end before the object does. A view ends its object itself, so only an object
  // without one is destroyed here.
  Expire();
  if (IThingView* view = ViewOn(obj)) return view->Leave();
  if (obj) DestroyNow(obj.Get());
}

void ThingStatePVP::InitStatePVP(const Thing_Fix& row) {
  HOOK(&ThingStatePVP::InitStatePVP, this, row);
  thingName = row.name;
  talkTitle = row.talkTitle;
  // Converting to FP before dividing keeps the fraction: 150 becomes 1.5.
  distanceToAction = FP(row.distanceToAction) / RatioParameter;
}

void ThingStatePVP::OnQuadTriggerEnter(TSColliderQuad& other) {
  HOOK(&ThingStatePVP::OnQuadTriggerEnter, this, other);
}

void ThingStatePVP::OnQuadTriggerExit(TSColliderQuad& other) {
  HOOK(&ThingStatePVP::OnQuadTriggerExit, this, other);
}

const bool kThingStateConstants = script::Expose<&ThingState::RatioParameter>();
TYPES(ThingGoods, ThingState, ThingStatePVP);
LIVE_FIELDS(ThingStatePVP, colliders);

}  // namespace game
