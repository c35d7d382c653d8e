// Rows of what the motel's facilities offer: strengthening, training, treatment, music and work for hire.
#pragma once

#include "game/data/tables/rows/StaticFix.h"

namespace game {

// OfflineBuildingFixedData says how a facility is strengthened. Numbered columns are for the grades 1 to 5.
struct OfflineBuildingFixedData : StaticFix {
  int BuildingID = 0, NeedItemType = 0, NeedItemID = 0;
  int NeedItemCount = 0;  // the farm plot's fuel cost, the same at every level
  int ProgressEachEnhance = 0, TransferParameters = 0;
  int NeedItemCount1 = 0, ProgressEachEnhance1 = 0, TransferParameters1 = 0;
  int NeedItemCount2 = 0, ProgressEachEnhance2 = 0, TransferParameters2 = 0;
  int NeedItemCount3 = 0, ProgressEachEnhance3 = 0, TransferParameters3 = 0;
  int NeedItemCount4 = 0, ProgressEachEnhance4 = 0, TransferParameters4 = 0;
  int NeedItemCount5 = 0, ProgressEachEnhance5 = 0, TransferParameters5 = 0;
  int LevelUpItemNeed1 = 0, LevelUpItemNeed2 = 0, LevelUpItemNeed3 = 0, LevelUpItemNeed4 = 0;
  int LimitLv1 = 0, LimitLv2 = 0, LimitLv3 = 0, LimitLv4 = 0, LimitLv5 = 0;
  int BasicSpeed1 = 0, BasicSpeed2 = 0, BasicSpeed3 = 0, BasicSpeed4 = 0, BasicSpeed5 = 0;  // hundredths
  int LimitType = 0;
  std::string PartDesc{}, UpgradeDesc{};
  FIELDS(OfflineBuildingFixedData, BuildingID, NeedItemType, NeedItemID, NeedItemCount, ProgressEachEnhance,
         TransferParameters, NeedItemCount1, ProgressEachEnhance1, TransferParameters1, NeedItemCount2,
         ProgressEachEnhance2, TransferParameters2, NeedItemCount3, ProgressEachEnhance3, TransferParameters3,
         NeedItemCount4, ProgressEachEnhance4, TransferParameters4, NeedItemCount5, ProgressEachEnhance5,
         TransferParameters5, LevelUpItemNeed1, LevelUpItemNeed2, LevelUpItemNeed3, LevelUpItemNeed4, LimitLv1,
         LimitLv2, LimitLv3, LimitLv4, LimitLv5, BasicSpeed1, BasicSpeed2, BasicSpeed3, BasicSpeed4, BasicSpeed5,
         LimitType, PartDesc, UpgradeDesc)

  int Index() const override { return BuildingID; }

  // These functions return 0 for a level without a column.
  int GetNeedItemWithLv(int level) const;
  int GetProgressEachEnhanceWithLv(int level) const;
  int GetTransferWithLv(int level) const;  // what each point of progress adds to the building's `enhanceValue`
  int GetLimitWithLv(int level) const;
  int GetLevelUpItemWithLv(int level) const;
  int GetBaseEffectWithLv(int level) const;
  float GetBaseEffectWithLv_f(int level) const;
  int GetEnhanceLvWithCurrEnhanceValue(int progress) const;
};

struct TowerFixedData : StaticFix {
  int ID = 0, TowerLevel = 0;
  int BasicOutput = 0;  // hundredths of fuel an hour; the windows drop the fraction
  int BasicConsume = 0;
  FIELDS(TowerFixedData, ID, TowerLevel, BasicOutput, BasicConsume)

  int Index() const override { return TowerLevel; }
};

struct TrainFix : StaticFix {
  int TrainID = 0;
  std::string TrainName{};
  int Time = 0;
  int AbilityClass = 0;  // the HeroPROP that is raised
  std::string AbilityClassName{};
  int AddEnergy = 0;                            // by how much
  int ItemType = 0, ItemID = 0, ItemCount = 0;  // the cost
  int UnLockLevel = 0, MaxTrainCount = 0;
  std::string BGAtlasName{}, BGIconName{}, CoverAtlasName{}, CoverAtlasIcon{};
  FIELDS(TrainFix, TrainID, TrainName, Time, AbilityClass, AbilityClassName, AddEnergy, ItemType, ItemID, ItemCount,
         UnLockLevel, MaxTrainCount, BGAtlasName, BGIconName, CoverAtlasName, CoverAtlasIcon)

  int Index() const override { return TrainID; }
};

struct TreatMentFix : StaticFix {
  int TreatMentID = 0;
  std::string TreatMentName{}, TreatDes{};
  int Time = 0;
  int RotationVal = 0;                          // radiation removed
  int ItemType = 0, ItemID = 0, ItemCount = 0;  // the cost
  std::string AtlasName{}, IconName{};
  FIELDS(TreatMentFix, TreatMentID, TreatMentName, TreatDes, Time, RotationVal, ItemType, ItemID, ItemCount, AtlasName,
         IconName)

  int Index() const override { return TreatMentID; }
};

struct DiscDataFix : StaticFix {
  int DiscId = 0;
  std::string DiscName{}, DiscDesc{};
  int DiscType = 0;  // 1: free, and not listed by the gramophone
  int DiscCast = 0;  // price in PB
  int DiscTime = 0, DiscRecover = 0;
  std::string DiscAssets{};
  int DefaultVolume = 0;  // percent
  FIELDS(DiscDataFix, DiscId, DiscName, DiscDesc, DiscType, DiscCast, DiscTime, DiscRecover, DiscAssets, DefaultVolume)

  int Index() const override { return DiscId; }
};

struct OemMissionFixed : StaticFix {
  int id = 0;
  std::string name{}, desc{};
  int buildingID = 0, characterID = 0, timeLimit = 0;
  int bonusType = 0, bonusID = 0, bonusNum = 0, exp = 0;
  FIELDS(OemMissionFixed, id, name, desc, buildingID, characterID, timeLimit, bonusType, bonusID, bonusNum, exp)

  int Index() const override { return id; }
};

struct OemOrderFixedData : StaticFix {
  int id = 0;
  std::string name{}, desc{};
  int quality = 0, buildingID = 0, time = 0, progress = 0, priority = 0;
  int bounsS = 0, bounsA = 0, bounsB = 0, bounsC = 0, bounsF = 0;
  FIELDS(OemOrderFixedData, id, name, desc, quality, buildingID, time, progress, priority, bounsS, bounsA, bounsB,
         bounsC, bounsF)

  int Index() const override { return id; }
};

}  // namespace game
