#include "game/data/player/PlayerRecords.h"

#include "game/Common.h"

namespace game {

TYPES(DayType, UserInfo, UserResource, DayNet, DayResponse, StaminaNet, GuestNet, SalvationNet, BgmData_PlayerInfo);

}  // namespace game
