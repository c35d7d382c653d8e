// How much work a picture may cost.
#pragma once

namespace engine {

struct Quality {
  int samples = 4;  // per pixel, for smooth edges; 0 for none
  int shadowResolution = 4096;
  bool smoothShadows = true;  // four looks into the shadow map for each pixel instead of one

  bool operator==(const Quality&) const = default;

  // For a machine that draws with its processor.
  static constexpr Quality Thrifty() { return {0, 1536, false}; }
};

}  // namespace engine
