#include "game/battle/views/ViewMonster.h"

#include "engine/animation/Tweens.h"
#include "engine/render/Model.h"
#include "engine/scene/Layers.h"
#include "engine/script/Conversion.h"
#include "game/battle/rules/Hud.h"
#include "game/battle/views/Cues.h"
#include "game/battle/views/SwingTrail.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr float kSinkDepth = 2, kSinkTime = 60;
constexpr float kHitDelay = 0.1f, kHurtEffectTime = 0.5f;
constexpr float kBlowLandsAfter = 0.5f;  // seconds from the start of its clip
constexpr float kBetweenGrowls = 4;

struct MonsterClip {
  const char* trigger = "";
  float speed = 1;
};
// The triggers and speeds of a monster's clips, by MonsterAnimParameters, from ToIdle on.
constexpr MonsterClip kMonsterClips[] = {{"Idle_Normal"}, {"Move_Walk"},       {"Atk_Quan_1"},  {"Hurt", 1.5f}, {"Die"},
                                         {"Idle_Normal"}, {"Move_Walk", 0.8f}, {"Move_Normal"}, {"Search"}};

// BodyOf lets scripts use the figure and the simulated body as one.
void* BodyOf(void* figure) {
  const Ref<MonsterEntity>& entity = static_cast<ViewMonster*>(figure)->entity;
  return entity ? entity->body.get() : nullptr;
}

const bool kBodyFound = script::ListOtherHalf(TypeOf<ViewMonster>, TypeOf<Monster>, BodyOf);

}  // namespace

void ViewMonster::OnCreated() {
  HOOK_OVER(&ViewMonster::OnCreated, Component::OnCreated, this);
  animator_ = Owner().Get<Animator>();
  if (const Object* crown = Owner().FindChild("Crown")) hpBarOffest = crown->Position().y - position().y;
  for (const char* path : {"BaoDian", "BaoDian/Blood"}) {
    const Object* node = Owner().FindChild(path);
    ParticleSystem* system = node ? node->Get<ParticleSystem>() : nullptr;
    if (system) hitPs.emplace_back(system)->Stop();
  }
}

void ViewMonster::OnStarted() {
  HOOK_OVER(&ViewMonster::OnStarted, Component::OnStarted, this);
  roleEffect_Hurt = InitParticle("FX_Hurt");
}

void ViewMonster::Link(Entry& monster) {
  HOOK_OVER(&ViewMonster::Link, View::Link, this, monster);
  View::Link(monster);
  entity = &dynamic_cast<MonsterEntity&>(monster);
  cue::Burst("Puff", position());  // visible when a lair wakes
  HpBarConstruct();
}

void ViewMonster::Hide() {
  HOOK_OVER(&ViewMonster::Hide, View::Hide, this);
  isChase = false;
  tween::MoveLocalAxis(Owner(), &Vec3::y, position().y - kSinkDepth, kSinkTime)
      .SetEase(Ease::OutCubic)
      .OnComplete({this, [this] { onHidden(); }});
  // The silhouettes would otherwise show through the ground.
  for (Model* model : Owner().GetAllBelow<Model>()) model->silhouette.reset();
  HpBarDestruct();
}

void ViewMonster::RePosRot() {
  HOOK_OVER(&ViewMonster::RePosRot, IMonsterView::RePosRot, this);
  startTime = Clock::RealTime();
  oldPosition = entity->body->quadTrans.position;
  oldRotation = entity->body->quadTrans.forward();
  isChase = true;
  set_position(oldPosition.ToFloat());
  set_rotation(oldRotation.ToFloat());
}

void ViewMonster::OnFrame() {
  HOOK_OVER(&ViewMonster::OnFrame, Component::OnFrame, this);
  if (!isChase || !entity || Clock::RealTime() == startTime) return;
  const float t = float(Clock::RealTime() - startTime) / GlobalConfig::LockTime.ToFloat();
  isChase = t <= 1;
  const TSTransformQuad& now = entity->body->quadTrans;
  const Vec3 from = oldRotation.ToFloat(), to = now.forward().ToFloat();
  const float turn = std::atan2(Cross(from, to).y, Dot(from, to)) * kRadToDeg;
  set_rotation(Quat::AngleAxis(turn * Clamp01(t), Vec3::Up()) * from);
  set_position(Lerp(oldPosition.ToFloat(), now.position.ToFloat(), t));
}

void ViewMonster::SetAnimParameter(MonsterAnimParameters parameter, int value) {
  if (!animator_ || parameter == MonsterAnimParameters::CurrState || !value) return;
  const MonsterClip& clip = kMonsterClips[int(parameter) - 1];
  animator_->ResetTrigger(std::exchange(trigger_, clip.trigger));
  animator_->SetTrigger(trigger_);
  animator_->speed = clip.speed;
  SwingTrail* trail = Owner().GetBelow<SwingTrail>();
  if (trail && parameter != MonsterAnimParameters::ToIdle) trail->Cancel();
  if (parameter == MonsterAnimParameters::ToAttack) BeginBlow();
}

// BeginBlow stretches the clip, so that the blow is seen to land when the rules say.
void ViewMonster::BeginBlow() {
  const AnimClipsTime& clips = entity->body->clips;
  const float landsIn = (clips.GetClipTime(AnimClips::Attack) * clips.GetClipRate(AnimClips::Attack)).ToFloat();
  if (landsIn <= 0) return;
  animator_->speed = kBlowLandsAfter / landsIn;
  const MonsDataComponent& figures = entity->monsData();
  if (SwingTrail* trail = Owner().GetBelow<SwingTrail>())
    trail->Sweep({.reach = figures.atkDis.ToFloat(), .angle = float(figures.atkAngle), .landsIn = landsIn});
}

