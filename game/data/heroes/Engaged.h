// Engaged heroes have just been sent to do something. They count as busy at once, though the server does not know it
// yet.
#pragma once

#include <memory>

namespace game::heroes {

// Engage reserves a hero. As long as the returned handle lives, the hero can be sent nowhere else.
[[nodiscard]] std::shared_ptr<const void> Engage(int heroId);
bool IsEngaged(int heroId);

}  // namespace game::heroes
