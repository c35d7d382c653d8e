// Recognisers turn touches into gestures and tell the listeners on their own object. They work while switched on.
// The mouse stands in for touch: its left button drags, its wheel pinches.
#pragma once

#include <optional>

#include "engine/scene/Object.h"

namespace engine {

enum class GestureState { Started, InProgress, Ended };
ENUM(GestureState, Started, InProgress, Ended)

struct DragGesture {
  GestureState state = GestureState::Started;
  Vec2 position{};
  Vec2 delta{};  // pixels since the last report
  FIELDS(DragGesture, state, position, delta)
};

class GestureListener {
 public:
  virtual ~GestureListener() = default;
  virtual void OnDrag(const DragGesture&) {}
  virtual void OnPinch(float /*spread*/) {}  // pixels by which the fingers have parted since the last report
};

// Reports in every frame of a drag, also when nothing has moved.
class DragRecognizer : public Component {
 public:
  static constexpr int kOrder = -10;  // before the listeners' own frame callbacks

  float threshold = 8;     // pixels that a press must travel to become a drag
  bool exclusive = false;  // a second finger ends the drag
  FIELDS(DragRecognizer, threshold, exclusive)

  void OnFrame() override;
  void OnDisabled() override { End(); }

 private:
  std::optional<Vec2> PressedPoint() const;
  void Report(GestureState state, Vec2 position);
  void End();

  std::optional<Vec2> last_;  // where the press began, or was last reported
  bool dragging_ = false;
};

class PinchRecognizer : public Component {
 public:
  static constexpr int kOrder = -10;

  float pixelsPerNotch = 60;
  FIELDS(PinchRecognizer, pixelsPerNotch)

  void OnFrame() override;
  void OnDisabled() override { gap_.reset(); }

 private:
  std::optional<float> gap_;
};

}  // namespace engine
