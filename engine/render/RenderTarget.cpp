#include "engine/render/RenderTarget.h"

#include "engine/render/Gl.h"

namespace engine {

RenderTarget::RenderTarget(int width, int height, Order order)
    : picture_(std::make_shared<Texture>(width, height, Texture::OnCardOnly())), order_(order) {}

RenderTarget::~RenderTarget() {
  if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
}

void RenderTarget::Begin() {
  if (!framebuffer_) {
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    const unsigned texture = picture_->Bind();
    if (order_ == Order::BlueFirst)
      glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, Width(), Height(), 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glBindTexture(GL_TEXTURE_2D, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  glViewport(0, 0, Width(), Height());
}

std::unique_ptr<Texture> RenderTarget::Read() {
  Begin();
  const size_t rowSize = static_cast<size_t>(Width()) * 4;
  std::vector<uint8_t> pixels(rowSize * Height());
  glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) pixels[alpha] = 255;

  auto copy = std::make_unique<Texture>(Width(), Height());
  for (int row = 0; row < Height(); ++row) {
    copy->Write(0, Height() - 1 - row, Width(), 1, std::span(pixels).subspan(row * rowSize, rowSize));
  }
  return copy;
}

}  // namespace engine
