// A Slot is one method as scripts know it: its name, its types, how to call it, and the script function that replaces
// it.
// Slots are constant-initialised data; the macros of Hook.h make them.
#pragma once

#include "engine/script/Signature.h"

namespace engine {
class Component;
}

namespace engine::script {

enum class SlotKind : uint8_t { Hook, NamedHook, Constructor, Exposed, Constant };

struct ScriptClass;

struct Slot {
  using Invoke = void* (*)(const Slot&, void* self, void** arguments);

  Reference* replacement = nullptr;          // the only field that a hook reads while nothing replaces it
  const ScriptClass* replacedFor = nullptr;  // the one class that inherits the method and has that replacement, if any
  SlotKind kind = SlotKind::Hook;
  const char* name = nullptr;   // as the compiler prints the function, or "Class.Method" for a named hook
  const char* owner = nullptr;  // the class name under which it is exposed, if not its own
  const Signature* signature = nullptr;
  TypeGetter self = nullptr;    // null for a static method
  Invoke invoke = nullptr;      // the compiled method
  Invoke invokeBase = nullptr;  // the method that this one overrides
  Slot* next = nullptr;         // the next slot in the chain that List makes
};

// List is for slots that the linker cannot collect: those of templates and inline functions.
bool List(Slot& slot);

// ChooseReplacement serves scripts that replace an inherited method for one class alone. It makes the slot's
// replacement the one for this object (a static method has none), and returns false if the method's own body is to run.
bool ChooseReplacement(Slot& slot, const void* self);

namespace detail {

template <class M>
struct MethodSlot : Slot {
  M method = nullptr;
};

// A member pointer may be cast to a base and then called on any object that has the method. So all methods of
// Hookable classes with the same types share one converter; other classes get their own.
template <class C>
using Owner = std::conditional_t<std::derived_from<C, Hookable>, Hookable, C>;

// Small arguments are passed on by value. If their addresses were taken, even a hook without a replacement would store
// them on the stack.
template <class A>
using Passed =
    std::conditional_t<std::is_trivially_copy_constructible_v<A> && !std::is_reference_v<A>, A, const Plain<A>&>;

template <class O, class M, class Indexes, class R, class... A>
struct Invoker;

template <class O, class M, size_t... I, class R, class... A>
struct Invoker<O, M, std::index_sequence<I...>, R, A...> : Types<R, A...> {
  using Erased = M;

  SCRIPT_ONLY static void* Invoke(const Slot& slot, [[maybe_unused]] void* self, [[maybe_unused]] void** arguments) {
    const M method = static_cast<const MethodSlot<M>&>(slot).method;
    if constexpr (std::is_void_v<O>) {
      SCRIPT_RETURN(R, method(SCRIPT_ARGUMENT(A, arguments[I])...))
    } else {
      if constexpr (std::is_same_v<O, Hookable>) self = slot.self().hookable(self);
      SCRIPT_RETURN(R, (static_cast<O*>(self)->*method)(SCRIPT_ARGUMENT(A, arguments[I])...))
    }
  }

  template <class C, class BaseCall>
  SCRIPT_ONLY static void* InvokeBase(const Slot&, void* self, [[maybe_unused]] void** arguments) {
    SCRIPT_RETURN(R, BaseCall()(static_cast<C*>(self), SCRIPT_ARGUMENT(A, arguments[I])...))
  }

  static constexpr MethodSlot<M> MakeSlot(SlotKind kind, const char* name, TypeGetter self, M method) {
    return {{.kind = kind, .name = name, .signature = &Types<R, A...>::kSignature, .self = self, .invoke = Invoke},
            method};
  }

  SCRIPT_ONLY static R Replaced(Slot& slot, const void* self, Passed<A>... arguments) requires(!std::is_void_v<O>) {
    return Types<R, A...>::ToScript(*slot.replacement, &slot, self, arguments...);
  }

  SCRIPT_ONLY static R Replaced(Slot& slot, Passed<A>... arguments) requires std::is_void_v<O> {
    return Types<R, A...>::ToScript(*slot.replacement, &slot, nullptr, arguments...);
  }
};

template <class C, class M, class R, class... A>
struct Member : Invoker<Owner<C>, M, std::index_sequence_for<A...>, R, A...> {
  static constexpr TypeGetter kSelf = TypeOf<C>;
  static constexpr auto& Applies = ChooseReplacement;

