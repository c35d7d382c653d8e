// The base of components that receive messages. Either name a method for each id, `On<&Panel::ShowItem>(id)`, or fill
// `msgIds`, call RegistSelf and override ProcessEvent.
#pragma once

#include "engine/scene/Component.h"
#include "game/framework/EventBus.h"
#include "game/framework/MsgCenter.h"

namespace game {

class MsgProcess : public engine::Component, public IEvent, public MsgSender {
 public:
  std::vector<MsgId> msgIds;
  FIELDS(MsgProcess, msgIds)

  std::vector<MsgId> MessageID() const override;
  void Process(IMessage& message) override;
  // `msg` is none if the envelope was empty. Unless overridden, it calls the method given to On.
  virtual void ProcessEvent(MsgBase* msg);

  void RegistSelf();
  void UnRegistSelf();
  void OnDestroyed() override;

 protected:
  // Listens at once. The method's parameters name the values it takes, and messages with others pass it by;
  // a method without parameters takes whatever no other method of that id does.
  template <auto Method>
  void On(MsgId id) {
    AddHandler(id, HandlerOf<Method>(Method));
  }

 private:
  struct Handler {
    const MsgKind* kind = nullptr;
    void (*call)(MsgProcess& self, MsgBase& msg) = nullptr;
    MsgId id = 0;
  };

  template <auto Method, class C>
  static Handler HandlerOf(void (C::*)()) {
    return {nullptr, [](MsgProcess& self, MsgBase&) { (static_cast<C&>(self).*Method)(); }};
  }

  template <auto Method, class C, class T>
  static Handler HandlerOf(void (C::*)(T)) {
    using M = MsgParam<std::remove_cvref_t<T>>;
    return {M::Kind(),
            [](MsgProcess& self, MsgBase& msg) { (static_cast<C&>(self).*Method)(static_cast<M&>(msg).Data); }};
  }

  template <auto Method, class C, class T, class U>
  static Handler HandlerOf(void (C::*)(T, U)) {
    using M = MsgParamDouble<std::remove_cvref_t<T>, std::remove_cvref_t<U>>;
    return {M::Kind(), [](MsgProcess& self, MsgBase& msg) {
              auto& pair = static_cast<M&>(msg);
              (static_cast<C&>(self).*Method)(pair.Data, pair.Param);
            }};
  }

  void AddHandler(MsgId id, Handler handler);

  std::vector<Handler> handlers_;
};

}  // namespace game
