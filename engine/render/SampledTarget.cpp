#include "engine/render/SampledTarget.h"

#include "engine/render/Gl.h"
#include "engine/render/RenderTarget.h"

namespace engine {
namespace {

constexpr GLenum kFormats[] = {GL_RGBA8, GL_DEPTH24_STENCIL8};
constexpr GLenum kAttachments[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_STENCIL_ATTACHMENT};

}  // namespace

SampledTarget::SampledTarget(int width, int height, int samples) : width_(width), height_(height), samples_(samples) {
  glGenFramebuffers(1, &framebuffer_);
  glGenRenderbuffers(2, buffers_);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  for (int i = samples ? 0 : 1; i < 2; ++i) {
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

void SampledTarget::Begin(RenderTarget& target) const {
  if (!samples_) target.Begin();  // the first time, this makes its picture
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  if (samples_) return;
  glFramebufferTexture2D(GL_FRAMEBUFFER, kAttachments[0], GL_TEXTURE_2D, target.Picture()->Bind(), 0);
  glBindTexture(GL_TEXTURE_2D, 0);
}

void SampledTarget::ResolveInto(RenderTarget& target) const {
  if (samples_) {
    target.Begin();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  // This spares phones writing what is not read again.
  const auto* unneeded = samples_ ? kAttachments : kAttachments + 1;
  glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, samples_ ? 2 : 1, unneeded);
  target.Begin();
}

}  // namespace engine
