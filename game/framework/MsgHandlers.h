// MsgHandlers decides which method gets a message. A method's parameters name the values that it takes; messages with
// other values do not reach it. A method without parameters, or with the message itself, gets whatever no other method
// of that id takes.
#pragma once

#include <type_traits>
#include <typeinfo>
#include <vector>

#include "game/framework/MsgCenter.h"

namespace game {

class MsgHandlers {
 public:
  // `Self` is the class whose pointer Deliver is given. The method may belong to a class derived from it.
  template <class Self, auto Method>
  void Add(MsgId id) {
    Handler handler = HandlerOf<Self, Method>(Method);
    handler.id = id;
    handlers_.push_back(handler);
  }

  std::vector<MsgId> Ids() const;  // each once
  std::vector<const MsgKind*> KindsOf(MsgId id) const;
  // Deliver logs a warning if there are methods for the id, but none takes these values.
  void Deliver(void* self, MsgBase* msg, const std::type_info& receiver) const;

 private:
  struct Handler {
    const MsgKind* kind = nullptr;
    void (*call)(void* self, MsgBase& msg) = nullptr;
    MsgId id = 0;
  };

  template <class Self, class C>
  static C& As(void* self) {
    return static_cast<C&>(*static_cast<Self*>(self));
  }

  template <class Self, auto Method, class C>
  static Handler HandlerOf(void (C::*)()) {
    return {nullptr, [](void* self, MsgBase&) { (As<Self, C>(self).*Method)(); }};
  }

  template <class Self, auto Method, class C>
  static Handler HandlerOf(void (C::*)(MsgBase&)) {
    return {nullptr, [](void* self, MsgBase& msg) { (As<Self, C>(self).*Method)(msg); }};
  }

  template <class Self, auto Method, class C, class T>
  static Handler HandlerOf(void (C::*)(T)) {
    using M = MsgParam<std::remove_cvref_t<T>>;
    return {M::Kind(), [](void* self, MsgBase& msg) { (As<Self, C>(self).*Method)(static_cast<M&>(msg).Data); }};
  }

  template <class Self, auto Method, class C, class T, class U>
  static Handler HandlerOf(void (C::*)(T, U)) {
    using M = MsgParamDouble<std::remove_cvref_t<T>, std::remove_cvref_t<U>>;
    return {M::Kind(), [](void* self, MsgBase& msg) {
              auto& pair = static_cast<M&>(msg);
              (As<Self, C>(self).*Method)(pair.Data, pair.Param);
            }};
  }

  std::vector<Handler> handlers_;
};

}  // namespace game
