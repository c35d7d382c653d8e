#include "engine/script/bridge/Calls.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"

namespace engine::script {
namespace {

std::span<const Parameter> ParametersOf(const Signature& signature) {
  return {signature.parameters, signature.count};
}

// IsOutput is true for a reference to a plain value: scripts give and get its new value as a further result.
bool IsOutput(const Parameter& parameter) {
  const Type& type = parameter.type();
  return parameter.passing == Passing::Write && (type.kind != Kind::Record || (type.plain && !type.whole));
}

// IsList tells a list of values from a table of named values, which is one value. `n` is what table.pack adds.
bool IsList(lua_State* lua, int index) {
  if (const Box* box = BoxAt(lua, index)) return box->type->kind == Kind::List;
  if (!lua_istable(lua, index)) return false;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    if (lua_isinteger(lua, -2) || (lua_type(lua, -2) == LUA_TSTRING && TextAt(lua, -2) == "n")) continue;
    lua_pop(lua, 2);
    return false;
  }
  return true;
}

// TakesRest is true for a last parameter of type Values: it takes all remaining arguments, unless they are one list.
bool TakesRest(lua_State* lua, const Signature& signature, int parameter, int index) {
  if (parameter != signature.count - 1 || &signature.parameters[parameter].type() != &TypeOf<Values>()) return false;
  return index != lua_gettop(lua) || !IsList(lua, index);
}

int FirstArgument(const Slot& slot) {
  return slot.self && slot.kind != SlotKind::Constructor ? 2 : 1;
}

// PushDefaults completes the arguments on the stack if those that are left out have defaults, and returns how many it
// has added.
int PushDefaults(lua_State* lua, const Slot& slot) {
  const int top = lua_gettop(lua);
  const int missing = slot.signature->count - (top - FirstArgument(slot) + 1);
  const Defaults defaults = missing > 0 ? State::Of(lua).classes.DefaultsOf(slot) : Defaults();
  if (defaults.count == 0) return 0;

  const int withoutDefault = std::max(0, missing - defaults.count);
  luaL_checkstack(lua, withoutDefault + defaults.count + 8, nullptr);
  lua_settop(lua, top + withoutDefault);
  luaL_loadstring(lua, fmt::format("return {}", defaults.values).c_str());
  lua_call(lua, 0, defaults.count);
  if (&slot.signature->parameters[slot.signature->count - 1].type() == &TypeOf<Values>() && lua_isnil(lua, -1)) {
    lua_pop(lua, 1);  // no further arguments, rather than one that is nil
    lua_newtable(lua);
  }
  while (lua_gettop(lua) > top + missing) lua_remove(lua, top + 1);
  return missing - withoutDefault;
}

// Score tells how well the arguments on the stack fit: higher is better, and below 0 they do not fit. Arguments that
// are left out and have no default count as nil.
int Score(lua_State* lua, const Signature& signature, int first, int defaults = 0) {
  const int top = lua_gettop(lua);
  int score = defaults == 0 && top - first + 1 == signature.count ? 100 : 0;
  for (int i = 0; i < signature.count; ++i) {
    if (TakesRest(lua, signature, i, first + i)) return score;
    lua_pushnil(lua);
    const int index = std::min(first + i, top + 1);
    const bool mayBeEmpty = i >= signature.count - defaults || IsOutput(signature.parameters[i]);
    const Fit fit =
        lua_isnil(lua, index) && mayBeEmpty ? Fit::Loose : FitOf(lua, index, signature.parameters[i].type());
    lua_settop(lua, top);
    if (fit == Fit::None) return -1;
    score += fit == Fit::Exact;
  }
  return top - first + 1 > signature.count ? -1 : score;
}

std::string DescribeParameters(const Signature& signature) {
  std::string text;
  for (const Parameter& parameter : ParametersOf(signature))
    text += (text.empty() ? "" : ", ") + NameOf(parameter.type());
  return "(" + text + ")";
}

[[noreturn]] void ThrowNoOverload(lua_State* lua, const Overloads& overloads) {
  if (FirstArgument(*overloads.front()) == 2) CheckBox(lua, 1);
  std::string given;
  for (int i = FirstArgument(*overloads.front()); i <= lua_gettop(lua); ++i)
    given += (given.empty() ? "" : ", ") + Describe(lua, i);
  std::string taken;
  for (const Slot* slot : overloads) taken += (taken.empty() ? "" : " or ") + DescribeParameters(*slot->signature);
  throw ScriptError(fmt::format("{} takes {}, not ({})", ShortName(NameOf(*overloads.front())), taken, given));
}

// CountMembers tells apart overloads that take different enumerations, whose members are plain numbers in Lua: it
// counts the arguments that are a member of the enumeration that the overload takes.
int CountMembers(lua_State* lua, const Slot& slot) {
  int count = 0;
  for (int i = 0; i < slot.signature->count; ++i) {
    const int index = FirstArgument(slot) + i;
    const Type& type = slot.signature->parameters[i].type();
    if (type.kind != Kind::Enum || index > lua_gettop(lua) || !lua_isinteger(lua, index)) continue;
    count += int(std::ranges::count(type.members, int64_t(lua_tointeger(lua, index)), &EnumMember::value) > 0);
  }
  return count;
}

// Choose returns the overload that fits best and leaves its defaults on the stack. Of two that fit alike, the one
// whose enumerations have the given numbers wins, then the one written for scripts.
const Slot* Choose(lua_State* lua, const Overloads& overloads) {
  const Slot* best = nullptr;
  int bestScore = -1;
  for (const Slot* slot : overloads) {
    const int first = FirstArgument(*slot);
    if (first == 2 && !AddressIn(lua, 1, slot->self())) continue;
    const int top = lua_gettop(lua);
    const int score = Score(lua, *slot->signature, first, PushDefaults(lua, *slot));
    lua_settop(lua, top);
    if (score < bestScore || score < 0) continue;
    const auto preference = [lua](const Slot* each) {
      return std::pair(CountMembers(lua, *each), each->owner != nullptr);
    };
    if (score == bestScore && preference(slot) <= preference(best)) continue;
    best = slot;
    bestScore = score;
  }
  if (best) PushDefaults(lua, *best);
  return best;
}

ArgumentList ReadArguments(lua_State* lua, const Signature& signature, int first) {
  ArgumentList list;
  for (int i = 0; i < signature.count; ++i) {
    const Parameter& parameter = signature.parameters[i];
    const int index = first + i;
    const bool given = index <= lua_gettop(lua) && !lua_isnil(lua, index);
    if (TakesRest(lua, signature, i, index)) {
      auto& rest = *static_cast<Values*>(list.AddNew(parameter.type()));
      for (int each = index; each <= lua_gettop(lua); ++each) rest.push_back(ReadValue(lua, each));
    } else if (void* inPlace =
                   given && parameter.passing != Passing::Copy ? AddressIn(lua, index, parameter.type()) : nullptr) {
      list.Add(inPlace);
    } else if (void* made = list.AddNew(parameter.type()); given) {
      Read(lua, index, parameter.type(), made);
    }
  }
  return list;
}

// HasOwners is false if a plain pointer is null. A constructor gets its owner so, and uses it at once.
bool HasOwners(const Signature& signature, ArgumentList& list) {
  for (int i = 0; i < signature.count; ++i)
    if (signature.parameters[i].type().kind == Kind::Address && !*static_cast<void**>(list.Addresses()[i]))
      return false;
  return true;
}

// PushResults pushes the result and the outputs, and returns their number. `again` finds a result that is a reference
// anew.
int PushResults(lua_State* lua, const Signature& signature, const ArgumentList& list, void* result,
                const Finder& again = {}) {
  const int top = lua_gettop(lua);
  const bool isNew = result && signature.result.passing == Passing::Copy;
  const auto owner = isNew ? std::shared_ptr<void>(result, signature.endResult) : nullptr;
  luaL_checkstack(lua, signature.count + 8, nullptr);
  if (result && again) {
    const Type& type = signature.result.type();
    if (!PushPlain(lua, type, result)) PushInPlace(lua, type.kind == Kind::Address ? type.element() : type, again);
  } else if (isNew) {
    PushOwned(lua, signature.result.type(), owner);
  } else if (result) {
    PushLent(lua, signature.result.type(), result);
  }
  for (size_t i = 0; i < signature.count; ++i)
    if (list.Made(i) && IsOutput(signature.parameters[i])) PushOwned(lua, signature.parameters[i].type(), list.Made(i));
  return lua_gettop(lua) - top;
}

// callingThread is the Lua thread that has called the running compiled method.
constinit lua_State* callingThread = nullptr;

struct CallFrom {
  explicit CallFrom(lua_State* lua) : outer(std::exchange(callingThread, lua)) {}
  CallFrom(const CallFrom&) = delete;
  ~CallFrom() { callingThread = outer; }
  lua_State* outer;
};

int CallMethod(lua_State* lua) {
  return CallCompiled(lua, *static_cast<const Overloads*>(lua_touserdata(lua, lua_upvalueindex(1))));
}

int CallCallback(lua_State* lua) {
  const Value& value = *static_cast<Value*>(CheckBox(lua, lua_upvalueindex(1)).find());
  const CallbackType& callback = *value.HeldType().Callback();
  const Signature& signature = *callback.signature;
  if (Score(lua, signature, 1) < 0) throw ScriptError("the callback takes " + DescribeParameters(signature));
  ArgumentList list = ReadArguments(lua, signature, 1);
  return PushResults(lua, signature, list, callback.invoke(value.Held(), list.Addresses()));
}

// PackArguments leaves one table on the stack that holds all that was on it.
void PackArguments(lua_State* lua) {
  const int count = lua_gettop(lua);
  lua_createtable(lua, count, 0);
  lua_insert(lua, 1);
  for (int i = count; i > 0; --i) lua_rawseti(lua, 1, i);
}

// KeepResult keeps the result alive after the call, because a reference, a view or a pointer needs the thing that it
// refers to.
void* KeepResult(lua_State* lua, int index, const Parameter& result, const Reference& function) {
  const Type& type = result.type();
  const bool refers =
      result.passing != Passing::Copy || type.kind == Kind::Address || &type == &TypeOf<std::string_view>();
  State::KeptResult kept;
  if (refers && lua_topointer(lua, index)) kept.source = Reference::To(lua, index);
  void* address = result.passing != Passing::Copy ? AddressIn(lua, index, type) : nullptr;
  if (!address) {
    kept.value = NewValue(type);
    address = kept.value.get();
    Read(lua, index, type, address);
  }
  std::swap(State::Of(lua).keptResults[refers ? &function : nullptr], kept);
  return address;
}

// ReadResults reads what a script function has returned, from `first` on the stack: the result, then a value for each
// output.
void* ReadResults(lua_State* lua, int first, const Signature& signature, const Reference& function, void** arguments) {
  int next = signature.result.type ? first + 1 : first;
  for (size_t i = 0; i < signature.count; ++i) {
    if (!IsOutput(signature.parameters[i])) continue;
    if (!lua_isnil(lua, next)) Read(lua, next, signature.parameters[i].type(), arguments[i]);
    ++next;
  }
  return signature.result.type ? KeepResult(lua, first, signature.result, function) : nullptr;
}

}  // namespace

