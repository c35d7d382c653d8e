// Compares the guests: which of them have a room, and which are leaving.
#include "game/data/player/PlayerInfo.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Guests) {
  json::array guests;
  for (const auto& [guid, guest] : model::Player().guestInfos) guests.push_back(WriteNested(*guest));
  step.Records("guest", guests, step.Told("OnUpdateGuest", "/guests"), {"guestGUID"});
}

}  // namespace game
