/*
 * Lets scripts name types in text, and converts values, makes containers and builds callbacks by
 * those names. A cast looks the name up among the registered callbacks, the primitives and then
 * the script machine's types, makes an empty value of that type and converts the given value into
 * it. Generic names are only checked, and their values pass through unchanged. Names and delegates
 * share one limit on parameters. Lookups beyond the two tables, and delegates, need a running
 * script machine.
 */
#include "game/scriptframe/ScriptHelper.h"

#include <fmt/ranges.h>

#include "engine/core/Strings.h"
#include "engine/scene/Scenes.h"
#include "game/core/Logger.h"
#include "game/scriptframe/ScriptManager.h"

namespace game::scriptframe {
namespace {

using script::Parameter;
using script::ScriptError;
using script::Value;
using script::detail::kParameter;
using NamedType = std::pair<std::string_view, Parameter>;

// CastFunction and CastTable accept these names alone; CastType takes them too, ahead of all other
// types.
constexpr NamedType TypeMap[] = {{"call_empty", kParameter<Callback<>>},
                                 {"call_int_string_string", kParameter<Callback<int, std::string, std::string>>}};
constexpr NamedType kPrimitives[] = {{"int", kParameter<int>},
                                     {"float", kParameter<float>},
                                     {"bool", kParameter<bool>},
                                     {"string", kParameter<std::string>}};
// This must match the script below, which offers one function for each count from 0 to 3. Its
// select skips as many functions as there are parameters: a count of 2 skips two, and function(a,
// b) comes first. A target given as text names a class, whose method is called without a target.
constexpr size_t kMostParameters = 3;

// Listeners are recognised by the number of arguments they take, so the made function names each argument.
constexpr std::string_view kMakeDelegate = R"lua(
  local target, name, count = ...
  local isClass = type(target) == "string"
  local method = (isClass and class(target) or target)[name]
  local call = isClass and method or function(...) return method(target, ...) end
  return select(count + 1,
    function() return call() end,
    function(a) return call(a) end,
    function(a, b) return call(a, b) end,
    function(a, b, c) return call(a, b, c) end)
)lua";

script::Machine& LuaEnv() {
  script::Machine* machine = ScriptManager::Instance().GetLuaEnv();
  if (!machine) throw ScriptError("there is no script machine");
  return *machine;
}

std::optional<Parameter> FindIn(std::span<const NamedType> types, std::string_view wanted) {
  for (const auto& [name, type] : types)
    if (name == wanted) return type;
  return std::nullopt;
}

// The script machine is asked last, so the names in both tables resolve without one. An unknown
// name throws, and callers use that as their check.
Parameter TypeNamed(const std::string& name) {
  if (const auto registered = FindIn(TypeMap, name)) return *registered;
  if (const auto primitive = FindIn(kPrimitives, name)) return *primitive;
  if (const Type* type = LuaEnv().FindType(name)) return {type->self};
  throw ScriptError("no type " + name);
}

// IsGeneric is true for "table", and for the names that the MakeGeneric functions return. The types between the
// brackets must exist.
bool IsGeneric(std::string_view name) {
  const size_t open = name.find('<');
  if (open == name.npos || !name.ends_with('>')) return name == "table";
  const std::string_view inner = name.substr(open + 1, name.size() - open - 2);
  size_t begin = 0;
  // The end of the text counts as a last comma, and has to be tested before inner[i] is read. Only
  // commas at depth 0 separate arguments. For "Dictionary<string, List<int>>" the inner text
  // splits into "string" and "List<int>"; the second is generic itself and is checked by
  // recursion.
  for (size_t i = 0, depth = 0; i <= inner.size(); ++i) {
    if (i == inner.size() || (inner[i] == ',' && depth == 0)) {
      const std::string_view argument = Trim(inner.substr(begin, i - begin));
      // The type found is dropped; the call is made for its exception when the name is unknown.
      if (!IsGeneric(argument)) TypeNamed(std::string(argument));
      begin = i + 1;
    } else {
      depth += (inner[i] == '<') - (inner[i] == '>');
    }
  }
  return true;
}

Value EmptyValue(const Parameter& type) {
  const auto make = type.type().make;
  // A type that cannot be made from nothing gives nil, which Converted takes as a sign to leave
  // the value alone.
  return make ? Value::Of(type, std::shared_ptr<void>(make(nullptr), make)) : Value();
}

// Loosened converts texts and numbers to each other, and a member's name to its enumeration.
Value Loosened(const Value& value, const Type& type) {
  const Kind wanted = type.kind;
  // Member names come before the number rules, so a text that names a member is never parsed as a
  // number.
  if (const auto member = value.Is<std::string>() ? EnumValue(type, value.As<std::string>()) : std::nullopt)
    return *member;
  if (wanted == Kind::Text && value.Is<double>()) return fmt::format("{}", value.As<double>());
  if (wanted == Kind::Bool && value.Is<double>()) return value.As<double>() != 0;
  if (!value.Is<std::string>() || (wanted != Kind::Int && wanted != Kind::Float)) return value;
  // Whole numbers are tried first, which keeps long ones exact. "7" becomes the integer 7, and
  // "7.5" fails here and becomes 7.5 below. A text that is neither goes on unchanged, and the
  // conversion decides about it.
  if (const auto whole = ParseInt(value.As<std::string>())) return *whole;
  const auto number = ParseFloat(value.As<std::string>());
  return number ? *number : value;
}

Value Converted(const Parameter& type, const Value& value) {
  const Value result = EmptyValue(type);
  if (!result.Held() || value.IsNil()) return value;  // objects and components are not converted
  const bool isRecord = type.type().kind == Kind::Record && !type.Callback();
  if (isRecord && value.TypeName() == result.TypeName()) return value;  // other code may share the record
  // Held gives the storage inside result, so the conversion fills the value that is returned next.
  // An exception leaves the given value as it was.
  Loosened(value, type.type()).Convert(type, result.Held());
  return result;
}

Value CastRegistered(const std::string& typeName, const Value& value) {
  if (const auto type = FindIn(TypeMap, typeName)) return Converted(*type, value);
  // An unregistered name gives nil, whereas a failed conversion of a registered one throws to the
  // caller.
  Logger::LogError("You should register type : {0} first!", typeName);
  return {};
}

std::string CallbackName(std::string_view family, const ScriptHelper::TypeNames& paramTypes) {
  if (paramTypes.size() > kMostParameters) throw ScriptError("a callback has at most three parameters");
  // The family "Action" with "int" and "string" gives "Action<int, string>"; without parameters it
  // stays "Action".
  return paramTypes.empty() ? std::string(family) : fmt::format("{}<{}>", family, fmt::join(paramTypes, ", "));
}

const bool kScriptHelperExposed =
    script::Expose<&ScriptHelper::AddMissingComponent, &ScriptHelper::CreateArrayInstance,
                   &ScriptHelper::CreateListInstance, &ScriptHelper::CreateDictionaryInstance,
                   &ScriptHelper::MakeGenericListType, &ScriptHelper::MakeGenericDictionaryType,
                   &ScriptHelper::MakeGenericActionType, &ScriptHelper::MakeGenericCallbackType,
                   &ScriptHelper::CreateActionDelegate, &ScriptHelper::CreateCallbackDelegate,
                   &ScriptHelper::CastFunction, &ScriptHelper::CastTable, &ScriptHelper::CastType>();

}  // namespace

