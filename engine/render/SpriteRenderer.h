// SpriteRenderer shows a picture in the scene: a rectangle around the object's origin, unlit and seen from both sides.
#pragma once

#include "engine/render/PaintedRenderer.h"

namespace engine {

enum class Facing {
  Back,  // upright in the object's xy plane; seen from -z, the picture is not mirrored
  Up,    // flat on the ground, its top towards +z
  Camera
};
ENUM(Facing, Back, Up, Camera)

// SurfaceAxes returns one unit to the right and one up on a surface that faces so, at the object's scale.
std::pair<Vec3, Vec3> SurfaceAxes(Facing facing, const Mat4& placement, const Mat4& eye);

class SpriteRenderer : public PaintedRenderer {
 public:
  Vec2 size{1, 1};
  Facing facing = Facing::Back;
  Vec3 offset;  // of the picture's middle; a picture on the ground must be lifted a little
  FIELDS(SpriteRenderer, size, facing, offset)

  void Submit(SceneList& list) override;
};

}  // namespace engine
