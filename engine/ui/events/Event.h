// An Event is what pointers and keys tell the objects they concern. EventHandler is the interface of the components
// that listen.
#pragma once
#include "engine/scene/Object.h"

namespace engine::ui {

// Scripts use these numbers.
enum class EventKind {
  Enter,
  Exit,
  Down,
  Up,
  Click,
  Drag,
  Drop,
  Scroll,
  UpdateSelected,
  Select,
  Deselect,
  Move,
  PotentialDrag,
  BeginDrag,
  EndDrag,
  Submit,
  Cancel
};
ENUM(EventKind, Enter, Exit, Down, Up, Click, Drag, Drop, Scroll, UpdateSelected, Select, Deselect, Move, PotentialDrag,
     BeginDrag, EndDrag, Submit, Cancel)
inline constexpr int kEventKinds = 17;

enum class PointerButton { Left, Right, Middle };
ENUM(PointerButton, Left, Right, Middle)

struct Event {
  Vec2 position{};  // Screen pixels.
  Vec2 delta{};     // Since the frame before.
  Vec2 pressPosition{};
  Vec2 scroll{};     // Notches of the wheel.
  Vec2 direction{};  // Of Move.
  PointerButton button = PointerButton::Left;
  int finger = -1;  // -1 is the mouse.
  bool dragging = false;
  Ref<Object> hit{};  // The topmost object under the pointer, and the point where the pointer hits it.
  Vec3 worldPoint{};
  Ref<Object> pressed{};
  Ref<Object> dragged{};
  FIELDS(Event, position, delta, pressPosition, scroll, direction, button, finger, dragging, hit, worldPoint, pressed,
         dragged)
};

// An event goes to the nearest object, at or above the one hit, with a running EventHandler that handles its kind.
class EventHandler {
 public:
  virtual bool Handles(EventKind kind) const = 0;
  virtual void OnEvent(EventKind kind, const Event& event) = 0;

 protected:
  ~EventHandler() = default;
};

// HandlerAt returns that object, searched from `from` upwards. To pass an event on, send it to
// HandlerAt(Owner().Parent(), kind).
Object* HandlerAt(Object* from, EventKind kind);

// Send calls all handlers of that kind on the object itself. A null object is ignored.
void Send(Object* to, EventKind kind, const Event& event);

}  // namespace engine::ui
