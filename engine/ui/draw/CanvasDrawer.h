// CanvasDrawer walks the canvases in their order and paints a frame of them. Windows that are still fading out are
// painted where they were: in front of what lay behind them, and behind everything that lies or comes up in front.
#pragma once
#include "engine/core/FunctionRef.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {

class CanvasPass;
class Canvases;

class CanvasDrawer {
 public:
  explicit CanvasDrawer(Canvases& canvases);
  ~CanvasDrawer();

  // Paint needs no graphics card.
  const DrawList& Paint(Vec2 screen);

 private:
  // A Span is the quads that a window with an Entrance took in a frame.
  struct Span {
    Ref<Entrance> entrance{};
    Ref<Canvas> canvas{};  // the nearest canvas that is drawn in its own turn
    size_t begin = 0;
    size_t end = 0;
    Vec2 travel{};
  };

  // A Ghost is the last picture of a window that has gone.
  struct Ghost {
    DrawList list{};
    Vec2 travel{};
    double leftAt = 0;
    Ref<Canvas> canvas{};
    std::vector<Ref<Entrance>> below{};  // windows that lay behind it, on the same canvas
    bool isPainted = false;              // in this frame
  };

  void Draw(Vec2 screen);
  void PaintCanvases(Vec2 screen);
  void PaintTree(Painter& painter, Rectangle& rectangle, bool insideSpan);
  void KeepGhosts();
  void PaintGhosts(FunctionRef<bool(const Ghost&)> isNext);
  void Paint(const Ghost& ghost);

  Canvases& canvases_;
  std::unique_ptr<Atlas> atlas_;
  std::unique_ptr<CanvasPass> pass_;
  DrawList list_;
  DrawList lastList_;
  std::vector<Span> spans_;
  std::vector<Span> lastSpans_;
  std::vector<Ghost> ghosts_;
  Canvas* canvas_ = nullptr;  // the one that is being painted
  int64_t paintedFrame_ = -2;
};

}  // namespace engine::ui
