// What the touch key does: it uses the thing ahead or the portal underfoot, and walks the player up to a thing that is
// a few steps away.
#include "game/battle/geometry/ToolsUtil.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/input/InputService.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

void ShowPrompt(TouchType type, bool shown) {
  PostToHud(shown ? PvP_RoleUseItemTip::ShowTouch : PvP_RoleUseItemTip::HideTouch, type);
  PostToHud(shown ? PvP_RoleSkillPanel::Mobile_ShowTouch : PvP_RoleSkillPanel::Mobile_HideTouch, type);
}

// ShowThingPrompt shows one prompt at most, and hides all others. For a shop it shows the prompt for searching.
void ShowThingPrompt(TouchType offer) {
  using enum TouchType;
  const TouchType shown = offer == Shop ? Search : offer;
  for (const TouchType type : {Pick, Search, Thorn, Shop}) ShowPrompt(type, type == shown);
  if (shown != Pick && shown != Search) PostToHud(PVP_RoleObjTagIconPanel::SetHidePickTag, true);
}

void ShowWalkingUp(bool walking) {
  PostToHud(PvP_RoleUseItemTip::SetTouch, walking);
  PostToHud(PvP_RoleSkillPanel::Mobile_SetTouch, walking);
}

TouchType TouchFor(GoodsType kind) {
  using enum GoodsType;
  if (kind == ThingPharos || kind == ThingSearch || kind == ThingSearchList || kind == ThingDeadDrop)
    return TouchType::Search;
  // Armour is picked up like a weapon: it lies on the same amber mat, and the rules allow it.
  if (kind == ThingArms || kind == ThingPick || kind == ThingPickDrop || kind == ThingEquip) return TouchType::Pick;
  return kind == ThingThorn ? TouchType::Thorn : kind == PVPShop ? TouchType::Shop : TouchType::None;
}

ThingStatePVP* NearestThing(const GridNodePVP& cell, FPVec3 point, int exceptSID) {
  ThingStatePVP* nearest = nullptr;
  FP least = FP::Max();
  for (auto each = cell.thingOthers.rbegin(); each != cell.thingOthers.rend(); ++each) {
    if (*each && (*each)->goods.SID == exceptSID) continue;
    const FP distance = *each ? ToolsUtil::GetDistance((*each)->quadTrans.position, point) : FP::Max();
    if (distance >= least) continue;
    least = distance;
    nearest = each->Get();
  }
  return nearest;
}

// ThornsBeside returns the nearest thorns within two steps, whichever way the player faces. The way out ends a step
// before thorns, and the pointer may turn the hero away from them.
ThingStatePVP* ThornsBeside(FPVec3 place) {
  constexpr FP kTwoSteps = FP::FromFloat(2.5);
  ThingStatePVP* nearest = nullptr;
  FP least = kTwoSteps;
  for (const auto& [SID, bush] : SceneGoods::goods()->allThornThing) {
    const FP distance = bush ? ToolsUtil::GetDistance(bush->quadTrans.position, place) : least;
    if (distance >= least) continue;
    least = distance;
    nearest = bush.Get();
  }
  return nearest;
}

}  // namespace

void InputService::UpdateTrigger(FPVec3 point) {
  HOOK_OVER(&InputService::UpdateTrigger, IInputService::UpdateTrigger, this, point);
  const GridNodePVP* searchGrid = map_ ? map_->GetNodeGridOnMap(point) : nullptr;
  // The cells of a wall know no things, so a hero who faces a wall is offered what lies underfoot.
  if (searchGrid && searchGrid->nodeType != GridNode::kUsable) searchGrid = map_->GetNodeGridOnMap(playerPos());
  if (!searchGrid) return;
  if (HasLeftExchangedWeapon()) laidDownSID = 0;
  thingOthers = NearestThing(*searchGrid, point, laidDownSID);
  if (!thingOthers && slef && CastItemCount(*slef, CastItem::Oil) > 0) thingOthers = ThornsBeside(playerPos());
  const int sid = thingOthers ? thingOthers->goods.SID : 0;
  const bool changed = std::exchange(offeredSID_, sid) != sid;
  if (changed) hasWarned_ = false;
  if (!std::exchange(searchReset, false) && !changed) return;
  checkData.touchType = OffersPortal() ? TouchType::Portal : TouchType::None;
  if (thingOthers) PickOrSearch(*thingOthers);
  ShowThingPrompt(checkData.touchType);
}

// HasLeftExchangedWeapon is true when the player has moved away from the weapon that was exchanged. Until then the
// touch key ignores that weapon, because a second press would exchange the two again.
bool InputService::HasLeftExchangedWeapon() const {
  const auto* thing = BattleWorld::Current().goods->Find<ThingStatePVP>(laidDownSID);
  return !thing || !ToolsUtil::ContainDistance(thing->quadTrans.position, playerPos(), 1);
}

