// KeptResult keeps on disk what a hero carries during an outing, and what the hero has carried out of a place until the
// server has received the report, so that nothing is lost if the game is closed or killed. One result for each account
// is enough, because only one hero can be on such an outing at a time.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// KeepResult keeps the report that would end `outing` if the game ended now. `boot` is what the car holds at that time.
// A call is cheap if nothing has changed.
void KeepResult(const std::string& outing, const Route& route, const JsonObject& report,
                const std::vector<ItemNet>& boot = {});
void ForgetResult(const std::string& outing);
// SendKeptResult sends the kept report of an outing that an earlier game has left open. `boot` is what the server
// already has in the boot; it is not reported again. It returns false if no report is kept for `outing`.
bool SendKeptResult(const std::string& outing, const std::vector<ItemNet>& boot);

}  // namespace game
