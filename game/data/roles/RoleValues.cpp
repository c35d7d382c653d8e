#include "game/data/roles/RoleValues.h"

#include "game/Common.h"

namespace game {

void RoleValueDataBase::SetValue(int key, FP change, bool addIfMissing) {
  HOOK(&RoleValueDataBase::SetValue, this, key, change, addIfMissing);
  if (addIfMissing || valueDic.Contains(key)) valueDic[key] += change;
}

void RoleValueDataBase::ReplaceValue(int key, FP value, bool addIfMissing) {
  HOOK(&RoleValueDataBase::ReplaceValue, this, key, value, addIfMissing);
  if (addIfMissing || valueDic.Contains(key)) valueDic[key] = value;
}

FP RoleValueDataBase::GetValue() const {
  HOOK(&RoleValueDataBase::GetValue, this);
  FP sum;
  for (const auto& [key, part] : valueDic) sum += part;
  return sum;
}

FP RoleValueDataBase::GetValueWithKey(const std::vector<int>& keys) const {
  HOOK(&RoleValueDataBase::GetValueWithKey, this, keys);
  FP sum;
  for (int key : keys) sum += valueDic.Get(key);
  return sum;
}

bool RoleValueDataBase::RemoveValueWithKey(const std::vector<int>& keys) {
  HOOK(&RoleValueDataBase::RemoveValueWithKey, this, keys);
  bool removed = false;
  for (int key : keys) removed |= valueDic.Remove(key);
  return removed;
}

bool EquibDataBase::SetHp(FP wear, FP& overflow) {
  HOOK(&EquibDataBase::SetHp, this, wear, overflow);
  const FP left = currHp - wear;
  overflow = std::min(left, FP());
  currHp = std::max(left, FP());
  return left <= 0;
}

void WeaponStateData::SetWeaponState(WeaponState state) {
  HOOK(&WeaponStateData::SetWeaponState, this, state);
  weaponState = state;
}

const bool kRoleValuesExposed = script::ExposeNew<RoleValueDataBase, FP>() &&
                                script::ExposeNew<RolePassiveSkillData, PassiveSkillType, FP, FP, FP, FP, int>();
TYPES(RoleControl, Prop_PVP, WeaponState, PassiveSkillType, PartType, RoleNewEquipData, PartsNetData, SkillNetData,
      RolePassiveSkillData);

}  // namespace game
