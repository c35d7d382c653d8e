// IEnumeratorExtentions has two ways of joining an action to a routine.
#pragma once

#include "engine/core/Action.h"
#include "engine/scene/Routine.h"

namespace game::scriptframe {

struct IEnumeratorExtentions {
  // SuffixAction runs the routine to its end, then the action.
  static engine::Routine SuffixAction(engine::Routine routine, engine::Action<> action);

  // SyncAction runs the action whenever the routine, or one nested in it, waits. During a load, that is in every frame.
  static engine::Routine SyncAction(engine::Routine routine, engine::Action<> action);
};

}  // namespace game::scriptframe
