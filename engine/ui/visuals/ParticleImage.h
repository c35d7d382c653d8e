// ParticleImage draws the ParticleSystem of its object in a window, in canvas units around the pivot: as dots, or as a
// sprite.
#pragma once

#include "engine/animation/ParticleSystem.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {

class ParticleImage final : public Visual {
 public:
  FIELDS(ParticleImage, sprite)

  ParticleImage() { catchesPointers = false; }

  void OnCreated() override;
  void Draw(Painter& painter, const Area& area) override;

 private:
  std::string sprite;  // its path

  SpritePtr sprite_;
  Ref<ParticleSystem> system_;
};

}  // namespace engine::ui
