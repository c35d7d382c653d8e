// QuadPass draws what materials paint: the see-through quads of the scene, and passes over a whole render target.
#pragma once

#include <map>

#include "engine/render/Gl.h"
#include "engine/render/SceneList.h"

namespace engine {

class QuadPass {
 public:
  QuadPass();

  // Draw uses one call for neighbours of the same paint.
  void Draw(std::span<const SceneList::Quad> quads);
  void Cover(const Texture* source, const Material& material);

 private:
  enum class Use { Quad, Mask, Pass };

  const gl::Program* Prepare(SceneList::Paint paint, Use use);
  static std::unique_ptr<gl::Program> Compile(const std::string& shader, Use use);

  std::map<std::string, std::unique_ptr<gl::Program>> programs_[3];  // by use and shader
  gl::VertexArray layout_;
  gl::VertexArray noInputs_;
  gl::Buffer buffer_;
  std::vector<SceneList::Corner> corners_;
  Texture white_;
};

}  // namespace engine
