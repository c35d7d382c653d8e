// HpService is about health and radiation, VitService about breath. Every rule that hurts, heals, tires or rests a
// player uses them.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"

namespace game {

class HpService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // AddPlayerCurrHp keeps health between 0 and what radiation leaves. A caller that takes the last point must also ask
  // for the death, by Kill or PerishIfSpent.
  void AddPlayerCurrHp(PlayerEntity& player, FP change);
  // AddPlayerRadiation adds to the radiation. At 100, no health is left.
  void AddPlayerRadiation(PlayerEntity& player, FP change);
  // Irradiate adds one tick of radiation, at the player's own rate.
  void Irradiate(PlayerEntity& player);
  bool IsDeadHp(PlayerEntity& player) const;

  // PerishIfSpent asks for the death of a player who has no health left. No killer is credited.
  void PerishIfSpent(PlayerEntity& player);
  // Kill is for a player's blow, stone or aura that has taken the last point of health: the killer is credited, and can
  // carry more.
  void Kill(PlayerEntity& killer, PlayerEntity& victim);

  int radi = 0;  // the local player's radiation as the relay last heard it
  FIELDS(HpService, radi)
};

class VitService : public ServiceHolder {
 public:
  void DoInit(const ServiceTable& table) override;

  // Spending breath delays its recovery; spending all of it leaves the player out of breath for a while. AddCurrVit_TS
  // is for the truth pass, AddCurrVit_OP for the prediction.
  void AddCurrVit_TS(PlayerEntity& player, FP change);
  void AddCurrVit_OP(PlayerEntity& player, FP change);  // only for the local player
  // AddCurrVitToBoth is for changes that only the truth pass knows of, so that the prediction learns of them.
  void AddCurrVitToBoth(PlayerEntity& player, FP change);

  FP joggingTime, recoverCd;
  FIELDS(VitService, joggingTime, recoverCd)

 private:
  void Change(MotionData& motion, FP change, FP most) const;
};

}  // namespace game
