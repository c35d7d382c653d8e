// LineRenderer draws a ribbon through a list of points, turned towards the camera. Its texture runs along it.
#pragma once

#include "engine/render/PaintedRenderer.h"

namespace engine {

class LineRenderer : public PaintedRenderer {
 public:
  std::vector<Vec3> points;
  bool inWorld = true;  // otherwise the points move with the object
  float width = 0.1f;
  float tileLength = 0;  // metres per repeat of the texture; 0 stretches it over the whole line
  FIELDS(LineRenderer, points, inWorld, width, tileLength)

  void Submit(SceneList& list) override;
};

}  // namespace engine
