#include "game/net/requests/MatchRequests.h"

#include "game/Common.h"

namespace game {
namespace {

// What is not set is left out.
template <class T>
bool SendWhatIsSet(const T& request) {
  JsonObject body;
  JsonNetSerializer::Serialize(request, body);
  return NetRequest::Request(T::kRoute, body);
}

}  // namespace

bool PvpPortalStartRequest::Request() const {
  HOOK(&PvpPortalStartRequest::Request, this);
  return SendWhatIsSet(*this);
}

bool PvpPortalFinishRequest::Request() const {
  HOOK(&PvpPortalFinishRequest::Request, this);
  return SendWhatIsSet(*this);
}

TYPES(PvpPortalStartRequest, PvpPortalFinishRequest);

}  // namespace game
