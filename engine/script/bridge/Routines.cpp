// RoutineOfFunction runs a Lua function as a routine. What the function yields says what to wait for: nothing or
// seconds, a condition, a routine, a running routine or an operation. If the wait fails, the error is handed back to
// the function, where `wait` raises it.
#include "engine/script/bridge/Calls.h"
#include "engine/script/bridge/Convert.h"

namespace engine::script {
namespace {

// Resume runs the thread up to its next yield and returns what it yielded, or nothing when it has ended.
std::optional<Value> Resume(const Reference& coroutine, const std::string& failure) {
  if (!coroutine.Owner()) return std::nullopt;
  const Visit visit(coroutine.Owner());
  lua_State* lua = visit.Lua();
  coroutine.Push(lua);
  lua_State* thread = lua_tothread(lua, -1);

  if (!failure.empty()) PushText(thread, failure);
  int yielded = 0;
  const Running running(thread);
  const int status = lua_resume(thread, lua, failure.empty() ? 0 : 1, &yielded);
  if (status == LUA_OK) return std::nullopt;
  if (status != LUA_YIELD) throw ErrorOf(lua, thread, 0);

  lua_pop(thread, std::max(yielded - 1, 0));
  if (yielded == 0) return Value();
  lua_xmove(thread, lua, 1);
  return ReadValue(lua, -1);
}

Routine WaitFor(Value yielded) {
  const auto reference = yielded.HeldReference();
  if (!reference) {
    AWAIT(Seconds(yielded.As<float>()));
  } else if (reference->IsFunction()) {
    AWAIT(Until([reference] { return IsTrue(*reference); }));
  } else if (const auto* running = static_cast<RoutineHandle*>(Upcast(reference->Object(), typeid(RoutineHandle)))) {
    AWAIT(*running);
  } else if (Upcast(reference->Object(), typeid(Operation))) {
    AWAIT(yielded.As<std::shared_ptr<Operation>>());
  } else {
    AWAIT(yielded.As<Routine>());
  }
}

Routine Follow(std::shared_ptr<Reference> coroutine) {
  std::string failure;
  while (true) {
    std::optional<Value> next = Resume(*coroutine, std::exchange(failure, {}));
    if (!next) co_return;
    try {
      AWAIT(WaitFor(*next));
    } catch (const std::exception& error) {
      failure = error.what();
    }
  }
}

}  // namespace

Routine RoutineOfFunction(lua_State* lua, int index) {
  index = lua_absindex(lua, index);
  lua_State* thread = lua_newthread(lua);
  lua_pushvalue(lua, index);
  lua_xmove(lua, thread, 1);
  Routine routine = Follow(Reference::To(lua, -1));
  lua_pop(lua, 1);
  return routine;
}

}  // namespace engine::script
