#include "engine/ui/visuals/RawImage.h"

#include "engine/ui/draw/Painter.h"

namespace engine::ui {

void RawImage::Draw(Painter& painter, const Area& area) {
  if (texture) painter.Textured(area, {texture, {uv.Min(), uv.Max()}}, color * CrossFade(), radius);
}

}  // namespace engine::ui
