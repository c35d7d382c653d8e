// The facade for scripts: MsgCenter.SendMsgParam sends values whose types are named in text, Bus.Listen receives
// messages, and Bus.Command answers notices.
#include "engine/script/bridge/Lineage.h"
#include "game/framework/EasyParam.h"
#include "game/framework/Face.h"
#include "game/scriptframe/ScriptHelper.h"
#include "game/scriptframe/ScriptManager.h"

namespace game {
namespace {

using script::Callable;
using script::Parameter;
using script::Value;

// A value as the script gave it, and cast to the type that it named.
struct Payload {
  Value given{};
  MsgCenter::EasyParam cast{};
};

bool LeadsElsewhere(const Type& type) {
  return type.kind == Kind::Ref || type.kind == Kind::Pointer || type.kind == Kind::Address;
}

// A class's name stands for the class and for every kind of pointer to it. A compiled object would rather be shared
// than copied, a table the other way round. 0: not at all.
int Suitability(const Payload& value, const Type& type) {
  const Parameter& held = value.cast.body.HeldType();
  if (held.type && &held.type() == &type) return 3;
  if (script::NameOf(type) != value.cast.type || !(LeadsElsewhere(type) || type.kind == Kind::Record)) return 0;
  return type.kind == Kind::Pointer || type.kind == Kind::Ref ? 2 : 1;
}

const MsgKind* KindFor(std::span<const Payload> values) {
  const MsgKind* best = nullptr;
  int bestSuitability = 0;
  for (const MsgKind* kind : AllMsgKinds()) {
    int suitability = values.size() == (kind->types[1] ? 2u : 1u);
    for (size_t i = 0; suitability && i < values.size(); ++i) suitability *= Suitability(values[i], kind->types[i]());
    if (suitability > bestSuitability) std::tie(best, bestSuitability) = std::pair(kind, suitability);
  }
  return best;
}

void Fill(const Parameter& to, void* place, const Payload& value) {
  const Type& type = to.type();
  if (value.given.IsNil() && type.make) {  // a pooled message still holds its last value
    const std::shared_ptr<void> empty(type.make(nullptr), type.make);
    return to.callback ? to.callback->copy(place, empty.get()) : CopyValue(type, place, empty.get());
  }
  (LeadsElsewhere(type) ? value.given : value.cast.body).Convert(to, place);
}

void SendNamed(MsgId msgId, const std::vector<MsgCenter::EasyParam>& named) {
  std::vector<Payload> values;
  for (const MsgCenter::EasyParam& value : named) {
    values.push_back({value.body, value});
    values.back().cast.Cast();
  }
  if (const MsgKind* kind = KindFor(values)) {
    return kind->borrow([&](MsgBase& message) {
      for (size_t i = 0; i < values.size(); ++i) Fill(message.Lend(i).type, message.Lend(i).address, values[i]);
      MsgCenter::SendMsg(message.SetValue(msgId));
    });
  }
  // No compiled code sends or reads these types, so only scripts can be listening.
  if (values.size() == 1) return MsgCenter::SendMsgEasy(msgId, values[0].cast.body);
  MsgCenter::SendMsgEasy(msgId, values[0].cast.body, values[1].cast.body);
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

  // The function gets the message's two values and its type.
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
    const auto value = [&](size_t index) { return message.Body ? message.Body->Lend(index) : script::Loan(); };
    function_({value(0), value(1), message.Type.empty() ? Value() : Value(message.Type)});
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
  SendNamed(msgId, {data});
}

void MsgCenter::SendMsgParam(MsgId msgId, EasyParam data, EasyParam param) {
  HOOK(script::overload<void(MsgId, EasyParam, EasyParam)>(&MsgCenter::SendMsgParam), msgId, data, param);
  SendNamed(msgId, {data, param});
}

}  // namespace game
