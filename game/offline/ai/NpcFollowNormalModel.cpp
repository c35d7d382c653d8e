/*
 * Runs an escort from the offer to the arrival. Initial subscribes to followTrigger in one of two
 * ways: under TriggerEvent a walk into it starts the escort, under UIEvent it shows and hides a
 * HUD button, whose press comes in through UIEventTrigger. Both ways meet in Start, which sets
 * followState; the NPC's own entry into targetPosTrigger clears it. Three flags that begin as true
 * guard the press, the start and the arrival, and nothing here sets them back, so each happens
 * once per model. The settings must be filled in before Initial, which reads them to choose what
 * to listen to.
 */
#include "engine/scene/World.h"
#include "game/battle/hud/HudActions.h"
#include "game/offline/Offline.h"

namespace game::offline {

NpcFollowNormalModel::NpcFollowNormalModel(NPCOfflineView* npc) : view(npc) {}

void NpcFollowNormalModel::Initial() {
  HOOK(&NpcFollowNormalModel::Initial, this);
  if (followOrderType == FollowOrderTypeEnum::UIEvent) {
    SetUIEventTrigger();
    OfferButton(true);
  } else {
    SetFollowTrigger();
  }
  SetEndFollowTrigger();
}

void NpcFollowNormalModel::RepeatOffer() {
  if (followOrderType == FollowOrderTypeEnum::UIEvent && !followTrigger) OfferButton(true);
}

void NpcFollowNormalModel::OfferButton(bool offered) {
  // After the press, firstCallUIEvent is false and no message goes out, neither to show nor to
  // hide. A hero who walks through the trigger during the escort therefore does not bring the
  // button back.
  if (firstCallUIEvent)
    MsgCenter::SendMsgEasy(PVP_RoleObjTagIconPanel::ShowOrHideFollowBtn, offered, static_cast<Component*>(view.Get()));
}

void NpcFollowNormalModel::SetFollowTrigger() {
  HOOK(&NpcFollowNormalModel::SetFollowTrigger, this);
  CommonTriggerFun::Listen(followTrigger, Act<&NpcFollowNormalModel::OnTargetEnterTrigger>(this));
}

void NpcFollowNormalModel::SetUIEventTrigger() {
  HOOK(&NpcFollowNormalModel::SetUIEventTrigger, this);
  CommonTriggerFun::Listen(followTrigger, Act<&NpcFollowNormalModel::OnTargetEnterFollowTrigger>(this),
                           Act<&NpcFollowNormalModel::OnTargetExitFollowTrigger>(this));
}

void NpcFollowNormalModel::SetEndFollowTrigger() {
  HOOK(&NpcFollowNormalModel::SetEndFollowTrigger, this);
  CommonTriggerFun::Listen(targetPosTrigger, Act<&NpcFollowNormalModel::OnTargetEnterFinalPosTrigger>(this));
}

void NpcFollowNormalModel::GetOrAddFollowTrigger() {
  HOOK(&NpcFollowNormalModel::GetOrAddFollowTrigger, this);
  followTriggerObj = &AddTriggerBox(view->Owner(), "FollowTrigger", {0, 1, 0}, {4, 4, 4});
  // These are the handlers of the UIEvent way, so a hero who enters this box is offered the button
  // whatever followOrderType says.
  CommonTriggerFun::Listen(followTriggerObj, Act<&NpcFollowNormalModel::OnTargetEnterFollowTrigger>(this),
                           Act<&NpcFollowNormalModel::OnTargetExitFollowTrigger>(this));
}

void NpcFollowNormalModel::ClearFollow() {
  HOOK(&NpcFollowNormalModel::ClearFollow, this);
  // followOrderType must still have the value that Initial saw. If it changed in between, the
  // handlers of the other way would be taken off and the real ones would stay.
  followOrderType == FollowOrderTypeEnum::UIEvent ? ClearUIEventTriggerAction() : ClearTriggerEventTriggerAction();
  ClearEndFollowTriggerAction();
}

void NpcFollowNormalModel::ClearUIEventTriggerAction() {
  HOOK(&NpcFollowNormalModel::ClearUIEventTriggerAction, this);
  // The handlers must match those that SetUIEventTrigger passed to Listen. A handler added there
  // has to be added here, too.
  CommonTriggerFun::Forget(followTrigger, Act<&NpcFollowNormalModel::OnTargetEnterFollowTrigger>(this),
                           Act<&NpcFollowNormalModel::OnTargetExitFollowTrigger>(this));
  OfferButton(false);  // a trigger that is removed reports no exit
}

void NpcFollowNormalModel::ClearTriggerEventTriggerAction() {
  HOOK(&NpcFollowNormalModel::ClearTriggerEventTriggerAction, this);
  CommonTriggerFun::Forget(followTrigger, Act<&NpcFollowNormalModel::OnTargetEnterTrigger>(this));
}

void NpcFollowNormalModel::ClearEndFollowTriggerAction() {
  HOOK(&NpcFollowNormalModel::ClearEndFollowTriggerAction, this);
  CommonTriggerFun::Forget(targetPosTrigger, Act<&NpcFollowNormalModel::OnTargetEnterFinalPosTrigger>(this));
}

void NpcFollowNormalModel::UIEventTrigger() {
  HOOK(&NpcFollowNormalModel::UIEventTrigger, this);
  // The exchange clears the flag before Start runs, so a second press does nothing, and HasSetOut
  // is already true for whatever Start calls.
  if (std::exchange(firstCallUIEvent, false)) Start();
}

void NpcFollowNormalModel::OnTargetEnterFollowTrigger(Collider* other) {
  HOOK(&NpcFollowNormalModel::OnTargetEnterFollowTrigger, this, other);
  if (IsHero(other)) OfferButton(true);
}

void NpcFollowNormalModel::OnTargetExitFollowTrigger(Collider* other) {
  HOOK(&NpcFollowNormalModel::OnTargetExitFollowTrigger, this, other);
  if (IsHero(other)) OfferButton(false);
}

void NpcFollowNormalModel::OnTargetEnterTrigger(Collider* other) {
  HOOK(&NpcFollowNormalModel::OnTargetEnterTrigger, this, other);
  // IsMeant comes first, because the exchange uses up the one start. In the other order, a
  // passer-by who is not triggerMan would spend it and the escort could not begin.
  if (IsMeant(triggerMan, other) && std::exchange(firstEnterStartTrigger, false)) Start();
}

void NpcFollowNormalModel::Start() {
  followState = true;
  SetFollowTarget();
  // The NPC stands behind the hero, who may turn round in a lane that is no wider than the two.
  view->m_Cc->givesWay = true;
  DoGuestTalk();
}

void NpcFollowNormalModel::OnTargetEnterFinalPosTrigger(Collider* other) {
  HOOK(&NpcFollowNormalModel::OnTargetEnterFinalPosTrigger, this, other);
  // The trigger reports whoever walks in, but here the NPC's own object counts, and only in the
  // Follow state. Both checks stand before the exchange, so that an earlier visit, for example
  // before the escort, does not use up the one arrival.
  if (&other->Owner() != &view->Owner() || !view->aiMgr->normalAiMgr->IsIn(OffLineAiNormalState::Follow)) return;
  if (!std::exchange(firstEnterEndTrigger, false)) return;
  followState = false;
  MsgCenter::SendMsgEasy(Companions::Arrived);
  DoGiftTalk();
}

void NpcFollowNormalModel::SetFollowTarget() {
  HOOK(&NpcFollowNormalModel::SetFollowTarget, this);
  const PlayerOffLineView* hero = LNPCGlobalInfo::Manager()._PlayerView();
  // The hero is taken from the player view. If there is none yet, the name is looked up in the
  // world like any other. If that fails as well, followTargetPos keeps its old value.
  Object* leader = followUnit == kHeroName && hero ? &hero->Owner() : World::Current().FindByName(followUnit);
  if (leader) followTargetPos = leader;
}

void NpcFollowNormalModel::DoGuestTalk() {
  HOOK(&NpcFollowNormalModel::DoGuestTalk, this);
  view->Say(view->talkData.followInfo);
}

void NpcFollowNormalModel::DoGiftTalk() {
  HOOK(&NpcFollowNormalModel::DoGiftTalk, this);
}

}  // namespace game::offline
