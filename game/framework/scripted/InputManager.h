// InputManager turns a single finger and the first mouse button into six lists of callbacks, for the scenes and scripts
// that want them.
#pragma once

#include "game/Common.h"

namespace game {

class InputManager : public Component {
 public:
  FIELDS(InputManager, inputObj)

  static InputManager* Instance();  // the one created last
  Object* GetInputObj() const;

  // A callback registered twice runs twice.
  void RegistTouchBegin(const Action<Vec2>& begin);
  void RegistTouchMove(const Action<Vec2>& move);
  void RegistTouchEnd(const Action<Vec2>& end);
  void RegistMouseDown(const Action<Vec3>& down);
  void RegistMouseMove(const Action<Vec3>& move);
  void RegistMouseUp(const Action<Vec3>& up);

  void UnRegistTouchBegin(const Action<Vec2>& begin);
  void UnRegistTouchMove(const Action<Vec2>& move);
  void UnRegistTouchEnd(const Action<Vec2>& end);
  void UnRegistMouseDown(const Action<Vec3>& down);
  void UnRegistMouseMove(const Action<Vec3>& move);
  void UnRegistMouseUp(const Action<Vec3>& up);

  void OnCreated() override;
  void OnFrame() override;

 private:
  Ref<Object> inputObj;
  Signal<Vec2> touchBegin, touchMove, touchEnd;
  Signal<Vec3> mouseDown, mouseMove, mouseUp;
};

}  // namespace game
