// What the shop in a match sells: two tonics that work for a while, and oil to burn thorn bushes.
// They have a quick-use key each, as has the bandage.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

enum class CastItem { Health = 1001, Breath, Oil };
constexpr int kBandage = 4001;  // of the pills

int CastItemCount(const PlayerEntity& player, CastItem item);
// Takes one, and returns for how many seconds it works.
FP SpendCastItem(PlayerEntity& player, CastItem item);
// The share of the full value that a tonic restores in one tick.
FP RestoredInATick(CastItem tonic);

}  // namespace game
