// TruthData is what every client knows of a player. Only the truth pass changes it; the prediction reads it.
#pragma once

#include "engine/fixed/FPVector.h"
#include "game/battle/entities/BehaviorRecords.h"
#include "game/data/roles/RelayRoleNet.h"
#include "game/data/tables/rows/Battle.h"

namespace game {

class PlayerEntity;
class PVPBattleBuff;
struct PhysicScript;
struct PVPBuffData;

enum class SettleAccountsType { None, Dead, Winner, TimeOver };
ENUM(SettleAccountsType, None, Dead, Winner, TimeOver)

// AcccountData says how a player's match ended.
struct AcccountData {
  Ref<PlayerEntity> player{};
  SettleAccountsType accountType{};
  FP goodsValue{}, killValue{}, score{};
  FP killer{};  // an actor number, or 0
  FP rank{}, time{}, currHp{};
  FIELDS(AcccountData, player, accountType, goodsValue, killValue, score, killer, rank, time, currHp)
};

struct NoiseSystemData {
  RoleNoiseState noiseState{};
  FP currTime{};  // seconds left at this noise level
  FIELDS(NoiseSystemData, noiseState, currTime)
};

struct TruthData {
  std::shared_ptr<RelayRoleNet> roleNet{};
  std::shared_ptr<PhysicScript> Phycis{};

  FP currHp{};
  bool isDead = false;  // dead, or gone through an exit; never cleared
  int lineState = 0;    // 1: the player has given their last command, rather than lost the line
  Ref<PlayerEntity> playerMurder{};
  std::optional<AcccountData> scoreData{};

  FP atkDamage{};  // the damage of the swing in progress
  FP noAtkCd{};
  LayDownStateType layDownType{};
  FP bagWeaponCurrHp = -1;  // the weapon's condition; -1 until one is made
  int currArmsNum = 0;      // the number of stones
  FP currItemWeight{}, moveSpeedWeightFacotr = 1;

  int roomId = 0;      // the player's room; 0 outdoors
  FPVec3 portalPos{};  // the place of the door into that room
  NoiseSystemData noiseData{};
  std::vector<std::shared_ptr<PVPBuffData>> buffList{};
  std::vector<std::shared_ptr<PVPBattleBuff>> activeBuffList{}, needAddBuffList{};

  // What the player's latest commands named.
  int changeWeaponId = 0, composeWeaponId = 0, repairWeaponId = 0, usePillsId = 0;
  int listId = 0, allListId = 0, thornId = 0;  // serial numbers of things
  int dropItemId = 0, dropItemNum = 0, listIndex = 0, listNum = 0;

  // DeserializationNum, portalId and weaponAtkFactor are for scripts; no rule reads them.
  int DeserializationNum = 0, portalId = 0;
  FP weaponAtkFactor = 1;

  FIELDS(TruthData, roleNet, Phycis, currHp, isDead, lineState, playerMurder, scoreData, atkDamage, noAtkCd,
         layDownType, bagWeaponCurrHp, currArmsNum, currItemWeight, moveSpeedWeightFacotr, roomId, portalPos, noiseData,
         buffList, activeBuffList, needAddBuffList, changeWeaponId, composeWeaponId, repairWeaponId, usePillsId, listId,
         allListId, thornId, dropItemId, dropItemNum, listIndex, listNum, DeserializationNum, portalId, weaponAtkFactor)
};

}  // namespace game
