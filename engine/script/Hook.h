// HOOK, as one line at the top of a method, lets scripts call the method and replace it. While no script has replaced
// it, the line costs one load and one branch. The types of the signature must be complete: include their headers.
#pragma once

#include "engine/core/Signal.h"
#include "engine/script/Slot.h"

namespace engine::script {

// `overload` picks one of several methods of a name: script::overload<int(float) const>(&Bag::Take).
template <class F>
inline constexpr detail::Overload<F> overload;

// Expose lets scripts read static constants and call methods that carry no hook. It stands in a source file:
//   const bool kTimerExposed = script::Expose<&Timer::Start, &Timer::Stop>();
// With a class name, plain functions become methods of that class; a function that takes the object first is called as
// `object:F()`.
template <auto... kMethods>
bool Expose(const char* className = nullptr) {
  for (Slot* slot : {static_cast<Slot*>(&detail::ListedSlot<kMethods, SlotKind::Exposed>::slot)...}) {
    slot->owner = className;
    List(*slot);
  }
  return true;
}

// ExposeNew is for a class without a constructor whose body HOOK_NEW could open: ExposeNew<Dice, int>() lets scripts
// write Dice(seed).
template <class T, class... A>
struct Maker {
  static T New(A... arguments) { return T{std::move(arguments)...}; }
};
template <class T, class... A>
bool ExposeNew() {
  return Expose<&Maker<T, A...>::New>(T::kName);
}

// ExposeField lets scripts listen to a signal that LIVE_FIELDS lists. For other fields it does nothing.
template <class T>
void ExposeField(const T*) {}
template <class... A>
bool ExposeField(const Signal<A...>*) {
  return Expose<&Signal<A...>::Add, &Signal<A...>::Remove, &Signal<A...>::Raise>();
}

bool ListLiveFields(TypeGetter type, std::span<const Field> fields);

// ClassName returns the name by which scripts know the class.
std::string ClassName(const std::type_info& info);

}  // namespace engine::script

// The linker gathers the addresses of all slots in one section, so nothing runs at start-up.
#define SCRIPT_SLOT(kind, name, method)                                                    \
  using ScriptHook = ::engine::script::detail::Method<decltype(method)>;                   \
  static constinit auto scriptHook =                                                       \
      ScriptHook::MakeSlot(::engine::script::SlotKind::kind, name, ScriptHook::kSelf,      \
                           ::engine::script::detail::kErased<ScriptHook::Erased, method>); \
  [[gnu::section("hooks"), gnu::used]] static ::engine::script::Slot* const scriptHookEntry = &scriptHook

// SCRIPT_REPLACED tells whether a script has replaced the method for the object, which is the first of the arguments.
#define SCRIPT_REPLACED(Hook, slot, ...) \
  (slot.replacement && Hook::Applies(slot, SCRIPT_FIRST(__VA_ARGS__ __VA_OPT__(, ) 0, 0)))
#define SCRIPT_FIRST(first, ...) first

// HOOK is for source files: HOOK(&Bag::Add, this, item, why). Static methods pass no `this`.
#define HOOK(method, ...)                                                \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method);                        \
  if (SCRIPT_REPLACED(ScriptHook, scriptHook, __VA_ARGS__)) [[unlikely]] \
  return ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__)

// HOOK_ROUTINE is the hook for a routine. It looks for a replacement when the routine starts, and then awaits the
// replacement instead.
#define HOOK_ROUTINE(method, ...)                                          \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method);                          \
  if (SCRIPT_REPLACED(ScriptHook, scriptHook, __VA_ARGS__)) [[unlikely]] { \
    AWAIT(ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__));    \
    co_return;                                                             \
  }

// HOOK_AS is for a function that scripts know under another name: HOOK_AS("NetBehaviour.CookResponse", &CookResponse,
// reply).
#define HOOK_AS(name, method, ...)                                       \
  SCRIPT_SLOT(NamedHook, name, method);                                  \
  if (SCRIPT_REPLACED(ScriptHook, scriptHook, __VA_ARGS__)) [[unlikely]] \
  return ScriptHook::Replaced(scriptHook __VA_OPT__(, ) __VA_ARGS__)

// HOOK_OVER is for an overriding method, whose replacement may still call the method that it overrides:
//   HOOK_OVER(&Shop::OnShow, UIPanel::OnShow, this, page)
#define HOOK_OVER(method, overridden, ...)                                                                 \
  SCRIPT_SLOT(Hook, __PRETTY_FUNCTION__, method);                                                          \
  if (SCRIPT_REPLACED(ScriptHook, scriptHook, __VA_ARGS__)) [[unlikely]] {                                 \
    scriptHook.invokeBase = ScriptHook::BaseInvoker([](auto* hooked, auto&&... passed) -> decltype(auto) { \
      return hooked->overridden(static_cast<decltype(passed)>(passed)...);                                 \
    });                                                                                                    \
    return ScriptHook::Replaced(scriptHook, __VA_ARGS__);                                                  \
  }

// HOOK_INLINE is HOOK for methods of templates and for methods defined in a header.
#define HOOK_INLINE(method, ...)                                                     \
  using ScriptHook = ::engine::script::detail::InlineHook<method>;                   \
  static_cast<void>(ScriptHook::listed);                                             \
  if (SCRIPT_REPLACED(ScriptHook::Hook, ScriptHook::slot, __VA_ARGS__)) [[unlikely]] \
  return ScriptHook::Hook::Replaced(ScriptHook::slot __VA_OPT__(, ) __VA_ARGS__)

// HOOK_BY_CLASS is for a template that returns a T*. Scripts know it as `method`, which opens with HOOK_INLINE and
// takes the class's name last: HOOK_BY_CLASS(kFindByName, T, this, child).
#define HOOK_BY_CLASS(method, T, ...)                                                \
  using ScriptHook = ::engine::script::detail::InlineHook<method>;                   \
  if (SCRIPT_REPLACED(ScriptHook::Hook, ScriptHook::slot, __VA_ARGS__)) [[unlikely]] \
  return dynamic_cast<T*>(                                                           \
      ScriptHook::Hook::Replaced(ScriptHook::slot, __VA_ARGS__, ::engine::script::ClassName(typeid(T))))

// HOOK_NEW opens a constructor's body: HOOK_NEW(gold, name).
#define HOOK_NEW(...) \
  if (::engine::script::detail::ConstructorReplaced(this __VA_OPT__(, ) __VA_ARGS__)) return

#define SCRIPT_EXPOSE_FIELD(T, x) ::engine::script::ExposeField(static_cast<decltype(T::x)*>(nullptr));

// LIVE_FIELDS lists fields that scripts see, but that are not read from files, sent or copied as those in FIELDS are.
// It stands at the end of the class's source file: LIVE_FIELDS(Lamp, burning_, onSwitch);
#define LIVE_FIELDS(T, ...)                                                                 \
  struct T::LiveFields {                                                                    \
    static constexpr ::engine::Field kList[] = {ENGINE_EACH(ENGINE_FIELD, T, __VA_ARGS__)}; \
    static bool List() {                                                                    \
      ENGINE_EACH(SCRIPT_EXPOSE_FIELD, T, __VA_ARGS__)                                      \
      return ::engine::script::ListLiveFields(::engine::TypeOf<T>, kList);                  \
    }                                                                                       \
  };                                                                                        \
  [[maybe_unused]] static const bool ENGINE_UNIQUE(kLiveFieldsListed) = T::LiveFields::List()