  template <class BaseCall>
  static Slot::Invoke BaseInvoker(BaseCall) {
    return &Member::template InvokeBase<C, BaseCall>;
  }
};

template <class M>
struct Method;

struct Anything {
  template <class T>
  constexpr Anything(const T&) {}
};

inline bool ChooseStaticReplacement(Slot& slot, Anything) {
  return ChooseReplacement(slot, nullptr);
}

template <class C, class R, class... A, bool kNoThrow>
struct Method<R (C::*)(A...) noexcept(kNoThrow)> : Member<C, R (Owner<C>::*)(A...) noexcept(kNoThrow), R, A...> {};

template <class C, class R, class... A, bool kNoThrow>
struct Method<R (C::*)(A...) const noexcept(kNoThrow)>
    : Member<C, R (Owner<C>::*)(A...) const noexcept(kNoThrow), R, A...> {};

template <class R, class... A, bool kNoThrow>
struct Method<R (*)(A...) noexcept(kNoThrow)> : Invoker<void, R (*)(A...), std::index_sequence_for<A...>, R, A...> {
  static constexpr TypeGetter kSelf = nullptr;
  static constexpr auto& Applies = ChooseStaticReplacement;
};

// g++ 12 takes the cast for a constant only when the member pointer is a template argument.
template <class Erased, auto kMethod>
inline constexpr Erased kErased = static_cast<Erased>(kMethod);

template <auto kMethod>
constexpr const char* PrintedName() {
  return __PRETTY_FUNCTION__;
}

template <auto kMethod, SlotKind kKind>
struct ListedSlot {
  using Hook = Method<decltype(kMethod)>;
  static constinit inline auto slot =
      Hook::MakeSlot(kKind, PrintedName<kMethod>(), Hook::kSelf, kErased<typename Hook::Erased, kMethod>);
};

// This one is for the address of a constant instead of a method.
template <auto kMethod>
requires std::is_object_v<std::remove_pointer_t<decltype(kMethod)>> && std::is_pointer_v<decltype(kMethod)>
struct ListedSlot<kMethod, SlotKind::Exposed> {
  static void* Get(const Slot&, void*, void**) { return const_cast<void*>(static_cast<const void*>(kMethod)); }
  static constinit inline Slot slot{.kind = SlotKind::Constant,
                                    .name = PrintedName<kMethod>(),
                                    .signature = &Types<decltype(*kMethod)>::kSignature,
                                    .invoke = Get};
};

template <auto kMethod>
struct InlineHook : ListedSlot<kMethod, SlotKind::Hook> {
  static inline const bool listed = List(InlineHook::slot);
};

// A constructor has no address: its types come from its arguments, its class from the object.
template <class C, class Indexes, class... A>
struct Constructor;

template <class C, size_t... I, class... A>
struct Constructor<C, std::index_sequence<I...>, A...> {
  using Parameters = Types<void, A...>;
  static constexpr Signature kSignature{Parameters::kParameters, sizeof...(A), {}, End<C>};

  SCRIPT_ONLY static void* New(const Slot&, void*, [[maybe_unused]] void** arguments) {
    if constexpr (std::is_constructible_v<C, A...> && !std::is_base_of_v<Component, C>)
      return ::new C(SCRIPT_ARGUMENT(A, arguments[I])...);
    return nullptr;
  }

  static constinit inline Slot slot{
      .kind = SlotKind::Constructor, .signature = &kSignature, .self = TypeOf<C>, .invoke = New};
  static inline const bool listed = List(slot);
};

template <class C, class... A>
bool ConstructorReplaced(C* self, const A&... arguments) {
  using Hook = Constructor<C, std::index_sequence_for<A...>, A...>;
  static_cast<void>(Hook::listed);
  if (!Hook::slot.replacement) [[likely]]
    return false;
  Hook::Parameters::ToScript(*Hook::slot.replacement, &Hook::slot, self, arguments...);
  return true;
}

template <class F>
struct Overload {
  template <class C>
  constexpr auto operator()(F C::*method) const {
    return method;
  }
  template <class G = F>
  constexpr auto operator()(std::type_identity_t<G>* function) const {
    return function;
  }
};

}  // namespace detail
}  // namespace engine::script
