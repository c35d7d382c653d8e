// What a participant of a match and the hero of an expedition have in common: bags, worn arms and emblems, and how they
// are set up from the server's records. A match counts in fixed point, an expedition in floats.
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
  std::string guid{};  // empty for robots and for what was found, and in a slot where nothing is worn
  int broughtBy = 0;   // the player of a match, whose own arms are numbered from the same 1 as everybody's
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

  // Undoes the emblems' bonuses and shows the attributes, which it returns with the hearing that everybody has.
  Props Prepare(const std::vector<PropNet>& props, RoleControl control);
  // Of two arms for one slot the later is worn.
  void Wear(const std::vector<WeaponPvpNet>& arms);
  // Returns what the emblems add to the load that can be carried.
  int PutOnEmblems(const std::vector<TrainItemNet>& trains);
  std::string Describe(const Props& props) const;
};

extern template struct WornArm<FP>;
extern template struct WornArm<float>;
extern template class Fighter<FP>;
extern template class Fighter<float>;

}  // namespace game
