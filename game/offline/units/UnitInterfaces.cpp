#include "game/offline/Offline.h"

namespace game::offline {

void UnitsBase::OnCreated() {
  LNPCGlobalInfo::Manager().RegisterUnit(this);
}

void INpcCamp::InitialByteCamp() {
  HOOK(&INpcCamp::InitialByteCamp, this);
  selfCamp = uint8_t(camp);
  for (const Camp enemy : enemyCamp) campInfo |= uint8_t(enemy);
  Log::Info("selfCamp:{} selfInfo:{}", selfCamp, campInfo);
}

float IBattleAgent::atkDis() const {
  HOOK_AS("IBattleAgent.get_atkDis", &IBattleAgent::atkDis, this);
  return view()->Numbers().atkDis;
}

float IBattleAgent::atkAngle() const {
  HOOK_AS("IBattleAgent.get_atkAngle", &IBattleAgent::atkAngle, this);
  return view()->Numbers().atkAngle;
}

float IBattleAgent::senderDmg() const {
  HOOK_AS("IBattleAgent.get_senderDmg", &IBattleAgent::senderDmg, this);
  return view()->Numbers().dmg;
}

float IBattleAgent::HP() const {
  HOOK_AS("IBattleAgent.get_HP", &IBattleAgent::HP, this);
  return view()->Numbers().hp;
}

void IBattleAgent::SetHP(float value) {
  HOOK_AS("IBattleAgent.set_HP", &IBattleAgent::SetHP, this, value);
  view()->Numbers().hp = value;
}

Behaviour IBattleAgent::state() const {
  HOOK_AS("IBattleAgent.get_state", &IBattleAgent::state, this);
  return view()->Doing();
}

const std::shared_ptr<LootList>& INpcContent::Content() {
  HOOK_AS("INpcContent.get_Content", &INpcContent::Content, this);
  if (!itemDic) itemDic = std::make_shared<LootList>();
  return itemDic;
}

void ICollectableUnit::AddToFocusList(ISearchCollection* unit) {
  HOOK(&ICollectableUnit::AddToFocusList, this, unit);
  AddOnce(focusList, unit);
}

void ICollectableUnit::RemoveFocusList(ISearchCollection* unit) {
  HOOK(&ICollectableUnit::RemoveFocusList, this, unit);
  std::erase(focusList, unit);
}

void SensorUnit::OnCreate() {
  HOOK(&SensorUnit::OnCreate, this);
}

void SensorUnit::OnDestroy() {
  HOOK(&SensorUnit::OnDestroy, this);
}

void SensorUnit::SensorUpdete() {
  HOOK(&SensorUnit::SensorUpdete, this);
}

TYPES(UnitsBase, SensorUnit, Camp, PathfindingTypeEnum, NpcPatrolType, PatrolInfo, PatrolPointInfo);

}  // namespace game::offline
