#include "engine/render/SampledTarget.h"

#include "engine/render/Gl.h"
#include "engine/render/RenderTarget.h"

namespace engine {
namespace {

constexpr GLenum kFormats[] = {GL_RGBA8, GL_DEPTH24_STENCIL8};
constexpr GLenum kAttachments[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_STENCIL_ATTACHMENT};

}  // namespace

SampledTarget::SampledTarget(int width, int height, int samples) : width_(width), height_(height) {
  glGenFramebuffers(1, &framebuffer_);
  glGenRenderbuffers(2, buffers_);
  Begin();
  for (int i = 0; i < 2; ++i) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffers_[i]);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, kFormats[i], width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, kAttachments[i], GL_RENDERBUFFER, buffers_[i]);
  }
}

SampledTarget::~SampledTarget() {
  glDeleteFramebuffers(1, &framebuffer_);
  glDeleteRenderbuffers(2, buffers_);
}

bool SampledTarget::Fits(const RenderTarget& target) const {
  return width_ == target.Width() && height_ == target.Height();
}

void SampledTarget::Begin() const {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
}

void SampledTarget::ResolveInto(RenderTarget& target) const {
  target.Begin();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
  glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 2, kAttachments);  // spares phones writing the samples to memory
  target.Begin();
}

}  // namespace engine
