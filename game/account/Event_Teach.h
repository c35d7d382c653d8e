// Event_Teach lists the guides, which are the parts of the tutorial. The server keeps the guides that a player has
// finished.
#pragma once

#include "engine/core/Type.h"

namespace game {

enum class Event_Teach {
  TeachBasement_Enter = 1001,
  TeachBasement_ItemCheck,
  TeachBasement_WFCheck,
  TeachBuild_BuildCheck,
  TeachBuild_BuildCheck_2,
  TeachBuild_BuildCheck_3,
  TeachBuild_BuildCheck_4,
  TeachBuild_BuildCheck_5,
  TeachBuild_BuildCheck_6,
  TeachBuild_BuildCheck_7,
  Teach_Empty,
  MainBuild,
  Erro = 9999,
  TeachBuild_BuildCheck_8,
  None,
};
ENUM(Event_Teach, TeachBasement_Enter, TeachBasement_ItemCheck, TeachBasement_WFCheck, TeachBuild_BuildCheck,
     TeachBuild_BuildCheck_2, TeachBuild_BuildCheck_3, TeachBuild_BuildCheck_4, TeachBuild_BuildCheck_5,
     TeachBuild_BuildCheck_6, TeachBuild_BuildCheck_7, Teach_Empty, MainBuild, Erro, TeachBuild_BuildCheck_8, None)

}  // namespace game
