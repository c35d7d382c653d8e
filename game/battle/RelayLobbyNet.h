// The client of the match lobby. So far it can only be ended: there is no lobby to talk to.
#pragma once

#include "engine/scene/World.h"
#include "game/Common.h"

namespace game {

class RelayLobbyNet : public Component {
 public:
  FIELDS(RelayLobbyNet)

  static void ClearRelayLobbyNet() {
    HOOK_INLINE(&RelayLobbyNet::ClearRelayLobbyNet);
    if (RelayLobbyNet* lobby = World::Current().FindByType<RelayLobbyNet>()) Destroy(&lobby->Owner());
  }
};

}  // namespace game
