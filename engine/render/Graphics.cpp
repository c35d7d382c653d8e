#include "engine/render/Graphics.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SceneRenderer.h"

namespace engine {

Graphics::Graphics() = default;
Graphics::~Graphics() = default;

void Graphics::SetQuality(Quality quality) {
  if (std::exchange(quality_, quality) == quality) return;
  renderer_.reset();
  frame_.reset();
}

void Graphics::DrawInSoftware() {
  inSoftware_ = true;
  renderer_.reset();
  frame_.reset();
}

const SceneList& Graphics::Collect(const Camera& camera) {
  list_.Begin(camera.Eye());
  for (Renderer* renderer : RunningSet<Renderer>::Members()) {
    if (!Layers::Contains(camera.cullingMask, renderer->Owner().layer)) continue;
    Guarded(renderer->Owner().name, [&] { renderer->Submit(list_); });
  }
  list_.Sort();
  return list_;
}

RenderTarget& Graphics::DrawFrame() {
  const int width = Device::ScreenWidth(), height = Device::ScreenHeight();
  if (!frame_ || frame_->Width() != width || frame_->Height() != height) {
    using Order = RenderTarget::Order;
    // OpenGL averages samples only into a picture of the same order.
    const bool blueFirst = inSoftware_ && quality_.samples == 0;
    frame_ = std::make_unique<RenderTarget>(width, height, blueFirst ? Order::BlueFirst : Order::RedFirst);
  }

  if (const Camera* camera = Camera::Main()) {
    DrawCamera(*camera, *frame_);
  } else {
    frame_->Begin();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  for (const Overlay& overlay : overlays_) Guarded("an overlay", [&] { overlay(width, height); });
  return *frame_;
}

void Graphics::DrawCamera(const Camera& camera, RenderTarget& target) {
  Card().Draw(Collect(camera), camera, target);
}

void Graphics::Pass(const Texture* source, RenderTarget& target, const Material& material) {
  QuadPass& quads = Card().Quads();
  target.Begin();
  quads.Cover(source, material);
}

SceneRenderer& Graphics::Card() {
  if (!renderer_) renderer_ = std::make_unique<SceneRenderer>(quality_, inSoftware_);
  return *renderer_;
}

}  // namespace engine