void InputService::PickOrSearch(ThingStatePVP& thing) {
  HOOK(&InputService::PickOrSearch, this, thing);
  const TouchType type = TouchFor(thing.goods.type);
  const auto* bush = dynamic_cast<const ThingStatePVPThorn*>(&thing);
  if (type == TouchType::None || (bush && (bush->burnData.inBurn || CastItemCount(*slef, CastItem::Oil) < 1))) return;
  checkData.touchType = type;
  if (type == TouchType::Thorn) return;
  PostToHud(PVP_RoleObjTagIconPanel::SetPosition, thing.quadTrans.position.ToFloat(),
            type == TouchType::Pick ? PVPKeyCode::Pick : PVPKeyCode::Search);
}

void InputService::ResetTrigger(GridNodePVP* cell) {
  HOOK_OVER(&InputService::ResetTrigger, IInputService::ResetTrigger, this, cell);
  if (!cell) return;
  thingPortal = dynamic_cast<ThingStatePVPPortal*>(cell->thingPortal.Get());
  const bool offered = OffersPortal();
  if (offered || checkData.touchType == TouchType::Portal)
    checkData.touchType = offered ? TouchType::Portal : TouchType::None;
  ShowPrompt(TouchType::Portal, offered);
  searchReset = true;
}

bool InputService::OffersPortal() const {
  return thingPortal && !thingPortal->autoPortal;
}

void InputService::Touch(InputCmd& input) {
  HOOK(&InputService::Touch, this, input);
  const TouchType type = checkData.touchType;
  if (type == TouchType::None || type == TouchType::Thorn || WarnsOfWorseWeapon()) return;
  if (type == TouchType::Portal)
    thingPortal ? input.Use(InputCmdUseType::Portal, thingPortal->goods.SID)
                : PostToHud(PvP_RoleSkillPanel::PortalHide);
  else
    thingOthers ? input.Use(InputCmdUseType::Collect, thingOthers->goods.SID)
                : PostToHud(PVP_RoleObjTagIconPanel::SetHidePickTag, true);
}

// WarnsOfWorseWeapon makes the player press twice for a weapon that is no better, because a player who gathers things
// one after the other would give a good weapon away unawares.
bool InputService::WarnsOfWorseWeapon() {
  constexpr TxT kPressAgain{19159};
  const auto* arm =
      checkData.touchType == TouchType::Pick ? dynamic_cast<ThingStatePVPArms*>(thingOthers.Get()) : nullptr;
  if (!arm || !IsNoBetter(*slef, *arm) || std::exchange(hasWarned_, true)) return false;
  const auto* row = StaticData::Current().StaticFix<WeaponCommonFix>(arm->thingArmsID);
  Tell(*slef, PVP_RoleShowLogPanel::ShowStringData, TxTExtensions::txt_f(kPressAgain, row->Name));
  return true;
}

// LeadsTo is true if the player's steps do not contradict the order for this thing: the player may run on towards it,
// and something that is only picked up is taken before the player goes on.
bool InputService::LeadsTo(const ThingStatePVP& thing) const {
  const bool picksUp = TouchFor(thing.goods.type) == TouchType::Pick && !autoTarget;
  const FPVec3 way = ToolsUtil::GetRelative(playerPos(), thing.quadTrans.position);
  return picksUp || Dot(JoyStickToWorld(joyMove), way) > 0;
}

// AutoMoveCollect walks the player up to a thing out of reach. The order waits until the player is there.
void InputService::AutoMoveCollect(InputCmd& input) {
  HOOK(&InputService::AutoMoveCollect, this, input);
  const auto wanted =
      input.Uses(InputCmdUseType::Collect) ? BattleWorld::Current().goods->Find<ThingStatePVP>(input.useID) : nullptr;
  const bool isFar =
      wanted && !ToolsUtil::ContainDistance(wanted->quadTrans.position, playerPos(), wanted->distanceToAction);
  if (isFar || autoTarget) ShowWalkingUp(isFar);
  autoTarget = isFar ? wanted : nullptr;
  if (!isFar) return;
  input.ClearUse();
  input.SetJoyStickLeft(ToolsUtil::GetRelative(playerPos(), wanted->quadTrans.position));
}

// AutoPortalCheck sends a player from island to island. It ends any walk that the player had asked for, because the
// player may want to search the next island first.
void InputService::AutoPortalCheck(InputCmd& input) {
  HOOK(&InputService::AutoPortalCheck, this, input);
  if (!thingPortal || !thingPortal->autoPortal || !thingPortal->canPortal) return;
  input.Use(InputCmdUseType::Portal, thingPortal->goods.SID);
  autoTarget = nullptr;
  hands_.Forget();
  wayOut_.End();
  if (BehaviorTree_Lockstep* guide = Guide()) guide->SetEnabled(false);
}

void InputService::ClearThing() {
  HOOK(&InputService::ClearThing, this);
  thingPortal = nullptr;
  thingOthers = nullptr;
  offeredSID_ = 0;
}

FPVec3 InputService::playerPos() const {
  HOOK_AS("InputService.get_playerPos", &InputService::playerPos, this);
  return slef->Get<OPPositionComponent>().value;
}

}  // namespace game
