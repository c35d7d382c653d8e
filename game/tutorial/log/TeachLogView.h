// Hints at the edge of a lesson's battle or a stop on the road, and what of the wanted goods has been found.
#pragma once

#include "engine/scene/Routine.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class TeachLogView : public UIPanel {
 public:
  bool timeStart = false, triggerStart = false;  // the countdowns of the two lines run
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
  // What is still to be taken is said at the start, whenever that changes, and again to whoever stands about.
  Routine SayWhatToTake();
};

// A line with a button that takes it away.
class TeachBtnComponent : public Component {
 public:
  FIELDS(TeachBtnComponent)

  void Init(int textId);
};

// A panel without anything on it, for scripts.
class Teach_CollectTriggerView : public UIPanel {
 public:
  FIELDS(Teach_CollectTriggerView)
};

}  // namespace game
