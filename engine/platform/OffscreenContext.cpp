// OffscreenContext uses surfaceless EGL; Mesa draws in software where there is no graphics card.
#include "engine/platform/OffscreenContext.h"

#define EGL_NO_X11
#include <epoxy/egl.h>

#include <stdexcept>

namespace engine {

OffscreenContext::OffscreenContext() {
  if (!epoxy_has_egl() || !epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless")) {
    throw std::runtime_error("drawing without a screen needs Mesa's EGL");
  }
  display_ = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  if (!eglInitialize(display_, nullptr, nullptr)) throw std::runtime_error("EGL does not start");

  constexpr EGLint kVersion3[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
  eglBindAPI(EGL_OPENGL_ES_API);
  context_ = eglCreateContext(display_, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, kVersion3);
  if (!context_ || !eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, context_)) {
    throw std::runtime_error("this machine offers no OpenGL ES 3");
  }
}

// The EGL display is not closed: the whole process shares it, and Mesa's driver loses memory each time it is unloaded.
OffscreenContext::~OffscreenContext() {
  eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
  eglDestroyContext(display_, context_);
}

}  // namespace engine
