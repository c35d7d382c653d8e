// Heroes whom somebody has just sent to something. They are busy from then on, though the server has not said so yet.
#pragma once

#include <memory>

namespace game::heroes {

// Until this handle goes, nobody else can have the hero.
[[nodiscard]] std::shared_ptr<const void> Engage(int heroId);
bool IsEngaged(int heroId);

}  // namespace game::heroes
