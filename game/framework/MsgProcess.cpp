// How MsgProcess joins the bus and finds the method for a message.
#include "game/framework/MsgProcess.h"

#include <algorithm>

#include "game/Common.h"
#include "game/framework/Face.h"

namespace game {

std::vector<MsgId> MsgProcess::MessageID() const {
  HOOK(&MsgProcess::MessageID, this);
  return msgIds;
}

void MsgProcess::Process(IMessage& message) {
  HOOK(&MsgProcess::Process, this, message);
  ProcessEvent(message.Body);
}

// `this` must be passed as a MsgProcess pointer, because On adds its methods with MsgProcess as
// `Self` and the void pointer is cast back to that. The typeid is that of the derived class, which
// the warning then names.
void MsgProcess::ProcessEvent(MsgBase* msg) {
  HOOK(&MsgProcess::ProcessEvent, this, msg);
  handlers_.Deliver(this, msg, typeid(*this));
}

std::vector<const MsgKind*> MsgProcess::KindsOf(MsgId id) const {
  return handlers_.KindsOf(id);
}

void MsgProcess::RegistSelf() {
  HOOK(&MsgProcess::RegistSelf, this);
  MsgCenter::RegistMsg(this);
}

void MsgProcess::UnRegistSelf() {
  HOOK(&MsgProcess::UnRegistSelf, this);
  MsgCenter::UnRegistMsg(this);
}

void MsgProcess::OnDestroyed() {
  HOOK_OVER(&MsgProcess::OnDestroyed, Component::OnDestroyed, this);
  UnRegistSelf();
}

// Several methods may share an id, one for each kind of values, so the id is listed only once.
void MsgProcess::Listen(MsgId id) {
  if (std::find(msgIds.begin(), msgIds.end(), id) == msgIds.end()) msgIds.push_back(id);
  Face::facade().Listen(id, *this);
}

}  // namespace game
