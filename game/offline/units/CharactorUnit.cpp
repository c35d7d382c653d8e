#include "game/offline/units/CharactorUnit.h"

#include "game/offline/Offline.h"

namespace game::offline {

void CharactorUnit::OnCreated() {
  _view = Owner().Get<OffLineCharactorView>();
  UnitsBase::OnCreated();
  InitialByteCamp();
}

OffLineCharactorView* CharactorUnit::view() const {
  return &*_view;
}

void CharactorUnit::BeHurt(IBattleAgent* sender, HurtSendType hurtType) {
  HOOK(&CharactorUnit::BeHurt, this, sender, hurtType);
  OffLineCharactorData& data = _view->Numbers();
  if (state() == Behaviour::Defence) {
    data.vit -= sender->senderDmg();
    if (data.vit <= 0) _view->Request(Behaviour::LayDown);
  } else {
    data.hp -= sender->senderDmg();
    _view->Request(data.hp > 0 ? Behaviour::Hurt : Behaviour::Die);
  }
}

void CharactorUnit::UnitDead() {
  HOOK(&CharactorUnit::UnitDead, this);
  if (HP() <= 0) LNPCGlobalInfo::Manager().UnRegisterUnit(this);
}

void NPCCarrierIdentification::AddNavObstacle() {
  HOOK(&NPCCarrierIdentification::AddNavObstacle, this);
  if (!std::exchange(firstSetFlat, false)) return;
  if (auto* agent = Owner().Get<NavAgent>()) agent->SetEnabled(false);
  obstacle = &Owner().GetOrAdd<NavObstacle>();
  obstacle->center = center;
  obstacle->size = size;
  if (NavMesh* mesh = NavMesh::Active()) mesh->MarkChanged();
}

TYPES(NPCAiUnit, PlayerUnit, NPCCarrierIdentification);

}  // namespace game::offline
