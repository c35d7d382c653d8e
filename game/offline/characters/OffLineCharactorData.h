// OffLineCharactorData holds a character's numbers; times are in seconds, rates per second. OffLineInputInfo holds what
// the character's controller asks for in this frame.
#pragma once

#include "game/data/depot/ItemBag.h"
#include "game/data/roles/RoleNetUI.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/offline/Names.h"
#include "game/offline/characters/CharactorEnums.h"

namespace game::offline {

class OffLineCharactorData : public Hookable {
 public:
  Ref<OffLineCharactorView> view;
  int id = 0, weaponId = 1000;
  int hatredValue = 0;  // NPCs attack the character with the highest value
  int bioLv = 0;
  std::vector<ItemNet> finishItem;
  int campValue = 0;
  int canAtkValue = 1000;  // blows hit characters whose camp value differs by at least this
  float stoneDmgBase = 0;
  WeaponCommonType weaponType{};

  float radiation = 0;  // percent of maxHp that are lost; the rest is realMaxHp
  float maxHp = 100, realMaxHp = 100, hp = 100, maxVit = 100, vit = 100;
  float spd_Move = 5, dmg = 10;
  float crt = 0.3f, def = 0.5f;  // shares
  float skillDmg = 0, skillTrigger = 0;
  float atkDis = 2, atkSkillDis = 2;
  float atkAngle = 60, atkSkillAngle = 60;  // to either side
  float stoneDmg = 50, spd_Atk = 1;
  int stoneNum = 0, maxStoneNum = 3;
  float heal = 1;  // treating is this many times faster and stronger

  float time_Atk_Skill_CD = 5, time_Atk_Normal = 1, time_Atk_Skill = 1;
  float time_AtkCheck_Normal = 0.5f, time_AtkCheck_Skill = 0.5f, time_LayDown = 2, time_Pick = 0.5f;
  float time_Search = 1;  // a speed: a box's time is divided by it
  float time_OpenDoor = 2, time_Stun = 2, time_Throw = 0.667f, time_Breathless = 2, time_RecoverVit = 1;
  float baseAtkTime = 0, time_Hurt = 0.5f;

  float useVit_AtkNormal = 10, useVit_AtkSKill = 30, useVit_Throw = 30;
  float cd_AtkSkill = 0, cd_Throw = 0, cd_Breathless = 0, cd_VitRecover = 0, cd_BaseAtk = 0;
  float factor_MoveSpd_Breathless = 0.7f, factor_MoveSpd_Run = 1.5f, factor_MoveSpd_Walk = 0.5f;
  float factor_MoveSpd_Sneak = 0.8f, factor_MoveSpd_Normal = 1;
  float factor_Move_Run_CastVit = 10, factor_Recover_Vit = 5;

  float maxItemWeight = 10000, currItemWeight = 0;  // grams
  ItemBag currItemBag;
  RoleNetUI roleNetUI;
  RoleNetUITime roleNetUITime;

  FIELDS(OffLineCharactorData, view, id, weaponId, hatredValue, bioLv, finishItem, campValue, canAtkValue, stoneDmgBase,
         weaponType, radiation, maxHp, realMaxHp, hp, maxVit, vit, spd_Move, dmg, crt, def, skillDmg, skillTrigger,
         atkDis, atkSkillDis, atkAngle, atkSkillAngle, stoneDmg, spd_Atk, stoneNum, maxStoneNum, heal,
         time_Atk_Skill_CD, time_Atk_Normal, time_Atk_Skill, time_AtkCheck_Normal, time_AtkCheck_Skill, time_LayDown,
         time_Pick, time_Search, time_OpenDoor, time_Stun, time_Throw, time_Breathless, time_RecoverVit, baseAtkTime,
         time_Hurt, useVit_AtkNormal, useVit_AtkSKill, useVit_Throw, cd_AtkSkill, cd_Throw, cd_Breathless,
         cd_VitRecover, cd_BaseAtk, factor_MoveSpd_Breathless, factor_MoveSpd_Run, factor_MoveSpd_Walk,
         factor_MoveSpd_Sneak, factor_MoveSpd_Normal, factor_Move_Run_CastVit, factor_Recover_Vit, maxItemWeight,
         currItemWeight, currItemBag, roleNetUI, roleNetUITime)

  // Fields that the record or the tables do not have keep their initial values.
  void InitData(const DungeonHeroNet& roleNet);
  void InitData_NPC(int npcId);

  float hpPercent() const;
  int CountInBag(ItemType type, int itemId) const;
  RoleNetUI& UI();
  RoleNetUITime& UITime();
  void SetMaxWeight();

 private:
  void TakeAttributes(const DungeonHeroNet& roleNet);
  void TakeWeapon(int armId, float vitFactor);
};

// TimeAt returns how long something takes at a speed. A speed of 0 counts as 0.1.
inline float TimeAt(float seconds, float speed) {
  return seconds / std::max(speed, 0.1f);
}

// CountDown subtracts this frame's time. It returns false once nothing was left at the start of the frame.
inline bool CountDown(float& secondsLeft) {
  if (secondsLeft <= 0) return false;
  secondsLeft -= Clock::Delta();
  return true;
}

// The vectors and the orders in OffLineInputInfo last one frame. Its other fields stay until they are cleared.
struct OffLineInputInfo : Hookable {
  Vec3 move{};  // a direction while the player steers, otherwise the point to walk to
  Vec3 defVote{};
  Vec3 atkVote{};  // a direction for the hero on a desktop, otherwise a point
  Vec3 throwDir{};
  bool isWalk = false, isRun = false, isSneak = false, isJogging = false, isThrow = false;
  int normalAtk_No = 1;  // the next of the two swings
  bool isAtk_Normal = false, isAtk_Skill = false;
  Ref<BoxCollectionUnit> activeObj{};  // the box that the hero is walking to
  bool inDepot = false;                // the HUD's depot button sets it, and closing the boot clears it
  Ref<BoxCollectionUnit> searchObj{};
  Ref<SearchDoorObj> door{}, door_currEnter{};  // the door in reach, and the one that the hero has gone in by
  Ref<Object> pathfindingTruckDepotOrder{};
  bool isSearch = false, isOpenDoor = false, isDef = false, isPick = false, isTreat = false;
  bool isLayDown_Forward = false, isLayDown_Back = false;
  FIELDS(OffLineInputInfo, move, defVote, atkVote, throwDir, isWalk, isRun, isSneak, isJogging, isThrow, normalAtk_No,
         isAtk_Normal, isAtk_Skill, activeObj, inDepot, searchObj, door, door_currEnter, pathfindingTruckDepotOrder,
         isSearch, isOpenDoor, isDef, isPick, isTreat, isLayDown_Forward, isLayDown_Back)

  bool HasMove() const { return move != Vec3{}; }
  void ClearDir();
  void ClearInput();
  void ClearAll();
  void ClearTargets();
};

struct OffLineCharactorModel {
  OffLineInputInfo inputInfo{};
  OffLineCharactorData data{};
  FIELDS(OffLineCharactorModel, inputInfo, data)
};

}  // namespace game::offline
