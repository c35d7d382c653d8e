/*
 * Gives birth to particles, moves them and draws each as a rectangle. Play starts the births,
 * Advance ages and moves the living before Emit works out how many are due, and Bear creates them.
 * Submit reads the result and changes no particle. Stop ends only the births, so the living fade
 * out by age, while disabling the component also clears them.
 */
#include "engine/animation/ParticleSystem.h"

#include "engine/animation/Scatter.h"
#include "engine/animation/Stepped.h"
#include "engine/render/Lighting.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

// The default picture, made once per world: a white disc, opaque up to 24 pixels from the centre
// and fading to nothing at 31.
struct Disc {
  Disc() {
    constexpr int kSide = 64;
    constexpr float kRadius = kSide / 2, kRim = 7;
    std::vector<uint8_t> pixels;
    for (int i = 0; i < kSide * kSide; ++i) {
      const float distance = Vec2{float(i % kSide) + 0.5f - kRadius, float(i / kSide) + 0.5f - kRadius}.Length();
      const PackedColour pixel = Pack(Color::White().WithAlpha((kRadius - 1 - distance) / kRim));
      pixels.insert(pixels.end(), pixel.begin(), pixel.end());
    }
    auto made = std::make_shared<Texture>(kSide, kSide, Texture::Format::Rgba8, pixels);
    made->filter = Texture::Filter::Mipmaps;
    texture = made;
  }

  std::shared_ptr<const Texture> texture;
};

Color TintOf(ParticleLight light) {
  const Sky& sky = PerWorld<Lighting>().sky;
  if (light == ParticleLight::Sky) return sky.OnSmoke();
  // Night particles fade with the lamps; at 0 Submit draws none of them.
  return Color::White().WithAlpha(light == ParticleLight::Night ? sky.lamps : 1);
}

}  // namespace

const std::shared_ptr<const Texture>& ParticleDisc() {
  return PerWorld<Disc>().texture;
}

std::vector<ParticleSystem*> ParticleSystem::Group(const Object& node) {
  return node.GetAllBelow<ParticleSystem>(Inactive::Include);
}

void ParticleSystem::Play() {
  constexpr float kWarmStep = 0.1f;
  // Playing again while births go on changes nothing. After a Stop the clock and the burst start
  // afresh, but living particles stay.
  if (std::exchange(emitting_, true)) return;
  time_ = 0;
  birthsOwed_ = float(burst);
  if (!prewarm || !loop) return;
  constexpr float kLongestWarming = 60;
  // Warming lasts as long as the longest life, at most 60 seconds, so that a loop begins with
  // particles of different ages.
  for (float warmed = 0; warmed < std::min(life.y, kLongestWarming); warmed += kWarmStep) Advance(kWarmStep);
}

void ParticleSystem::Stop() {
  emitting_ = false;
}

float ParticleSystem::SizeOf(const Particle& particle) const {
  return Lerp(size.x, size.y, particle.age / particle.life);
}

Color ParticleSystem::ColourOf(const Particle& particle) const {
  const float lived = particle.age / particle.life;
  const Color shade = Lerp(colour, endColour, lived);
  // lived is not negative, so this branch is taken only with a fadeIn above 0, and the division is
  // sound.
  return lived < fadeIn ? shade.WithAlpha(shade.a * lived / fadeIn) : shade;
}

void ParticleSystem::Advance(float seconds) {
  seconds *= speed;
  for (Particle& particle : particles_) {
    particle.age += seconds;
    // Dividing lets drag slow a particle without ever reversing it: drag 2 over 0.5 s halves the
    // velocity, where subtracting that share would go wrong on longer steps.
    particle.velocity = (particle.velocity + acceleration * seconds) / (1 + drag * seconds);
    particle.position += particle.velocity * seconds;
  }
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
  // Births come last, so newborns start at age 0 where they were born, and the dead no longer
  // count against the limit.
  if (emitting_) Emit(seconds);
}

void ParticleSystem::Emit(float seconds) {
  // A single run counts only the time left until its end. Fractions are carried over: a rate of 10
  // over 0.25 s owes 2.5, so two are born and 0.5 waits.
  birthsOwed_ += rate * (loop ? seconds : std::min(seconds, duration - time_));
  time_ += seconds;
  if (time_ >= duration) {
    emitting_ = loop;
    time_ = duration > 0 ? Repeat(time_, duration) : 0;
    if (loop) birthsOwed_ += float(burst);
  }
  const float due = std::floor(birthsOwed_);
  birthsOwed_ -= due;
  // Births beyond the limit are dropped, since they have already been taken off the debt.
  Bear(int(std::min(due, float(limit - int(particles_.size())))));
}

void ParticleSystem::Bear(int count) {
  if (count <= 0) return;
  // With inWorld a particle is placed once and stays behind when its owner moves. Otherwise it
  // keeps the owner's space, and Submit places it anew each time.
  const Mat4 frame = inWorld ? Owner().WorldMatrix() : Mat4{};
  for (int i = 0; i < count; ++i) {
    particles_.push_back({.position = frame.TransformPoint(Scatter::Within(area)),
                          .velocity = frame.TransformVector(velocity + Scatter::Within(spread)),
                          .life = Scatter::Between(life.x, life.y)});
  }
}

void ParticleSystem::Submit(SceneList& list) {
  const Color tint = TintOf(light);
  if (!inScene_ || particles_.empty() || tint.a <= 0) return;
  SceneList::Paint paint = Paint();
  if (!paint.texture) paint.texture = ParticleDisc().get();
  const Mat4& placement = Owner().WorldMatrix();
  // The size follows the first axis alone, so an uneven scale does not stretch the particles.
  const float scale = placement.Column(0).Length();
  // Flat particles lie in the plane of Right and Forward; the others turn towards the eye.
  const Vec3 right = flat ? Vec3::Right() : list.Eye().Column(0), up = flat ? Vec3::Forward() : list.Eye().Column(1);
  for (const Particle& particle : particles_) {
    const float half = SizeOf(particle) * scale / 2;
    list.AddRectangle(inWorld ? particle.position : placement.TransformPoint(particle.position), right * half,
                      up * half, ColourOf(particle) * tint, paint, order);
  }
}

void ParticleSystem::OnEnabled() {
  Renderer::OnEnabled();
  Stepped<ParticleSystem, Stage::Particles>::Join(this);
  if (playOnEnable) Play();
}

void ParticleSystem::OnDisabled() {
  Renderer::OnDisabled();
  Stepped<ParticleSystem, Stage::Particles>::Leave(this);
  Stop();
  Clear();
}

TYPES(ParticleSystem, ParticleLight);

}  // namespace engine
