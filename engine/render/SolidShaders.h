// SolidShaders chooses the shader for each batch of solids: the simplest that gives the right picture. Only lamps that
// reach a batch are worked out for its pixels, and fog only outside the clearing.
#pragma once

#include <map>

#include "engine/render/Gl.h"
#include "engine/render/Quality.h"
#include "engine/render/SceneList.h"

namespace engine {

class SolidShaders {
 public:
  static constexpr size_t kMostLamps = 8;

  explicit SolidShaders(Quality quality) : quality_(quality) {}

  // Begin starts a frame with these lamps.
  void Begin(std::span<const SceneList::Lamp> lamps);
  // UseFor makes the shader current for what stands in the box.
  void UseFor(const Bounds& box);

 private:
  struct Lamp {
    Vec3 position{};
    float radius = 0;
    Vec4 values[2]{};  // as the shader takes them
  };

  using Abilities = std::pair<size_t, bool>;  // how many lamps, and whether fog

  struct Shader {
    Shader(std::string_view vertex, std::string_view fragment, size_t most) : program(vertex, fragment), room(most) {}

    gl::Program program;
    size_t room;  // for so many lamps
    GLint lamps = program.Uniform("lamps");
    uint32_t set = 0;  // the lamps that it has: one bit for each
  };

  Shader& Choose(Abilities wanted);
  Shader& Compile(Abilities abilities);

  Quality quality_;
  std::map<Abilities, Shader> shaders_;
  std::vector<Lamp> lamps_;
  const Shader* current_ = nullptr;
  bool hasCompiled_ = false;  // in this picture
};

}  // namespace engine
