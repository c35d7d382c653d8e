// A texture that can be drawn into. It needs a context from the first Begin on.
#pragma once
#include <memory>

#include "engine/render/Texture.h"

namespace engine {

class RenderTarget {
 public:
  RenderTarget(int width, int height);
  RenderTarget(const RenderTarget&) = delete;
  ~RenderTarget();

  int Width() const { return picture_->Width(); }
  int Height() const { return picture_->Height(); }

  // What was drawn, for drawing with. It lies on the card only, bottom row first.
  const std::shared_ptr<Texture>& Picture() const { return picture_; }

  // Drawing and reading go here from now on, over the whole area.
  void Begin();
  // Fetches the colours from the card: opaque, top row first.
  std::unique_ptr<Texture> Read();

 private:
  std::shared_ptr<Texture> picture_;
  unsigned framebuffer_ = 0;
};

}  // namespace engine
