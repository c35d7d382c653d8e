// News comes when it comes: while somebody types, chooses, walks or is led. So stories are also played in a storm of
// it.
#pragma once

namespace services {
class Services;
}

namespace game {

// From now on, in each frame in which nothing is under way, the servers tell again one of the things that a sign-in
// tells. It changes nothing, and so nobody may notice it. It ends with the world.
void LetNewsPour(services::Services& servers);

}  // namespace game
