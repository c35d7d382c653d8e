// Quality is how much work a picture may cost.
#pragma once

namespace engine {

struct Quality {
  int samples = 4;  // per pixel, for smooth edges; 0 for none
  int shadowResolution = 4096;
  bool smoothShadows = true;  // reads the shadow map four times for each pixel instead of once

  bool operator==(const Quality&) const = default;

  // Thrifty is for a machine that draws with its processor.
  static constexpr Quality Thrifty() { return {0, 1536, false}; }
};

}  // namespace engine
