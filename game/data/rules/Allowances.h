// How much of each activity a hero may do in a day.
#pragma once

#include "game/data/heroes/HeroRecords.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Heroes.h"

namespace game::rules {

// AllowanceOf returns 0 for an activity that is not rationed this way. `level` is the row of the hero's bio level, or
// null.
int AllowanceOf(ActivityType type, const BioLevelFix* level, const Table<ConfigFix>& config);

}  // namespace game::rules
