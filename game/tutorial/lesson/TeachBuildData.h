// What the lessons' triggers pass on to the lessons' windows.
#pragma once

#include "game/base/yard/BuildBars.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

enum class ConstructPanelCmd { Delete, Build, Fix, Function_Decompose, Function_Compose, Function_Treat };
ENUM(ConstructPanelCmd, Delete, Build, Fix, Function_Decompose, Function_Compose, Function_Treat)

struct TeachBuildBonusData {
  ItemType type{};
  int id = 0, num = 0;
  FIELDS(TeachBuildBonusData, type, id, num)
};

// TeachBuildData is a job at a building. The trigger and the window share it.
struct TeachBuildData {
  int buildId = 1001;
  float currTime = 0, actionTime = 20;  // seconds done, and seconds in all
  int maxHp = 500, currHp = 250;
  int npcId = 1003;  // the hero who does the job
  // The ids of texts: the building's state before and during the job, the hero's task, and the job's title.
  int waitId = 1001, workId = 1001, roleWorkId = 1001, titleId = 1001;
  ConstructPanelCmd cmd{};
  std::vector<TeachBuildBonusData> bonusList{};
  Ref<Object> workPoint{}, workLook{}, actPoint{}, actLook{};
  Ref<IProgressBar> bar{};
  FIELDS(TeachBuildData, buildId, currTime, actionTime, maxHp, currHp, npcId, waitId, workId, roleWorkId, titleId, cmd,
         bonusList, workPoint, workLook, actPoint, actLook)
};

// TeachRepairItem is one material of a repair.
struct TeachRepairItem {
  ItemType type{};
  int id = 0, num = 0;
  FIELDS(TeachRepairItem, type, id, num)
};

}  // namespace game
