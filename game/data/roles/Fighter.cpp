#include "game/data/roles/Fighter.h"

#include "engine/core/Format.h"
#include "engine/script/ExposeAs.h"
#include "game/Common.h"
#include "game/data/Model.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/roles/HudSources.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/data/tables/rows/Emblems.h"

namespace game {
namespace {

constexpr int kStones = 3;
constexpr int kHearing = 100;

template <class Number>
Number FromFloat(float number) {
  if constexpr (std::is_same_v<Number, FP>)
    return FP::FromFloat(number);
  else
    return number;
}

template <class Number>
WornArm<Number> ArmOf(const WeaponPvpNet& record) {
  WornArm<Number> arm{.guid = record.weaponGUID,
                      .id = record.weaponID,
                      .type = ArmWeaponType(record.weaponType),
                      .rare = ArmRareType(record.quality),
                      .leftTime = record.leftTime};
  arm.InitProp();
  for (const PropNet& prop : record.props)
    if (Number* ability = arm.propDic.Find(prop.id)) *ability = FromFloat<Number>(prop.val);
  if (const auto* rows = StaticData::Current().GetArmFix().Find(arm.type)) arm.fix = rows->Get(arm.id);
  return arm;
}

std::optional<EquipShowType> SlotOf(ArmWeaponType type, const ArmCommonFix* row) {
  if (type == ArmWeaponType::Weapon) return EquipShowType::Weapon;
  const auto* gear = dynamic_cast<const EquipCommonFix*>(row);
  if (!gear) return std::nullopt;
  if (gear->EquipType == EquipmentType::Shoes) return EquipShowType::Shoes;
  if (gear->EquipType == EquipmentType::Body) return EquipShowType::Body;
  if (gear->EquipType == EquipmentType::Hand) return EquipShowType::Hand;
  return std::nullopt;
}

WeaponStateData UnusedWeapon(int id) {
  return {id, id == Fighter<FP>::kBareHands ? WeaponState::UnLock : WeaponState::Lock};
}

struct ForScripts {
  static WeaponStateData New(int weaponId) { return UnusedWeapon(weaponId); }
};

const bool kWeaponStateDataExposed = script::Expose<&ForScripts::New>("WeaponStateData");

}  // namespace

template <class Number>
void WornArm<Number>::InitProp() {
  propDic.Clear();
  for (int ability = 0; ability < int(ArmAbilityType::MaxCount); ++ability) propDic.Add(ability, {});
}

template <class Number>
std::string WornArm<Number>::ToString() const {
  std::string text =
      Format("guid:{0}\nid:{1}\ntype:{2}\nrare:{3}\nleftTime:{4}\npropDic:\n", guid, id, type, rare, leftTime);
  for (const auto& [ability, value] : propDic) text += Format("propDic:{0}--{1}\n", ability, AsFloat(value));
  return text;
}

template <class Number>
Fighter<Number>::Fighter()
    : currItemBag(PrefilledBag()),
      currEquibHp{{EquibTypeEnum::Head, {1000}}, {EquibTypeEnum::Body, {2000}}, {EquibTypeEnum::Hand, {3000}}} {
  for (int id : StaticData::Current().AllStaticFix<WeaponFix>().Keys()) currWeaponBag.Add(id, UnusedWeapon(id));
}

template <class Number>
auto Fighter<Number>::Prepare(const std::vector<PropNet>& props, RoleControl control) -> Props {
  roleControl = control;
  castItemDic = {{1001, 0}, {1002, 0}, {1003, 0}};
  maxStoneNum = kStones;
  stoneDmg = 0;
  firePower = 1;

  Props values;
  for (const PropNet& prop : props) values.Set(Prop_PVP(prop.id), FromFloat<Number>(prop.val));
  values.Set(Prop_PVP::LISTEN, kHearing);

  UI.SetHpMax(values.Get(Prop_PVP::HP) * (100 - values.Get(Prop_PVP::RADIATION)) / 100);
  UI.SetAtk(values.Get(Prop_PVP::ATTACK));
  UI.SetAtkCritical(values.Get(Prop_PVP::CRITICAL));
  UI.SetAtkSpeed(values.Get(Prop_PVP::ATTACK_SPPED));
  UI.SetDefence(values.Get(Prop_PVP::DEFENCE));
  UI.SetMoveSpeed(values.Get(Prop_PVP::MOVE_SPEED));
  UI.SetVitMax(values.Get(Prop_PVP::ENERGY));
  return values;
}

template <class Number>
void Fighter<Number>::Wear(const std::vector<WeaponPvpNet>& arms) {
  allRoleEquips = {{EquipShowType::Weapon, {.id = kBareHands, .type = ArmWeaponType::Weapon}},
                   {EquipShowType::Shoes, {.id = 2000, .type = ArmWeaponType::Defense}},
                   {EquipShowType::Body, {.id = 3000, .type = ArmWeaponType::Defense}},
                   {EquipShowType::Hand, {.id = 4000, .type = ArmWeaponType::Defense}}};
  for (const WeaponPvpNet& record : arms) {
    WornArm<Number> arm = ArmOf<Number>(record);
    if (const auto slot = SlotOf(arm.type, arm.fix.get())) allRoleEquips.Set(*slot, std::move(arm));
  }
}

template <class Number>
int Fighter<Number>::PutOnEmblems(const std::vector<TrainItemNet>& trains) {
  currEmblemList.Clear();
  for (const TrainItemNet& train : trains) {
    if (TrainType(train.trainType) != TrainType::EmblemUpdate) continue;
    const auto type = EmblemType(train.trainID);
    if (const int id = model::Emblems().GetEmblemID(type, EmblemLevel(train.level))) currEmblemList.Set(type, id);
  }

  int load = 0;
  for (const auto& [type, id] : currEmblemList) {
    const EmblemFix& emblem = *StaticData::Current().StaticFix<EmblemFix>(id);
    const int value = emblem.PassiveSkillValue;
    if (emblem.PassiveSkillType == EmblemPassiveSkillType::PVP_Fire) firePower = Number(value) / 100;
    if (emblem.PassiveSkillType == EmblemPassiveSkillType::PVP_StoneMaxNum) stoneDmg += Number(value);
    if (emblem.PassiveSkillType == EmblemPassiveSkillType::PvP_Bag) load += value;
  }
  return load;
}

template <class Number>
std::string Fighter<Number>::Describe(const Props& props) const {
  std::string text = props.Empty() ? "" : "Attribute\n";
  for (const auto& [prop, value] : props) text += Format("{0}--{1}\n", prop, AsFloat(value));
  if (!allRoleEquips.Empty()) text += "Equip\n";
  for (const auto& [slot, arm] : allRoleEquips) text += Format("{0}--{1}", slot, arm.ToString());
  return text;
}

template struct WornArm<FP>;
template struct WornArm<float>;
template class Fighter<FP>;
template class Fighter<float>;

// The templates' forms have names of their own.
TYPES_BY([](TypeTable& types) {
  types.AddAs<RoleNetUI>("RoleNetUI");
  types.AddAs<DungeonHeroNrtUI>("DungeonHeroNrtUI");
  types.AddAs<RoleNetEquipData>("RoleNetEquipData");
  types.AddAs<DungeonRoleNetEquipData>("DungeonRoleNetEquipData");
});
const bool kBarFieldsExposed[] = {script::ExposeAs<&IHpBar::HpBar>("IHpBar", "get_HpBar"),
                                  script::ExposeAs<&IHpBar::ScreenShow>("IHpBar", "get_ScreenShow"),
                                  script::ExposeAs<&IHpBar::HpBarTime>("IHpBar", "get_HpBarTime")};
TYPES(EquipShowType);

}  // namespace game
