// Health, radiation and breath. Every rule that hurts, heals, tires or rests a player goes through here.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class HpService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // Between 0 and what radiation leaves. Whoever takes the last point asks for the death.
  void AddPlayerCurrHp(PlayerEntity& player, FP change);
  // At 100 no health is left.
  void AddPlayerRadiation(PlayerEntity& player, FP change);
  // One tick of the player's own rate of radiation.
  void Irradiate(PlayerEntity& player);
  bool IsDeadHp(PlayerEntity& player) const;

  // Asks for the death of one who has no health left. It counts for nobody.
  void PerishIfSpent(PlayerEntity& player);
  // A player's blow, stone or aura has taken the last point: the killer is credited, and can carry more.
  void Kill(PlayerEntity& killer, PlayerEntity& victim);

  int radi = 0;  // the local player's radiation, as the relay last heard it
  FIELDS(HpService, radi)
};

class VitService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // Spending delays recovery; spending all leaves the player out of breath for a while.
  void AddCurrVit_TS(PlayerEntity& player, FP change);
  void AddCurrVit_OP(PlayerEntity& player, FP change);  // nothing for another than the local player
  // For what only the truth knows of, so that the prediction learns of it.
  void AddCurrVitToBoth(PlayerEntity& player, FP change);

  FP joggingTime, recoverCd;
  FIELDS(VitService, joggingTime, recoverCd)

 private:
  void Change(MotionData& motion, FP change, FP most) const;
};

}  // namespace game
