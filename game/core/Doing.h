// What the player is in the middle of. What is right then, whatever befalls him, is the table in
// data/rules/Situations.h.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class Doing {
  Between,  // two scenes
  SigningIn,
  Prologue,
  Lesson,
  LessonsTrip,
  Day,
  Supper,  // and then the question whether to stand watch
  Watch,
  Morning,      // until the new day has begun
  AtThePortal,  // with a seat in a match that has not begun
  Match,
  MatchsEnd,
  Island,
  RoadMap,
  Stop,
  DrivesStop,
  WayHome,  // the island or the stop is over
};
ENUM(Doing, Between, SigningIn, Prologue, Lesson, LessonsTrip, Day, Supper, Watch, Morning, AtThePortal, Match,
     MatchsEnd, Island, RoadMap, Stop, DrivesStop, WayHome)

}  // namespace game
