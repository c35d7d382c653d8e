/*
 * Lets compiled code hold Lua values, enter the machine and choose which script function stands in
 * for a method. A Reference anchors a value in Lua's registry, and a Visit checks the thread,
 * reserves stack and restores it afterwards. State ties them together: once it is closed, Owner
 * returns null and references count as dead. Running records which Lua thread is executing, so
 * that an interrupt reaches the innermost script and then spreads outwards as each Running ends.
 */
#include "engine/script/bridge/State.h"

#include <algorithm>

#include "engine/script/bridge/Box.h"

namespace engine::script {
namespace {

constexpr int kStackRoom = 64;

// KeepError is the message handler: it runs where the error was raised, while the stack is still there.
int KeepError(lua_State* lua) {
  *static_cast<ScriptError*>(lua_touserdata(lua, lua_upvalueindex(1))) = ErrorOf(lua, lua, 1);
  // ErrorOf pops only its own traceback, so the error value is on top again and is passed on as
  // the handler's result.
  return 1;
}

// EndScript stays set as the hook until the script has ended, so that a `pcall` in a loop cannot keep the script
// running.
void EndScript(lua_State* lua, lua_Debug*) {
  // A hook has no call level of its own, so level 0 is the interrupted script function.
  // PushFailure needs level 1, because there level 0 is the C function.
  luaL_where(lua, 0);
  lua_pushliteral(lua, "interrupted");
  lua_concat(lua, 2);
  lua_error(lua);
}

}  // namespace

// Lua copies the main thread's extra space into each new thread, so State::Of also works inside
// coroutines.
State::State() : lua(luaL_newstate()) {
  if (!lua) throw ScriptError("no memory for a script machine");
  *static_cast<State**>(lua_getextraspace(lua)) = this;
}

// The machine is closed while the members still exist. References destroyed with them find their
// weak pointer expired and leave the closed machine alone.
State::~State() {
  lua_close(lua);
}

// A null function only removes the entry. The slot points at any remaining function, which merely
// marks it as replaced: ChooseReplacement picks the right one for each object.
void State::Replace(Slot& slot, const ScriptClass* heir, std::shared_ptr<Reference> function) {
  auto& byClass = replacements[&slot].byClass;
  byClass.erase(heir);
  if (function) byClass[heir] = std::move(function);
  slot.replacement = byClass.empty() ? nullptr : byClass.begin()->second.get();
}

void State::Close() {
  closed = true;
  // Another machine may have replaced the same method since, so only pointers to this machine's
  // functions are cleared.
  for (const auto& [slot, installed] : replacements)
    for (const auto& [heir, function] : installed.byClass)
      if (slot->replacement == function.get()) slot->replacement = nullptr;
}

void State::ExpectOwnThread(const Slot* replaced) const {
  if (std::this_thread::get_id() == thread) return;
  throw ScriptError(fmt::format("{} was called on a thread where no script may run",
                                replaced ? NameOf(*replaced) : "a script's function"));
}

// Returns false if the method's own code should run. The slot must have a replacement, as its
// owner is the machine that is asked. The lineage runs from the object's class to its bases: with
// Boss, Enemy, Actor and Enemy passed over, the search starts at Actor and ends with the entry
// under null.
bool ChooseReplacement(Slot& slot, const void* self) {
  const auto state = slot.replacement->Owner();
  state->ExpectOwnThread(&slot);
  auto& installed = state->replacements[&slot];
  const auto choose = [&](const ScriptClass* heir) {
    const auto found = installed.byClass.find(heir);
    if (found == installed.byClass.end()) return false;
    slot.replacement = found->second.get();
    slot.replacedFor = heir;
    return true;
  };
  // The mark is taken away before any return, so that it affects one call only.
  const auto passed = std::exchange(installed.passed, std::nullopt);
  if (passed && !*passed) return false;
  if (!slot.self) return choose(nullptr);
  const auto& lineage = state->classes.Of(*InstanceOf(slot.self(), const_cast<void*>(self)).info).lineage;
  const auto last = passed ? std::find(lineage.begin(), lineage.end(), *passed) : lineage.end();
  return std::any_of(last == lineage.end() ? lineage.begin() : last + 1, lineage.end(), choose) || choose(nullptr);
}

// The map holds weak pointers and so keeps nothing alive: a value has the same Reference for as
// long as somebody holds it, and gets a new one afterwards.
std::shared_ptr<Reference> Reference::To(lua_State* lua, int index) {
  std::weak_ptr<Reference>& known = State::Of(lua).references[lua_topointer(lua, index)];
  std::shared_ptr<Reference> reference = known.lock();
  if (!reference) known = reference = std::make_shared<Reference>(lua, index);
  return reference;
}

Reference::Reference(lua_State* lua, int index)
    : state_(State::Of(lua).weak_from_this()), address_(lua_topointer(lua, index)), luaType_(lua_type(lua, index)) {
  lua_pushvalue(lua, index);
  key_ = luaL_ref(lua, LUA_REGISTRYINDEX);
}

// A closed machine needs no release, as its registry goes with it. The stack check is there
// because luaL_unref may push, and a destructor must not raise a Lua error.
Reference::~Reference() {
  const auto state = Owner();
  if (!state || !lua_checkstack(state->lua, 2)) return;
  state->references.erase(address_);
  luaL_unref(state->lua, LUA_REGISTRYINDEX, key_);
}

std::shared_ptr<State> Reference::Owner() const {
  auto state = state_.lock();
  return state && !state->closed ? state : nullptr;
}

void Reference::Push(lua_State* lua) const {
  if (state_.lock().get() == &State::Of(lua))
    lua_rawgeti(lua, LUA_REGISTRYINDEX, key_);
  else
    lua_pushnil(lua);
}

bool Reference::IsAlive() const {
  return luaType_ == LUA_TUSERDATA ? Object().address != nullptr : Owner() != nullptr;
}

// `function(a, b)` takes exactly 2 arguments, while `function(a, ...)` takes 1 or more.
bool Reference::Takes(size_t count) const {
  if (!IsFunction() || !Owner()) return false;
  const lua_Debug function = Describe(">u");
  return function.isvararg ? count >= function.nparams : count == function.nparams;
}

std::string Reference::Place() const {
  if (!Owner()) return "a script";
  const lua_Debug function = Describe(">S");
  return fmt::format("{}:{}", function.short_src, function.linedefined);
}

// The ">" in `what` makes lua_getinfo pop the function from the stack. The caller must have
// checked Owner, as Visit needs a machine.
lua_Debug Reference::Describe(const char* what) const {
  const Visit visit(Owner());
  Push(visit.Lua());
  lua_Debug description{};
  lua_getinfo(visit.Lua(), what, &description);
  return description;
}

Instance Reference::Object() const {
  if (luaType_ != LUA_TUSERDATA || !Owner()) return {};
  const Visit visit(Owner());
  Push(visit.Lua());
  const Box* box = BoxAt(visit.Lua(), -1);
  return box ? box->TryResolve() : Instance();
}

std::string Reference::TypeName() const {
  if (const Instance object = Object(); object.address) return std::string(ShortName(QualifiedName(*object.info)));
  const auto state = Owner();
  return state ? lua_typename(state->lua, luaType_) : "nil";
}

Visit::Visit(std::shared_ptr<State> state, Slot* replaced) : state_(std::move(state)) {
  state_->ExpectOwnThread(replaced);
  base_ = lua_gettop(state_->lua);
  if (!lua_checkstack(state_->lua, kStackRoom)) throw ScriptError("stack overflow");
  // This comes last, because a constructor that throws gets no destructor call, and an entry made
  // earlier would stay in `visits`.
  state_->visits.push_back({++state_->visitCount, replaced, replaced ? replaced->replacedFor : nullptr});
}

Visit::~Visit() {
  state_->visits.pop_back();
  lua_settop(state_->lua, base_);
}

void Visit::Call(int arguments, int results) const {
  lua_State* lua = Lua();
  // With the function at 5 and two arguments, the top is 7 and the handler goes to 5, moving the
  // function to 6. Removing the handler afterwards shifts the results down to 5. After a failure,
  // the Visit's end clears the stack.
  const int handler = lua_gettop(lua) - arguments;
  ScriptError error("stack overflow, or out of memory");  // used if not even the handler can run
  lua_pushlightuserdata(lua, &error);
  lua_pushcclosure(lua, KeepError, 1);
  lua_insert(lua, handler);
  const Running running(lua);
  if (lua_pcall(lua, arguments, results, handler) != LUA_OK) throw error;
  lua_remove(lua, handler);
}

Running::~Running() {
  // The outer thread is restored first, so that Interrupt below sets its hook there and not on the
  // script that has just ended.
  thread_ = outer_;
  if (lua_gethook(own_) != EndScript) return;
  lua_sethook(own_, nullptr, 0, 0);
  Interrupt();  // the script that has called this one must end, too
}

void Interrupt() {
  if (lua_State* thread = Running::Thread()) lua_sethook(thread, EndScript, LUA_MASKCOUNT, 1);
}

void PushFailure(lua_State* lua, const std::exception& failure) {
  bool gotNil = false;
  // The hint is given only if a nil is on the stack and the unknown name was used at this very
  // place. Otherwise an old name could be blamed for an unrelated error.
  for (int i = lua_gettop(lua); i > 0; --i) gotNil |= lua_isnil(lua, i);
  luaL_where(lua, 1);
  const auto& [name, place] = State::Of(lua).unknownName;
  const bool isMisspelt = gotNil && !name.empty() && place == lua_tostring(lua, -1);
  lua_pushstring(lua, failure.what());
  if (isMisspelt) lua_pushfstring(lua, " (there is no %s)", name.c_str());
  lua_concat(lua, isMisspelt ? 3 : 2);
}

ScriptError ErrorOf(lua_State* lua, lua_State* failed, int level) {
  // The message is read before the traceback is pushed, since `lua` and `failed` may be the same
  // thread.
  const std::string message =
      lua_isstring(failed, -1) ? lua_tostring(failed, -1) : std::string("error: a ") + luaL_typename(failed, -1);
  luaL_traceback(lua, failed, nullptr, level);
  ScriptError error(message, lua_tostring(lua, -1));
  lua_pop(lua, 1);
  return error;
}

}  // namespace engine::script
