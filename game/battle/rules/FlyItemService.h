// FlyItemService moves thrown stones. They fly in a straight line over the ground, one step in every true frame; only
// their view shows an arc.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/geometry/TSColliderQuad.h"
#include "game/battle/world/Services.h"

namespace game {

struct FlyItemWeapon {
  static constexpr FP kRadius = FP::FromFloat(0.3f);

  int id = 0;
  Ref<PlayerEntity> master;
  FP liveTime, flySpeed, dmg;
  FPVec3 dir;
  bool needDes = false;  // the flight is over; the stone is removed in the next frame
  bool hit = false;
  TSTransformQuad tsTrans;
  TSColliderQuadSphere tsBoxColl{tsTrans, kRadius};
  FIELDS(FlyItemWeapon, id, master, liveTime, flySpeed, dmg, dir, needDes, hit, tsTrans, tsBoxColl)
};

class FlyItemService : public ServiceHolder {
 public:
  static constexpr int kStone = 1001;

  void DoInit(const ServiceTable& table) override;
  void Hash(StateHash& hash) const override;

  // CreateFlyItem throws a stone, which costs the thrower breath and one stone.
  void CreateFlyItem(PlayerEntity& master, int id, FPVec3 pos, FPVec3 forward);
  void UpdateFlyItems_Lock();

  std::vector<std::shared_ptr<FlyItemWeapon>> flyItemList;
  FP defaultFlyUseVit;
  FP defaultVit, defaultHp;            // the shares of a guard's breath and of the damage that a blocked stone costs
  FP stunAngle = FP::FromFloat(0.5f);  // metres from the line of flight within which it stuns
  FIELDS(FlyItemService, flyItemList, defaultFlyUseVit, defaultVit, defaultHp, stunAngle)

 private:
  void FlyCollCheck(FlyItemWeapon& stone);
  void HitPlayer(FlyItemWeapon& stone, PlayerEntity& victim, FPVec3 step);
  void HitGuard(FlyItemWeapon& stone, PlayerEntity& victim);
  void DesFlyItem(const std::shared_ptr<FlyItemWeapon>& stone);
};

}  // namespace game
