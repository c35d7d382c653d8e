// One participant of a match, human or robot: set up once at its start, then changed by the battle's rules.
#pragma once

#include "game/data/roles/Fighter.h"

namespace game {

class RelayRoleNet : public Fighter<FP> {
 public:
  // In this order: the attributes, one of the four ways to arm, the emblems.
  void InitAttribute(const std::vector<PropNet>& props, RoleControl type);
  void InitEquip(const std::vector<WeaponPvpNet>& arms);
  void InitEquipAI(std::vector<WeaponPvpNet> arms);
  void InitEquip_Teach(int eID);  // the tutorial's: this weapon and nothing else
  void InitEquipAI_Teach(int eID);
  void InitEmblemList(const std::vector<TrainItemNet>& trains);

  // Shows the local player what they can carry.
  void SetMaxWeight(bool isMain);
  FP GetValue(FP point, FP changeFactor, FP denominator, FP baseValue) const;
  std::string ToString() const;

  int posIndex = 0;  // of the spawn point
  int index = 0;     // among the match's roles
  int actorNr = 0;   // robots count from 90001
  int bioLevel = 1;  // of the hero; every client must be told the same, for it decides what a stone does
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
