/*
 * Adds the net code's types to the table it is given, in three groups: the clients, session and
 * messages, then the recorded and virtual sessions, then the request records. It keeps no state of
 * its own.
 */
#include "game/net/NetTypes.h"

#include "game/net/AppConfig.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetChain.h"
#include "game/net/replay/NetClient_Record.h"
#include "game/net/replay/NetClient_Virtual.h"
#include "game/net/replay/NetVirtual.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "game/net/requests/SampleRequests.h"

namespace game {

void RegisterNetTypes(TypeTable& types) {
  types.Add<AppConfig, Channel, LoginChannel, NetClient, NetClientType, ELoginStep, NetMessage, NetBehaviour, NetChain,
            Player_Connect_Success, Player_Login_Success>();
  types.Add<NetLine, NetVirtual_Model, Net_Virtual_Start, Net_Virtual_Finish, NetClient_Record, NetClient_Virtual,
            NetMessage_Record>();
  // Including a header is not enough for this function to add a record: its type must also be
  // named in this list.
  types.Add<BuildConstructionRequest, MoveConstructionRequest, AppointedPersonRequest, BuildTimeCheckRequest,
            RepairBuilding, DefenseDoorRequest, OemHandlerStartRequest, OemHandlerPauseRequest, OemHandlerResumeRequest,
            DayAndNightRequest, HeroStatus, HeroStatusRequest, NetMessageSampleRequest>();
}

}  // namespace game
