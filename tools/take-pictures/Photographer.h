// A Photographer has a world of its own, builds what is wanted in it and takes pictures.
#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace pictures {

using namespace engine;

// A View is the point that the camera looks at, its distance from there, and the degrees by which it is turned down and
// to the right. At distance 0 the camera itself stands at the point.
struct View {
  Vec3 target{};
  float distance = 0, down = 0, right = 0;
  float fieldOfView = 35;
  Rect part{0, 0, 1, 1};  // what is kept of the picture, from the lower left corner
};

struct Size {
  int width = 0, height = 0;
};

class Photographer {
 public:
  Photographer();

  World& Place() { return world_; }
  // Set builds what a template's text describes, and lets it settle.
  Object& Set(const std::string& description);
  void Wait(float seconds);

  std::unique_ptr<Texture> See(const View& view, Size size) const;

  // CutOut leaves out the background. On a ground the subject casts its shadow, which is kept.
  enum class Ground { None, Flat };
  std::unique_ptr<Texture> CutOut(Object& subject, const View& view, Size size, Ground ground = Ground::None) const;

 private:
  World world_;
};

}  // namespace pictures
