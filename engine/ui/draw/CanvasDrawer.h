// Walks the canvases in their order and paints a frame of them, with the windows that are still fading out on top.
#pragma once
#include "engine/ui/Rectangle.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {

class CanvasPass;
class Canvases;

class CanvasDrawer {
 public:
  explicit CanvasDrawer(Canvases& canvases);
  ~CanvasDrawer();

  // Needs no graphics card.
  const DrawList& Paint(Vec2 screen);

 private:
  // The quads that a window with an Entrance took in a frame.
  struct Span {
    Ref<Entrance> entrance{};
    size_t begin = 0;
    size_t end = 0;
    Vec2 travel{};
  };

  // The last picture of a window that has gone.
  struct Ghost {
    DrawList list{};
    Vec2 travel{};
    double leftAt = 0;
  };

  void Draw(Vec2 screen);
  void PaintCanvases(Vec2 screen);
  void PaintTree(Painter& painter, Rectangle& rectangle, bool insideSpan);
  void KeepGhosts();
  void PaintGhosts();

  Canvases& canvases_;
  std::unique_ptr<Atlas> atlas_;
  std::unique_ptr<CanvasPass> pass_;
  DrawList list_;
  DrawList lastList_;
  std::vector<Span> spans_;
  std::vector<Span> lastSpans_;
  std::vector<Ghost> ghosts_;
  int64_t paintedFrame_ = -2;
};

}  // namespace engine::ui
