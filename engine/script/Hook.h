// One line at the top of a method lets scripts call it and replace it. While nobody has replaced it, the line costs
// one load and one branch. The types of the signature must be complete: include their headers.
#pragma once

#include "engine/script/Slot.h"

namespace engine::script {

// Picks one of several methods of a name: script::overload<int(float) const>(&Bag::Take).
template <class F>
inline constexpr detail::Overload<F> overload;

// Lets scripts read static constants and call methods that carry no hook. Stands in a source file:
//   const bool kTimerExposed = script::Expose<&Timer::Start, &Timer::Stop>();
// With a class name, plain functions become its methods; one that takes the object first is called as `object:F()`.
template <auto... kMethods>
bool Expose(const char* className = nullptr) {
  for (Slot* slot : {static_cast<Slot*>(&detail::ListedSlot<kMethods, SlotKind::Exposed>::slot)...}) {
    slot->owner = className;
    List(*slot);
  }
  return true;
}

}  // namespace engine::script

// The linker gathers the addresses of all slots in one section, so nothing runs at start-up.
#define SCRIPT_SLOT(kind, name, method)                                                    \
  using ScriptHook = ::engine::script::detail::Method<decltype(method)>;                   \
  static constinit auto scriptHook =                                                       \
      ScriptHook::MakeSlot(::engine::script::SlotKind::kind, name, ScriptHook::kSelf,      \
                           ::engine::script::detail::kErased<ScriptHook::Erased, method>); \
  [[gnu::section("hooks"), gnu::used]] static ::engine::script::Slot* const scriptHookEntry = &scriptHook

// In source files: HOOK(&Bag::Add, this, item, why). Static methods pass no `this`.
#define HOOK(method, ...)                         \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method); \
  if (scriptHook.replacement) [[unlikely]]        \
  return ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__)

// The same inside a routine. It looks for a replacement when the routine starts, and then waits for that one instead.
#define HOOK_ROUTINE(method, ...)                                       \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method);                       \
  if (scriptHook.replacement) [[unlikely]] {                            \
    AWAIT(ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__)); \
    co_return;                                                          \
  }

// For a function that scripts know under another name: HOOK_AS("NetBehaviour.CookResponse", &CookResponse, reply).
#define HOOK_AS(name, method, ...)         \
  SCRIPT_SLOT(NamedHook, name, method);    \
  if (scriptHook.replacement) [[unlikely]] \
  return ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__)

// For an overriding method, whose replacement may still call the one it overrides:
//   HOOK_OVER(&Shop::OnShow, UIPanel::OnShow, this, page)
#define HOOK_OVER(method, overridden, ...)                                                                 \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method);                                                          \
  if (scriptHook.replacement) [[unlikely]] {                                                               \
    scriptHook.invokeBase = ScriptHook::BaseInvoker([](auto* hooked, auto&&... passed) -> decltype(auto) { \
      return hooked->overridden(static_cast<decltype(passed)>(passed)...);                                 \
    });                                                                                                    \
    return ScriptHook::Replaced(scriptHook, __VA_ARGS__);                                                  \
  }

// The same as HOOK, for methods of templates and for those defined in a header.
#define HOOK_INLINE(method, ...)                                   \
  using ScriptHook = ::engine::script::detail::InlineHook<method>; \
  static_cast<void>(ScriptHook::listed);                           \
  if (ScriptHook::slot.replacement) [[unlikely]]                   \
  return ScriptHook::Hook::Replaced(ScriptHook::slot __VA_OPT__(, ) __VA_ARGS__)

// Opens a constructor's body: HOOK_NEW(gold, name).
#define HOOK_NEW(...) \
  if (::engine::script::detail::ConstructorReplaced(this __VA_OPT__(, ) __VA_ARGS__)) return
