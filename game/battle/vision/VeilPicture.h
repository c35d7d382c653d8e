// VeilPicture turns the vision mask into what the veil's shader takes: twice as fine, with cut corners, blurred, and
// following a change of the mask over a few frames. Only the pixels around the player are worked on.
#pragma once

#include <span>

#include "engine/render/Texture.h"
#include "game/Common.h"
#include "game/maps/grid/Int3.h"

namespace game {

class VeilPicture {
 public:
  explicit VeilPicture(Int2 maskSize) : maskSize_(maskSize) {}

  void MaskChanged() { stale_ = true; }
  // Paint expects that in `mask` no cell farther than `radius` from `centre` is seen.
  std::shared_ptr<const Texture> Paint(std::span<const uint8_t> mask, Int2 centre, int radius);

 private:
  void setHQXColor(std::span<const uint8_t> mask);
  void Blur(Int2 axis);
  void Approach(float share);

  Int2 maskSize_;
  std::shared_ptr<Texture> texture_;
  Int2 low_, size_;                      // the part that is worked on, in pixels
  std::vector<uint8_t> wanted_, shown_;  // the pixels of that part
  bool stale_ = true;
  double paintedAt_ = -1;
};

}  // namespace game
