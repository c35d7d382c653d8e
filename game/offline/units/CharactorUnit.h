// CharactorUnit makes a character known to the sensor-driven units, which find their enemies by camp. It stands beside
// the character's view; ordinary blows go through the views.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "game/offline/units/UnitInterfaces.h"

namespace game::offline {

class CharactorUnit : public UnitsBase, public IBattleAgent {
 public:
  Ref<OffLineCharactorView> _view;
  FIELDS(CharactorUnit, camp, enemyCamp, _view, selfCamp, campInfo)

  Object* Pos() const override {
    HOOK_INLINE(&CharactorUnit::Pos, this);
    return &Owner();
  }
  OffLineCharactorView* view() const override;
  void BeHurt(IBattleAgent* sender, HurtSendType hurtType) override;
  void UnitDead();

  void OnCreated() override;
  void OnFrame() override { UnitDead(); }
};

struct NPCAiUnit : CharactorUnit {
  FIELDS(NPCAiUnit)
};

struct PlayerUnit : CharactorUnit {
  FIELDS(PlayerUnit)
};

// NPCCarrierIdentification turns an NPC that has reached the end of its route, such as a lorry, into an obstacle that
// characters walk around.
class NPCCarrierIdentification : public Component {
 public:
  Vec3 center;
  Vec3 size{2, 2, 4};
  Ref<NavObstacle> obstacle;
  bool firstSetFlat = true;
  FIELDS(NPCCarrierIdentification, center, size, obstacle, firstSetFlat)

  void AddNavObstacle();
};

}  // namespace game::offline
