// TeachLogView shows hints at the edge of a tutorial match or of a stop, and how many of the wanted goods have been
// found.
#pragma once

#include "engine/scene/Routine.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class TeachLogView : public UIPanel {
 public:
  bool timeStart = false, triggerStart = false;  // the countdown of each line runs
  float timeTime = 0, triggerTime = 0;
  FIELDS(TeachLogView, timeStart, triggerStart, timeTime, triggerTime)

  void OnCreated() override;
  void Initial() override;
  void OnFrame() override;

  void ShowLog_Time(int textId, float seconds);
  void ShowLog_Trigger(int textId, float seconds);
  void Off_Trigger(int textId);
  Routine CloseUI(Ref<Object> line, float seconds);

 private:
  void ShowPoint(IdentityValueType kind);
  // SayWhatToTake says which goods are still missing: at the start, whenever the answer changes, and again every 40 s.
  Routine SayWhatToTake();
};

// TeachBtnComponent is a line with a button that removes the line.
class TeachBtnComponent : public Component {
 public:
  FIELDS(TeachBtnComponent)

  void Init(int textId);
};

// Teach_CollectTriggerView is an empty panel for scripts.
class Teach_CollectTriggerView : public UIPanel {
 public:
  FIELDS(Teach_CollectTriggerView)
};

}  // namespace game