Component* ScriptHelper::AddMissingComponent(Object& go, const std::string& cmp) {
  Component* present = go.Get(cmp);
  return present ? present : go.Add(cmp);
}

Value ScriptHelper::CreateArrayInstance(const std::string& itemType, int itemCount) {
  if (itemCount < 0) throw ScriptError("an array cannot be shorter than empty");
  script::Values items;
  // Each slot gets an empty value of its own, so changing one item does not change the others.
  // Types that cannot be made fill the array with nil. With a count of 0 the type's name is not
  // looked up.
  for (int i = 0; i < itemCount; ++i) items.push_back(EmptyValue(TypeNamed(itemType)));
  return items;
}

Value ScriptHelper::CreateListInstance(const std::string& /*itemType*/) {
  // The list takes values of any type, so the item type plays no part.
  return script::Values();
}

Value ScriptHelper::CreateDictionaryInstance(const std::string& /*keyType*/, const std::string& /*valueType*/) {
  return Dictionary<std::string, Value>();
}

std::string ScriptHelper::MakeGenericListType(const std::string& itemType) {
  return fmt::format("List<{}>", itemType);
}

std::string ScriptHelper::MakeGenericDictionaryType(const std::string& keyType, const std::string& valueType) {
  return fmt::format("Dictionary<{}, {}>", keyType, valueType);
}

std::string ScriptHelper::MakeGenericActionType(const TypeNames& paramTypes) {
  return CallbackName("Action", paramTypes);
}

std::string ScriptHelper::MakeGenericCallbackType(const TypeNames& paramTypes) {
  return CallbackName("Callback", paramTypes);
}

script::Callable ScriptHelper::CreateActionDelegate(const Value& target, const std::string& methodName,
                                                    const TypeNames& paramTypes) {
  // The name is dropped; the call is here to throw on more than three parameters. With four, the
  // script's select would skip all its functions and return nothing.
  MakeGenericActionType(paramTypes);
  return script::Callable(LuaEnv().Evaluate(kMakeDelegate, {target, methodName, int(paramTypes.size())}));
}

script::Callable ScriptHelper::CreateCallbackDelegate(const Value& target, const std::string& methodName,
                                                      const TypeNames& paramTypes) {
  // Both families get the same kind of script function; they differ just in the names made for
  // them.
  return CreateActionDelegate(target, methodName, paramTypes);
}

Value ScriptHelper::CastFunction(const std::string& typeName, const Value& function) {
  return CastRegistered(typeName, function);
}

Value ScriptHelper::CastTable(const std::string& typeName, const Value& table) {
  return CastRegistered(typeName, table);
}

Value ScriptHelper::CastType(const std::string& castType, const Value& valueObj) {
  // A failed cast is logged and gives back the value as it came, so scripts cannot tell it from a
  // cast that changed nothing. Callers that must know use TryCastType.
  return TryCastType(castType, valueObj).value_or(valueObj);
}

std::optional<Value> ScriptHelper::TryCastType(const std::string& castType, const Value& valueObj) {
  try {
    // A nil value casts to nil with success, which is why failure is reported as an empty optional
    // and not as nil.
    return IsGeneric(castType) ? valueObj : Converted(TypeNamed(castType), valueObj);
  } catch (const std::exception& error) {
    Logger::LogError("{0} : Unknow cast type : {1}, valueObj type : {2}", error.what(), castType, valueObj.TypeName());
    return std::nullopt;
  }
}

void CustomDataStruct::Helper::Init() {
  // Each loaded scene triggers a script garbage collection, when objects of the scene before may
  // have lost their last users.
  sceneLoaded_ = Scenes::Loaded().Subscribe([](const std::string&) { ScriptManager::CollectGarbage(); });
}

const bool kObjectHelpersExposed = script::Expose<&EngineObjectExtention::IsNull, &CustomDataStruct::Helper::Startup>();

}  // namespace game::scriptframe
