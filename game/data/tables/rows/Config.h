// ConfigFix rows are the game's balance constants: a value as text, with a letter for its type.
#pragma once

#include <stdexcept>
#include <variant>

#include "engine/core/Strings.h"
#include "game/data/tables/rows/StaticFix.h"
#include "game/data/tables/rows/Table.h"

namespace game {

// Config lists the rows that code knows by name. Others are read by number, as Config(10025).
enum class Config {
  // Each number is the configID of a row, which ValueIn passes to Find unchanged. Renumbering a
  // name makes it read another row, or the fallback if there is no such row.
  BuildSpaceMinX = 10001,
  BuildSpaceMinZ = 10002,
  BuildSpaceMaxX = 10003,
  BuildSpaceMaxZ = 10004,
  DeComposeSelectMax = 10005,
  ComposeSelectMax = 10006,
  ProduceSelectMax = 10007,
  ProduceDrugSelectMax = 10008,
  CookSelectMax = 10009,
  NameMaxLength = 10011,
  RadioRadiationVal = 10013,
  RadioRadiationPlayerDead = 10014,
  HandBookPerPageCount = 10017,
  InitHopeVal = 10021,
  PvpPlayerCount = 10022,
  InitPVEPortalCount = 10023,
  PVPPlayerCount2 = 10031,
  MonsterMaxCount = 10037,
  PVESinglePlayerCount = 10041,
  CostPBCoefficient = 10046,
  CostFoodUpHopeAmount = 10047,
  CostPBUpHopeAmount = 10048,
  CostHopeDownHopeAmount = 10049,
  DogFeedConsume = 10050,
  NightStayingTime = 10054,
  NightDefenseDoorHPMagnification = 10055,
  NightMonsterMaxDays = 10056,
  FuelSecondConsume = 10058,
  BeachThingRate = 10059,
  SweepingRobotPBCostAmount = 10060,
  PBOverdraftNum = 10068,
  RepairToolCostMaterialCount = 10075,
  SweepingRobotAttackPower = 10076,
  GuestCheckPointOfTime = 10080,
  AdviceUIAppearTime = 10091,
  AdviceRefreshTime = 10092,
  AdviceBlackListClearTime = 10093,
  PVEOutLatestTime = 10098,
  PVEOpenDoorCostTime = 10101,
  NightSweepingRobotCD = 10103,
  PVERandomSearchDoorNum = 10103,
  ShowAdvicesTime = 10109,
  NightOtherBuildingHPMagnification = 10110,
  WaterPumpEnhanceTimesLimit = 10130,
  TreatMentEnhanceTimesLimit = 10131,
  TrainEnhanceTimesLimit = 10132,
  VegetationPoolEnhanceTimesLimit = 10133,
  CostWaterRate = 10136,
  TreatOnceTime = 10139,
  TrainOnceTime = 10140,
  ReadOnceTime = 10141,
  HeroAnimTime = 10146,
  DeskEnhanceTimesLimit = 10151,
};
// This list repeats the enumerators by hand, so a name added to or dropped from the enum above
// must be changed here too.
ENUM(Config, BuildSpaceMinX, BuildSpaceMinZ, BuildSpaceMaxX, BuildSpaceMaxZ, DeComposeSelectMax, ComposeSelectMax,
     ProduceSelectMax, ProduceDrugSelectMax, CookSelectMax, NameMaxLength, RadioRadiationVal, RadioRadiationPlayerDead,
     HandBookPerPageCount, InitHopeVal, PvpPlayerCount, InitPVEPortalCount, PVPPlayerCount2, MonsterMaxCount,
     PVESinglePlayerCount, CostPBCoefficient, CostFoodUpHopeAmount, CostPBUpHopeAmount, CostHopeDownHopeAmount,
     DogFeedConsume, NightStayingTime, NightDefenseDoorHPMagnification, NightMonsterMaxDays, FuelSecondConsume,
     BeachThingRate, SweepingRobotPBCostAmount, PBOverdraftNum, RepairToolCostMaterialCount, SweepingRobotAttackPower,
     GuestCheckPointOfTime, AdviceUIAppearTime, AdviceRefreshTime, AdviceBlackListClearTime, PVEOutLatestTime,
     PVEOpenDoorCostTime, NightSweepingRobotCD, PVERandomSearchDoorNum, ShowAdvicesTime,
     NightOtherBuildingHPMagnification, WaterPumpEnhanceTimesLimit, TreatMentEnhanceTimesLimit, TrainEnhanceTimesLimit,
     VegetationPoolEnhanceTimesLimit, CostWaterRate, TreatOnceTime, TrainOnceTime, ReadOnceTime, HeroAnimTime,
     DeskEnhanceTimesLimit)

struct ConfigFix : StaticFix {
  int configID = 0;
  std::string valueType{};  // "i" a whole number, "f" a real one, any other letter a text
  // The text is parsed anew on each call of Value; no parsed result is kept in the row.
  std::string value{};
  FIELDS(ConfigFix, configID, valueType, value)

  int Index() const override { return configID; }

  // Value throws if the row has no type letter or its value does not parse.
  std::variant<int, float, std::string> Value() const {
    // The letter decides which alternative the variant holds, even for the same text: "30" gives
    // the int 30 under "i", the float 30 under "f" and the string "30" under "s".
    if (valueType == "i") return Checked(engine::ParseInt(value));
    if (valueType == "f") return Checked(engine::ParseFloat(value));
    // This test must come before the last return, which takes whatever letter is left as a text
    // and would let a row without a letter pass as one.
    if (valueType.empty()) Fail("has no type letter");
    return value;
  }

  // As also throws if the row has another type.
  template <class T>
  T As() const {
    auto parsed = Value();
    // The types must match exactly, as numbers are not converted: As<float>() on a row of type "i"
    // throws, even though its value would fit a float.
    if (!std::holds_alternative<T>(parsed)) Fail("is of type '" + valueType + "' and was read as another");
    // The variant is a local copy, so a text can be moved out of it without touching the row.
    return std::get<T>(std::move(parsed));
  }

 private:
  // Checked turns a failed parse into an exception that names the row. It tests whether a number
  // is there, not what it is, so a value of "0" passes.
  template <class T>
  T Checked(std::optional<T> number) const {
    if (!number) Fail("holds '" + value + "', which is not of type '" + valueType + "'");
    return *number;
  }

  // Since Fail never returns, code after a call to it can rely on the check having passed.
  [[noreturn]] void Fail(const std::string& why) const {
    throw std::runtime_error("config row " + std::to_string(configID) + " " + why);
  }
};

// The fallback stands in only for a missing row; a row that is there but has the wrong type or a
// bad value still throws. T is taken from the fallback if it isn't named: a fallback of 5 asks for
// an int and throws on a row of type "f", so write 5.0f or ValueIn<float>. A quoted literal does
// not compile as a fallback unless T is given as std::string.
template <class T>
T ValueIn(const Table<ConfigFix>& config, Config key, T fallback = T()) {
  const auto* row = config.Find(static_cast<int>(key));
  // Find's result is tested before use, then dereferenced twice: once to reach the table's entry
  // and once to reach the row behind it.
  return row ? (*row)->template As<T>() : fallback;
}

}  // namespace game