void ViewMonster::DoHitParticle() {
  HOOK_OVER(&ViewMonster::DoHitParticle, IMonsterView::DoHitParticle, this);
  cue::Flinch(Owner());
  Run(PlayHitLater());
}

Routine ViewMonster::PlayHitLater() {
  AWAIT(Seconds(kHitDelay));
  for (const Ref<ParticleSystem>& system : hitPs)
    if (system) system->Play();
}

void ViewMonster::PlayEffect_Hurt() {
  HOOK_OVER(script::overload<void()>(&ViewMonster::PlayEffect_Hurt), IMonsterView::PlayEffect_Hurt, this);
  const Action<> end = Act<&ViewMonster::Effect_Hurt>(this);
  if (IsCallPending(end)) return;
  PlayEffect_Hurt(ParticleState::Play);
  CallAfter(kHurtEffectTime, end);
}

void ViewMonster::PlayEffect_Hurt(ParticleState state) {
  HOOK(script::overload<void(ParticleState)>(&ViewMonster::PlayEffect_Hurt), this, state);
  if (state != ParticleState::Play && state != ParticleState::Stop) return;
  for (const Ref<ParticleSystem>& system : roleEffect_Hurt) {
    if (!system) continue;
    system->Owner().SetActive(state == ParticleState::Play);
    state == ParticleState::Play ? system->Play() : system->Stop();
  }
}

void ViewMonster::Effect_Hurt() {
  HOOK(&ViewMonster::Effect_Hurt, this);
  PlayEffect_Hurt(ParticleState::Stop);
}

std::vector<Ref<ParticleSystem>> ViewMonster::InitParticle(const std::string& name) const {
  HOOK(&ViewMonster::InitParticle, this, name);
  const Object* node = Owner().FindChild("Effect/" + name);
  const std::vector<ParticleSystem*> found = node ? ParticleSystem::Group(*node) : std::vector<ParticleSystem*>();
  return {found.begin(), found.end()};
}

void ViewMonster::SetRoleHide(HideState state) {
  HOOK(&ViewMonster::SetRoleHide, this, state);
  if (std::exchange(hideState, state) != state)
    SetTargetLayer(LayerHide() ? Layers::Number(kUnseenLayer) : Layers::kDefault);
}

void ViewMonster::SetTargetLayer(int layer) {
  HOOK(&ViewMonster::SetTargetLayer, this, layer);
  for (Model* model : Owner().GetAllBelow<Model>(Inactive::Include)) model->Owner().layer = layer;
}

void ViewMonster::SetActive(Object* object) {
  HOOK(&ViewMonster::SetActive, this, object);
  if (object) object->SetActive(true);
}

void ViewMonster::SetActiveFalse(Object* object) {
  HOOK(&ViewMonster::SetActiveFalse, this, object);
  if (object) object->SetActive(false);
}

Vec3 ViewMonster::ScreenPoint() const {
  HOOK_AS("ViewMonster.get_ScreenPoint", &ViewMonster::ScreenPoint, this);
  return UIWindows::WorldToCanvasPoint(position() + Vec3::Up() * hpBarOffest);
}

float ViewMonster::HpRate() const {
  HOOK_AS("ViewMonster.get_HpRate", &ViewMonster::HpRate, this);
  return hpRate_;
}

void ViewMonster::SetHpRate(float rate) {
  HOOK_AS("ViewMonster.set_HpRate", &ViewMonster::SetHpRate, this, rate);
  hpRate_ = rate;
}

bool ViewMonster::IsHarmless() const {
  if (!entity) return false;
  const MonsStateComponent& mind = entity->monsState();
  return mind.master ? mind.master->isMain() : mind.nowState == MonsterAI::TakeFood;
}

void ViewMonster::HpBarConstruct() {
  HOOK(&ViewMonster::HpBarConstruct, this);
  hpRate_ = 1;
  PostToHud(PvP_RoleBloodBarPanel::SetWhichIHpBar, Bar(), true);
}

void ViewMonster::HpBarDestruct() {
  HOOK(&ViewMonster::HpBarDestruct, this);
  PostToHud(PvP_RoleBloodBarPanel::SetWhichIHpBar, Bar(), false);
}

void MonsterVoice::OnStarted() {
  Owner().Get<Animator>()->stateEntered.Add(Act<&MonsterVoice::Answer>(this));
}

void MonsterVoice::Answer(const AnimatorStateInfo& state) {
  const Vec3 here = Owner().Position();
  if (state.name.starts_with("Atk")) cue::Sound(voice + "_attack", here);
  if (state.name == "Move_Normal" && Clock::PreciseTime() >= quietUntil_) {
    quietUntil_ = Clock::PreciseTime() + kBetweenGrowls;
    cue::Sound(voice + "_idle", here);
  }
  if (state.name != "Die") return;
  cue::Sound(voice + "_die", here);
  cue::Burst("Puff", here);
}

TYPES(ViewMonster, MonsterVoice, HideState);
TYPES_BY([](TypeTable& types) { types.AddAs<Monster::Target>("ViewMonster.Target"); });
LIVE_FIELDS(ViewMonster, hpRate_);

}  // namespace game
