// Graphics draws the frame: the main camera's scene, then the overlays. There is one per world. Nothing touches OpenGL
// until one of the drawing functions is called, so a world runs without any context.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/render/Quality.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/SceneList.h"

namespace engine {

class Camera;
class SceneRenderer;

class Graphics {
 public:
  // An Overlay draws into the bound framebuffer of the given size: plain sRGB bytes, no depth, no stencil.
  using Overlay = std::function<void(int width, int height)>;

  Graphics();
  ~Graphics();

  void AddOverlay(Overlay overlay) { overlays_.push_back(std::move(overlay)); }
  Quality CurrentQuality() const { return quality_; }
  void SetQuality(Quality quality);
  // DrawInSoftware is for a machine without a graphics card. The picture stays the same, and costs the processor less.
  void DrawInSoftware();
  bool DrawsInSoftware() const { return inSoftware_; }

  // Collect returns what the running renderers show to this camera, sorted. The list is valid until the next call.
  const SceneList& Collect(const Camera& camera);

  // The functions below need a current context.

  // DrawFrame draws the whole frame at the size of the screen. The result stays bound.
  RenderTarget& DrawFrame();
  void DrawCamera(const Camera& camera, RenderTarget& target);
  // Pass fills the target with what the material makes of the source.
  void Pass(const Texture* source, RenderTarget& target, const Material& material);

 private:
  SceneRenderer& Card();

  std::vector<Overlay> overlays_;
  Quality quality_;
  bool inSoftware_ = false;
  SceneList list_;
  std::unique_ptr<SceneRenderer> renderer_;
  std::unique_ptr<RenderTarget> frame_;
};

}  // namespace engine
