/*
 * Holds three script functions and calls them from the component's frame, late and step callbacks.
 * OnInit and Restart look the functions up in the given machine, and they stay bound until the
 * next Restart or OnDispose. After a change of machine, Restart has to run for the new functions
 * to be called.
 */
#include "game/scriptframe/LuaUpdater.h"

#include "game/core/Logger.h"

namespace game::scriptframe {
namespace {

template <class... A>
void Bind(Action<A...>& callback, const script::Value& global) {
  // A global that is missing or no matching function clears the old binding, so Restart leaves
  // nothing from an earlier machine.
  callback = global.Is<Action<A...>>() ? global.As<Action<A...>>() : nullptr;
}

// Forward keeps a callback that fails.
template <class... A>
void Forward(std::string_view name, const Action<A...>& callback, A... arguments) {
  // A script error is logged here and does not reach the engine's frame loop.
  try {
    callback(arguments...);
  } catch (const std::exception& error) {
    Logger::LogError("{0} err : {1}\n{2}", name, error.what(), script::StackOf(error));
  }
}

}  // namespace

void LuaUpdater::OnInit(script::Machine& luaEnv) {
  HOOK(&LuaUpdater::OnInit, this, luaEnv);
  Restart(luaEnv);
}

void LuaUpdater::Restart(script::Machine& luaEnv) {
  HOOK(&LuaUpdater::Restart, this, luaEnv);
  Bind(luaUpdate_, luaEnv.Global("Update"));
  Bind(luaLateUpdate_, luaEnv.Global("LateUpdate"));
  Bind(luaFixedUpdate_, luaEnv.Global("FixedUpdate"));
}

void LuaUpdater::OnDispose() {
  HOOK(&LuaUpdater::OnDispose, this);
  luaUpdate_ = nullptr;
  luaLateUpdate_ = nullptr;
  luaFixedUpdate_ = nullptr;
}

void LuaUpdater::OnFrame() {
  HOOK_OVER(&LuaUpdater::OnFrame, Component::OnFrame, this);
  Forward("luaUpdate", luaUpdate_, Clock::Delta(), Clock::UnscaledDelta());
}

void LuaUpdater::OnLate() {
  HOOK_OVER(&LuaUpdater::OnLate, Component::OnLate, this);
  Forward("luaLateUpdate", luaLateUpdate_);
}

void LuaUpdater::OnStep() {
  HOOK_OVER(&LuaUpdater::OnStep, Component::OnStep, this);
  Forward("luaFixedUpdate", luaFixedUpdate_, Clock::StepLength());
}

LIVE_FIELDS(LuaUpdater, luaUpdate_, luaLateUpdate_, luaFixedUpdate_);

}  // namespace game::scriptframe
