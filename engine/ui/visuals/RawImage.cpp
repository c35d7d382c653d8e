#include "engine/ui/visuals/RawImage.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {
namespace {

constexpr int kLargestTarget = 2048;

}  // namespace

void RawImage::Draw(Painter& painter, const Area& area) {
  if (!painter.MaySee(area)) return;
  const auto shown = material ? Shaded(painter, area.Size() * painter.space.Scale()) : texture;
  painter.Textured(area, {shown, {uv.Min(), uv.Max()}}, color * CrossFade(), radius);
}

std::shared_ptr<const Texture> RawImage::Shaded(Painter& painter, Vec2 pixels) {
  const int width = std::clamp(RoundToInt(pixels.x), 1, kLargestTarget);
  const int height = std::clamp(RoundToInt(pixels.y), 1, kLargestTarget);
  if (!target_ || target_->Width() != width || target_->Height() != height) {
    target_ = std::make_shared<RenderTarget>(width, height);
  }
  painter.Prepare([source = texture, target = target_, shading = material] {
    PerWorld<Graphics>().Pass(source.get(), *target, *shading);
  });
  return target_->Picture();
}

TYPES(RawImage);

}  // namespace engine::ui
