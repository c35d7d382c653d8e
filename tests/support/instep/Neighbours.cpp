#include "game/data/player/PlayerInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Neighbours) {
  if (!step.WasTold("OnUpdateSalvation")) return;
  step.Record("the call for relief", WriteNested(model::Player().SalvationNet.value_or(SalvationNet{})),
              step.Told("OnUpdateSalvation", "/salvation"));
}

}  // namespace game
