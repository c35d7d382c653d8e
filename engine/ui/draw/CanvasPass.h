// CanvasPass sends a draw list to the graphics card. This is the only place where the canvas meets OpenGL.
#pragma once
#include <memory>

#include "engine/ui/draw/DrawList.h"

namespace engine::ui {

class CanvasPass {
 public:
  CanvasPass();
  ~CanvasPass();

  void Draw(const DrawList& list, Vec2 screen);

 private:
  struct Card;
  std::unique_ptr<Card> card_;
};

}  // namespace engine::ui
