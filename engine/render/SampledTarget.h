// SampledTarget holds colour and depth with several samples a pixel. Averaging them into a render target gives smooth
// edges.
#pragma once

namespace engine {

class RenderTarget;

class SampledTarget {
 public:
  SampledTarget(int width, int height, int samples);
  SampledTarget(const SampledTarget&) = delete;
  ~SampledTarget();

  bool Fits(const RenderTarget& target) const;
  void Begin() const;
  void ResolveInto(RenderTarget& target) const;

 private:
  int width_;
  int height_;
  unsigned framebuffer_ = 0;
  unsigned buffers_[2] = {};  // colour, depth
};

}  // namespace engine
