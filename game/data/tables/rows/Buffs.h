// Rows of the effects that last for a while in a battle.
#pragma once

#include <vector>

#include "engine/fixed/FP.h"
#include "game/data/tables/rows/StaticFix.h"

namespace game {

enum class PVPBuffType { None, Hp, Vit };
ENUM(PVPBuffType, None, Hp, Vit)

enum class BuffGroupType {
  Electric_1 = 1000,
  Electric_2 = 2000,
  Freeze_1 = 3000,
  Freeze_2 = 4000,
  Corrode_1 = 5000,
  Corrode_2 = 6000
};
ENUM(BuffGroupType, Electric_1, Electric_2, Freeze_1, Freeze_2, Corrode_1, Corrode_2)

constexpr BuffGroupType GroupOfBuff(int buffId) {
  return BuffGroupType(buffId - buffId % 1000);
}

// MutexData is a buff that another one excludes.
struct MutexData {
  int id = 0;
  BuffGroupType group{};
  FIELDS(MutexData, id, group)
};

// PVPBattleBuff_Paramas is what a buff does to one attribute.
struct PVPBattleBuff_Paramas {
  int targetIndex = 0;
  int activeType = 0;  // 1: an amount, otherwise a share of the attribute's base
  engine::FP targetValue{};
  bool desWhenRemove = false;
  engine::FP realValue{};
  FIELDS(PVPBattleBuff_Paramas, targetIndex, activeType, targetValue, desWhenRemove, realValue)
};

struct BattleBuffFix : StaticFix {
  int buffId = 0;
  std::string buffName{};
  int buffCheckWeight = 0, buffTriggerWeight = 0;
  std::string buffMutex_Str{};        // "id,id,…"
  std::string potency{};              // "attribute/type/value/taken back,…"
  float duration = 0, frequency = 0;  // seconds; -1: once
  BuffGroupType buffType{};           // this field and the lists are filled by StaticData::GetBattleBuffData
  std::vector<MutexData> buffMutexData{};
  std::vector<PVPBattleBuff_Paramas> paramaData{};
  FIELDS(BattleBuffFix, buffId, buffName, buffCheckWeight, buffTriggerWeight, buffMutex_Str, potency, duration,
         frequency, buffType, buffMutexData, paramaData)

  int Index() const override { return buffId; }
};

// PVPBuffFix restores health or vitality.
struct PVPBuffFix : StaticFix {
  int effectID = 0;
  PVPBuffType buffType{};
  int liveTime = 0;  // seconds; -1: once
  int recoverFactor = 0;
  FIELDS(PVPBuffFix, effectID, buffType, liveTime, recoverFactor)

  int Index() const override { return effectID; }
};

}  // namespace game
