#include "game/net/requests/MatchRequests.h"

#include "game/Common.h"

namespace game {
namespace {

// What is not set is left out.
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
  route.quiet = !heroGUID;  // whoever has left his match has nothing to try again
  return SendWhatIsSet(*this, route);
}

TYPES(PvpPortalStartRequest, PvpPortalFinishRequest);

}  // namespace game
