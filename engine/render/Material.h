// A Material is how a sprite, a line, a particle or a pass over a render target is painted. Resources loads it from
// JSON.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Dictionary.h"
#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

class Material {
 public:
  std::string texture;  // the path of the main texture; without one it is white
  Color colour;
  bool additive = false;  // adds light instead of covering
  // `shader` is the path of a GLSL file that defines `vec4 Shade()` from `mainTexture`, `uv`, `colour` and `place`.
  std::string shader;
  // `values` and `textures` set that shader's uniforms of type vec4 and sampler2D, by name.
  Dictionary<std::string, Vec4> values;
  Dictionary<std::string, std::shared_ptr<const Texture>> textures;
  FIELDS(Material, texture, colour, additive, shader, values)

  const std::shared_ptr<const Texture>& MainTexture() const;

 private:
  mutable std::optional<std::shared_ptr<const Texture>> mainTexture_;
};

}  // namespace engine
