// A RenderTarget is a texture that can be drawn into. It needs a context from the first Begin on.
#pragma once
#include <memory>

#include "engine/render/Texture.h"

namespace engine {

class RenderTarget {
 public:
  // Windows keep the blue byte first. The processor copies such a picture at once, but turns round each pixel of
  // another.
  enum class Order { RedFirst, BlueFirst };
  RenderTarget(int width, int height, Order order = Order::RedFirst);
  RenderTarget(const RenderTarget&) = delete;
  ~RenderTarget();

  int Width() const { return picture_->Width(); }
  int Height() const { return picture_->Height(); }

  // Picture is what was drawn, for drawing with. It lies on the graphics card only, bottom row first.
  const std::shared_ptr<Texture>& Picture() const { return picture_; }

  // After Begin, drawing and reading use this target, over its whole area.
  void Begin();
  // Read fetches the colours from the card: opaque, top row first.
  std::unique_ptr<Texture> Read();

 private:
  std::shared_ptr<Texture> picture_;
  Order order_;
  unsigned framebuffer_ = 0;
};

}  // namespace engine
