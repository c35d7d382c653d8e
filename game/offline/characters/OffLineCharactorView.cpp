/*
 * Joins a character's scene object, numbers, input, animation and behaviour, and carries out what
 * the behaviour states ask for, such as turning, walking and swinging. Init has to run before the
 * first step, because it supplies the animation state that OnStep updates without a test. Walking
 * is split in two: the agent plans the way, and the object is drawn after it. The user interface
 * learns of damage and health bars by messages and reads the bar's place and rates from here.
 */
#include "game/battle/views/Cues.h"
#include "game/battle/views/SwingTrail.h"
#include "game/framework/ui/UIWindows.h"
#include "game/offline/Offline.h"

namespace game::offline {
namespace {

constexpr float kBarHeight = 2.3f;
constexpr float kCriticalFactor = 1.5f;

// By WeaponCommonType.
constexpr CharactorState kSwings[][2] = {{CharactorState::Atk_Normal_1, CharactorState::Atk_Normal_2},
                                         {CharactorState::Atk_Bat_Normal_1, CharactorState::Atk_Bat_Normal_2},
                                         {CharactorState::Atk_Axe_Normal_1, CharactorState::Atk_Axe_Normal_2},
                                         {CharactorState::Atk_Knife_Normal_1, CharactorState::Atk_Knife_Normal_2}};

}  // namespace

void OffLineCharactorView::Init(const OffLineCharactorModel& data, std::shared_ptr<AbStractCharactorState> animState,
                                std::shared_ptr<AbstractCharactorBehaviourFsmMgr> behaviourMgr) {
  HOOK(&OffLineCharactorView::Init, this, data, animState, behaviourMgr);
  m_Anim = &Owner().GetOrAdd<Animator>();
  m_Cc = &Owner().GetOrAdd<CharacterController>();
  m_Agent = Owner().Get<NavAgent>();
  effectCtrl = std::make_shared<OffLineEffectCtrl>(this);
  m_Data = data;
  m_Data.data.view = this;
  m_AnimState = std::move(animState);
  m_BehaviourStateMgr = std::move(behaviourMgr);
  // FollowAgent moves the object, so the agent must not place it as well.
  if (m_Agent) m_Agent->updatePosition = false;
  sound = &Owner().GetOrAdd<SoundPlayer>();
  sound->Init();
}

Behaviour OffLineCharactorView::Doing() const {
  return m_BehaviourStateMgr ? m_BehaviourStateMgr->currState->m_State : Behaviour::Idle;
}

Vec3 OffLineCharactorView::PlaceOutdoors() const {
  const SearchDoorObj* door = m_Data.inputInfo.door_currEnter.Get();
  return door ? door->exitPos->Position() : Position();
}

void OffLineCharactorView::Face(Vec3 point) {
  // The point is taken at the character's own height, so that the character turns without tilting.
  Owner().LookAt({point.x, Position().y, point.z});
}

void OffLineCharactorView::FollowAgent() {
  // Each call closes half the gap: 1 metre becomes 0.5, then 0.25.
  if (m_Agent) Owner().SetPosition(Lerp(Position(), m_Agent->NextPosition(), 0.5f));
}

void OffLineCharactorView::StopAgent() {
  if (m_Agent) m_Agent->isStopped = true;
}

void OffLineCharactorView::PlaySwing() {
  const bool first = Wishes().normalAtk_No == 1;
  const auto weapon = size_t(Numbers().weaponType);
  // A weapon type without a row in kSwings plays nothing, yet the swing number still flips.
  if (weapon < std::size(kSwings)) PlayBlow(kSwings[weapon][first ? 0 : 1]);
  Wishes().normalAtk_No = first ? 2 : 1;
}

void OffLineCharactorView::PlayBlow(CharactorState blow) {
  // The speed changes only if the animation state accepts the blow; a refused one must not speed
  // up what is playing.
  if (m_AnimState->ChangeState(blow)) m_Anim->speed = Numbers().spd_Atk;
}

void OffLineCharactorView::ShowReach(float landsIn, bool strong) {
  SwingTrail* trail = Owner().GetBelow<SwingTrail>();
  if (!trail) return;
  const OffLineCharactorData& own = Numbers();
  const bool backhand = Wishes().normalAtk_No == 2;
  trail->Sweep(
      {.reach = own.atkDis, .angle = own.atkAngle, .landsIn = landsIn, .backhand = backhand, .strong = strong});
}

void OffLineCharactorView::HideReach() {
  if (SwingTrail* trail = Owner().GetBelow<SwingTrail>()) trail->Cancel();
}

OffLineCharactorView::Wound OffLineCharactorView::TakeBlow(OffLineCharactorView& sender, float dmg) {
  const bool critical = Random::Value() <= sender.Numbers().crt;
  // A critical blow of 20 against a def of 0.5 takes 20 * 1.5 * 0.5 = 15. The hp is not held at 0
  // here, and the caller learns the loss from the returned Wound.
  const float size = dmg * (critical ? kCriticalFactor : 1) * (1 - Numbers().def);
  Numbers().hp -= size;
  effectCtrl->SetFx(FxEnum::Hurt, SetFxState::Play);
  sound->Play_Hurt();
  cue::Flinch(Owner());
  if (sender.m_Anim) sender.m_Anim->Hold(cue::kImpact);
  return {size, critical};
}

void OffLineCharactorView::ShowDamage(DamageInfoType type, float size) {
  // The fraction is cut off, so a loss of 15.7 is sent as -15.
  SendMsgEasy(PVP_RoleDamageInfoPanel::SetDamage, RoleDamageInfo{type, this, false, -int(size), IsSpeaking()});
}

void OffLineCharactorView::ShowHpBar(bool shown) {
  SendMsgEasy<IHpBar*>(PvP_RoleBloodBarPanel::SetWhichIHpBar, this, shown);
}

Vec3 OffLineCharactorView::ScreenPoint() const {
  HOOK_AS("OffLineCharactorView.get_ScreenPoint", &OffLineCharactorView::ScreenPoint, this);
  // The height is absolute, so the point does not rise or sink with the character.
  return UIWindows::WorldToCanvasPoint({Position().x, kBarHeight, Position().z});
}

float OffLineCharactorView::HpRate() const {
  HOOK_AS("OffLineCharactorView.get_HpRate", &OffLineCharactorView::HpRate, this);
  return m_Data.data.hp / m_Data.data.maxHp;
}

float OffLineCharactorView::VitRate() const {
  HOOK_AS("OffLineCharactorView.get_VitRate", &OffLineCharactorView::VitRate, this);
  return m_Data.data.vit / m_Data.data.maxVit;
}

float OffLineCharactorView::DisableHpRate() const {
  HOOK_AS("OffLineCharactorView.get_DisableHpRate", &OffLineCharactorView::DisableHpRate, this);
  // The share of maxHp lost to radiation: at 25 it is 0.25, and HpRate is 0.75 when hp equals
  // realMaxHp.
  return m_Data.data.radiation / 100;
}

void OffLineCharactorView::OnCreated() {
  LNPCGlobalInfo::Manager().RegisterView(this);
}

void OffLineCharactorView::OnStarted() {
  ShowHpBar(true);
}

void OffLineCharactorView::OnStep() {
  m_AnimState->OnUpdate();
}

void OffLineCharactorView::OnDestroyed() {
  // The message in OnStarted handed out a pointer to this view, so it has to be withdrawn before
  // the view goes.
  ShowHpBar(false);
}

}  // namespace game::offline
