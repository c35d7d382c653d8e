#include "engine/ui/visuals/ParticleImage.h"

#include "engine/scene/TypeTable.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {

void ParticleImage::OnCreated() {
  Visual::OnCreated();
  if (!sprite.empty()) sprite_ = Sprite::Load(sprite);
  system_ = &Owner().GetOrAdd<ParticleSystem>();
  system_->KeepOutOfScene();
  system_->inWorld = false;
}

void ParticleImage::Draw(Painter& painter, const Area&) {
  // A vector picture is rasterised for each size at which it is shown, so its particles grow in steps.
  constexpr float kSpriteSizeStep = 4;
  if (!system_) return;
  for (const Particle& particle : system_->Particles()) {
    const Vec2 middle{particle.position.x, particle.position.y};
    const float radius = system_->SizeOf(particle) / 2;
    const Color tint = system_->ColourOf(particle) * color * CrossFade();
    if (sprite_)
      painter.Picture(Area{middle, middle}.Grown(std::ceil(radius / kSpriteSizeStep) * kSpriteSizeStep), *sprite_,
                      tint);
    else
      painter.Box(Area{middle, middle}.Grown(radius), {.top = tint, .bottom = tint, .radius = radius});
  }
}

TYPES(ParticleImage);

}  // namespace engine::ui
