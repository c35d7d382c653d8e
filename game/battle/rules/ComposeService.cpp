/*
 * Makes, repairs, swaps and drops weapons. A player has two sources of them: the crafted chain in
 * `currWeaponBag`, whose links are rows of WeaponFix joined by `composeId`, and the weapon in the
 * role's equipment slot, which was brought along or found. The weapon in hand is a third thing, a
 * component that holds just an id, and ChangeWeapon sets it. Crafting pays materials, retires the
 * link before and takes the new one in hand; taking up a found weapon drops the old one, then
 * replaces the slot and its share in the attributes.
 */
#include "game/battle/rules/ComposeService.h"

#include "game/battle/goods/SceneGoods.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/Parameters.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Item_Fix.h"
#include "game/data/tables/rows/Things.h"

namespace game {
namespace {

// A WeaponRecipe counts the materials. Slots that name the same material add up.
using WeaponRecipe = Dictionary<int, int>;

// Slots with a need of 0 are left out, which also keeps TimesAffordable from dividing by 0. The
// slots (7, 2), (7, 3) and (9, 0) give 5 of material 7 and nothing else.
WeaponRecipe RecipeOf(std::initializer_list<std::pair<int, int>> slots) {
  WeaponRecipe recipe;
  for (const auto& [material, need] : slots)
    if (need > 0) recipe[material] += need;
  return recipe;
}

WeaponRecipe Making(const WeaponFix& row) {
  return RecipeOf({{row.mat0, row.mat0Need}, {row.mat1, row.mat1Need}, {row.mat2, row.mat2Need}});
}

// One step restores `singleTimeRepair` points of wear.
WeaponRecipe OneRepairStep(const WeaponFix& row) {
  return RecipeOf({{row.repair0, row.repairNeed0}, {row.repair1, row.repairNeed1}, {row.repair2, row.repairNeed2}});
}

// TimesAffordable is 0 for a recipe without materials, which therefore cannot be used.
int TimesAffordable(const PlayerEntity& player, const WeaponRecipe& recipe) {
  // The scarcest material decides: with 7 and 6 in the bag and needs of 2 and 3, the result is the
  // lesser of 3 and 2. The huge start value never gets out, since a recipe that is not empty
  // lowers it.
  int times = recipe.Empty() ? 0 : std::numeric_limits<int>::max();
  for (const auto& [material, need] : recipe)
    times = std::min(times, CountInBag(player, ItemType::Material_Battle, material) / need);
  return times;
}

// PayMaterials fails for an overloaded bag. Only the first material can be refused, because each payment makes the bag
// lighter.
bool PayMaterials(PlayerEntity& player, const WeaponRecipe& recipe, int times) {
  for (const auto& [material, need] : recipe)
    if (!Service<ItemService>().SetItem(player, ItemType::Material_Battle, material, -need * times)) return false;
  return true;
}

// The result is null for an id without a row. Callers pass 0 for no weapon, so the table must have
// no row 0.
const WeaponFix* ChainRow(int weaponId) {
  return StaticData::Current().StaticFix<WeaponFix>(weaponId);
}

const WeaponCommonFix* MeleeRow(int weaponId) {
  return StaticData::Current().StaticFix<WeaponCommonFix>(weaponId);
}

// Exchange puts `weapon` into the role's slot. It also replaces what the old weapon, brought along or found, has added
// to the role's attributes.
void Exchange(RelayRoleNet& role, RoleNetEquipData weapon) {
  // These are the ability points that make up one unit of the attribute. Going from 20 to 35
  // points of AtkSpd changes the attribute by 15 / 100 = 0.15.
  constexpr std::pair<ArmAbilityType, int> kPointsOfOne[] = {{ArmAbilityType::AtkDmg, 1},
                                                             {ArmAbilityType::AtkSpd, 100}};
  // The index operator makes an empty entry if the slot had none, so a first weapon needs no case
  // of its own.
  RoleNetEquipData& worn = role.allRoleEquips[EquipShowType::Weapon];
  for (const auto& [ability, points] : kPointsOfOne) {
    // Only the difference goes into the base share, which also holds what does not come from
    // weapons.
    const FP change = weapon.propDic.Get(int(ability)) - worn.propDic.Get(int(ability));
    for (const HeroPROP raised : rules::RaisedBy(ability))
      role.allRoleProps[Prop_PVP(raised)].SetValue(RoleValueDataBase::kBase, change / points, true);
  }
  // This must follow the loop, which still reads the abilities of the old weapon.
  worn = std::move(weapon);
  role.UI.SetAtk(role.allRoleProps[Prop_PVP::ATTACK].GetValue());
  role.UI.SetAtkSpeed(role.allRoleProps[Prop_PVP::ATTACK_SPPED].GetValue());
}

// ThingLike finds the thing that shows a weapon on the ground. The table has one for each kind of weapon, and none for
// bare hands.
const Thing_2ArFix* ThingLike(const WeaponCommonFix& weapon) {
  if (weapon.WeaponType == WeaponCommonType::None) return nullptr;
  const auto& thrown = StaticData::Current().AllStaticFix<WeaponRangedFix>();
  for (const auto& [id, thing] : StaticData::Current().AllStaticFix<Thing_2ArFix>()) {
    // An id from the table of thrown weapons is passed over before the melee table is asked, so
    // such a thing cannot stand in for a melee weapon.
    const WeaponCommonFix* lying = thrown.Contains(thing->thingArmsID) ? nullptr : MeleeRow(thing->thingArmsID);
    if (lying && lying->WeaponType == weapon.WeaponType) return thing.get();
  }
  return nullptr;
}

}  // namespace

// Grade 0 stands for bare hands and for ids without a row; IsNoBetter relies on this.
int GradeOfWeapon(int weaponId) {
  const WeaponCommonFix* row = MeleeRow(weaponId);
  return row && row->WeaponType != WeaponCommonType::None ? int(row->Level) : 0;
}

// Only attack is compared, and a tie counts as no better. Thrown weapons, and any weapon found by
// a player whose slot is empty or holds bare hands, give false.
bool IsNoBetter(const PlayerEntity& player, const ThingStatePVPArms& arm) {
  constexpr int kAttack = int(ArmAbilityType::AtkDmg);
  const WeaponCommonFix* row = arm.isThrown ? nullptr : MeleeRow(arm.thingArmsID);
  const RoleNetEquipData* worn = player.role().allRoleEquips.Find(EquipShowType::Weapon);
  if (!row || !worn || GradeOfWeapon(worn->id) == 0) return false;
  // A weapon that a player dropped keeps its own abilities. Otherwise the first ability of the row
  // is taken as attack, so rows must list attack first.
  const FP attack = arm.dropped ? arm.dropped->propDic.Get(kAttack) : row->AbilityCount1;
  return attack <= worn->propDic.Get(kAttack);
}

void ComposeService::DoInit(const ServiceTable& table) {
  HOOK(&ComposeService::DoInit, this, table);
  defaultEmptyWeaponId = Whole(Parameter::BareHands);
  defaultBatWeaponId = Whole(Parameter::FirstBat);
  defaultAxeWeaponId = Whole(Parameter::FirstAxe);
  defaultLanceWeaponId = Whole(Parameter::FirstLance);
}

// This finds crafted weapons only. Links that ComposeWeapon has retired are Deprecated and are
// passed over.
std::optional<int> ComposeService::CarriedWeapon(PlayerEntity& player) const {
  for (const auto& [id, weapon] : player.role().currWeaponBag)
    if (id != defaultEmptyWeaponId && weapon.weaponState == WeaponState::UnLock) return id;
  return std::nullopt;
}

// Without a crafted weapon the chain begins at the first weapon of the hero's kind. At its end
// `composeId` leads to no row, and ComposeCheck answers false.
int ComposeService::NextWeapon(PlayerEntity& player) const {
  HOOK(&ComposeService::NextWeapon, this, player);
  const WeaponFix* carried = ChainRow(CarriedWeapon(player).value_or(0));
  return carried ? carried->composeId : GetRoleInitWeaponId(player);
}

bool ComposeService::ComposeCheck(PlayerEntity& player) const {
  HOOK(&ComposeService::ComposeCheck, this, player);
  const WeaponFix* next = ChainRow(NextWeapon(player));
  return next && TimesAffordable(player, Making(*next)) > 0;
}

bool ComposeService::ComposeWeapon(PlayerEntity& player, int composeId) {
  HOOK(&ComposeService::ComposeWeapon, this, player, composeId);
  const WeaponFix* row = ChainRow(composeId);
  if (!row || HasTargetWeapon(player, composeId)) return false;
  // All refusals come before the bag and the weapon states change, so a failed attempt leaves the
  // weapons as they were.
  if (TimesAffordable(player, Making(*row)) < 1 || !PayMaterials(player, Making(*row), 1)) return false;

  auto& bag = player.role().currWeaponBag;
  FP& wear = player.truth().bagWeaponCurrHp;
  WeaponStateData* before = bag.Find(GetBeforeWeapon(composeId));
  if (before) before->SetWeaponState(WeaponState::Deprecated);
  bag[composeId].SetWeaponState(WeaponState::UnLock);
  // Wear carries over along the chain: with 40 points left and a new maximum of 100 the weapon
  // starts at 40, while a first weapon starts at 100. From here on `before` may only be tested,
  // not followed, because the insertion above may have moved the entry.
  wear = before ? std::min(wear, FP(row->maxHp)) : row->maxHp;

  ChangeWeapon(player, composeId);
  Tell(player, PvP_RoleSkillPanel::ChangeShow);
  Tell(player, PvP_RoleWeaponInfoPanel::SetWeaponInfo, composeId);
  return true;
}

// Materials for a single step are enough. A weapon at 0 can be repaired, one below 0 cannot.
bool ComposeService::RepairCheck(PlayerEntity& player) const {
  HOOK(&ComposeService::RepairCheck, this, player);
  const WeaponFix* row = ChainRow(CarriedWeapon(player).value_or(0));
  const FP hp = player.truth().bagWeaponCurrHp;
  return row && hp >= 0 && hp < row->maxHp && TimesAffordable(player, OneRepairStep(*row)) > 0;
}

bool ComposeService::RepairWeapon(PlayerEntity& player, int weaponId) {
  HOOK(&ComposeService::RepairWeapon, this, player, weaponId);
  const WeaponFix* row = ChainRow(weaponId);
  FP& hp = player.truth().bagWeaponCurrHp;
  if (!row || weaponId == defaultEmptyWeaponId || !HasTargetWeapon(player, weaponId)) return false;
  // The test of `singleTimeRepair` also guards the division below.
  if (hp < 0 || hp >= row->maxHp || row->singleTimeRepair < 1) return false;

  // With 35 of 100 points and 20 a step, 65 / 20 is 3.25, so 4 steps are needed. Materials for 2
  // steps bring it to 75; all 4 would give 115, which is capped at 100.
  const int needed = Ceiling((row->maxHp - hp) / row->singleTimeRepair).ToInt();
  const int steps = std::min(needed, TimesAffordable(player, OneRepairStep(*row)));
  if (!PayMaterials(player, OneRepairStep(*row), steps)) return false;
  hp = std::min(hp + steps * row->singleTimeRepair, FP(row->maxHp));
  // The panel shows the weapon in hand, so a repair in the bag is not reported.
  if (IsUseWeaponId(player, weaponId)) Tell(player, PvP_RoleEquibInfoPanel::SetWeaponHp, hp);
  return true;
}

// Links point only forward, so the whole table is searched for the row that leads here. The first
// test keeps an id without a row from matching a last link that points to nothing.
int ComposeService::GetBeforeWeapon(int weaponId) const {
  HOOK(&ComposeService::GetBeforeWeapon, this, weaponId);
  if (!ChainRow(weaponId)) return 0;
  for (const auto& [id, row] : StaticData::Current().AllStaticFix<WeaponFix>())
    if (row->composeId == weaponId) return id;
  return 0;
}

int ComposeService::GetRoleInitWeaponId(PlayerEntity& player) const {
  HOOK(&ComposeService::GetRoleInitWeaponId, this, player);
  const RoleFix* hero = StaticData::Current().StaticFix<RoleFix>(player.role().RoleId);
  // An unknown hero is treated like one without a weapon kind and gets bare hands.
  switch (hero ? hero->weaponType : WeaponType::Empty) {
    case WeaponType::Bat:
      return defaultBatWeaponId;
    case WeaponType::Axe:
      return defaultAxeWeaponId;
    case WeaponType::Lance:
      return defaultLanceWeaponId;
    default:
      return defaultEmptyWeaponId;
  }
}

bool ComposeService::HasTargetWeapon(PlayerEntity& player, int weaponId) const {
  HOOK(&ComposeService::HasTargetWeapon, this, player, weaponId);
  return player.role().currWeaponBag.Get(weaponId).weaponState == WeaponState::UnLock;
}

bool ComposeService::HasWeapon(PlayerEntity& player) const {
  HOOK(&ComposeService::HasWeapon, this, player);
  return CarriedWeapon(player).has_value();
}

// This is the toggle between weapon and bare hands. From any weapon it leads to bare hands; from
// bare hands to the crafted weapon, failing that to the one in the equipment slot, and failing
// both it returns `Id` unchanged.
int ComposeService::GetChangeId(PlayerEntity& player, int Id) const {
  HOOK(&ComposeService::GetChangeId, this, player, Id);
  if (Id != defaultEmptyWeaponId) return defaultEmptyWeaponId;
  const RoleNetEquipData* brought = player.role().allRoleEquips.Find(EquipShowType::Weapon);
  return CarriedWeapon(player).value_or(brought ? brought->id : Id);
}

void ComposeService::ChangeWeapon(PlayerEntity& player, int weaponId) {
  HOOK(&ComposeService::ChangeWeapon, this, player, weaponId);
  // The component comes first, because GetWeaponType below asks for the weapon in hand. It is set
  // for each player, while the icon and the input concern the main player only.
  player.Replace(ViewWeaponUseIdComponent{weaponId});
  if (!player.isMain()) return;
  PostToHud(PvP_RoleSkillPanel::ChangeWeaponIcon, weaponId);
  // WeaponSkillType and WeaponCommonType number the kinds of weapons alike.
  Service<IInputService>().skillType = WeaponSkillType(GetWeaponType(player));
}

// This lays down a copy of the weapon in the equipment slot and leaves the slot as it is, so the
// caller must replace it, as TakeUp does. Crafted weapons stay in the bag. Bare hands, and kinds
// that no thing shows, leave nothing on the ground.
void ComposeService::DropWeapon(PlayerEntity& player) {
  HOOK(&ComposeService::DropWeapon, this, player);
  const RoleNetEquipData* brought = player.role().allRoleEquips.Find(EquipShowType::Weapon);
  const WeaponCommonFix* weapon = brought ? MeleeRow(brought->id) : nullptr;
  const Thing_2ArFix* looksLike = weapon ? ThingLike(*weapon) : nullptr;
  if (!looksLike) return;
  ThingStatePVP* made = BattleWorld::Current().goods->AddThingStatePVP(looksLike->id, GoodsType::ThingArms,
                                                                       player.position(), player.facing());
  if (auto* arm = dynamic_cast<ThingStatePVPArms*>(made)) arm->SetWeapon(*weapon, *brought);
  if (made && player.isMain()) Service<IInputService>().laidDownSID = made->goods.SID;
}

// A weapon known only by its id is built as a White one with the first ability of its row. False
// means that the melee table has no such row, and then nothing has changed.
bool ComposeService::TakeUp(PlayerEntity& player, int weaponId) {
  HOOK(script::overload<bool(PlayerEntity&, int)>(&ComposeService::TakeUp), this, player, weaponId);
  const std::shared_ptr<WeaponCommonFix> row = StaticData::Current().GetWeaponCommonFix().Get(weaponId);
  if (!row) return false;
  RoleNetEquipData weapon{.id = weaponId, .type = ArmWeaponType::Weapon, .rare = ArmRareType::White, .fix = row};
  weapon.InitProp();
  weapon.propDic.Set(int(row->AbilityType1), row->AbilityCount1);  // better qualities have a second ability
  TakeUp(player, std::move(weapon));
  return true;
}

// The order matters: DropWeapon reads the slot that Exchange overwrites, and `weapon.id` must be
// read before the weapon is moved away.
void ComposeService::TakeUp(PlayerEntity& player, RoleNetEquipData weapon) {
  HOOK(script::overload<void(PlayerEntity&, RoleNetEquipData)>(&ComposeService::TakeUp), this, player, weapon);
  DropWeapon(player);
  ChangeWeapon(player, weapon.id);
  if (const WeaponCommonFix* row = MeleeRow(weapon.id))
    Tell(player, PVP_RolePickItemInfoPanel::ShowItemData, RolePickItemData{row->Name, 1, int(row->Level), true});
  Exchange(player.role(), std::move(weapon));
}

// An id without a row is not empty here, whereas GetWeaponType gives None for it.
bool ComposeService::IsEmptyWeapon(int weaponId) const {
  HOOK(&ComposeService::IsEmptyWeapon, this, weaponId);
  const WeaponCommonFix* row = MeleeRow(weaponId);
  return row && row->WeaponType == WeaponCommonType::None;
}

WeaponCommonType ComposeService::GetWeaponType(PlayerEntity& player) const {
  HOOK(&ComposeService::GetWeaponType, this, player);
  const WeaponCommonFix* row = MeleeRow(player.weaponInHand());
  return row ? row->WeaponType : WeaponCommonType::None;
}

bool ComposeService::IsUseWeaponId(PlayerEntity& player, int weaponId) const {
  HOOK(&ComposeService::IsUseWeaponId, this, player, weaponId);
  return player.weaponInHand() == weaponId;
}

// This compares with the one configured id, not with the weapon's kind as IsEmptyWeapon does.
bool ComposeService::IsUseEmpty(PlayerEntity& player) const {
  HOOK(&ComposeService::IsUseEmpty, this, player);
  return player.weaponInHand() == defaultEmptyWeaponId;
}

TYPES(RoleWeaponInfoPanelItemCurrNum);

}  // namespace game
