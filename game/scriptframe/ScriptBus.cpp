// ScriptBus gives scripts the message bus: MsgCenter.SendMsgParam sends values whose types are named in text,
// Bus.Listen receives messages, and Bus.Command answers notices.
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

// A Payload is a value as the script gave it, and the same value cast to the type that the script named.
struct Payload {
  Value given{};
  MsgCenter::EasyParam cast{};
};

// ScriptName is the name by which scripts know a type. A class's name stands for the class and for every kind of
// pointer to it.
std::string ScriptName(const Type& type) {
  switch (type.kind) {
    case Kind::Int:
      return "int";
    case Kind::Float:
      return "float";
    case Kind::Bool:
      return "bool";
    case Kind::List:
      return scriptframe::ScriptHelper::MakeGenericListType(ScriptName(type.element()));
    case Kind::Map:
      return scriptframe::ScriptHelper::MakeGenericDictionaryType(ScriptName(type.key()), ScriptName(type.element()));
    default:
      return script::NameOf(type);
  }
}

// ToSend sends numbers and texts as the named type, and all other values as they were given.
const Value& ToSend(const Payload& value, const Type& type) {
  return type.IsScalar() ? value.cast.body : value.given;
}

bool Converts(const Value& value, const Type& type) {
  if (&type == &TypeOf<Value>() || !type.make) return false;
  const std::shared_ptr<void> place(type.make(nullptr), type.make);
  try {
    return value.TryConvert({type.self}, place.get());
  } catch (const std::exception&) {
    return false;
  }
}

// Suitability is 0 if the value cannot be sent as the type. A compiled object is shared rather than copied, so pointers
// come first. A type that the id's receivers are known to take need not be the named one.
int Suitability(const Payload& value, const Type& type, bool isKnown) {
  const Parameter& held = value.cast.body.HeldType();
  if (held.type && &held.type() == &type) return 4;
  if (ScriptName(type) == value.cast.type && !type.IsScalar())
    return type.kind == Kind::Pointer || type.kind == Kind::Ref ? 3 : 2;
  return isKnown && Converts(ToSend(value, type), type) ? 1 : 0;
}

const MsgKind* BestOf(const std::vector<const MsgKind*>& kinds, std::span<const Payload> values, bool areKnown) {
  const MsgKind* best = nullptr;
  int bestSuitability = 0;
  for (const MsgKind* kind : kinds) {
    int suitability = values.size() == (kind->types[1] ? 2u : 1u);
    for (size_t i = 0; suitability && i < values.size(); ++i)
      suitability *= Suitability(values[i], kind->types[i](), areKnown);
    if (suitability > bestSuitability) std::tie(best, bestSuitability) = std::pair(kind, suitability);
  }
  return best;
}

// TellOfSlips logs mistakes in a script's table. Otherwise the message would not reach its receivers, without any
// explanation.
void TellOfSlips(MsgId msgId, const std::vector<const MsgKind*>& taken, std::span<const Payload> values) {
  std::string slips;
  for (const MsgKind* kind : taken) {
    for (size_t i = 0; i < values.size() && kind->types[i]; ++i) {
      const Type& type = kind->types[i]();
      if (values[i].given.TypeName() != "table" || !type.make) continue;
      const std::shared_ptr<void> place(type.make(nullptr), type.make);
      try {
        values[i].given.Convert({type.self}, place.get());
      } catch (const std::exception& slip) {
        slips += fmt::format("{}{}", slips.empty() ? "" : "; ", slip.what());
      }
    }
  }
  if (!slips.empty()) Log::Warning("message {} does not fit its receivers: {}", msgId, slips);
}

const MsgKind* KindFor(MsgId msgId, std::span<const Payload> values) {
  const std::vector<const MsgKind*> known = Face::facade().KindsOf(msgId);
  if (const MsgKind* taken = BestOf(known, values, true)) return taken;
  TellOfSlips(msgId, known, values);
  return BestOf(AllMsgKinds(), values, false);
}

void Fill(const Parameter& to, void* place, const Payload& value) {
  const Type& type = to.type();
  if (!value.given.IsNil() || !type.make) return ToSend(value, type).Convert(to, place);
  const std::shared_ptr<void> empty(type.make(nullptr), type.make);
  CopyValue(type, place, empty.get());  // a pooled message still holds its last value
}

void SendNamed(MsgId msgId, const std::vector<MsgCenter::EasyParam>& named) {
  std::vector<Payload> values;
  for (const MsgCenter::EasyParam& value : named) {
    values.push_back({value.body, value});
    values.back().cast.Cast();
  }
  if (const MsgKind* kind = KindFor(msgId, values)) {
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
  const std::string name = value.TypeName();
  if (value.HeldType().Callback() || name == "function") return {value, "call_empty"};
  return {value, ScriptManager::Instance().GetLuaEnv()->FindType(name) ? name : "table"};
}

// SendMessage sends a body of any kind, with a type in free text. The body is no message, so it carries no id that a
// window would answer to.
void SendMessage(EventBus& bus, MsgId id, const Value& body, const std::string& type) {
  MsgParam<Value> message;
  bus.SendMessage(id, &message.SetValue(0, body), type);
}

// ModifyModel makes and registers the model if it is missing.
IModel* ModifyModel(Face& face, const std::string& className) {
  if (IModel* present = face.RetrieveModel(className)) return present;
  const Type* type = ScriptManager::Instance().GetLuaEnv()->FindType(className);
  if (!type || !type->make) throw script::ScriptError(fmt::format("scripts cannot make a {}", className));
  const std::shared_ptr<void> made(type->make(nullptr), type->make);
  auto* model = static_cast<IModel*>(script::Upcast(script::InstanceOf(*type, made.get()), typeid(IModel)));
  if (!model) throw script::ScriptError(fmt::format("{} is no model", className));
  face.RegisterModel(std::shared_ptr<IModel>(made, model));
  return model;
}

// `function` gets the notice's body and type. Like any command it is dropped if the notice has a command already.
void Command(ProcessID name, const Callable& function) {
  struct ScriptedCmd : SingleCmd {
    explicit ScriptedCmd(Callable scripted) : execute(std::move(scripted)) {}
    void Execute(INotice& notice) override { execute({notice.Body, notice.Type}); }
    Callable execute;
  };
  Face::facade().RegisterCmd(name, [function] { return std::make_shared<ScriptedCmd>(function); });
}

// A BusListener is one script function on one id, until the listener is destroyed or the function's machine is gone.
class BusListener : public Component, public IEvent {
 public:
  FIELDS(BusListener)

  // `function` gets the message's two values and its type.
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

  // An error in the script's function must not reach the sender or the other receivers.
  void Process(IMessage& message) override {
    if (!function_) return Stop();
    const auto value = [&](size_t index) { return message.Body ? message.Body->Lend(index) : script::Loan(); };
    try {
      function_({value(0), value(1), message.Type.empty() ? Value() : Value(message.Type)});
    } catch (const std::exception& error) {
      Log::Exception("a listener", error);
    }
  }

  void OnDestroyed() override {
    if (!World::Current().IsQuitting()) Face::facade().RemoveEvent(this);
  }

 private:
  MsgId id_ = 0;
  Callable function_;
};

const bool kScriptBusExposed[] = {script::Expose<&BusListener::Listen, &Command>("Bus"),
                                  script::Expose<&SendMessage>("EventBus"), script::Expose<&ModifyModel>("Face"),
                                  script::Expose<&BusListener::Stop>()};

}  // namespace

const Type* MsgCenter::EasyParam::Cast() {
  if (type.empty()) throw script::ScriptError(fmt::format("{} is sent without its type", body.ToString()));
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
