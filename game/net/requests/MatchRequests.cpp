#include "game/net/requests/MatchRequests.h"

#include "game/Common.h"

namespace game {
namespace {

// SendWhatIsSet sends the request without the optional fields that are not set.
template <class T>
bool SendWhatIsSet(const T& request, const Route& route = T::kRoute) {
  JsonObject body;
  JsonNetSerializer::Serialize(request, body);
  return NetRequest::Request(route, body);
}

}  // namespace

bool PvpPortalStartRequest::Request() const {
  HOOK(&PvpPortalStartRequest::Request, this);
  return SendWhatIsSet(*this);
}

bool PvpPortalFinishRequest::Request() const {
  HOOK(&PvpPortalFinishRequest::Request, this);
  Route route = kRoute;
  route.quiet = !heroGUID;  // the player has left the match, and has nothing to try again
  return SendWhatIsSet(*this, route);
}

TYPES(PvpPortalStartRequest, PvpPortalFinishRequest);

}  // namespace game
