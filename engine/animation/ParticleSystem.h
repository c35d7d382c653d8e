// ParticleSystem makes smoke, sparks and dust: small pictures that are born at an object, drift and fade.
// In a window, a ParticleImage on the same object draws them instead; lengths are then canvas units.
#pragma once

#include "engine/render/PaintedRenderer.h"

namespace engine {

struct Particle {
  Vec3 position{};
  Vec3 velocity{};
  float age = 0;
  float life = 1;
};

enum class ParticleLight {
  Own,   // sparks: the same colour at every hour
  Sky,   // smoke: takes the colour of the hour
  Night  // fireflies: seen only while lamps burn
};
ENUM(ParticleLight, Own, Sky, Night)

class ParticleSystem : public PaintedRenderer {
 public:
  float duration = 1;  // of one round of births
  bool loop = true;
  bool playOnEnable = true;
  bool prewarm = false;  // starts as if it had been playing for a while
  float speed = 1;       // of the system's time

  float rate = 10;  // births a second
  int burst = 0;    // births at the start of each round
  int limit = 256;
  Vec2 life{1, 1};      // shortest and longest
  Vec3 area{};          // how far from the origin particles are born
  Vec3 velocity{};      // in the object's axes
  Vec3 spread{};        // how far each one's velocity differs
  Vec3 acceleration{};  // gravity, wind
  float drag = 0;
  bool inWorld = true;  // otherwise living particles move with the object

  Vec2 size{0.2f, 0.2f};                          // at birth and at death
  Color endColour = Color::White().WithAlpha(0);  // `colour` is that at birth
  float fadeIn = 0.1f;                            // a share of the life
  ParticleLight light = ParticleLight::Own;
  bool flat = false;  // particles lie on the ground instead of facing the camera
  FIELDS(ParticleSystem, duration, loop, playOnEnable, prewarm, speed, rate, burst, limit, life, area, velocity, spread,
         acceleration, drag, inWorld, size, endColour, fadeIn, light, flat)

  // Group returns every system at or below the node, inactive ones included.
  static std::vector<ParticleSystem*> Group(const Object& node);

  void Play();  // does nothing while particles are being born
  void Stop();  // living particles finish
  void Clear() { particles_.clear(); }
  bool IsPlaying() const { return emitting_ || !particles_.empty(); }
  bool IsStopped() const { return !IsPlaying(); }

  const std::vector<Particle>& Particles() const { return particles_; }
  float SizeOf(const Particle& particle) const;
  Color ColourOf(const Particle& particle) const;

  // KeepOutOfScene leaves the drawing to another component.
  void KeepOutOfScene() { inScene_ = false; }

  void Advance(float seconds);
  void Submit(SceneList& list) override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Emit(float seconds);
  void Bear(int count);

  std::vector<Particle> particles_;
  float time_ = 0;
  float birthsOwed_ = 0;
  bool emitting_ = false;
  bool inScene_ = true;
};

// ParticleDisc is the picture of a particle without a texture: a white disc with a soft rim.
const std::shared_ptr<const Texture>& ParticleDisc();

}  // namespace engine
