// The messages for the prologue's buttons. Their numbers lie in the range of TeachSceneSkillUI, which has the members
// that other features know, too.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// clang-format off
MESSAGE_GROUP(StorySkillUI, 40159, 40189, ShowAtkUI, HideAtkUI, ShowAtkHardUI, HideAtkHardUI, ShwoSneakUI, HideSneakUI,
              ShowGhostRunUI, HideGhostRunUI, ShowItemMenu = 40172, HideItemMenu, OpenMenu, CloseMenu, ShowItemNode,
              HideItemNode, ShowComposeTip = 40180, HideComposeTip, ShowWeaponInfoUI, HideWeaponInfoUI,
              ShowMenuTwo = 40187, HideMenuTwo)
// clang-format on

// Show brings the id of the text that says what the hero should do now. Repeat reminds the player of it, and brings the
// gait that the task asks for.
MESSAGE_GROUP(StoryTask, 41550, 41559, Show, Hide, Repeat)

}  // namespace game
