// These functions fill a row's lists from its text cells, anew at every call. A malformed entry is logged and left out.
#pragma once

namespace game {

struct BattleBuffFix;
struct BonusConfigFix;

void ParseCells(BonusConfigFix& row);
void ParseCells(BattleBuffFix& row);

}  // namespace game
