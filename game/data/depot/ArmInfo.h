// ArmInfo holds the weapons and the armour that the player owns. An arm is removed when its durability is used up.
#pragma once

#include "game/data/depot/ArmRecords.h"
#include "game/data/json/JsonObject.h"
#include "game/data/tables/rows/ArmTypes.h"

namespace game {

// ArmData is an owned arm. Only its durability ever changes.
struct ArmData {
  std::string armGUID{};
  ArmWeaponType armType = ArmWeaponType::None;
  int armLevel = 0, armID = 0, armCurrHp = 0;
  ArmRareType armRare = ArmRareType::None;
  float armValue1Percent = 0, armValue2Percent = 0, armValue3Percent = 0;  // 1 is the table's full count
  float armValue1 = 0, armValue2 = 0, armValue3 = 0;
  FIELDS(ArmData, armGUID, armType, armLevel, armID, armCurrHp, armRare, armValue1Percent, armValue2Percent,
         armValue3Percent, armValue1, armValue2, armValue3)
};

class ArmInfo : public Hookable {
 public:
  ArmInfo();

  // `data` is the object that the record was read from. Without its key "leftTime" the arm keeps its durability.
  void UpdateArmData(const WeaponNet& record, const JsonObject& data);
  // This UpdateArmData never adds an arm.
  void UpdateArmData(const WeaponPvpNet& record, const JsonObject& data);
  void DeleteWeapon(const std::vector<std::string>& guids);
  void KeepOnly(const std::vector<WeaponNet>& owned);  // the others were lost while the connection was down
  bool Owns(const std::string& guid) const;

  // Notices about a return to the motel wait here until the motel is shown. PopMessage returns the latest first, and ""
  // when there is none.
  void PushMessage(const std::string& text);
  std::string PopMessage();

  void ClearFields();

  Dictionary<ArmWeaponType, Dictionary<std::string, ArmData>> armDataDic;  // by kind, then by GUID
  std::vector<std::string> messageStringStack;

  FIELDS(ArmInfo, armDataDic, messageStringStack)

 private:
  bool Wear(int kind, const std::string& guid, const JsonObject& data);
};

}  // namespace game