std::shared_ptr<void> NewValue(const Type& type) {
  if (!type.make) throw ScriptError(fmt::format("scripts cannot make a {}", NameOf(type)));
  return {type.make(nullptr), type.make};
}

void ArgumentList::Add(void* address) {
  addresses_.push_back(address);
  made_.emplace_back();
}

void* ArgumentList::AddNew(const Type& type) {
  made_.push_back(NewValue(type));
  return addresses_.emplace_back(made_.back().get());
}

Finder AccessorOf(lua_State* lua, const Slot& slot) {
  const Signature& signature = *slot.signature;
  const bool takesObject = slot.owner && !slot.self && signature.count == 1 && BoxAt(lua, 1);
  if (signature.count > int(takesObject) || !signature.result.type) return {};
  const bool isAddress = signature.result.type().kind == Kind::Address;
  const bool isReference = signature.result.passing != Passing::Copy;
  if (isReference == isAddress || (isAddress && (slot.self || takesObject))) return {};

  const TypeGetter selfType = takesObject ? signature.parameters[0].type : slot.self;
  const Box self = selfType ? CheckBox(lua, 1) : Box();
  return [&slot, self, selfType, isAddress] {
    void* object = selfType ? Upcast(self.Resolve(), *selfType().info) : nullptr;
    void* result = slot.invoke(slot, object, &object);
    if (!isAddress) return result;
    void* target = *static_cast<void**>(result);
    slot.signature->endResult(result);
    if (!target) throw ScriptError("it has become empty");
    return target;
  };
}

