// The application root. It lives for the whole run, and its kept object carries the process watcher, the central timer
// and the exception handler. Its SendMsgEasy is the same as MsgCenter's.
#pragma once

#include "engine/scene/Object.h"
#include "game/framework/MsgCenter.h"

namespace game {

class MainOthers : public engine::Hookable, public MsgCenter {
 public:
  FIELDS(MainOthers, windowFixed)

  // A run that did not begin in the launch scene gets its root from the template "MainOthers".
  static MainOthers& Instance();
  // Around the given object, or around a new one.
  static void CreateInstance(engine::Object* mainGO = nullptr);

  // Sets up the game's windows, cursors and commands, once. Every game scene asks for it when it is created.
  void CanvasCheck();

 private:
  static void SetPathTools();
  static void SetTimerActions();

  bool windowFixed = false;
};

}  // namespace game
