// DazeUnit is an NPC that is startled when anything enters its trigger: it shows a picture and turns to the hero.
#pragma once

#include "engine/ui/visuals/Image.h"
#include "game/offline/units/CommonTriggerFun.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

enum class UIType { None, DazeUI };
ENUM(UIType, None, DazeUI)

struct CaseUIBase : Component {
  FIELDS(CaseUIBase)
};

// CaseUIManager must wake before the pieces that register with it.
struct CaseUIManager : Component {
  Dictionary<UIType, Ref<CaseUIBase>> _DicUI;
  FIELDS(CaseUIManager, _DicUI)

  static CaseUIManager* instance();               // the manager that woke last
  void RegistUI(UIType type, CaseUIBase* piece);  // keeps the first piece of each type
  void UnRegistUI();

  void OnCreated() override;
  void OnFrame() override;
};

struct DazeUI : CaseUIBase {
  Ref<ui::Image> img;
  FIELDS(DazeUI, img)

  void ShowOrHideImg(bool shown);

  void OnCreated() override;
  void OnStarted() override;
};

struct DazeUnit : SensorUnit {
  Ref<CommonTriggerFun> triggerFun;
  Ref<Object> player;
  bool startRotateTarget = false;
  FIELDS(DazeUnit, triggerFun, player, startRotateTarget)

  void EnterTrigger(Collider* other);
  void ExitTrigger(Collider* other);
  void StayTrigger(Collider* other);
  void ContinuedRotateTarget(bool turns);
  void RotateTarget(Object* self, Object* target, float rate);
  void RotateToLookAt(Object* self, Object* target, float rate);

  void OnStarted() override;
  void OnFrame() override;

 private:
  void Startle(bool startled);
};

}  // namespace game::offline
