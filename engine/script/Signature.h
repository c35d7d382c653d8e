// A Signature has the parameter and result types of a function as constant data, and the converters between a typed
// call and a list of addresses. Everything that needs Lua is in ordinary functions behind it.
#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/core/Action.h"
#include "engine/core/Type.h"

// SCRIPT_ONLY marks code that only runs for scripts. Compiled without optimisation, it costs the build half as much.
#ifdef __clang__
#define SCRIPT_ONLY [[clang::optnone, gnu::noinline]]
#else
#define SCRIPT_ONLY [[gnu::optimize(0), gnu::noinline]]
#endif

namespace engine::script {

class Reference;  // a function, table or object that lives in a Lua machine
struct Slot;

enum class Passing : uint8_t { Copy, Read, Write };  // T or T&&, const T&, T&

struct Parameter {
  TypeGetter type = nullptr;  // null: a void result
  Passing passing = Passing::Copy;

  const CallbackType* Callback() const { return type ? type().callback : nullptr; }
};

struct Signature {
  const Parameter* parameters = nullptr;
  uint8_t count = 0;
  Parameter result{};
  void (*endResult)(void*) = nullptr;  // a result by value comes back as a new object
};

struct CallbackType {
  const Signature* signature = nullptr;
  void* (*invoke)(const void* callback, void** arguments) = nullptr;
  void (*bind)(void* callback, const std::shared_ptr<Reference>& function) = nullptr;
  bool (*isSet)(const void* callback) = nullptr;
  const ActionBase* (*identity)(const void* callback) = nullptr;  // null for a std::function
};

// CallScript calls a script function; `replaced` is the method that the function replaces, if any. The result lies at
// the returned address until that function is called again. CallScript throws what the script raised, and if a value
// cannot be converted.
void* CallScript(Reference& function, const Signature& signature, Slot* replaced, const void* self, void** arguments);
[[noreturn]] void ThrowUnsupportedResult();

namespace detail {

template <class T>
using Plain = std::remove_cvref_t<T>;

template <class A>
constexpr Passing PassingOf() {
  if (!std::is_lvalue_reference_v<A>) return Passing::Copy;
  return std::is_const_v<std::remove_reference_t<A>> ? Passing::Read : Passing::Write;
}

template <class A>
inline constexpr Parameter kParameter{TypeOf<Plain<A>>, PassingOf<A>()};
template <>
inline constexpr Parameter kParameter<void>{};

template <class T>
SCRIPT_ONLY void End([[maybe_unused]] void* value) {
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdelete-non-virtual-dtor"  // `value` was made as exactly this class
  if constexpr (std::is_object_v<T> && !std::is_array_v<T>) ::delete static_cast<T*>(value);
#pragma GCC diagnostic pop
}

// SCRIPT_ARGUMENT is the argument at an address, as a function with the parameter type A takes it. Copies are the
// bridge's own, so they may be moved from.
#define SCRIPT_ARGUMENT(A, address) static_cast<A&&>(*static_cast<std::remove_reference_t<A>*>(address))

// SCRIPT_RETURN returns the address of a call's result: null, the thing that a reference refers to, or a new object.
#define SCRIPT_RETURN(R, ...)                                           \
  if constexpr (std::is_void_v<R>) {                                    \
    __VA_ARGS__;                                                        \
    return nullptr;                                                     \
  } else if constexpr (std::is_lvalue_reference_v<R>) {                 \
    return const_cast<void*>(static_cast<const void*>(&(__VA_ARGS__))); \
  } else {                                                              \
    return ::new Plain<R>(__VA_ARGS__);                                 \
  }

// All functions with the same types share one Types, whatever their class.
template <class R, class... A>
struct Types {
  static constexpr Parameter kParameters[sizeof...(A) + 1] = {kParameter<A>..., {}};
  static constexpr Signature kSignature{kParameters, sizeof...(A), kParameter<R>, End<Plain<R>>};

  SCRIPT_ONLY static R ToScript(Reference& function, Slot* replaced, const void* self, const Plain<A>&... arguments) {
    void* list[] = {const_cast<void*>(static_cast<const void*>(__builtin_addressof(arguments)))..., nullptr};
    [[maybe_unused]] void* result = CallScript(function, kSignature, replaced, self, list);
    if constexpr (std::is_reference_v<R> || std::is_move_constructible_v<R>)
      return SCRIPT_ARGUMENT(R, result);
    else if constexpr (!std::is_void_v<R>)
      ThrowUnsupportedResult();
  }
};

template <class F, class Indexes, class R, class... A>
struct Callback;

template <class F, size_t... I, class R, class... A>
struct Callback<F, std::index_sequence<I...>, R, A...> {
  struct Forwarder {
    std::shared_ptr<Reference> function;
    R operator()(A... arguments) const { return Types<R, A...>::ToScript(*function, nullptr, nullptr, arguments...); }
  };

  SCRIPT_ONLY static void* Invoke(const void* callback, [[maybe_unused]] void** arguments){
      SCRIPT_RETURN(R, (*static_cast<const F*>(callback))(SCRIPT_ARGUMENT(A, arguments[I])...))} SCRIPT_ONLY
      static void Bind(void* callback, const std::shared_ptr<Reference>& function) {
    if constexpr (std::is_base_of_v<ActionBase, F>)
      *static_cast<F*>(callback) = F::OfShared(function, [](void* target, A... arguments) {
        Types<R, A...>::ToScript(*static_cast<Reference*>(target), nullptr, nullptr, arguments...);
      });
    else
      *static_cast<F*>(callback) = Forwarder{function};
  }
  static bool IsSet(const void* callback) { return bool(*static_cast<const F*>(callback)); }
  static const ActionBase* Identity([[maybe_unused]] const void* callback) {
    if constexpr (std::is_base_of_v<ActionBase, F>) return static_cast<const F*>(callback);
    return nullptr;
  }

  static constexpr CallbackType kType{&Types<R, A...>::kSignature, Invoke, Bind, IsSet, Identity};
  static constexpr const CallbackType* kPointer = &kType;
};

template <class R, class... A>
struct CallbackOf<std::function<R(A...)>> : Callback<std::function<R(A...)>, std::index_sequence_for<A...>, R, A...> {};

template <class... A>
struct CallbackOf<Action<A...>> : Callback<Action<A...>, std::index_sequence_for<A...>, void, A...> {};

}  // namespace detail

// A Loan is a value of any type where it lies. Scripts get it as they get an argument: until their function returns or
// waits.
struct Loan {
  Parameter type{};  // null: nil
  void* address = nullptr;
};

}  // namespace engine::script
