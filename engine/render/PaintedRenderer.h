// PaintedRenderer is the base of the renderers that are painted by a material and seen through: sprites, lines and
// particles.
#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/SceneList.h"

namespace engine {

class PaintedRenderer : public Renderer {
 public:
  FIELDS(PaintedRenderer, material, texture)

  const std::shared_ptr<Material>& GetMaterial();
  void SetMaterial(std::shared_ptr<Material> shared) { material_ = std::move(shared); }

  // GetTexture returns this renderer's own texture if it has one, else the material's.
  const std::shared_ptr<const Texture>& GetTexture();
  void SetTexture(std::shared_ptr<const Texture> own) { texture_ = std::move(own); }

 protected:
  SceneList::Paint Paint() { return {GetMaterial().get(), GetTexture().get()}; }

 private:
  // `material` and `texture` are paths, as a template gives them.
  std::string material;
  std::string texture;

  std::optional<std::shared_ptr<Material>> material_;
  std::optional<std::shared_ptr<const Texture>> texture_;
};

}  // namespace engine
