/*
 * Registers the order record, its state enum and TaskType as run-time types.
 */
#include "game/data/heroes/NpcMsgBase.h"

namespace game {

TYPES(NpcMsgBase, NpcAiState, TaskType);

}  // namespace game
