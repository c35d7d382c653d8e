// Cast items are what the shop in a match sells: two tonics that work for a while, and oil to burn thorn bushes. Each
// has a quick-use key, as has the bandage.
#pragma once

#include "game/battle/entities/PlayerEntity.h"

namespace game {

enum class CastItem { Health = 1001, Breath, Oil };
constexpr int kBandage = 4001;  // an id among the pills

int CastItemCount(const PlayerEntity& player, CastItem item);
// SpendCastItem takes one from the player, and returns for how many seconds it works.
FP SpendCastItem(PlayerEntity& player, CastItem item);
// RestoredInATick is the share of the full value that a tonic restores in one tick.
FP RestoredInATick(CastItem tonic);

}  // namespace game