int CallCompiled(lua_State* lua, const Overloads& overloads, Slot::Invoke Slot::*target, Keeping keeping) {
  const Slot* slot = Choose(lua, overloads);
  if (!slot) ThrowNoOverload(lua, overloads);
  ArgumentList list = ReadArguments(lua, *slot->signature, FirstArgument(*slot));
  void* self = slot->self ? AddressIn(lua, 1, slot->self()) : nullptr;
  const CallFrom calling(lua);
  void* result = (slot->*target)(*slot, self, list.Addresses());
  const bool isAsked = target == &Slot::invoke && keeping == Keeping::Asked;
  return PushResults(lua, *slot->signature, list, result, isAsked ? AccessorOf(lua, *slot) : nullptr);
}

std::vector<std::string> CallingScripts() {
  std::vector<std::string> calls;
  lua_Debug call{};
  for (int level = 0; callingThread && lua_getstack(callingThread, level, &call); ++level) {
    lua_getinfo(callingThread, "Sn", &call);
    const std::string_view kind = call.what;
    if (kind != "C")
      calls.push_back(fmt::format("{} {}", call.short_src, kind == "main" ? kind : call.name ? call.name : "?"));
  }
  return calls;
}

void PushMethod(lua_State* lua, const Overloads& overloads) {
  lua_pushlightuserdata(lua, const_cast<Overloads*>(&overloads));
  lua_pushcclosure(lua, Protected<CallMethod>, 1);
}

