#include "game/net/requests/AccountRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(PBOverdraftRequest)
REQUEST(ReceiveGasRequset)
REQUEST(AliveDayRequest)
REQUEST(ShopsRequest)
REQUEST(SeekSalvationRequest)
REQUEST(HelpSalvation)
REQUEST(ChargeRequest)

}  // namespace game
