// Doing is what the player is in the middle of. The table in data/rules/Situations.h says how the game behaves
// meanwhile, for example when the player quits or the connection is lost.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class Doing {
  Between,  // one scene has been left, the next not entered
  SigningIn,
  Prologue,
  Lesson,
  LessonsOuting,
  Day,
  Supper,  // also the question after it, whether to stand watch
  Watch,
  Morning,      // after the night, until the new day has begun
  AtThePortal,  // the player has a seat in a match that has not begun
  Match,
  MatchsEnd,
  Island,
  RoadMap,
  Stop,
  DrivesStop,
  WayHome,  // the island or the stop is over
};
ENUM(Doing, Between, SigningIn, Prologue, Lesson, LessonsOuting, Day, Supper, Watch, Morning, AtThePortal, Match,
     MatchsEnd, Island, RoadMap, Stop, DrivesStop, WayHome)

}  // namespace game
