#include "game/base/night/MonsterFigure.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tweens.h"
#include "engine/render/Model.h"
#include "engine/render/SpriteRenderer.h"
#include "game/base/night/NightScene.h"

namespace game {
namespace {

constexpr float kStunned = 0.07f, kGlowSeconds = 0.22f;
constexpr float kLying = 1.2f;  // seconds, before it sinks
constexpr Color kSinged = Color::Hex(0xFF9A50).WithAlpha(0.35f);

}  // namespace

void MonsterFigure::Say(const char* cry, float volume) const {
  night::SoundAt(fmt::format("{}_{}", voice, cry), Owner().Position(), volume);
}

// The monster rises out of the ground.
void MonsterFigure::Appear() {
  const Vec3 size = Owner().LocalScale();
  Owner().SetLocalScale({size.x, size.y / 10, size.z});
  tween::Scale(Owner(), size, 0.5f);
  if (remains) remains->Play();
  Say("idle", 0.7f);
}

void MonsterFigure::Strike() {
  if (claw) claw->Play();
  Say("attack", 0.9f);
  night::SoundAt("hit_bat", Owner().Position(), 0.8f);
}

// The monster stops for a moment, and glows.
void MonsterFigure::Flinch() {
  if (struck) struck->Play();
  if (Animator* animator = Owner().Get<Animator>()) animator->Hold(kStunned);
  Model* body = Owner().GetBelow<Model>();
  if (!body) return;
  Tween::KillAll(*body);
  Tween(*body, kGlowSeconds,
        [body] { return [body](float done) { body->colour = Lerp(kSinged, Color::White(), done); }; });
}

// The monster falls over, and sinks into the ground before its object is destroyed.
void MonsterFigure::Fall() {
  if (remains) remains->Play();
  Say("die");
  // The silhouettes would otherwise show through the ground.
  for (Model* model : Owner().GetAllBelow<Model>()) model->silhouette.reset();
  // The glow around the eyes goes out before they sink, because the ground would cut it in half.
  for (SpriteRenderer* glow : Owner().GetAllBelow<SpriteRenderer>())
    tween::Value(
        *glow, [glow] { return glow->colour.a; }, [glow](float alpha) { glow->colour.a = alpha; }, 0.f, kLying);
  CallAfter(kLying, [this] { tween::MoveAxis(Owner(), &Vec3::y, -1.5f, 0.8f); });
}

TYPES(MonsterFigure);

}  // namespace game
