// ShadowMap is the depth of the scene as the sun sees it, fitted to the ground that the camera shows.
#pragma once

#include "engine/core/Math.h"

namespace engine {

struct ShadowView {
  Mat4 worldToShadow{};
  float texelSize = 0;  // metres
  Vec3 anchor{};        // a corner of a texel in the middle of the view
  Vec3 toSun{};
};

// FitShadows moves the view in whole texels from the last frame's anchor and lets it grow in steps, so that the edges
// of shadows do not crawl while the camera glides and the sun wanders.
ShadowView FitShadows(const Mat4& worldToClip, Vec3 toSun, int resolution, Vec3 anchor = {});

// StillFits tells whether an earlier view also shows all that receives shadows in this picture, under nearly the same
// sun.
bool StillFits(const ShadowView& view, const Mat4& worldToClip, Vec3 toSun);

class ShadowMap {
 public:
  explicit ShadowMap(int wantedResolution);
  ShadowMap(const ShadowMap&) = delete;
  ~ShadowMap();

  int Resolution() const { return resolution_; }
  void Begin() const;                            // clears the map; drawing goes into it from now on
  void BeginWith(const ShadowMap& other) const;  // starts from a copy of another map of the same size
  void Bind(int unit) const;

 private:
  int resolution_ = 0;
  unsigned texture_ = 0;
  unsigned framebuffer_ = 0;
};

}  // namespace engine
