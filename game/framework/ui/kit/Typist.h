// MindTypist protects a player who is typing into a field when a cover comes up over it. The field loses the keys until
// the cover is gone, and the keys that the player still types press nothing.
#pragma once

namespace game::kit {

void MindTypist();  // once a frame, after RouteKeys

}  // namespace game::kit
