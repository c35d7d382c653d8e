// How a routine and an action are joined into one routine.
#include "game/framework/tools/IEnumeratorExtentions.h"

#include "game/Common.h"

namespace game::scriptframe {

Routine IEnumeratorExtentions::SuffixAction(Routine routine, Action<> action) {
  HOOK_ROUTINE(&IEnumeratorExtentions::SuffixAction, routine, action);
  AWAIT(std::move(routine));
  action();
}

Routine IEnumeratorExtentions::SyncAction(Routine routine, Action<> action) {
  HOOK(&IEnumeratorExtentions::SyncAction, routine, action);
  routine.OnEachWait(std::move(action));
  return routine;
}

}  // namespace game::scriptframe
