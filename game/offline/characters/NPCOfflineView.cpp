/*
 * Carries an NPC from creation through its fights to its removal or its next life. In each frame
 * the AI leaves wishes in the input record, TryChangeState turns them into one behaviour request,
 * and the current behaviour runs. Blows arrive through BeHurt, which applies the damage, requests
 * a reaction and offers the striker to the AI as a target. Init rebuilds the objects that belong
 * to one life, so it serves new and pooled NPCs alike.
 */
#include "game/data/Model.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/tables/rows/Outings.h"
#include "game/offline/Offline.h"
#include "game/offline/characters/NPCStates.h"
#include "game/offline/units/CharactorUnit.h"

namespace game::offline {

void NPCOfflineView::OnCreated() {
  OffLineCharactorView::OnCreated();
  Init();
}

void NPCOfflineView::Init() {
  HOOK(&NPCOfflineView::Init, this);
  // Comes first because normalModel is replaced below, and the old patrol, follow and search data
  // is reached through it.
  ClearNormalModels();
  OffLineCharactorView::Init({}, std::make_shared<NPCAnimState>(this), std::make_shared<NPCBehaviourFsmMgr>(this));
  lifeData = {};
  npcModel = {};
  battleData = {};
  talkData = {};
  ctrl.view = cdCtrl.view = this;
  talkMod = Owner().Get<PVENPCTalk_OBJ>();
  normalModel = std::make_shared<NpcNormalData>(this);
  aiMgr = std::make_shared<OffLineAiFsmMgr>(this);
  battleData.atkVoteDis = Numbers().atkDis;
  if (!model::Dungeon().isSingle) InitValue();
}

// Multiplies the numbers in place, so a second call on the same numbers would scale them twice.
// Without a scene, a hero or a table row the NPC keeps its unscaled strength.
void NPCOfflineView::InitValue() {
  HOOK(&NPCOfflineView::InitValue, this);
  const OffLineScene* scene = OffLineScene::Current();
  if (!scene || !scene->playerView) return;
  const int level = scene->playerView->Numbers().bioLv;
  const auto* row = StaticData::Current().StaticFix<OffLineNpcValueFix>(level);
  if (!row) return Log::Warning("NPCs have no strength for the bio level {}", level);

  const float factor = scene->sceneData->FactorAt(model::Dungeon().pointData.pointID);
  OffLineCharactorData& data = Numbers();
  // Health starts full, at the scaled maximum: a maxHp of 100 with factor 1.5 and BloodValue 2
  // makes both values 300.
  data.hp = data.maxHp *= factor * row->BloodValue;
  data.baseAtkTime *= factor * row->AtkCdValue;
  data.spd_Atk *= factor * row->AtkSpdValue;
  data.dmg *= factor * row->AtkDmgValue;
}

void NPCOfflineView::ReSet() {
  HOOK(&NPCOfflineView::ReSet, this);
  Init();
  ShowHpBar(true);
  // The flag is set by Begin. While it is false, OnStarted is still to come and will call Begin
  // itself.
  if (!hasLived_) return;

  // OnStarted is called once in an object's life, so an NPC from the pool repeats its steps here.
  m_Anim->SetTrigger(m_AnimState->animTriggerDic[CharactorState::Idle_Normal]);
  if (talkMod) talkMod->Begin();
  if (auto* unit = Owner().Get<NPCAiUnit>()) LNPCGlobalInfo::Manager().RegisterUnit(unit);
  Begin();
}

void NPCOfflineView::OnStarted() {
  OffLineCharactorView::OnStarted();
  Begin();
}

// Needs the aiMgr and normalModel that Init builds.
void NPCOfflineView::Begin() {
  hasLived_ = true;
  aiMgr->normalAiMgr->ChangeNormalAiState(OffLineAiNormalState::Patrol);
  if (normalModel->followInfo) normalModel->followInfo->RepeatOffer();
}

// The order matters. The cooldown goes first, so that an attack can start in the frame in which it
// runs out. The AI must write its wishes before TryChangeState reads them, and they are cleared
// last because behaviours read them too. A wish thus lasts one frame and has to be renewed.
void NPCOfflineView::OnFrame() {
  cdCtrl.CdUpdate_BaseAtk();
  aiMgr->NpcAiUpdate();
  TryChangeState();
  m_BehaviourStateMgr->OnBehaviourUpdate();
  Wishes().ClearAll();
}

void NPCOfflineView::TryChangeState() {
  HOOK(&NPCOfflineView::TryChangeState, this);
  const OffLineInputInfo& input = Wishes();
  // Attack comes before search, and search before movement. Both attack wishes lead to Atk_Normal.
  // During the cooldown an attack wish is passed over: with cd_BaseAtk at 0.5 and no search wish,
  // the NPC asks for Move or Idle instead.
  if ((input.isAtk_Skill || input.isAtk_Normal) && Numbers().cd_BaseAtk <= 0)
    Request(Behaviour::Atk_Normal);
  else if (input.isSearch)
    Request(Behaviour::Search);
  else
    Request(input.HasMove() ? Behaviour::Move : Behaviour::Idle);
}

bool NPCOfflineView::IsSpeaking() const {
  return talkMod && talkMod->isTalk && !talkMod->isTalkSpace;
}

void NPCOfflineView::BeHurt(OffLineCharactorView* sender, float dmg, HurtSendType hurtType, bool crt) {
  HOOK(&NPCOfflineView::BeHurt, this, sender, dmg, hurtType, crt);
  if (!sender) return;
  SetBeHurtTalkData();
  // A dead NPC takes no further damage and costs the hero no more camp value, but the striker is
  // still passed to ChangeBattleState.
  if (!IsDead()) Suffer(*sender, dmg, hurtType);
  aiMgr->ChangeBattleState(sender);
}

bool NPCOfflineView::IsHarmless() const {
  LNPCGlobalInfo& scene = LNPCGlobalInfo::Manager();
  const PlayerOffLineView* hero = scene._PlayerView();
  // Without a hero the NPC does not count as harmless, so LayerHide is false as well.
  return hero && !scene.CampValueCheck(this, hero);
}

bool NPCOfflineView::LayerHide() const {
  return HpRate() >= 1 && IsHarmless();
}

bool NPCOfflineView::IsAfter(const OffLineCharactorView& prey) const {
  const BattleOffLineAiMgr& battle = *aiMgr->battleAiMgr;
  return !IsDead() && battleData.target == &prey &&
         (battle.IsIn(OffLineAiBattleState::Chase) || battle.IsIn(OffLineAiBattleState::Attack));
}

void NPCOfflineView::Suffer(OffLineCharactorView& sender, float dmg, HurtSendType hurtType) {
  constexpr Behaviour kReactions[] = {Behaviour::Hurt, Behaviour::Stun, Behaviour::LayDown};  // by HurtSendType
  const Wound wound = TakeBlow(sender, dmg);
  // Read after TakeBlow, so that this blow counts.
  const bool fatal = Numbers().hp <= 0;
  const bool byHero = dynamic_cast<PlayerOffLineView*>(&sender) != nullptr;
  // With hurtValue -10 and deadValue -100, an ordinary blow from the hero lowers his camp value by
  // 10 and the killing blow by 110.
  if (byHero) sender.Numbers().campValue += battleData.hurtValue + (fatal ? battleData.deadValue : 0);
  // Death replaces the reaction that hurtType asks for. Otherwise hurtType is the index, so Down,
  // which is 2, gives LayDown. The cast makes a negative value huge, so one comparison guards both
  // ends of the table.
  if (fatal)
    Request(Behaviour::Die);
  else if (size_t(hurtType) < std::size(kReactions))
    Request(kReactions[size_t(hurtType)]);
  if (byHero) ShowDamage(wound.critical ? DamageInfoType::HeadShot : DamageInfoType::PlayerDmg, wound.size);
}

void NPCOfflineView::InitialTalkInfo() {
  HOOK(&NPCOfflineView::InitialTalkInfo, this);
  if (talkMod) talkMod->InitialTalkData();
}

void NPCOfflineView::SetBeHurtTalkData() {
  HOOK(&NPCOfflineView::SetBeHurtTalkData, this);
  Say(talkData.beHurtInfo);
}

// Does nothing without a talk or a talk component, so callers need not test for either.
void NPCOfflineView::Say(const std::optional<TalkDataInfo>& talk) {
  if (talk && talkMod)
    talkMod->UpdateData(true, talk->talkType, talk->talkList, talk->talkInterval, talk->talkLiftTime);
}

void NPCOfflineView::Utter(const AudioClipDataBase& clip) {
  sound->PlayOnce(clip);
}

void NPCOfflineView::CtrlMove() {
  HOOK(script::overload<void()>(&NPCOfflineView::CtrlMove), this);
  Wishes().isRun = true;
}

void NPCOfflineView::CtrlMove(PathfindingTargetType type, Vec3 targetPos) {
  HOOK(script::overload<void(PathfindingTargetType, Vec3)>(&NPCOfflineView::CtrlMove), this, type, targetPos);
}

void NPCOfflineView::CtrlSearch() {
  HOOK(&NPCOfflineView::CtrlSearch, this);
  Wishes().isSearch = true;
}

void NPCOfflineView::CtrlAttack() {
  HOOK(&NPCOfflineView::CtrlAttack, this);
  Wishes().isAtk_Normal = true;
}

// Requests the state at once and takes no health, whereas CtrlAttack leaves a wish that waits for
// TryChangeState and its cooldown test.
void NPCOfflineView::CtrlHurt() {
  HOOK(&NPCOfflineView::CtrlHurt, this);
  Request(Behaviour::Hurt);
}

void NPCOfflineView::CtrlDie() {
  HOOK(&NPCOfflineView::CtrlDie, this);
  Request(Behaviour::Die);
}

void NPCOfflineView::UnitDead() {
  HOOK(&NPCOfflineView::UnitDead, this);
  Request(Behaviour::Die);
}

// Asks for StateEnd and not Idle, because Overpowers and Interrupts accept StateEnd but not Idle.
void NPCOfflineView::CtrlIdle() {
  HOOK(&NPCOfflineView::CtrlIdle, this);
  Request(Behaviour::StateEnd);
}

void NPCOfflineView::ClearState() {
  HOOK(&NPCOfflineView::ClearState, this);
  Wishes().ClearAll();
}

void NPCOfflineView::AddSearchExitAction(const Action<>& action) {
  HOOK(&NPCOfflineView::AddSearchExitAction, this, action);
}

void NPCOfflineView::AddAttackExitAction(const Action<>& action) {
  HOOK(&NPCOfflineView::AddAttackExitAction, this, action);
}

void NPCOfflineView::OnDestroyed() {
  OffLineCharactorView::OnDestroyed();
  ClearNormalModels();
}

// The copy of a living NPC begins with the models of its original, and must not clear those.
void NPCOfflineView::ClearNormalModels() {
  // The model is still null in the first Init of a new object. In a copy, the model's view is the
  // original NPC and so differs from `this`.
  if (!normalModel || normalModel->view != this) return;
  if (normalModel->patrolInfo) normalModel->patrolInfo->ClearPatrol();
  if (normalModel->followInfo) normalModel->followInfo->ClearFollow();
  if (normalModel->searchInfo) normalModel->searchInfo->ClearSearch();
}

// The caller must have set currTargetPoint first. Gaits are added, not replaced: Run and then Walk
// in the same frame leaves both isRun and isWalk set.
void NPCOfflineCtrl::CtrlNormalMove(NpcMoveCtrlTypeEnum moveType) {
  HOOK(&NPCOfflineCtrl::CtrlNormalMove, this, moveType);
  OffLineInputInfo& input = view->Wishes();
  input.move = view->lifeData.currTargetPoint;
  input.isWalk |= moveType == NpcMoveCtrlTypeEnum::Walk;
  input.isRun |= moveType == NpcMoveCtrlTypeEnum::Run;
  input.isJogging |= moveType == NpcMoveCtrlTypeEnum::Breathless;
}

void NPCOfflineCtrl::CtrlSearch() {
  HOOK(&NPCOfflineCtrl::CtrlSearch, this);
  view->Wishes().isSearch = true;
}

void NPCOfflineCtrl::UpdateInput() {
  HOOK(&NPCOfflineCtrl::UpdateInput, this);
}

void NpcOffLineCdCtrl::CdUpdate_BaseAtk() {
  HOOK(&NpcOffLineCdCtrl::CdUpdate_BaseAtk, this);
  // Works directly on the value that TryChangeState tests, and OnFrame calls it once a frame.
  CountDown(view->Numbers().cd_BaseAtk);
}

TYPES(NPCOfflineView);

}  // namespace game::offline
