// The match's clocks, and its ends: a player's death, a way out, the last battery, the time running out. Each player is
// settled once.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"
#include "game/core/GlobalConfig.h"

namespace game {

// The better record first: more goods, then more kills, then more health.
struct AccountDataSort {
  FIELDS(AccountDataSort)
  static int Compare(const AcccountData& x, const AcccountData& y);
};

class LiveService : public ServiceHolder {
 public:
  void DoDestroy() override;
  void Hash(StateHash& hash) const override;

  // One tick of a clock; the place's mode says which of them run. The lessons, which call them from the physics step,
  // pass its length.
  void LiveTimeUpdate(FP step = GlobalConfig::LockTime);  // settles the match when no time is left
  void LiveTimeUpdate_Elapse(FP step = GlobalConfig::LockTime);
  void LiveFuelUpdate(FP step = GlobalConfig::LockTime);  // irradiates everybody when no fuel is left

  void LiveInfoUpdate();  // one player fewer
  void KillInfoUpDate(PlayerEntity& killer);
  void BatterySet();  // one battery fewer; the last one ends the match

  void SettleDeath(PlayerEntity& player);
  void SettleEscape(PlayerEntity& player);  // everything that happens to a human who steps into an exit
  void LiveClearData();                     // ranks those who are left

  bool gameOver = false;
  std::vector<Ref<PlayerEntity>> livePlayers;  // at that time
  FIELDS(LiveService, gameOver, livePlayers)

 private:
  void RankSurvivors();
};

}  // namespace game
