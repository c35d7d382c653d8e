// The main screen's buttons that a goal may bring or ask for.
#pragma once

#include "game/Common.h"

namespace game {

enum class MainBtnType { Teach, BaseBuild, OuterTask, AvoidPerson, BigWareHouse, Setting };
ENUM(MainBtnType, Teach, BaseBuild, OuterTask, AvoidPerson, BigWareHouse, Setting)

}  // namespace game
