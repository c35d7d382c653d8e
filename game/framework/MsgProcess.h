// MsgProcess is the base of components that receive messages. Either name a method for each id,
// `On<&Panel::ShowItem>(id)`, or fill `msgIds`, call RegistSelf and override ProcessEvent.
#pragma once

#include "engine/scene/Component.h"
#include "game/framework/EventBus.h"
#include "game/framework/MsgCenter.h"
#include "game/framework/MsgHandlers.h"

namespace game {

class MsgProcess : public engine::Component, public IEvent, public MsgSender {
 public:
  std::vector<MsgId> msgIds;
  FIELDS(MsgProcess, msgIds)

  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;
  std::vector<const MsgKind*> KindsOf(MsgId id) const override;
  // ProcessEvent calls the methods that were given to On, unless it is overridden. `msg` is null if the envelope was
  // empty.
  virtual void ProcessEvent(MsgBase* msg);

  void RegistSelf();
  void UnRegistSelf();
  void OnDestroyed() override;

 protected:
  // On begins to listen at once. MsgHandlers.h says which messages reach the method.
  template <auto Method>
  void On(MsgId id) {
    handlers_.Add<MsgProcess, Method>(id);
    Listen(id);
  }

 private:
  void Listen(MsgId id);

  MsgHandlers handlers_;
};

}  // namespace game
