// Turns a single finger and the first mouse button into six lists of callbacks, for scenes and scripts that want them.
#pragma once

#include "game/Common.h"

namespace game {

class InputManager : public Component {
 public:
  FIELDS(InputManager, inputObj)

  static InputManager* Instance();  // the latest
  Object* GetInputObj() const { return inputObj.Get(); }

  // A callback registered twice runs twice.
  void RegistTouchBegin(const Action<Vec2>& begin) { touchBegin_.Add(begin); }
  void RegistTouchMove(const Action<Vec2>& move) { touchMove_.Add(move); }
  void RegistTouchEnd(const Action<Vec2>& end) { touchEnd_.Add(end); }
  void RegistMouseDown(const Action<Vec3>& down) { mouseDown_.Add(down); }
  void RegistMouseMove(const Action<Vec3>& move) { mouseMove_.Add(move); }
  void RegistMouseUp(const Action<Vec3>& up) { mouseUp_.Add(up); }

  void UnRegistTouchBegin(const Action<Vec2>& begin) { touchBegin_.Remove(begin); }
  void UnRegistTouchMove(const Action<Vec2>& move) { touchMove_.Remove(move); }
  void UnRegistTouchEnd(const Action<Vec2>& end) { touchEnd_.Remove(end); }
  void UnRegistMouseDown(const Action<Vec3>& down) { mouseDown_.Remove(down); }
  void UnRegistMouseMove(const Action<Vec3>& move) { mouseMove_.Remove(move); }
  void UnRegistMouseUp(const Action<Vec3>& up) { mouseUp_.Remove(up); }

  void OnCreated() override;
  void OnFrame() override;

 private:
  Ref<Object> inputObj;
  Signal<Vec2> touchBegin_, touchMove_, touchEnd_;
  Signal<Vec3> mouseDown_, mouseMove_, mouseUp_;
};

}  // namespace game
