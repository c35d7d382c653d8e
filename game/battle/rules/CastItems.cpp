/*
 * Counts and spends the cast items in a role's `castItemDic`, and turns the figures of their rows
 * into seconds and shares.
 */
#include "game/battle/rules/CastItems.h"

#include "game/battle/rules/Hud.h"
#include "game/battle/rules/Parameters.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BattleGear.h"

namespace game {

int CastItemCount(const PlayerEntity& player, CastItem item) {
  return player.role().castItemDic.Get(int(item));
}

// The count is not tested, so the caller must have checked CastItemCount; an item without a row
// works for 0 seconds.
FP SpendCastItem(PlayerEntity& player, CastItem item) {
  --player.role().castItemDic[int(item)];
  TellCastItems(player);
  const PVPCastItemFix* row = StaticData::Current().StaticFix<PVPCastItemFix>(int(item));
  return row ? Hundredths(row->time) : 0;
}

FP RestoredInATick(CastItem tonic) {
  const PVPCastItemFix* row = StaticData::Current().StaticFix<PVPCastItemFix>(int(tonic));
  return row ? Hundredths(row->recover) * kTick : 0;
}

}  // namespace game
