// These functions find the things that commands name by serial number. A thing counts only where its prompt could have
// been offered.
#pragma once

#include "game/battle/goods/ThingState.h"

namespace game {

ThingStatePVP* FindThing(int SID);
// ThingWithinReach returns null if the thing is gone, or too far from `position`.
ThingStatePVP* ThingWithinReach(FPVec3 position, int SID);

template <class T>
T* WithinReachAs(FPVec3 position, int SID) {
  return dynamic_cast<T*>(ThingWithinReach(position, SID));
}

}  // namespace game
