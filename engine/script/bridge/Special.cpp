// kSpecials lists the types that cannot be converted by walking their description.
#include "engine/script/bridge/Convert.h"
#include "engine/script/bridge/Library.h"

namespace engine::script {
namespace {

template <class T>
T& At(void* place) {
  return *static_cast<T*>(place);
}

// A string view is rated as a std::string would be, so both kinds of parameter accept the same
// script values.
Fit FitOfText(lua_State* lua, int index) {
  return FitOf(lua, index, TypeOf<std::string>());
}

// Nil is accepted as "no function", but only loosely, so that it ranks below a real function.
Fit FitOfFunction(lua_State* lua, int index) {
  return lua_isfunction(lua, index) ? Fit::Exact : lua_isnil(lua, index) ? Fit::Loose : Fit::None;
}

Fit FitOfRoutine(lua_State* lua, int index) {
  return AddressIn(lua, index, TypeOf<Routine>()) ? Fit::Exact : FitOfFunction(lua, index);
}

// A compiled routine is moved out of the script's object, which can therefore hand it over only
// once. Nil gives an empty Routine. Anything else is taken for a function without a check, so
// FitOfRoutine must have accepted the value before.
void ReadRoutine(lua_State* lua, int index, void* place) {
  if (void* compiled = AddressIn(lua, index, TypeOf<Routine>()))
    At<Routine>(place) = Routine(std::move(At<Routine>(compiled)));
  else
    At<Routine>(place) = lua_isnil(lua, index) ? Routine() : RoutineOfFunction(lua, index);
}

// A loan without a type becomes nil, and its address is then not used.
void PushLoan(lua_State* lua, void* place) {
  const Loan& loan = At<Loan>(place);
  loan.type.type ? PushLent(lua, loan.type.type(), loan.address) : lua_pushnil(lua);
}

// Views point into the script's string, which stays on the stack for the length of the call.
constexpr Special kSpecials[] = {
    {TypeOf<std::string_view>, [](lua_State* lua, void* view) { PushText(lua, At<std::string_view>(view)); }, FitOfText,
     [](lua_State* lua, int index, void* view) { At<std::string_view>(view) = TextAt(lua, index); }},
    {TypeOf<const char*>, [](lua_State* lua, void* text) { lua_pushstring(lua, At<const char*>(text)); },
     [](lua_State* lua, int index) { return lua_type(lua, index) == LUA_TSTRING ? Fit::Exact : Fit::None; },
     [](lua_State* lua, int index, void* text) { At<const char*>(text) = lua_tostring(lua, index); }},
    {TypeOf<Value>, [](lua_State* lua, void* value) { PushValue(lua, At<Value>(value)); },
     [](lua_State*, int) { return Fit::Loose; },
     [](lua_State* lua, int index, void* value) { At<Value>(value) = ReadValue(lua, index); }},
    {TypeOf<Callable>, [](lua_State* lua, void* callable) { PushValue(lua, At<Callable>(callable)); }, FitOfFunction,
     [](lua_State* lua, int index, void* callable) { At<Callable>(callable) = Callable(ReadValue(lua, index)); }},
    {TypeOf<Loan>, PushLoan, [](lua_State*, int) { return Fit::None; }},
    {TypeOf<Routine>, nullptr, FitOfRoutine, ReadRoutine},
};

}  // namespace

// Types are compared by the address of their description, not by name, so each type needs a single
// Type object.
const Special* SpecialFor(const Type& type) {
  // This sorts out types before the lists are walked. A named record gets null here even if a list
  // contains it, so a new special must be an Address or a nameless Record.
  if (type.kind != Kind::Address && (type.kind != Kind::Record || !type.name.empty())) return nullptr;
  for (const std::span<const Special> specials : {std::span<const Special>(kSpecials), JsonSpecials()})
    for (const Special& special : specials)
      if (&special.type() == &type) return &special;
  return nullptr;
}

}  // namespace engine::script
