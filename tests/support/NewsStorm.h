// LetNewsPour plays stories in a storm of pushes, because a push can come at any moment: while the player types,
// chooses or walks, or is led by the game.
#pragma once

namespace services {
class Services;
}

namespace game {

// From LetNewsPour until the world ends, in each frame in which no request is under way, the servers repeat one push of
// the login burst. The push changes nothing, so the player must not notice it.
void LetNewsPour(services::Services& servers);

}  // namespace game
