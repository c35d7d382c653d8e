// LuaUpdater passes the frame, the late frame and the physics step on to the scripts' globals Update, LateUpdate and
// FixedUpdate.
#pragma once

#include "engine/script/Machine.h"
#include "game/Common.h"

namespace game::scriptframe {

class LuaUpdater : public Component {
 public:
  FIELDS(LuaUpdater)

  void OnInit(script::Machine& luaEnv);
  void Restart(script::Machine& luaEnv);  // reads the three globals; later definitions go unnoticed
  void OnDispose();

  void OnFrame() override;
  void OnLate() override;
  void OnStep() override;
  void OnDestroyed() override { OnDispose(); }

 private:
  Action<float, float> luaUpdate_;  // the scaled and the unscaled delta
  Action<> luaLateUpdate_;
  Action<float> luaFixedUpdate_;
};

}  // namespace game::scriptframe
