// RelayRoleNet is one participant of a match, human or robot. It is set up once at the start of the match, then changed
// by the battle's rules.
#pragma once

#include "game/data/roles/Fighter.h"

namespace game {

class RelayRoleNet : public Fighter<FP> {
 public:
  // Call these in this order: the attributes, one of the four InitEquip functions, the emblems.
  void InitAttribute(const std::vector<PropNet>& props, RoleControl type);
  void InitEquip(const std::vector<WeaponPvpNet>& arms);
  void InitEquipAI(std::vector<WeaponPvpNet> arms);
  void InitEquip_Teach(int eID);  // for the tutorial: this weapon and nothing else
  void InitEquipAI_Teach(int eID);
  void InitEmblemList(const std::vector<TrainItemNet>& trains);

  // SetMaxWeight shows the local player what the hero can carry.
  void SetMaxWeight(bool isMain);
  FP GetValue(FP point, FP changeFactor, FP denominator, FP baseValue) const;
  std::string ToString() const;

  int posIndex = 0;  // of the spawn point
  int index = 0;     // among the match's roles
  int actorNr = 0;   // robots count from 90001
  int bioLevel = 1;  // of the hero; it must be the same on every client, because it decides what a stone does
  Dictionary<Prop_PVP, RoleValueDataBase> allRoleProps;
  Dictionary<EquipmentBaseType, RoleNewEquipData> currArmList;
  Dictionary<PassiveSkillType, RolePassiveSkillData> currPassiveList;
  std::vector<SkillNetData> weaponSkillList;
  RoleNetUITime UITime;

  // The result of the match.
  int hp = 0, resource = 0, gasoline = 0, kill = 0, score = 0, rank = 0;
  int water = 0, food = 0, fuel = 0, pb = 0, renown = 0, radiation = 0;
  std::vector<int> allItem;

  FIELDS(RelayRoleNet, posIndex, index, actorNr, bioLevel, allRoleProps, currArmList, currPassiveList, weaponSkillList,
         UITime, hp, resource, gasoline, kill, score, rank, water, food, fuel, pb, renown, radiation, allItem)
};

}  // namespace game
