// FunctionRef is a function lent for the length of a call: two pointers, no allocation. Use it for parameters only.
#pragma once

#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class FunctionRef;

template <class R, class... A>
class FunctionRef<R(A...)> {
 public:
  FunctionRef() = default;

  template <class F>
  requires(!std::is_same_v<F, FunctionRef> && std::is_invocable_r_v<R, const F&, A...>) FunctionRef(const F& function)
      : function_(&function), call_([](const void* erased, A... arguments) -> R {
          return static_cast<R>((*static_cast<const F*>(erased))(std::forward<A>(arguments)...));
        }) {}

  R operator()(A... arguments) const { return call_(function_, std::forward<A>(arguments)...); }
  explicit operator bool() const { return call_ != nullptr; }

 private:
  const void* function_ = nullptr;
  R (*call_)(const void*, A...) = nullptr;
};

}  // namespace engine
