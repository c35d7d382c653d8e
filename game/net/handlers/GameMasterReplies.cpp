// The answers to the requests of the testers' window.
#include "game/net/handlers/SharedReaders.h"
#include "game/net/requests/GameMasterRequests.h"

namespace game {

NET_HANDLER(AddItemResponse, StopWithTip) {
  AnalysisItems(reply);
}

NET_HANDLER(AddUserResourceResponse, StopWithTip) {
  AnalysisResouce(reply);
}

NET_HANDLER(GetEventsResponse, StopWithTip) {
  Post(UIGMView::GetEvents, reply.Get<std::vector<GetEvent>>("events"));
}

NET_HANDLER(FinishEventResponse, StopWithTip) {
  Post(UIGMView::FinishEvent);
}

}  // namespace game
