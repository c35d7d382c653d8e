// OffscreenContext is an OpenGL ES 3 context without window or screen, for screenshots and tests. It draws into render
// targets only.
#pragma once

namespace engine {

class OffscreenContext {
 public:
  // The constructor makes the context current. It throws if the machine offers none.
  OffscreenContext();
  OffscreenContext(const OffscreenContext&) = delete;
  ~OffscreenContext();

 private:
  void* display_ = nullptr;
  void* context_ = nullptr;
};

}  // namespace engine
