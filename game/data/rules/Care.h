// What the care of a hero needs and brings: the day's session at a care building, courses, and pills.
#pragma once

#include <optional>

#include "game/data/heroes/HeroRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/ParameterFix.h"

namespace game::rules {

inline constexpr int kTopBioLevel = 5;

// AttributeLimit returns the value above which no attribute grows; 0 for a level that does not exist.
int AttributeLimit(int bioLevel, const Table<ParameterFix>& parameters);

// CareSession is the free session that each hero may have once a day. The building's effect multiplies its gains.
struct CareSession {
  struct Gain {
    HeroPROP attribute{};
    float points = 0;
  };

  BuildType building{};
  ActivityType activity{};
  Config seconds{};
  Gain gains[2]{};
  int radiationRemoved = 0;

  int RadiationRemoved(float effect) const { return int(float(radiationRemoved) * effect); }
};

const CareSession* SessionAt(BuildType building);  // null for all but the three care buildings

// Admission describes a hero who wants to begin a session or a course.
struct Admission {
  BuildState building{};
  bool isTaken = false, isOwnPlace = false;  // is the place taken, and by this hero, who keeps it during a pause?
  bool jobRuns = false;
  int sessionsLeft = 1;  // today
};
Refusal MayBeginCare(const Admission& asked);
// RationOfCourses returns the allowance that a course at this building uses up, unless it is paid for.
std::optional<ActivityType> RationOfCourses(BuildType building);

// CourseSeconds returns the time of a programme, a cure or a book, which the building's level and `emblemPercent`
// shorten.
float CourseSeconds(int listed, const BuildingLvFix* level, int emblemPercent = 0);

// PriceOf returns what a programme or a cure takes. `seconds` is the programme's time at this building.
inline std::vector<ItemInfo> PriceOf(const TrainFix& programme, const BuildingFix& building, float seconds) {
  return {{ItemType(programme.ItemType), programme.ItemID, programme.ItemCount},
          {ItemType::Resource, int(RESOURCE::FUEL), FuelFor(building, seconds)}};
}
inline std::vector<ItemInfo> PriceOf(const TreatMentFix& cure) {
  return {{ItemType(cure.ItemType), cure.ItemID, cure.ItemCount}};
}

// MayTrain says whether a hero may begin a programme after so many sessions of it; MayRead says the same of a book.
Refusal MayTrain(const TrainFix& programme, int buildingLevel, int heroLevel, int sessions);
constexpr Refusal MayCure(int radiation) {
  return radiation < 1 ? Refusal::NoRadiation : Refusal::None;
}
Refusal MayRead(const Item_25BookFix& book, int heroLevel, bool knowsIt);

enum class PillEffect { None, Radiation, Attributes, BioLevel = 5 };

// Dose describes a hero who is offered a pill. The last three fields are about pills that raise attributes.
struct Dose {
  PillEffect effect{};
  int heroLevel = 0, towerLevel = 0, radiation = 0;
  bool hadItsKindToday = false;
  int needsLevel = 0;
  bool isDigesting = false;  // a pill of the same kind still has its effect
  bool hadAllThatHelps = false;
};
Refusal MayTake(const Dose& dose);

// EffectOf reads the row that the pill's effect id has in one of two tables; the other is null.
PillEffect EffectOf(const ItemEffectFix* plain, const PillEffectFixedData* homeMade);
// RationOf returns the allowance that the pill uses up, if any.
std::optional<ActivityType> RationOf(const Item_22DIYPiFix& pill);
// PillForLevel returns the attribute pill of the same family for another bio level. The ids of a family end in the
// level.
constexpr int PillForLevel(int anyOfTheFamily, int bioLevel) {
  return anyOfTheFamily - anyOfTheFamily % 10 + bioLevel;
}

}  // namespace game::rules
