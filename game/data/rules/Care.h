// What looking after a hero takes and brings: the day's session at a care building, courses, and pills.
#pragma once

#include <optional>

#include "game/data/heroes/HeroRecords.h"
#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Facilities.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/Items.h"
#include "game/data/tables/rows/ParameterFix.h"

namespace game::rules {

inline constexpr int kTopBioLevel = 5;

// No attribute grows beyond it; 0 for a level that does not exist.
int AttributeLimit(int bioLevel, const Table<ParameterFix>& parameters);

// The free session that each hero may have once a day. The building's effect multiplies what it brings.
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
};

const CareSession* SessionAt(BuildType building);  // null for any but the three

// A hero who would begin a session or a course.
struct Admission {
  BuildState building{};
  bool isTaken = false, isHisOwn = false;  // the place; who pauses keeps it
  bool jobRuns = false;
  int sessionsLeft = 1;  // of the day
};
Refusal MayBeginCare(const Admission& asked);
// What a course there counts against, if it is not paid for.
std::optional<ActivityType> RationOfCourses(BuildType building);

// A programme, a cure or a book, shortened by the building's level and by so many percent.
float CourseSeconds(int listed, const BuildingLvFix* level, int emblemPercent = 0);

// Whether a hero may take up a programme, after so many sessions of it, or a book.
Refusal MayTrain(const TrainFix& programme, int buildingLevel, int heroLevel, int sessions);
constexpr Refusal MayCure(int radiation) {
  return radiation < 1 ? Refusal::NoRadiation : Refusal::None;
}
Refusal MayRead(const Item_25BookFix& book, int heroLevel, bool knowsIt);

enum class PillEffect { None, Radiation, Attributes, BioLevel = 5 };

// A hero who is offered a pill. The last three are about pills that raise attributes.
struct Dose {
  PillEffect effect{};
  int heroLevel = 0, towerLevel = 0, radiation = 0;
  bool hadItsKindToday = false;
  int needsLevel = 0;
  bool isDigesting = false;  // one of the same kind
  bool hadAllThatHelps = false;
};
Refusal MayTake(const Dose& dose);

// By whichever row the pill's effect id has.
PillEffect EffectOf(const ItemEffectFix* plain, const PillEffectFixedData* homeMade);
// The allowance that it counts against, if any.
std::optional<ActivityType> RationOf(const Item_22DIYPiFix& pill);
// Attribute pills come in families, whose ids end in the bio level that they need.
constexpr int PillForLevel(int anyOfTheFamily, int bioLevel) {
  return anyOfTheFamily - anyOfTheFamily % 10 + bioLevel;
}

}  // namespace game::rules
