// LiveService keeps the match's clocks, and settles its ends: a player's death, an escape, the last battery, the time
// running out. Each player is settled once.
#pragma once

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/world/Services.h"
#include "game/core/GlobalConfig.h"

namespace game {

// AccountDataSort puts the better record first: more goods, then more kills, then more health.
struct AccountDataSort {
  FIELDS(AccountDataSort)
  static int Compare(const AcccountData& x, const AcccountData& y);
};

class LiveService : public ServiceHolder {
 public:
  void DoDestroy() override;
  void Hash(StateHash& hash) const override;

  // These three count one tick of a clock; the place's mode says which of them run. The lessons call them from the
  // physics step, and pass its length.
  void LiveTimeUpdate(FP step = GlobalConfig::LockTime);  // settles the match when no time is left
  void LiveTimeUpdate_Elapse(FP step = GlobalConfig::LockTime);
  void LiveFuelUpdate(FP step = GlobalConfig::LockTime);  // irradiates all players when no fuel is left

  void LiveInfoUpdate();  // shows that one player fewer is alive
  void KillInfoUpDate(PlayerEntity& killer);
  void BatterySet();  // takes off one battery; the last one ends the match

  void SettleDeath(PlayerEntity& player);
  void SettleEscape(PlayerEntity& player);  // all that happens to a human who steps into an exit
  void LiveClearData();                     // ends the match and ranks the players who are left

  bool gameOver = false;
  std::vector<Ref<PlayerEntity>> livePlayers;  // those alive when the match ended
  FIELDS(LiveService, gameOver, livePlayers)

 private:
  void RankSurvivors();
};

}  // namespace game
