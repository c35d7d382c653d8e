// CharactorView: how the avatar is set up, its work in each frame, and its answers to messages.
#include "game/base/avatar/CharactorView.h"

#include "game/Common.h"
#include "game/input/scene/SceneInput.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

constexpr float kFirstSpeed = 2.5f;  // the avatar's speed until a move mode is set

// AiMove has no row, so SetMoveMode keeps the former speed for that mode.
constexpr std::pair<RoleMoveState, float> kSpeeds[] = {{RoleMoveState::None, 0.f},
                                                       {RoleMoveState::Normal, 1.5f},
                                                       {RoleMoveState::Sneak, 0.8f},
                                                       {RoleMoveState::Ghost, 2.f},
                                                       {RoleMoveState::BreathLess, 0.8f}};

}  // namespace

// The handlers are bound before the avatar is set up, so a message can arrive while charactorCtrl
// and currCharactorFsmMgr are still null. That is why Lock, Unlock and ChangeState check them.
void CharactorView::OnCreated() {
  using Self = CharactorView;
  On<&Self::Lock>(CharacterEvent::SheildCtrl);
  On<&Self::Unlock>(CharacterEvent::ReleaseCtrl);
  On<&Self::SetIdleMode>(CharacterEvent::ChangeIdleState);
  On<&Self::SetIdleModeAsStep>(CharacterEvent::ChangeIdleState);
  On<&Self::SetMoveMode>(CharacterEvent::ChangeMoveState);
  On<&Self::SetMoveModeAsStep>(CharacterEvent::ChangeMoveState);
  On<&Self::Build>(CharacterBuilding::BuildConstruction);
  On<&Self::ChangeState>(CharacterEvent::ChangeState);
  On<&Self::AllowOnly>(CharacterEvent::ChangeCanMoveState);
  // With an item, the message adds or removes that item; without a value, it only shows the
  // present list again.
  On<&Self::ToggleItem>(CharacterEvent::GetItemInfo);
  On<&Self::ShowItems>(CharacterEvent::GetItemInfo);
  On<&Self::Attack>(CharacterEvent::ChangeAtkType);
  On<&Self::TakeWeapon>(CharacterEvent::ChangeWeaponType);
  On<&Self::Hide>(CharacterEvent::HideRole);
  On<&Self::Talk>(CharacterEvent::DoTalk);
}

void CharactorView::ProcessEvent(MsgBase* msg) {
  HOOK_OVER(&CharactorView::ProcessEvent, MsgProcess::ProcessEvent, this, msg);
  MsgProcess::ProcessEvent(msg);
}

// Without simpleModel, Initial or InitalGarbage has to be called from elsewhere. Until then
// OnFrame returns at once.
void CharactorView::OnStarted() {
  if (simpleModel) Initial({});
}

// The figure's forward direction is read before SetUp moves and turns it. The axe stays hidden
// until TakeWeapon shows it. Without a child "Sphere" there is no talk zone, and talkTrigger stays
// unset.
void CharactorView::Initial(Vec3 position) {
  HOOK(&CharactorView::Initial, this, position);
  SetUp(position, -Owner().Forward());
  if (Object* axe = Axe()) axe->SetActive(false);
  if (Object* zone = Owner().FindChild("Sphere")) {
    talkTrigger = &zone->GetOrAdd<TalkTrigger>();
    talkTrigger->Init(this);
  }
}

void CharactorView::InitalGarbage(Vec3 position, Vec3 lookAt) {
  HOOK(&CharactorView::InitalGarbage, this, position, lookAt);
  SetUp(position, lookAt);
  Owner().Add("SoundPlayer");
}

// The order matters at the end: SceneInput gets the avatar last, because Steer uses charactorCtrl
// without a check. Without a scene or its input, the avatar is set up all the same, but is not
// handed over for steering.
void CharactorView::SetUp(Vec3 position, Vec3 lookAt) {
  moveSpeed = kFirstSpeed;
  roleEffect = &Owner().GetOrAdd<RoleEffect>();
  currAnim = Owner().Get<Animator>();
  currCharactorFsmMgr = std::make_shared<CharactorFsmMgr>(this);
  charactorCtrl = std::make_shared<CharactorCtrl>(this);
  Owner().SetPosition(position);
  Owner().LookAt(lookAt);
  if (const GameScene* scene = GameScene::scene(); scene && scene->input()) scene->input()->SetMainRole(this);
}

// The node is searched on first use and then kept in axe_. If the figure has none, the result is
// null and the next call searches again, so callers must check.
Object* CharactorView::Axe() {
  HOOK_AS("CharactorView.get__Axe", &CharactorView::Axe, this);
  if (!axe_) axe_ = Owner().FindBelow("AxePoint");
  return axe_.Get();
}

void CharactorView::Change() {
  HOOK(&CharactorView::Change, this);
}

// Only the latest place is kept, and the next OnFrame that gets past its first check uses it up.
// Whoever wants the avatar to go further must call this again.
void CharactorView::MakeWay(Vec3 place) {
  HOOK(&CharactorView::MakeWay, this, place);
  placeAside_ = place;
}

