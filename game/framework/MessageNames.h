// Lets scripts write message ids as the game does: UIMsgBoxTip.Show.
#pragma once

namespace engine {
class TypeTable;
}

namespace game {

void RegisterMessageGroups(engine::TypeTable& types);

}  // namespace game
