// How much of each activity a hero may do in a day.
#pragma once

#include "game/data/heroes/HeroRecords.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/Heroes.h"

namespace game::rules {

// `level` is the hero's row, if he has one. 0 for what is not rationed this way.
int AllowanceOf(ActivityType type, const BioLevelFix* level, const Table<ConfigFix>& config);

}  // namespace game::rules
