// The buttons of the prologue by their own names. They lie in the range of TeachSceneSkillUI, among whose members are
// those that other features know, too.
#pragma once

#include "game/framework/MessageIds.h"

namespace game {

// clang-format off
MESSAGE_GROUP(StorySkillUI, 40159, 40189, ShowAtkUI, HideAtkUI, ShowAtkHardUI, HideAtkHardUI, ShwoSneakUI, HideSneakUI,
              ShowGhostRunUI, HideGhostRunUI, ShowItemMenu = 40172, HideItemMenu, OpenMenu, CloseMenu, ShowItemNode,
              HideItemNode, ShowComposeTip = 40180, HideComposeTip, ShowWeaponInfoUI, HideWeaponInfoUI,
              ShowMenuTwo = 40187, HideMenuTwo)
// clang-format on

// What she should do now, as a text's id; and once more, with the gait that it asks for.
MESSAGE_GROUP(StoryTask, 41550, 41559, Show, Hide, Repeat)

}  // namespace game
