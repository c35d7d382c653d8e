// Two ways of joining an action to a routine.
#pragma once

#include "engine/core/Action.h"
#include "engine/scene/Routine.h"

namespace game::scriptframe {

struct IEnumeratorExtentions {
  // Runs the routine to its end, then the action.
  static engine::Routine SuffixAction(engine::Routine routine, engine::Action<> action);

  // Runs the action whenever the routine, or one nested in it, waits; during a load, that is every frame.
  static engine::Routine SyncAction(engine::Routine routine, engine::Action<> action);
};

}  // namespace game::scriptframe
