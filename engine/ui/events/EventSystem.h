// EventSystem turns the mouse, fingers and keys into events, once a frame. There is one per world:
// PerWorld<EventSystem>().
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/ui/events/Event.h"

namespace engine::ui {

struct Hit {
  Object* object = nullptr;
  Vec3 worldPoint{};
  float distance = 0;
};

// A HitTester finds what lies under a pointer where no canvas is hit, such as colliders seen through a camera.
class HitTester {
 public:
  virtual std::optional<Hit> HitTest(Vec2 screenPoint) = 0;

 protected:
  ~HitTester() = default;
};

class EventSystem {
 public:
  static constexpr float kDragThreshold = 10;  // pixels of a screen of 1280 x 720: see ClickReach

  bool enabled = true;

  EventSystem();

  // The tester must be a component; it is asked while it runs. The nearest hit wins.
  void AddHitTester(Ref<HitTester> tester);
  Hit HitAt(Vec2 screenPoint);

  // IsPointerOverUi and IsPointerInside are as of this frame's events, for the mouse or any finger.
  bool IsPointerOverUi() const;
  bool IsPointerInside(const Object& object) const;
  // IsPressed tells whether a pointer has gone down on the object and is still held.
  bool IsPressed(const Object& object) const;
  // HearsClickAt tells whether a click at the point would be heard now, and not ignored as one that was meant for
  // something else.
  bool HearsClickAt(Vec2 screenPoint);

  // Selected is the object that gets the keys.
  Object* Selected() const { return selected_.Get(); }
  void Select(Object* object);

  // IsTyping tells whether the keys belong to an input field now, so that shortcuts must not act.
  bool IsTyping() const;

  // CancelClick keeps the press of that pointer from becoming a click, for example because a list has started to
  // scroll.
  void CancelClick(const Event& event);

 private:
  struct Press {
    bool down = false;
    Vec2 position{};
    Ref<Object> pressed{};
    Ref<Object> clickable{};
    Ref<Object> dragged{};
    bool dragging = false;
  };

  struct Pointer {
    int finger = -1;
    Vec2 position{};
    Vec2 delta{};
    Ref<Object> hit{};
    Vec3 worldPoint{};
    std::vector<Ref<Object>> entered{};
    std::array<Press, 3> presses{};
  };

  void Run();
  void RunMouse();
  void RunTouches();
  void RunKeys();
  void MoveTo(Pointer& pointer, Vec2 position);
  void Hover(Pointer& pointer, const Hit& hit);
  void PressDown(Pointer& pointer, PointerButton button);
  void Drag(Pointer& pointer, PointerButton button);
  void Release(Pointer& pointer, PointerButton button);
  static Event EventOf(const Pointer& pointer, PointerButton button = PointerButton::Left);

  std::vector<Pointer> pointers_{1};  // The mouse, then the fingers that are down.
  std::vector<Ref<HitTester>> testers_;
  Ref<Object> selected_;
};

}  // namespace engine::ui
