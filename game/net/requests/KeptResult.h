// What a hero has on him is kept on disk while he is out, and what he has carried out of a place until the server has
// heard of it, so that nothing is lost if the game is closed or killed before. One result for each account, of which
// nobody else can be out.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// What would end the run if the game ended now. `boot` is what the car holds meanwhile. Cheap as long as nothing
// changes.
void KeepResult(const std::string& run, const Route& route, const JsonObject& report,
                const std::vector<ItemNet>& boot = {});
void ForgetResult(const std::string& run);
// Reports for a run that an earlier game has left open. What the server has in the boot by now is not reported again.
// False if nothing is known of the run.
bool SendKeptResult(const std::string& run, const std::vector<ItemNet>& boot);

}  // namespace game
