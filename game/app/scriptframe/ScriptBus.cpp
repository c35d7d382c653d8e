// The event bus for scripts: MsgCenter.SendMsgParam sends values whose types are named in text, Bus.Listen receives.
#include "engine/script/bridge/Lineage.h"
#include "game/app/scriptframe/ScriptHelper.h"
#include "game/app/scriptframe/ScriptManager.h"
#include "game/framework/EasyParam.h"
#include "game/framework/Face.h"

namespace game {
namespace {

using script::Callable;
using script::Parameter;
using script::Value;

// The registered callback types travel, whether or not compiled code sends them.
[[maybe_unused]] const MsgKind* const kCallbackKinds[] = {MsgParam<Action<>>::Kind(),
                                                          MsgParam<Action<int, std::string, std::string>>::Kind()};

// A class's name stands for the class and for every kind of pointer to it.
bool Names(const MsgCenter::EasyParam& value, const Type& type) {
  // After Cast the body holds a type, and that type matches only if it is the very same descriptor
  // object. The comparison by text is left to references, pointers and addresses, so a value whose
  // name reads like a plain type but which was not converted to it is refused.
  const bool isCast = value.body.HeldType().type && &value.body.HeldType().type() == &type;
  const bool isPointer = type.kind == Kind::Ref || type.kind == Kind::Pointer || type.kind == Kind::Address;
  return isCast || (isPointer && script::NameOf(type) == value.type);
}

// A kind whose second type is empty carries one value. The size is compared first, so the loop
// never calls an empty entry of kind.types. Order counts: an int and a string do not match a kind
// that carries a string and an int.
bool Carries(const MsgKind& kind, std::span<MsgCenter::EasyParam> values) {
  if (values.size() != (kind.types[1] ? 2u : 1u)) return false;
  for (size_t i = 0; i < values.size(); ++i)
    if (!Names(values[i], kind.types[i]())) return false;
  return true;
}

// A callback is converted by the description that it holds itself, and other values by the type of
// the slot they go into.
void Fill(const Type& type, void* place, const Value& body) {
  if (body.IsNil() && type.copy) {  // a pooled message still holds its last value
    // make works in both directions here: called with nullptr it gives a new empty value, and as
    // the deleter it gets that value back once it has been copied over the old one.
    const std::shared_ptr<void> empty(type.make(nullptr), type.make);
    return type.copy(place, empty.get());
  }
  body.Convert(body.HeldType().callback ? body.HeldType() : Parameter{type.self}, place);
}

// The cast comes first, because Carries compares the types that it leaves in the bodies. The first
// kind that fits, in the order of AllMsgKinds, sends the one message. The values must not be
// empty, since the error text reads the first and the last of them.
void SendNamed(MsgId msgId, std::span<MsgCenter::EasyParam> values) {
  for (MsgCenter::EasyParam& value : values) value.Cast();
  for (const MsgKind* kind : AllMsgKinds()) {
    if (!Carries(*kind, values)) continue;
    return kind->borrow([&](MsgBase& message) {
      for (size_t i = 0; i < values.size(); ++i) Fill(kind->types[i](), kind->valuesOf(message)[i], values[i].body);
      MsgCenter::SendMsg(message.SetValue(msgId));
    });
  }
  throw script::ScriptError("no message carries " + values.front().type +
                            (values.size() > 1 ? " and " + values.back().type : ""));
}

// One script function on one id, until it is destroyed or its machine is gone.
class BusListener : public Component, public IEvent {
 public:
  FIELDS(BusListener)

  // The function gets the message's values.
  static BusListener& Listen(MsgId id, const Callable& function) {
    // Process dereferences this reference at each message, so a callable without one is refused
    // before a component is added.
    if (!function.HeldReference()) throw script::ScriptError("Bus.Listen takes a script's function");
    auto& listener = ScriptManager::Instance().Owner().Add<BusListener>();
    listener.id_ = id;
    listener.function_ = function;
    Face::facade().RegisterEvent(&listener);
    return listener;
  }

  void Stop() { DestroyNow(this); }

  std::vector<MsgId> MessageID() const override { return {id_}; }

  void Process(IMessage& message) override {
    if (!function_) return Stop();
    const MsgKind* kind = message.Body ? message.Body->kind : nullptr;
    std::array<Parameter, 2> parameters;
    script::Signature signature{parameters.data()};
    // The signature follows the message and not the script function: it grows until a type is
    // empty or two are found. A message without a body or a kind calls the function without
    // arguments.
    for (; kind && signature.count < 2 && kind->types[signature.count]; ++signature.count)
      parameters[signature.count] = {.type = kind->types[signature.count], .passing = script::Passing::Read};
    MsgKind::Values values = kind ? kind->valuesOf(*message.Body) : MsgKind::Values();
    script::CallScript(*function_.HeldReference(), signature, nullptr, nullptr, values.data());
  }

  void OnDestroyed() override {
    if (!World::Current().IsQuitting()) Face::facade().RemoveEvent(this);
  }

 private:
  MsgId id_ = 0;
  Callable function_;
};

const bool kScriptBusExposed[] = {script::Expose<&BusListener::Listen>("Bus"), script::Expose<&BusListener::Stop>()};

}  // namespace

const Type* MsgCenter::EasyParam::Cast() {
  body = ScriptHelper::CastType(type, body);
  return body.HeldType().type ? &body.HeldType().type() : nullptr;
}

void MsgCenter::SendMsgParam(MsgId msgId, EasyParam data) {
  // The name alone would be ambiguous, so the overload is spelled out.
  HOOK(script::overload<void(MsgId, EasyParam)>(&MsgCenter::SendMsgParam), msgId, data);
  SendNamed(msgId, {&data, 1});
}

void MsgCenter::SendMsgParam(MsgId msgId, EasyParam data, EasyParam param) {
  HOOK(script::overload<void(MsgId, EasyParam, EasyParam)>(&MsgCenter::SendMsgParam), msgId, data, param);
  std::array values{std::move(data), std::move(param)};
  SendNamed(msgId, values);
}

}  // namespace game
