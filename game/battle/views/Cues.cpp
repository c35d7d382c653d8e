#include "game/battle/views/Cues.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Scatter.h"
#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "game/audio/AudioController.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/world/BattleWorld.h"
#include "game/framework/Resources.h"

namespace game::cue {
namespace {

constexpr float kEarshot = 22;
constexpr float kOutOfThePicture = 36;  // metres from the camera
constexpr float kLongestBurst = 2;
constexpr float kFlinchTime = 0.22f, kRecoil = 0.3f;
constexpr Color kFlash = Color::Hex(0xFF5A48).WithAlpha(0.2f);  // bright enough to show on dark figures too

bool IsWitnessed(Vec3 at) {
  const BattleWorld* battle = BattleWorld::CurrentIfAny();  // null at a stop on the road
  const Camera* camera = Camera::Main();
  return camera && !(battle && battle->services.GetService<StateService>()->IsPursueFrame) &&
         Distance(camera->Owner().Position(), at) < kOutOfThePicture;
}

}  // namespace

void Sound(std::string_view clip, Vec3 at, float volume, float pitch) {
  if (!IsWitnessed(at)) return;
  AudioController::Instance().SoundPlayAt(fmt::format("Sound/{}", clip), at, kEarshot, volume,
                                          pitch * Scatter::Between(0.94f, 1.06f));
}

void Fist(Vec3 at) {
  Sound("throw", at, 1, 1.3f);
}

void Burst(std::string_view effect, Vec3 at) {
  Object* burst = IsWitnessed(at) ? Resources::LoadGO(fmt::format("Effects/Battle/{}", effect)) : nullptr;
  if (!burst) return;
  burst->SetPosition(at);
  Destroy(burst, kLongestBurst);
}

void Jolt(Vec3 offset) {
  Camera* camera = Camera::Main();
  if (camera && IsWitnessed(camera->Owner().Position()))
    camera->Owner().SetPosition(camera->Owner().Position() + offset);
}

void Flinch(Object& figure, Color tint) {
  if (Animator* animator = figure.Get<Animator>()) animator->Hold(kImpact);
  Model* model = figure.GetBelow<Model>();
  if (!model) return;
  Tween::KillAll(*model);
  Tween(*model, kFlinchTime, [model, tint] {
    return [model, tint](float done) {
      model->colour = Lerp(kFlash, tint, done);
      model->Owner().SetLocalPosition(Vec3::Forward() * (kRecoil * (done - 1)));
      model->Owner().SetLocalScale(Lerp(Vec3{1.22f, 0.84f, 1.22f}, Vec3::One(), done));
    };
  });
}

}  // namespace game::cue