int Construct(lua_State* lua, const ScriptClass& made) {
  if (!made.type || made.type->kind != Kind::Record)
    throw ScriptError(fmt::format("scripts cannot make a {}", made.Name()));
  if (const Overloads* makers = made.OwnMethod(kMakerName); makers && Choose(lua, *makers))
    return CallCompiled(lua, *makers);
  const Overloads* constructors = made.OwnMethod(kConstructorName);
  std::shared_ptr<void> object;
  if (const Slot* slot = constructors ? Choose(lua, *constructors) : nullptr) {
    ArgumentList list = ReadArguments(lua, *slot->signature, 1);
    void* address = HasOwners(*slot->signature, list) ? slot->invoke(*slot, nullptr, list.Addresses()) : nullptr;
    if (address) object = {address, slot->signature->endResult};
  }
  if (!object) {
    if (constructors && !made.type->make) ThrowNoOverload(lua, *constructors);
    object = NewValue(*made.type);
    if (lua_gettop(lua) > 1 || (lua_gettop(lua) == 1 && FitOf(lua, 1, *made.type) == Fit::None)) PackArguments(lua);
    if (lua_gettop(lua) == 1) Read(lua, 1, *made.type, object.get());
  }
  PushBox(lua, {made.type, Owned(object, object.get()), object});
  return 1;
}

void PushCallback(lua_State* lua, const Value& callback) {
  if (callback.IsNil()) return lua_pushnil(lua);
  const auto copy = std::make_shared<Value>(callback);
  PushBox(lua, {&TypeOf<Value>(), Owned(copy, copy.get())});
  lua_pushcclosure(lua, Protected<CallCallback>, 1);
}

const Value* CallbackAt(lua_State* lua, int index) {
  if (lua_tocfunction(lua, index) != Protected<CallCallback>) return nullptr;
  lua_getupvalue(lua, index, 1);
  const auto* callback = static_cast<Value*>(CheckBox(lua, -1).find());
  lua_pop(lua, 1);
  return callback;
}

void* CallScript(Reference& function, const Signature& signature, Slot* replaced, const void* self, void** arguments) {
  const auto state = function.Owner();
  if (!state && !signature.result.type) return nullptr;  // a listener may outlive its machine
  if (!state) throw ScriptError("the script machine of this function is gone");

  const Visit visit(state, replaced);
  lua_State* lua = visit.Lua();
  function.Push(lua);
  if (self) PushLent(lua, replaced->self(), const_cast<void*>(self));
  for (size_t i = 0; i < signature.count; ++i) PushLent(lua, signature.parameters[i].type(), arguments[i]);
  visit.Call(lua_gettop(lua) - visit.Base() - 1, signature.count + 1);

  if (signature.result.type && state->closed) throw ScriptError("the script has closed its own machine");
  try {
    return ReadResults(lua, visit.Base() + 1, signature, function, arguments);
  } catch (const std::exception& wrong) {
    throw ScriptError(fmt::format("{}: the result{}: {}", function.Place(),
                                  replaced ? " for " + NameOf(*replaced) : std::string(), wrong.what()));
  }
}

Value CallScript(const Reference& function, const Values& arguments) {
  const Visit visit(function.Owner());
  function.Push(visit.Lua());
  for (const Value& argument : arguments) PushValue(visit.Lua(), argument);
  visit.Call(int(arguments.size()), 1);
  return ReadValue(visit.Lua(), -1);
}

bool IsTrue(const Reference& condition) {
  if (!condition.Owner()) return true;  // true ends the wait, and with it the routine
  const Visit visit(condition.Owner());
  condition.Push(visit.Lua());
  visit.Call(0, 1);
  return lua_toboolean(visit.Lua(), -1);
}

void ThrowUnsupportedResult() {
  throw ScriptError("scripts cannot give this kind of result");
}

}  // namespace engine::script
