#include "game/battle/hud/HudActions.h"

#include "game/battle/entities/Contexts.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/input/InputService.h"
#include "game/battle/input/RoleInputButton.h"
#include "game/battle/rules/CastItems.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/views/ViewPlayer.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {
namespace {

PlayerEntity* LocalPlayer() {
  return BattleWorld::CurrentIfAny() ? Service<PlayerService>().mainPlayer.Get() : nullptr;
}

InputService* LocalInput() {
  return LocalPlayer() ? dynamic_cast<InputService*>(&Service<IInputService>()) : nullptr;
}

int KeyOfStack(const ItemInfo& stack) {
  return stack.itemID + Whole(Parameter::ItemPacking) * int(stack.itemType);
}

// OfferOf names a weapon, and says whether it is better than the hero's. A weapon that the hero has not brought along
// cannot be taken home, which is said only if it is better.
std::string OfferOf(const PlayerEntity& own, const ThingStatePVPArms& arm) {
  constexpr TxT kBetterThanYours{19136}, kNoBetterThanYours{19137}, kStaysHere{19157};
  const auto* row = StaticData::Current().StaticFix<WeaponCommonFix>(arm.thingArmsID);
  if (!row) return "";
  if (IsNoBetter(own, arm)) return TxTExtensions::txt_f(kNoBetterThanYours, row->Name);
  const bool hasOne = GradeOfWeapon(own.role().allRoleEquips.Get(EquipShowType::Weapon).id) > 0;
  const std::string words = hasOne ? TxTExtensions::txt_f(kBetterThanYours, row->Name) : row->Name;
  return arm.dropped && arm.dropped->broughtBy == own.number() ? words : TxTExtensions::txt_f(kStaysHere, words);
}

// Armour found in a match is only for show: no blow takes it into account.
std::string OfferOf(const PlayerEntity&, const ThingStatePVPEquip& armour) {
  constexpr TxT kOnlyForShow{19156};
  const auto* row = StaticData::Current().StaticFix<EquipFix>(armour.thingEquipID);
  if (!row) return "";
  return TxTExtensions::txt_f(kOnlyForShow, row->EquibName);
}

}  // namespace

HudActions& HudActions::Current() {
  static HudActions ofMatches;
  HudActions* ofStop = Provided<HudActions>();
  return ofStop ? *ofStop : ofMatches;
}

void PressInMatch(PVPKeyCode key, InputCmdUseType use, int id, int count) {
  RoleInputButton::SetClickData(id, count, int(use));
  RoleInputButton::SetButtonTouch(key, true);
}

void HudActions::Take(const Container&, const ItemInfo& stack) {
  PressInMatch(PVPKeyCode::ListItem, InputCmdUseType::ListItem, KeyOfStack(stack), stack.itemCount);
}

void HudActions::TakeAll(const Container& from) {
  PressInMatch(PVPKeyCode::AllListItem, InputCmdUseType::AllListItem, from.listId, 0);
}

void HudActions::CloseList(const Container&) {
  PressInMatch(PVPKeyCode::CloseListItem, InputCmdUseType::CloseListItem, 0, 0);
}

void HudActions::Drop(const ItemInfo& stack) {
  HOOK(&HudActions::Drop, this, stack);
  PressInMatch(PVPKeyCode::Drop, InputCmdUseType::DropItem, KeyOfStack(stack), stack.itemCount);
}

void HudActions::Throw(Vec2 stick) {
  RoleInputButton::SetButtonTouch(PVPKeyCode::Stone, true);
  RoleInputButton::SetJoyStick(PVPKeyCode::Stone, FPVec2::FromFloat(stick));
}

void HudActions::FindWayOut() {
  if (InputService* input = LocalInput()) input->FindWayOut();
}

HudActions::Vitals HudActions::HeroVitals() const {
  const PlayerEntity* own = LocalPlayer();
  if (!own) return {};
  return {own->truth().currHp.ToFloat(), own->MaxHp().ToFloat(), own->role().UI.vit.ToFloat()};
}

int HudActions::WeaponInHand() const {
  const PlayerEntity* own = LocalPlayer();
  return own ? own->weaponInHand() : RelayRoleNet::kBareHands;
}

bool HudActions::IsSearching() const {
  PlayerEntity* own = LocalPlayer();
  const auto* predicted = own ? own->Find<OperateDataComponent>() : nullptr;
  return predicted && predicted->currentRequest.state() == PlayerBehaviorState::SearchItem;
}

bool HudActions::IsChased() const {
  const PlayerEntity* own = LocalPlayer();
  return own && std::ranges::any_of(Contexts::sharedInstance().monster.GetEntities(), [own](MonsterEntity* monster) {
           return !monster->monsState().isDead && monster->monsState().threatPlayerTarget == own;
         });
}

int HudActions::Dressing() const {
  return kBandage;
}

const ArmCommonFix* HudActions::FromHome(EquipShowType slot) const {
  const PlayerEntity* own = LocalPlayer();
  const RoleNetEquipData* worn = own ? own->role().allRoleEquips.Find(slot) : nullptr;
  const bool isOwn = worn && worn->broughtBy == own->number() && model::Arms().Owns(worn->guid);
  return isOwn ? worn->fix.get() : nullptr;
}

std::string HudActions::NameOf(const IHpBar& owner) const {
  const auto* figure = dynamic_cast<const ViewPlayer*>(&owner);
  return figure ? figure->Name() : "";
}

PlaceSketch HudActions::Sketch() const {
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  return battle && battle->place ? PlaceSketch::Of(*battle) : PlaceSketch{};
}

std::string HudActions::OfferedFind() const {
  const InputService* input = LocalInput();
  const ThingStatePVP* ahead = input ? input->thingOthers.Get() : nullptr;
  if (const auto* arm = dynamic_cast<const ThingStatePVPArms*>(ahead))
    return arm->isThrown ? arm->thingName : OfferOf(*LocalPlayer(), *arm);
  if (const auto* armour = dynamic_cast<const ThingStatePVPEquip*>(ahead)) return OfferOf(*LocalPlayer(), *armour);
  return ahead ? ahead->thingName : "";
}

bool HudActions::IsAtStall() const {
  const InputService* input = LocalInput();
  return input && input->checkData.touchType == TouchType::Shop;
}

TouchOffer HudActions::Offered() const {
  const InputService* input = LocalInput();
  if (!input) return {};
  using enum TouchType;
  const TouchType type = input->checkData.touchType == Shop ? Search : input->checkData.touchType;
  if ((type != Pick && type != Search) || !input->thingOthers) return {type};
  return {type, input->thingOthers->quadTrans.position.ToFloat()};
}

std::vector<HudActions::Thing> HudActions::Things() const {
  std::vector<Thing> things;
  const BattleWorld* battle = BattleWorld::CurrentIfAny();
  if (!battle || !battle->goods) return things;
  for (const Ref<ThingState>& listed : battle->goods->allShowOnUI)
    if (auto* thing = dynamic_cast<ThingStatePVP*>(listed.Get()))
      things.push_back({thing, thing->quadTrans.position.ToFloat()});
  return things;
}

}  // namespace game
