// How a player's figure follows its entity: place, facing and clip.
#include "game/battle/views/ViewPlayer.h"

#include "engine/animation/Tweens.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/battle/map/GamePVPSceneData.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/views/Cues.h"
#include "game/battle/views/SwingTrail.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/GlobalConfig.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr float kShrinkTime = 0.5f;
constexpr float kLyingTime = 2;
constexpr float kSwingLandsAt = 0.5f;  // the share of the clip
constexpr Color kOwnRing = Color::Hex(0xFFB43C);

template <class Listeners>
void JoinListeners(PlayerEntity& player, ViewPlayer* view) {
  if (!player.Has<Listeners>()) player.Add(Listeners{});
  player.Get<Listeners>().value.push_back(view);
}

// BeNoticed lets the scene's triggers notice a figure. The simulation moves it, and nothing bumps into it.
void BeNoticed(Object& figure) {
  auto& body = figure.GetOrAdd<CapsuleCollider>();
  body.isTrigger = true;
  body.center = Vec3::Up();
  body.radius = 0.3f;
  figure.GetOrAdd<Body>();
}

}  // namespace

void ViewPlayer::OnCreated() {
  HOOK_OVER(&ViewPlayer::OnCreated, Component::OnCreated, this);
  anim = Owner().Get<Animator>();
  SetUpEffects();
  if (const BattleWorld* world = BattleWorld::CurrentIfAny())
    cameraEuler = Quat::Euler({0, world->sceneData->cameraOutdoorRotation.y.ToFloat(), 0});
}

void ViewPlayer::OnDestroyed() {
  Destroy(skillShow.Get());
}

void ViewPlayer::Link(Entry& entity) {
  HOOK_OVER(&ViewPlayer::Link, View::Link, this, entity);
  View::Link(entity);
  PlayerEntity& player = dynamic_cast<PlayerEntity&>(entity);
  selfEntity = &player;
  lerpPosB = lerpPosT();
  lerpPosA = lerpPosB.ToFloat();
  if (player.isMain()) {
    skillShow = Resources::LoadGO("Scene/PVP/SkillShow");
    if (skillShow) skillShow->name = "SkillShow";
    if (const Object* ring = Owner().FindChild("Ring")) ring->Get<SpriteRenderer>()->colour = kOwnRing;
    MsgCenter::SendMsgEasy(PvP_RoleSkillPanel::SetPlayer, &Owner());
    BeNoticed(Owner());
  }
  ChooseVoice();
  ChooseColour();

  JoinListeners<ViewAnimListenerComponent>(player, this);
  JoinListeners<ViewAnimSpeedListenerComponent>(player, this);
  JoinListeners<ViewWeaponUseIdListenerComponent>(player, this);
  JoinListeners<ViewWeaponBagIdListenerComponent>(player, this);
  JoinListeners<ViewEquipHeadIdListenerComponent>(player, this);
  JoinListeners<ViewEquipBodyIdListenerComponent>(player, this);
  JoinListeners<ViewEquipHandIdListenerComponent>(player, this);
  OnViewWeaponUseId(player, player.weaponInHand());  // the first pass may come only after the loading screen
  LinkExtra();
}

void ViewPlayer::LinkExtra() {
  HOOK(&ViewPlayer::LinkExtra, this);
}

void ViewPlayer::Hide() {
  HOOK_OVER(&ViewPlayer::Hide, View::Hide, this);
  tween::Scale(Owner(), {}, kShrinkTime).OnComplete({this, [this] { onHidden(); }});
}

void ViewPlayer::DeadDelay() {
  HOOK_OVER(&ViewPlayer::DeadDelay, IPlayerView::DeadDelay, this);
  if (Owner().IsActive()) Run(Vanish());
}

Routine ViewPlayer::Vanish() {
  AWAIT(Seconds(kLyingTime));
  if (!isLayerHide) cue::Burst(oldState == PlayerAnimState::Die ? "Puff" : "Passage", position());
  Owner().SetActive(false);
}

void ViewPlayer::PortalPosition(Vec3 arrival) {
  HOOK_OVER(&ViewPlayer::PortalPosition, IPlayerView::PortalPosition, this, arrival);
  if (!isLayerHide) cue::Burst("Passage", position());
  portal = true;
  lerpPosA = arrival;
  lerpPosB = FPVec3::FromFloat(arrival);
  set_position(arrival);
  // In this frame the camera has yet to follow the local player there.
  CallAfter(0, {this, [arrival] {
                  cue::Burst("Passage", arrival);
                  cue::Sound("portal_pass", arrival);
                }});
}

FPVec3 ViewPlayer::lerpPosT() const {
  HOOK_AS("ViewPlayer.get_lerpPosT", &ViewPlayer::lerpPosT, this);
  const auto* predicted = selfEntity->Find<OPPositionComponent>();
  return predicted ? predicted->value : selfEntity->position();
}

FPVec3 ViewPlayer::lerpRotT() const {
  HOOK_AS("ViewPlayer.get_lerpRotT", &ViewPlayer::lerpRotT, this);
  const auto* predicted = selfEntity->Find<OPRotationComponent>();
  return predicted ? predicted->value : selfEntity->facing();
}

