// MainOthers is the application's root, which exists from the start to the end of the program. Its object carries the
// process watcher, the central timer and the exception handler. Its SendMsgEasy is the same as MsgCenter's.
#pragma once

#include "engine/scene/Object.h"
#include "game/framework/MsgCenter.h"

namespace game {

class MainOthers : public engine::Hookable, public MsgCenter {
 public:
  FIELDS(MainOthers, windowFixed)

  // If the program did not begin in the launch scene, Instance makes the root from the template "MainOthers".
  static MainOthers& Instance();
  // CreateInstance makes the root on the given object, or on a new one.
  static void CreateInstance(engine::Object* mainGO = nullptr);

  // CanvasCheck sets up the game's windows, cursors and commands, once. Every game scene calls it when it is created.
  void CanvasCheck();

 private:
  static void SetPathTools();
  static void SetTimerActions();

  bool windowFixed = false;
};

}  // namespace game
