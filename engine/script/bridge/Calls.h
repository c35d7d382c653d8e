// Calls.h has the calls in both directions: a script calls a compiled method or callback, compiled code calls a script
// function.
#pragma once

#include "engine/script/bridge/Box.h"

namespace engine::script {

// NewValue makes an empty value of a type. It throws if scripts cannot make one.
std::shared_ptr<void> NewValue(const Type& type);

// An ArgumentList has the addresses of a call's arguments, and owns the values that were made for it.
class ArgumentList {
 public:
  void Add(void* address);
  void* AddNew(const Type& type);

  void** Addresses() { return addresses_.data(); }
  const std::shared_ptr<void>& Made(size_t index) const { return made_[index]; }

 private:
  std::vector<void*> addresses_;
  std::vector<std::shared_ptr<void>> made_;
};

// AccessorOf lets scripts keep the result of an accessor such as Instance(): the accessor is simply called again at
// each use. An accessor that is exposed as a method may be a plain function, which takes the object. The finder is
// empty for any other method.
Finder AccessorOf(lua_State* lua, const Slot& slot);

// Keeping tells whether a script may keep the result of an accessor. If it is Asked, the accessor is called again at
// each use.
enum class Keeping { Asked, Lent };

// CallCompiled calls the overload that fits the whole stack best and pushes its result, then its output parameters.
// `target` tells which function of the slot to call.
int CallCompiled(lua_State* lua, const Overloads& overloads, Slot::Invoke Slot::*target = &Slot::invoke,
                 Keeping keeping = Keeping::Asked);
void PushMethod(lua_State* lua, const Overloads& overloads);

// Construct takes the arguments from the stack.
int Construct(lua_State* lua, const ScriptClass& made);

void PushCallback(lua_State* lua, const Value& callback);
const Value* CallbackAt(lua_State* lua, int index);  // null if the function is no compiled callback

Value CallScript(const Reference& function, const Values& arguments);
bool IsTrue(const Reference& condition);

}  // namespace engine::script
