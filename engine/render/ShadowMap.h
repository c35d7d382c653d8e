// ShadowMap is the depth of the scene as the sun sees it, fitted to the ground that the camera shows.
#pragma once

#include "engine/core/Math.h"

namespace engine {

struct ShadowView {
  Mat4 worldToShadow{};
  float texelSize = 0;  // metres
  Vec3 anchor{};        // a corner of a texel in the middle of the view
};

// FitShadows moves the view in whole texels from the last frame's anchor and lets it grow in steps, so that the edges
// of shadows do not crawl while the camera glides and the sun wanders.
ShadowView FitShadows(const Mat4& worldToClip, Vec3 toSun, int resolution, Vec3 anchor = {});

class ShadowMap {
 public:
  explicit ShadowMap(int wantedResolution);
  ShadowMap(const ShadowMap&) = delete;
  ~ShadowMap();

  int Resolution() const { return resolution_; }
  void Begin() const;  // clears the map; drawing goes into it from now on
  void Bind(int unit) const;

 private:
  int resolution_ = 0;
  unsigned texture_ = 0;
  unsigned framebuffer_ = 0;
};

}  // namespace engine
