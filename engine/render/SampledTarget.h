// SampledTarget holds colour and depth with several samples a pixel. Averaging them into a render target gives smooth
// edges. Without samples it holds only the depth, and the render target is drawn into at once.
#pragma once

namespace engine {

class RenderTarget;

class SampledTarget {
 public:
  SampledTarget(int width, int height, int samples);
  SampledTarget(const SampledTarget&) = delete;
  ~SampledTarget();

  bool Fits(const RenderTarget& target) const;
  void Begin(RenderTarget& target) const;
  void ResolveInto(RenderTarget& target) const;

 private:
  int width_;
  int height_;
  int samples_;
  unsigned framebuffer_ = 0;
  unsigned buffers_[2] = {};  // colour, depth
};

}  // namespace engine