// LatestTick returns the tick that lerpPosT comes from.
int ViewPlayer::LatestTick() const {
  if (selfEntity->Has<OPPositionComponent>()) {
    const auto* predicted = selfEntity->Find<OperateCmdComponent>();
    return predicted ? predicted->cmd.inputIndex : 0;
  }
  const auto* truth = selfEntity->Find<SyncCmdComponent>();
  return truth ? truth->netFrameNum : 0;
}

void ViewPlayer::OnFrame() {
  HOOK_OVER(&ViewPlayer::OnFrame, Component::OnFrame, this);
  if (!selfEntity) return;
  Update_POS();
  Update_ROT();
  CheckRadiation();
  MouseUpdate();
  SoundSteps();
  if (selfEntity->isMain()) MsgCenter::SendMsgEasy(RoleBloodTipAnim::SetData, HpRate());
}

// Update_POS bridges a late tick by letting the figure run on, but a tick that does not move the player stops the
// figure. If frames are longer than a tick, each brings a new target, and the figure is there at once.
void ViewPlayer::Update_POS() {
  HOOK(&ViewPlayer::Update_POS, this);
  const FPVec3 target = lerpPosT();
  const bool hasMoved = target != lerpPosB;
  if (hasMoved) {
    lerpPosB = target;
    lerpPosA = position();
    lerpTime = 0;
  }
  if (const int tick = LatestTick(); std::exchange(tick_, tick) != tick) stands_ = !hasMoved;
  lerpTime += Clock::UnscaledDelta();
  const float t = lerpTime / GlobalConfig::LockTime.ToFloat();
  set_position(LerpUnclamped(lerpPosA, lerpPosB.ToFloat(), std::min(t, hasMoved || stands_ ? 1 : LERP_TIME_RATE)));
}

void ViewPlayer::Update_ROT() {
  HOOK(&ViewPlayer::Update_ROT, this);
  if (const FPVec3 target = lerpRotT(); std::exchange(lerpRotB, target) != target) set_rotation(target.ToFloat());
}

void ViewPlayer::OnViewAnim(PlayerEntity& entity, PlayerAnimState state) {
  HOOK(&ViewPlayer::OnViewAnim, this, entity, state);
  using enum PlayerAnimState;
  if (!anim) return;
  anim->ResetTrigger(EnumName(oldState));
  anim->SetTrigger(EnumName(state));
  if (std::exchange(oldState, state) == state) return;
  steps_ = 0;
  SoundOut(state);
  if (state >= Atk_Quan_1 && state <= Atk_Skill_Dao_1) BeginSwing(state >= Atk_Skill_Bat_1);
}

// BeginSwing skips so much of the clip's start that the blow is seen to land when the rules say, which is almost at
// once.
void ViewPlayer::BeginSwing(bool skill) {
  PlayerEntity& player = *selfEntity;
  const PlayerAtkType type = skill ? PlayerAtkType::AttackSkill : PlayerAtkType::AttackLight;
  const FP length = attack->SetAtkTime(player, type);
  const int lateTicks = player.isMain() ? 2 : 1;  // the truth decides on a hit, and the prediction is ahead of it
  const float untilItLands =
      (attack->SetAtkVoteTime(player, length, type) + GlobalConfig::LockTime * lateTicks).ToFloat();
  anim->Advance(0);
  if (anim->speed > 0) anim->Advance(std::max(kSwingLandsAt - untilItLands / length.ToFloat(), 0.0f) / anim->speed);

  if (SwingTrail* trail = Owner().GetBelow<SwingTrail>()) {
    trail->Sweep({.reach = attack->GetAtkDis(player, type).ToFloat(),
                  .angle = attack->GetAtkAngle(player, type).ToFloat(),
                  .landsIn = untilItLands,
                  .backhand = int(oldState) % 2 == 0,
                  .strong = skill});
  }
}

void ViewPlayer::OnViewAnimSpeed(PlayerEntity& entity, float speed) {
  HOOK(&ViewPlayer::OnViewAnimSpeed, this, entity, speed);
  if (anim) anim->speed = speed;
}

// OnViewWeaponBagId and the three functions below it are for scripts.

void ViewPlayer::OnViewWeaponBagId(PlayerEntity& entity, int id) {
  HOOK(&ViewPlayer::OnViewWeaponBagId, this, entity, id);
}

void ViewPlayer::OnViewEquipHeadId(PlayerEntity& entity, int id) {
  HOOK(&ViewPlayer::OnViewEquipHeadId, this, entity, id);
}

void ViewPlayer::OnViewEquipBodyId(PlayerEntity& entity, int id) {
  HOOK(&ViewPlayer::OnViewEquipBodyId, this, entity, id);
}

void ViewPlayer::OnViewEquipHandId(PlayerEntity& entity, int id) {
  HOOK(&ViewPlayer::OnViewEquipHandId, this, entity, id);
}

const bool kViewPlayerConstants = script::Expose<&ViewPlayer::emptyWeaponId, &ViewPlayer::LERP_TIME_RATE>();
TYPES(ViewPlayer, FovHideState);
LIVE_FIELDS(ViewPlayer, weapon_);

}  // namespace game
