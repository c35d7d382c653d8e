// What a hero has carried out of a place stays on disk until the server has heard of it, so that nothing is lost if the
// game is closed before. One result at a time: nobody else can be out.
#pragma once

#include "game/net/NetRequest.h"

namespace game {

void KeepResult(const std::string& run, const Route& route, const JsonObject& report);
void ForgetResult();
// Reports again for a run that an earlier game has left open. False if nothing is known of it.
bool SendKeptResult(const std::string& run);

}  // namespace game
