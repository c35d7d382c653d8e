/*
 * Listens to the world's RelayClient while the component exists, and turns its callbacks into
 * calls of the IRelayReceiver components on the same object. A failed connection is not passed on
 * at once: its handler stores the cause in disconnectCause, and OnDisconnected hands it over
 * together with its name. Refusals of a room or of the sign-in do go on at once. Send finds the
 * receivers anew for each callback, so they need no registration.
 */
#include "game/battle/lobby/RelayGameBehaviour.h"

namespace game {

std::string RelayGameBehaviour::GetDisconnectMessage(int cause) {
  HOOK(&RelayGameBehaviour::GetDisconnectMessage, cause);
  // Cause 0 is what disconnectCause holds before a failure, so it is answered with "0" and not
  // looked up among the names of RelayCause.
  return cause ? EnumName(RelayCause(cause)) : "0";
}

void RelayGameBehaviour::OnCreated() {
  PerWorld<RelayClient>().AddListener(*this);
}

void RelayGameBehaviour::OnDestroyed() {
  // The client may be null here, and then there is no list of listeners to leave.
  if (RelayClient* client = PerWorldIfMade<RelayClient>()) client->RemoveListener(*this);
}

// P comes from the handler's signature and A from the arguments, so the two need not match
// exactly: arguments are converted, as usual, when the handler is called. An object without
// receivers drops the callback.
template <class... P, class... A>
void RelayGameBehaviour::Send(void (IRelayReceiver::*handler)(P...), const A&... arguments) {
  for (IRelayReceiver* receiver : Owner().GetAll<IRelayReceiver>()) (receiver->*handler)(arguments...);
}

void RelayGameBehaviour::OnConnectedToMaster() {
  HOOK(&RelayGameBehaviour::OnConnectedToMaster, this);
  if (!Owner().Get<IRelayReceiver>()) Log::Error("Nobody takes OnBVConnectedToMaster");
  Send(&IRelayReceiver::OnBVConnectedToMaster);
}

void RelayGameBehaviour::OnFailedToConnect(RelayCause cause) {
  HOOK(&RelayGameBehaviour::OnFailedToConnect, this, cause);
  disconnectCause = int(cause);
}

void RelayGameBehaviour::OnConnectionFail(RelayCause cause) {
  HOOK(&RelayGameBehaviour::OnConnectionFail, this, cause);
  disconnectCause = int(cause);
}

void RelayGameBehaviour::OnUserLimitReached() {
  HOOK(&RelayGameBehaviour::OnUserLimitReached, this);
  // This callback brings no cause with it, so the matching RelayCause is filled in for
  // OnDisconnected.
  disconnectCause = int(RelayCause::ServerUserLimit);
}

void RelayGameBehaviour::OnAuthenticationFailed(const std::string& message) {
  HOOK(&RelayGameBehaviour::OnAuthenticationFailed, this, message);
  Send(&IRelayReceiver::OnBVCustomAuthenticationFailed, message);
}

void RelayGameBehaviour::OnDisconnected() {
  HOOK(&RelayGameBehaviour::OnDisconnected, this);
  Send(&IRelayReceiver::OnBVDisconnectedFromRelay, disconnectCause, GetDisconnectMessage(disconnectCause));
}

void RelayGameBehaviour::OnCreatedRoom() {
  HOOK(&RelayGameBehaviour::OnCreatedRoom, this);
  Send(&IRelayReceiver::OnBVCreatedRoom);
}

void RelayGameBehaviour::OnCreateRoomFailed(int code, const std::string& message) {
  HOOK(&RelayGameBehaviour::OnCreateRoomFailed, this, code, message);
  Send(&IRelayReceiver::OnBVRelayCreateRoomFailed, code, message);
}

void RelayGameBehaviour::OnJoinedRoom() {
  HOOK(&RelayGameBehaviour::OnJoinedRoom, this);
  Send(&IRelayReceiver::OnBVJoinedRoom);
}

void RelayGameBehaviour::OnJoinRoomFailed(int code, const std::string& message) {
  HOOK(&RelayGameBehaviour::OnJoinRoomFailed, this, code, message);
  Send(&IRelayReceiver::OnBVRelayJoinRoomFailed, code, message);
}

void RelayGameBehaviour::OnRandomJoinFailed(int code, const std::string& message) {
  HOOK(&RelayGameBehaviour::OnRandomJoinFailed, this, code, message);
  Send(&IRelayReceiver::OnBVRelayRandomJoinFailed, code, message);
}

void RelayGameBehaviour::OnPlayerConnected(const RelayPlayer& player) {
  Send(&IRelayReceiver::OnBVRelayPlayerConnected, player);
}

void RelayGameBehaviour::OnPlayerDisconnected(const RelayPlayer& player) {
  Send(&IRelayReceiver::OnBVRelayPlayerDisconnected, player);
}

void RelayGameBehaviour::OnPlayerPropertiesChanged(const RelayPlayer& player, const json::object& changed) {
  Send(&IRelayReceiver::OnBVRelayPlayerPropertiesChanged, player, changed);
}

void RelayGameBehaviour::OnRoomPropertiesChanged(const json::object& changed) {
  Send(&IRelayReceiver::OnBVRelayCustomRoomPropertiesChanged, changed);
}

TYPES(RelayGameBehaviour);

}  // namespace game
