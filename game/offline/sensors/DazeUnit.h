// Somebody who is startled by whatever enters his trigger: a picture shows, and he turns to the player.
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

// It must wake before the pieces that file themselves with it.
struct CaseUIManager : Component {
  Dictionary<UIType, Ref<CaseUIBase>> _DicUI;
  FIELDS(CaseUIManager, _DicUI)

  static CaseUIManager* instance();               // the last one to wake
  void RegistUI(UIType type, CaseUIBase* piece);  // the first of a type stays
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
