/*
 * Applies the REQUEST macro to the account requests, none of which needs sending code of its own
 * here.
 */
#include "game/net/requests/AccountRequests.h"

#include "game/Common.h"

namespace game {

REQUEST(AchievementConfirmRequest)
REQUEST(EmailReadRequest)
REQUEST(NickNameRequest)
REQUEST(ChangeNameRequest)
REQUEST(UnseenRequest)
REQUEST(ShownRequest)
REQUEST(PBOverdraftRequest)
REQUEST(ReceiveGasRequset)
REQUEST(AliveDayRequest)
REQUEST(ShopsRequest)
REQUEST(SeekSalvationRequest)
REQUEST(HelpSalvation)
REQUEST(ChargeRequest)

}  // namespace game
