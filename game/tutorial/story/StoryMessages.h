// StoryTask is what the prologue asks of the player. The messages for its buttons are TeachSceneSkillUI's.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// Show brings the id of the text that says what the hero should do now. Repeat reminds the player of it, and brings the
// gait that the task asks for.
MESSAGE_GROUP(StoryTask, 41550, 41559, Show, Hide, Repeat)

}  // namespace game
