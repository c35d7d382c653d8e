// Fighter is what a participant of a match and the hero of another outing have in common: bags, worn arms and emblems,
// and how they are set up from the server's records. A match counts in fixed point, other outings in floats.
#pragma once

#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/ItemBag.h"
#include "game/data/roles/RoleNetUI.h"
#include "game/data/roles/RoleValues.h"
#include "game/data/tables/rows/Arms.h"
#include "game/data/tables/rows/EmblemTypes.h"

namespace game {

enum class EquipShowType { Weapon = 1, Shoes, Body, Hand };
ENUM(EquipShowType, Weapon, Shoes, Body, Hand)

template <class Number>
struct WornArm {
  std::string guid{};  // empty for a robot's arm, for one that was found, and in an empty slot
  int broughtBy = 0;   // the number of the player who brought it: each player's arms are numbered from 1
  int id = 0;
  ArmWeaponType type{};
  ArmRareType rare{};
  int leftTime = 0;                   // durability
  Dictionary<int, Number> propDic{};  // by ArmAbilityType
  std::shared_ptr<ArmCommonFix> fix{};

  void InitProp();
  std::string ToString() const;

  FIELDS(WornArm, guid, broughtBy, id, type, rare, leftTime, propDic, fix)
};

using RoleNetEquipData = WornArm<FP>;
using DungeonRoleNetEquipData = WornArm<float>;

template <class Number>
class Fighter : public Hookable {
 public:
  static constexpr int kBareHands = 1000;

  std::string NickName;
  int RoleId = 0;  // the hero
  RoleControl roleControl{};

  Dictionary<EquipShowType, WornArm<Number>> allRoleEquips;
  Dictionary<EmblemType, int> currEmblemList;  // rows of the emblem table
  int maxStoneNum = 0;
  Number stoneDmg{}, firePower{};

  ItemBag currItemBag;
  Dictionary<int, WeaponStateData> currWeaponBag;
  Dictionary<EquibTypeEnum, EquibDataBase> currEquibHp;
  Dictionary<int, int> castItemDic;  // counts by id

  RoleStats<Number> UI;

  FIELDS(Fighter, NickName, RoleId, roleControl, allRoleEquips, currEmblemList, maxStoneNum, stoneDmg, firePower,
         currItemBag, currWeaponBag, currEquibHp, castItemDic, UI)

 protected:
  using Props = Dictionary<Prop_PVP, Number>;

  Fighter();

  // Prepare undoes the emblems' bonuses and shows the attributes on the HUD. It returns them together with the hearing,
  // which is the same for all.
  Props Prepare(const std::vector<PropNet>& props, RoleControl control);
  // If two arms are for one slot, Wear puts on the later one.
  void Wear(const std::vector<WeaponPvpNet>& arms);
  // PutOnEmblems returns what the emblems add to the load that the fighter can carry.
  int PutOnEmblems(const std::vector<TrainItemNet>& trains);
  std::string Describe(const Props& props) const;
};

extern template struct WornArm<FP>;
extern template struct WornArm<float>;
extern template class Fighter<FP>;
extern template class Fighter<float>;

}  // namespace game
