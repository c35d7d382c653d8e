// The facade for scripts: MsgCenter.SendMsgParam sends values whose types are named in text, Bus.Listen receives
// messages, and Bus.Command answers notices.
#include "engine/script/bridge/Lineage.h"
#include "game/scriptframe/ScriptHelper.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/framework/EasyParam.h"
#include "game/framework/Face.h"

namespace game {
namespace {

using script::Callable;
using script::Parameter;
using script::Value;

// A class's name stands for the class and for every kind of pointer to it.
bool Names(const MsgCenter::EasyParam& value, const Type& type) {
  const bool isCast = value.body.HeldType().type && &value.body.HeldType().type() == &type;
  const bool isPointer = type.kind == Kind::Ref || type.kind == Kind::Pointer || type.kind == Kind::Address;
  return isCast || (isPointer && script::NameOf(type) == value.type);
}

bool Carries(const MsgKind& kind, std::span<MsgCenter::EasyParam> values) {
  if (values.size() != (kind.types[1] ? 2u : 1u)) return false;
  for (size_t i = 0; i < values.size(); ++i)
    if (!Names(values[i], kind.types[i]())) return false;
  return true;
}

void Fill(const Type& type, void* place, const Value& body) {
  if (body.IsNil() && type.copy) {  // a pooled message still holds its last value
    const std::shared_ptr<void> empty(type.make(nullptr), type.make);
    return type.copy(place, empty.get());
  }
  body.Convert(body.HeldType().callback ? body.HeldType() : Parameter{type.self}, place);
}

void SendNamed(MsgId msgId, std::span<MsgCenter::EasyParam> values) {
  for (MsgCenter::EasyParam& value : values) value.Cast();
  for (const MsgKind* kind : AllMsgKinds()) {
    if (!Carries(*kind, values)) continue;
    return kind->borrow([&](MsgBase& message) {
      for (size_t i = 0; i < values.size(); ++i) Fill(kind->types[i](), kind->valuesOf(message)[i], values[i].body);
      MsgCenter::SendMsg(message.SetValue(msgId));
    });
  }
  // No compiled code sends or reads these types, so only scripts can be listening.
  if (values.size() == 1) return MsgCenter::SendMsgEasy(msgId, values[0].body);
  MsgCenter::SendMsgEasy(msgId, values[0].body, values[1].body);
}

MsgCenter::EasyParam Named(const Value& value) {
  const Type* type = value.HeldType().type ? &value.HeldType().type() : nullptr;
  if (type && type->kind == Kind::Int) return {value, "int"};
  if (type && type->kind == Kind::Float) return {value, "float"};
  if (type && type->kind == Kind::Bool) return {value, "bool"};
  if (type && type->kind == Kind::Text) return {value, "string"};
  return {value, value.HeldType().callback || value.TypeName() == "function" ? "call_empty" : value.TypeName()};
}

// A body of any kind, with a type in free text. It is no message, so it carries no id that a window would answer to.
void SendMessage(Face& face, MsgId id, const Value& body, const std::string& type) {
  MsgParam<Value> message;
  face.SendMessage(id, &message.SetValue(0, body), type);
}

// The function gets the notice's body and type. Like any command it is dropped if the notice has one already.
void Command(ProcessID name, const Callable& function) {
  struct ScriptedCmd : SingleCmd {
    explicit ScriptedCmd(Callable scripted) : execute(std::move(scripted)) {}
    void Execute(INotice& notice) override { execute({notice.Body, notice.Type}); }
    Callable execute;
  };
  Face::facade().RegisterCmd(name, [function] { return std::make_shared<ScriptedCmd>(function); });
}

// One script function on one id, until it is destroyed or its machine is gone.
class BusListener : public Component, public IEvent {
 public:
  FIELDS(BusListener)

  // The function gets the message's values.
  static BusListener& Listen(MsgId id, const Callable& function) {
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

const bool kScriptBusExposed[] = {script::Expose<&BusListener::Listen, &Command>("Bus"),
                                  script::Expose<&SendMessage>("Face"), script::Expose<&BusListener::Stop>()};

}  // namespace

const Type* MsgCenter::EasyParam::Cast() {
  const std::optional<Value> cast = ScriptHelper::TryCastType(type, body);
  if (!cast) throw script::ScriptError(fmt::format("{} cannot be sent as {}", body.ToString(), type));
  body = *cast;
  return body.HeldType().type ? &body.HeldType().type() : nullptr;
}

void MsgCenter::SendAny(MsgId msgId, const Value& data, const Value& param) {
  if (!param.IsNil()) return SendMsgParam(msgId, Named(data), Named(param));
  data.IsNil() ? SendMsgEasy(msgId) : SendMsgParam(msgId, Named(data));
}

void MsgCenter::SendMsgParam(MsgId msgId, EasyParam data) {
  HOOK(script::overload<void(MsgId, EasyParam)>(&MsgCenter::SendMsgParam), msgId, data);
  SendNamed(msgId, {&data, 1});
}

void MsgCenter::SendMsgParam(MsgId msgId, EasyParam data, EasyParam param) {
  HOOK(script::overload<void(MsgId, EasyParam, EasyParam)>(&MsgCenter::SendMsgParam), msgId, data, param);
  std::array values{std::move(data), std::move(param)};
  SendNamed(msgId, values);
}

}  // namespace game
