/*
 * Lets a character take blows and drop out of the fight. OnCreated stores the view first, because
 * BeHurt works on the view's numbers. BeHurt takes off the damage and requests a behaviour but
 * unregisters nothing; that is left to UnitDead, which OnFrame calls and which acts once HP() is 0
 * or less.
 */
#include "game/offline/units/CharactorUnit.h"

#include "game/offline/Offline.h"

namespace game::offline {
namespace {

// Scripts read an NPC's camp and its enemies' as properties, but no value that they set moves it to another camp.
struct CampProperties {
  static Camp get_Camp(const NPCAiUnit& unit) { return unit.camp; }
  static void set_Camp(NPCAiUnit&, Camp) {}
  static std::vector<Camp> get_EnemyCamp(const NPCAiUnit& unit) { return unit.enemyCamp; }
  static void set_EnemyCamp(NPCAiUnit&, const std::vector<Camp>&) {}
};

const bool kCampExposed = script::Expose<&CampProperties::get_Camp, &CampProperties::set_Camp,
                                         &CampProperties::get_EnemyCamp, &CampProperties::set_EnemyCamp>("NPCAiUnit");

}  // namespace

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
  // A defending character pays with vit and keeps its hp. With vit 5, a blow of 5 leaves 0, which
  // is enough to request LayDown.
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
  // The flag is used up by the first call, so the agent is switched off and the mesh marked only
  // once.
  if (!std::exchange(firstSetFlat, false)) return;
  if (auto* agent = Owner().Get<NavAgent>()) agent->SetEnabled(false);
  obstacle = &Owner().GetOrAdd<NavObstacle>();
  obstacle->center = center;
  obstacle->size = size;
  if (NavMesh* mesh = NavMesh::Active()) mesh->MarkChanged();
}

TYPES(NPCAiUnit, PlayerUnit, NPCCarrierIdentification);

}  // namespace game::offline
