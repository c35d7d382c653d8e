#include "engine/script/Value.h"

#include <fmt/core.h>

#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Lineage.h"

namespace engine::script {
namespace {

bool IsNumber(const Type& type) {
  return type.kind == Kind::Int || type.kind == Kind::Enum || type.kind == Kind::Float;
}

bool ConvertNumber(const Type& from, const void* value, const Type& to, void* place) {
  const bool whole = from.kind != Kind::Float;
  const double number = whole ? double(LoadInt(from, value)) : LoadFloat(from, value);
  if (to.kind == Kind::Float) {
    StoreFloat(to, place, number);
    return true;
  }
  lua_Integer integer = whole ? LoadInt(from, value) : 0;
  if (!whole && !(lua_numbertointeger(number, &integer) && double(integer) == number)) return false;
  if (LoadInt(to, &integer) != integer) return false;
  StoreInt(to, place, integer);
  return true;
}

// Pointee returns the object that a Ref, a shared_ptr or a plain pointer leads to.
Instance Pointee(const Type& type, void* value) {
  switch (type.kind) {
    case Kind::Ref:
      return InstanceOf(type.target(value));
    case Kind::Pointer:
      return InstanceOf(type.element(), type.share(value).get());
    case Kind::Address:
      return InstanceOf(type.element(), *static_cast<void**>(value));
    default:
      return {};
  }
}

bool ConvertPointer(const Type& from, void* value, const Type& to, void* place) {
  const Instance object = Pointee(from, value);
  return object.address && StorePointer(to, place, object, from.share ? from.share(value) : nullptr);
}

}  // namespace

Value Value::Of(const Parameter& type, std::shared_ptr<void> data) {
  Value value;
  value.type_ = type;
  value.data_ = std::move(data);
  return value;
}

bool Value::IsNil() const {
  if (!data_) return true;
  if (const CallbackType* callback = type_.Callback()) return !callback->isSet(Held());
  if (const auto reference = HeldReference()) return !reference->IsAlive();
  const Type& type = type_.type();
  return IsPointer(type) && !Pointee(type, Held()).address;
}

std::shared_ptr<Reference> Value::HeldReference() const {
  const bool inScript = type_.type == &TypeOf<Reference>;
  return inScript ? std::static_pointer_cast<Reference>(data_) : nullptr;
}

std::string Value::TypeName() const {
  if (const auto reference = HeldReference()) return reference->TypeName();
  return data_ ? NameOf(type_.type()) : "nil";
}

std::string Value::ToString() const {
  if (IsNil()) return "nil";
  const Type& type = type_.type();
  switch (type.kind) {
    case Kind::Bool:
      return As<bool>() ? "true" : "false";
    case Kind::Int:
    case Kind::Enum:
      return EnumName(type, LoadInt(type, Held()));
    case Kind::Float:
      return fmt::format("{:.7g}", LoadFloat(type, Held()));
    case Kind::Text:
      return As<std::string>();
    default:
      return TypeName();
  }
}

Value Value::Field(std::string_view name) const {
  const auto table = HeldReference();
  if (!table || !table->Owner()) return {};
  const Visit visit(table->Owner());
  table->Push(visit.Lua());
  if (!lua_istable(visit.Lua(), -1)) return {};
  RawField(visit.Lua(), -1, name);
  return ReadValue(visit.Lua(), -1);
}

void Value::Convert(const Parameter& to, void* place) const {
  if (!TryConvert(to, place)) throw ScriptError(fmt::format("{} is no {}", TypeName(), NameOf(to.type())));
}

bool Value::TryConvert(const Parameter& to, void* place) const {
  const Type& target = to.type();
  if (&target == &TypeOf<Value>() || (&target == &TypeOf<Callable>() && type_.Callback())) {
    *static_cast<Value*>(place) = *this;
    return true;
  }
  if (IsNil()) return true;
  if (const auto reference = HeldReference()) return TryRead(*reference, target, place);

  const Type& source = type_.type();
  if (&source == &target) return CopyOf(target, place, Held());
  if (IsNumber(source) && IsNumber(target)) return ConvertNumber(source, Held(), target, place);
  if (IsPointer(source) && IsPointer(target)) return ConvertPointer(source, Held(), target, place);
  if (target.kind != Kind::Optional) return false;
  target.resize(place, 1);
  return TryConvert({target.element}, target.at(place, 0));
}

bool operator==(const Value& a, const Value& b) {
  if (a.data_ == b.data_) return true;
  if (!a.data_ || !b.data_) return false;
  if (a.type_.Callback() && b.type_.Callback()) {
    const ActionBase* first = a.type_.Callback()->identity(a.Held());
    const ActionBase* second = b.type_.Callback()->identity(b.Held());
    return first && second && *first == *second;
  }
  const auto objectOf = [](const Value& value) {
    const auto reference = value.HeldReference();
    return reference ? reference->Object() : Pointee(value.type_.type(), value.Held());
  };
  const Instance object = objectOf(a);
  return object.address && object == objectOf(b);
}

Callable::Callable(const Value& value) : Value(value) {
  const auto reference = HeldReference();
  if (!IsNil() && !HeldType().Callback() && !(reference && reference->IsFunction()))
    throw ScriptError(TypeName() + " cannot be called");
}

bool Callable::Takes(size_t count) const {
  if (const auto function = HeldReference()) return function->Takes(count);
  return HeldType().Callback() && HeldType().Callback()->signature->count == count;
}

Value Callable::operator()(const Values& arguments) const {
  if (IsNil()) return {};
  const Value callee = *this;  // a copy, because the callee may clear this callable
  if (const auto function = callee.HeldReference()) return CallScript(*function, arguments);

  const CallbackType& callback = *callee.HeldType().Callback();
  const Signature& signature = *callback.signature;
  if (signature.count != arguments.size())
    throw ScriptError(fmt::format("{} arguments for a callback that takes {}", arguments.size(), signature.count));
  ArgumentList list;
  for (size_t i = 0; i < arguments.size(); ++i)
    arguments[i].Convert(signature.parameters[i], list.AddNew(signature.parameters[i].type()));

  void* result = callback.invoke(callee.Held(), list.Addresses());
  if (!result || signature.result.passing != Passing::Copy) return {};
  return Value::Of(signature.result, std::shared_ptr<void>(result, signature.endResult));
}

}  // namespace engine::script
