// DragRecognizer and PinchRecognizer turn touches into gestures and tell the listeners on their own object, while they
// are switched on. The mouse stands in for touch: its left button drags, its wheel pinches. A press that begins on a
// widget is left to the widget.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

enum class GestureState { Started, InProgress, Ended };
ENUM(GestureState, Started, InProgress, Ended)

struct DragGesture {
  GestureState state = GestureState::Started;
  Vec2 position{};
  Vec2 delta{};  // since the last report, in pixels of a screen of 1920 x 1080
  FIELDS(DragGesture, state, position, delta)
};

class GestureListener {
 public:
  virtual ~GestureListener() = default;
  virtual void OnDrag(const DragGesture&) {}
  // `spread` is how far the fingers have parted since the last report, in pixels of a screen of 1920 x 1080.
  virtual void OnPinch(float /*spread*/) {}
};

// FreePresses follows the fingers, or else the mouse button, that went down beside all widgets and are still down.
class FreePresses {
 public:
  std::vector<Vec2> Follow();  // once in every frame; the earliest comes first
  void Forget() { fingers_.clear(); }

 private:
  std::vector<int> fingers_;
};

// DragRecognizer reports in every frame of a drag, also when nothing has moved.
class DragRecognizer : public Component {
 public:
  static constexpr int kOrder = -10;  // before the listeners' own frame callbacks

  float threshold = 8;     // pixels that a press must travel to become a drag
  bool exclusive = false;  // a second finger ends the drag
  FIELDS(DragRecognizer, threshold, exclusive)

  void OnFrame() override;
  void OnDisabled() override;

 private:
  void Report(GestureState state, Vec2 position);
  void End();

  FreePresses presses_;
  std::optional<Vec2> last_;  // where the press began, or was last reported
  bool dragging_ = false;
};

class PinchRecognizer : public Component {
 public:
  static constexpr int kOrder = -10;

  float pixelsPerNotch = 60;
  FIELDS(PinchRecognizer, pixelsPerNotch)

  void OnFrame() override;
  void OnDisabled() override;

 private:
  FreePresses presses_;
  std::optional<float> gap_;
};

}  // namespace engine
