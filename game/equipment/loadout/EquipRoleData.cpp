#include "game/equipment/loadout/EquipRoleData.h"

#include <cmath>

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/rules/Fighting.h"

namespace game {
namespace {

struct StatLine {
  HeroPROP attribute;
  const char* text;
  TxT line;
};
constexpr StatLine kLoadoutStats[] = {{HeroPROP::HP, "RoleHp", TxT{1540}},
                                      {HeroPROP::ENERGY, "RoleVit", TxT{1541}},
                                      {HeroPROP::MOVE_SPEED, "RoleSpd", TxT{1542}},
                                      {HeroPROP::ATTACK, "RoleAtk", TxT{1543}},
                                      {HeroPROP::ATTACK_SPPED, "RoleAtkSpd", TxT{1544}},
                                      {HeroPROP::CRITICAL, "RoleCtr", TxT{1545}},
                                      {HeroPROP::DEFENCE, "RoleDef", TxT{1546}},
                                      {HeroPROP::EXPLORE, "RoleSrh", TxT{1547}},
                                      {HeroPROP::TREAT, "RoleHel", TxT{1548}}};
constexpr TxT kBetterColor{1550}, kWorseColor{1551}, kMoreSign{1552}, kLessSign{1553}, kEndOfColor{1554};

// STAT lets scripts read and write one attribute: reading gives the hero's own value plus what the worn arms add, and
// writing sets what the arms add.
#define STAT(name, attribute)                                  \
  static float get_##name(const EquipRoleData& data) {         \
    return data.base.Get(attribute) + data.add.Get(attribute); \
  }                                                            \
  static void set_##name(EquipRoleData& data, float added) {   \
    data.add[attribute] = added;                               \
  }

struct Stats {
  using enum HeroPROP;
  STAT(hp, HP)
  STAT(vit, ENERGY)
  STAT(spd, MOVE_SPEED)
  STAT(atk, ATTACK)
  STAT(atkSpd, ATTACK_SPPED)
  STAT(crit, CRITICAL)
  STAT(def, DEFENCE)
  STAT(srh, EXPLORE)
  STAT(hel, TREAT)
};
#undef STAT

const bool kStatsExposed =
    script::Expose<&Stats::get_hp, &Stats::set_hp, &Stats::get_vit, &Stats::set_vit, &Stats::get_spd, &Stats::set_spd,
                   &Stats::get_atk, &Stats::set_atk, &Stats::get_atkSpd, &Stats::set_atkSpd, &Stats::get_crit,
                   &Stats::set_crit, &Stats::get_def, &Stats::set_def, &Stats::get_srh, &Stats::set_srh,
                   &Stats::get_hel, &Stats::set_hel>("EquipRoleData");

}  // namespace

const HeroAttribute* EquipRoleData::Hero() const {
  return model::Heroes().Find(roleID);
}

int EquipRoleData::BioLevel() const {
  const HeroAttribute* hero = Hero();
  return hero ? hero->bioLevel : 0;
}

bool EquipRoleData::MayCarry(const EquipListData& arm) const {
  return rules::MayCarry(*arm.data, BioLevel()) == rules::Refusal::None;
}

void EquipRoleData::InitRoleId(int id) {
  HOOK(&EquipRoleData::InitRoleId, this, id);
  roleID = id;
  InitRoleIcon();
  window_["RoleName"].Text(heroes::Role(id).defaultName);
  InitBaseValue();
  InitAddValue();
  InitChangeValue();
  UpdateDataShow(true);
}

void EquipRoleData::InitRoleIcon() {
  HOOK(&EquipRoleData::InitRoleIcon, this);
  heroes::ShowFace(window_["RoleIcon"], roleID);
}

void EquipRoleData::InitBaseValue() {
  HOOK(&EquipRoleData::InitBaseValue, this);
  if (const HeroAttribute* hero = Hero()) base = hero->heroAttributePoint;
}

void EquipRoleData::InitAddValue() {
  HOOK(&EquipRoleData::InitAddValue, this);
  add.Clear();
}

void EquipRoleData::InitChangeValue() {
  HOOK(&EquipRoleData::InitChangeValue, this);
  change.Clear();
}

void EquipRoleData::UpdateRole() {
  HOOK(&EquipRoleData::UpdateRole, this);
  InitBaseValue();
  UpdateDataShow(true);
}

void EquipRoleData::UpdateDataShow(bool same) {
  HOOK(&EquipRoleData::UpdateDataShow, this, same);
  for (const auto& [attribute, text, line] : kLoadoutStats) {
    const float added = add.Get(attribute);
    window_[text].Text(
        ShowStr(TxTExtensions::txt(line), std::floor(base.Get(attribute) + added), added, change.Get(attribute), same));
  }
}

void EquipRoleData::ChangeEquipData() {
  HOOK(&EquipRoleData::ChangeEquipData, this);
  add = std::exchange(change, {});
  UpdateDataShow(true);
}

std::string EquipRoleData::ShowStr(const std::string& line, float value, float added, float changed, bool same) {
  HOOK(&EquipRoleData::ShowStr, line, value, added, changed, same);
  const std::string whole = Format("{0:0}", value);
  if (same || changed == 0) return Format(line, whole, "", "", "", "");
  const float difference = changed - added;
  if (std::isnan(difference)) return "";
  const bool better = difference >= 0;
  return Format(line, whole, TxTExtensions::txt(better ? kBetterColor : kWorseColor),
                TxTExtensions::txt(better ? kMoreSign : kLessSign), Format("{0:0}", std::abs(difference)),
                TxTExtensions::txt(kEndOfColor));
}

void EquipRoleData::Count(Figures& figures, const EquipListData& arm) {
  std::vector<PropNet> abilities{{int(arm.data->AbilityType1), std::round(arm.netData.armValue1)}};
  if (arm.netData.armRare != ArmRareType::White)
    abilities.push_back({int(arm.data->AbilityType2), std::round(arm.netData.armValue2)});
  rules::Attributes points;
  rules::PutOn(points, abilities);
  for (const PropNet& point : points) figures[HeroPROP(point.id)] += point.val;
}

TYPES(EquipRoleData);

}  // namespace game