void CharactorView::OnFrame() {
  if (!charactorCtrl) return;
  // The place is taken out even if the player is steering; otherwise an old request would move the
  // avatar once the player lets go.
  const auto aside = std::exchange(placeAside_, {});
  // An offset of zero means that nobody steers. The step has length one however far the place is:
  // from (1, 0, 1) towards (4, 0, 5) the difference (3, 0, 4) becomes (0.6, 0, 0.8).
  if (aside && charactorCtrl->offset == Vec3{}) charactorCtrl->Move((*aside - Owner().Position()).Flat().Normalized());
  // The avatar is moved even while it stands still, because a building may be placed where it stands.
  if (CharacterController* body = charactorCtrl->cc.Get())
    body->IsGrounded() ? body->Move({}) : body->MoveWithGravity({});
  charactorCtrl->OnFixed();
  // This needs no check of its own, since SetUp makes the state machine before charactorCtrl,
  // which was checked above.
  currCharactorFsmMgr->OnCharactorStateUpdate();
}

// Steering is blocked first, then the movement under way is ended, and last the state is changed
// without regard to weight.
void CharactorView::Lock() {
  if (!charactorCtrl) return;
  charactorCtrl->SetRoleCtrlState(RoleCtrlState::Sheild);
  charactorCtrl->Idle();
  ChangeState(RoleState::Idle_Normal, true);  // or the avatar would run on the spot while a key or the stick is held
}

void CharactorView::Unlock() {
  if (charactorCtrl) charactorCtrl->SetRoleCtrlState(RoleCtrlState::Release);
}

// A zero direction means that the player has let go, so it stops the avatar instead of moving it.
// SetUp must have run before.
void CharactorView::Steer(Vec3 direction) {
  if (direction == Vec3{}) return charactorCtrl->Idle();
  charactorCtrl->Move(direction);
}

// The messages for the idle and the move mode come in two forms: with a second value they only set the mode, without it
// they also count as a step of the running quest.
void CharactorView::SetIdleMode(RoleIdleState mode, bool) {
  roleIdleState = mode;
}

// The second argument only satisfies the signature; SetIdleMode does not read it.
void CharactorView::SetIdleModeAsStep(RoleIdleState mode) {
  SetIdleMode(mode, true);
  SendMsgEasy(QuestEvent::QuestDo);
}

// Sneak sets the speed to 0.8, for example. Where the avatar has a Jog, it notices the changed
// moveSpeed in its next frame and takes it as the new walking speed.
void CharactorView::SetMoveMode(RoleMoveState mode, bool) {
  roleMoveState = mode;
  for (const auto& [known, speed] : kSpeeds) {
    if (known == mode) moveSpeed = speed;
  }
}

void CharactorView::SetMoveModeAsStep(RoleMoveState mode) {
  SetMoveMode(mode, true);
  SendMsgEasy(QuestEvent::QuestDo);
}

void CharactorView::ChangeState(RoleState state, bool ignoreWeight) {
  HOOK(&CharactorView::ChangeState, this, state, ignoreWeight);
  if (currCharactorFsmMgr) currCharactorFsmMgr->ChangeFsmState(state, ignoreWeight);
}

// GetItemInfo is sent both when a thing comes into the avatar's reach and when it leaves it.
void CharactorView::ToggleItem(const ItemInfoBase& item) {
  // The first message about an item adds it and the second removes it. All four fields are
  // compared, so the message on leaving must carry the same values as the one on coming, or the
  // list gains a second entry.
  if (std::erase(itemInfos, item) == 0) itemInfos.push_back(item);
  ShowItems();
}

// Only the first item is shown. With A and then B in reach, the windows show A; when A leaves,
// they show B.
void CharactorView::ShowItems() {
  if (itemInfos.empty()) {
    SendMsgEasy(TeachSceneSkillUI::HideItemInfoUI);
    SendMsgEasy(TeachSceneSkillUI::HidePickUI);
  } else {
    SendMsgEasy(TeachSceneSkillUI::ShowItemInfoUI, itemInfos.front());
    SendMsgEasy(TeachSceneSkillUI::ShowPickUI);
  }
}

// AttackAnimCheck reads weaponType, so the weapon stored here decides the state of the next
// attack.
void CharactorView::TakeWeapon(WeaponType weapon) {
  weaponType = weapon;
  if (Object* axe = Axe()) axe->SetActive(true);
}

void CharactorView::Attack(RoleAttackType attack) {
  HOOK(&CharactorView::Attack, this, attack);
  // The attack kind is stored first, so that a state entered by the change below already finds the
  // new value.
  atkType = attack;
  ChangeState(RoleState::Attack, false);
}

void CharactorView::Talk() {
  HOOK(&CharactorView::Talk, this);
  if (!talkTarget) return;
  // The target was chosen when a hero last came or went and may have become busy since. CheckTalk
  // then picks another target or hides the button, and this call starts no talk.
  if (!TalkTrigger::IsFreeToTalk(*talkTarget)) return talkTrigger->CheckTalk();
  SendMsgEasy(UISmallTalkPanel::RemoveTarget);
  SendMsgEasy(NpcEvent::SetNpcWork, NpcMsgBase{.id = talkTarget->currNpcId,
                                               .targetState = NpcAiState::ChatWithMainRole,
                                               .pos = talkTarget->Owner().Position(),
                                               .lookAtPos = Owner().Position()});
}

void CharactorView::Build(int type) {
  SendMsgEasy(BuildSceneBuilding::CreateConstruction, type, &Owner());
}

// Scaling to zero makes the figure invisible but leaves the object active, so OnFrame goes on and
// messages are still answered. Switching it off would also make TalkTrigger forget the heroes in
// the zone.
void CharactorView::Hide() {
  HOOK(&CharactorView::Hide, this);
  Owner().SetLocalScale({});
}

TYPES(CharactorView, ItemInfoBase, CharactorFsmMgr::CharactorAnimParameters);
LIVE_FIELDS(CharactorView, axe_);

}  // namespace game
