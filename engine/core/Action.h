// An Action is a stored callback that can be compared, so that it can be taken out of a list again.
//   Act<&PlayerInfo::OnSecond>(this)   equals every other Act of the same method and target
//   [this] { … }                       equals only its own copies
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

template <class... A>
class Signal;

// ActionBase is what all actions have in common: an identity and, if the target is an object or a component, the
// target's lifetime.
class ActionBase {
 public:
  // An action is false when it is empty, or when its target has been destroyed.
  explicit operator bool() const { return call_ && (!watched_ || owner_); }

  friend bool operator==(const ActionBase& a, const ActionBase& b) {
    return a.call_ == b.call_ && a.target_ == b.target_ && a.owner_ == b.owner_;
  }

 private:
  template <class...>
  friend class Action;
  using ErasedCall = void (*)();

  void Watch(const Entry* owner) {
    owner_ = owner;
    watched_ = true;
  }

  ErasedCall call_ = nullptr;
  void* target_ = nullptr;
  std::shared_ptr<void> closure_;  // owns target_ if that is a lambda
  Ref<const Entry> owner_;
  bool watched_ = false;
};

template <class... A>
class Action : public ActionBase {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  template <class F>
  requires(!std::is_same_v<F, Action> && std::is_invocable_v<F&, A...>) Action(F function) {
    if constexpr (std::is_constructible_v<bool, F> && !std::is_empty_v<F>) {
      if (!function) return;
    }
    closure_ = std::make_shared<F>(std::move(function));
    Bind(closure_.get(), [](void* target, A... arguments) { (*static_cast<F*>(target))(arguments...); });
  }

  // This one is for a lambda that stops being called when its owner is destroyed.
  template <class F>
  Action(const Entry* owner, F function) : Action(std::move(function)) {
    Watch(owner);
  }

  template <auto Method, class C>
  static Action OfMethod(C* target) {
    Action action;
    action.Bind(target, [](void* self, A... arguments) { (static_cast<C*>(self)->*Method)(arguments...); });
    if constexpr (std::is_convertible_v<C*, const Entry*>) action.Watch(target);
    return action;
  }

  template <auto Function>
  static Action OfFunction() {
    Action action;
    action.Bind(nullptr, [](void*, A... arguments) { Function(arguments...); });
    return action;
  }

  // The result equals every other action made of the same target and function.
  static Action OfShared(std::shared_ptr<void> target, void (*call)(void*, A...)) {
    Action action;
    action.Bind(target.get(), call);
    action.closure_ = std::move(target);
    return action;
  }

  // Calling an action that is false does nothing. The callback may replace or clear the very action that is running.
  void operator()(A... arguments) const {
    const std::shared_ptr<void> keep = closure_;
    Call(*this, arguments...);
  }

 private:
  friend class Signal<A...>;
  using TypedCall = void (*)(void*, A...);

  static void Call(const ActionBase& action, A... arguments) {
    if (action) reinterpret_cast<TypedCall>(action.call_)(action.target_, arguments...);
  }

  void Bind(void* target, TypedCall call) {
    target_ = target;
    call_ = reinterpret_cast<ErasedCall>(call);
  }
};

namespace detail {

template <class C, class R, class... A>
std::pair<C*, Action<A...>> PartsOfMethod(R (C::*)(A...));
template <class C, class R, class... A>
std::pair<C*, Action<A...>> PartsOfMethod(R (C::*)(A...) const);
template <class R, class... A>
Action<A...> ActionOfFunction(R (*)(A...));

}  // namespace detail

// If the target of Act is neither an object nor a component, it must take its actions back before it ends.
template <auto Method>
auto Act(typename decltype(detail::PartsOfMethod(Method))::first_type target) {
  return decltype(detail::PartsOfMethod(Method))::second_type::template OfMethod<Method>(target);
}

template <auto Function>
auto Act() {
  return decltype(detail::ActionOfFunction(Function))::template OfFunction<Function>();
}

}  // namespace engine
