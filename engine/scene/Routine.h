// A Routine is work that spreads over frames:
//
//   Routine Lamp::Blink(int times, Ref<Hero> hero) {          // by value, objects as Ref
//     AtEnd free(this, [](Lamp& lamp) { lamp.busy = false; });  // however the routine ends
//     for (; times > 0; --times) { Turn(); AWAIT(Seconds(0.5f)); }
//     AWAIT(Until([hero] { return !hero || hero->idle; }));
//     AWAIT(WalkHome(hero));                                   // nested
//   }
//
// Component::Run starts a routine.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"

namespace engine {

class RunningRoutine;

// Operation is the base of loads and downloads. A routine may await a shared_ptr to one.
class Operation {
 public:
  virtual ~Operation() = default;
  virtual bool IsDone() const = 0;
  virtual float Progress() const { return IsDone() ? 1 : 0; }
  virtual void Dispose() {}
};

struct Wait {
  enum class Kind : uint8_t { NextFrame, Seconds, RealSeconds, EndOfFrame, Condition };
  Kind kind = Kind::NextFrame;
  float seconds = 0;
};

inline Wait NextFrame() {
  return {Wait::Kind::NextFrame};
}

// Seconds waits in scaled time; 0 means the next frame.
inline Wait Seconds(float seconds) {
  return {Wait::Kind::Seconds, seconds};
}

inline Wait RealSeconds(float seconds) {
  return {Wait::Kind::RealSeconds, seconds};
}

inline Wait EndOfFrame() {
  return {Wait::Kind::EndOfFrame};
}

// Until passes at once if the condition already holds. Otherwise the condition is tested once a frame.
struct Until {
  explicit Until(std::function<bool()> test) : condition(std::move(test)) {}
  std::function<bool()> condition;
};

// A RoutineHandle names a started routine, and may outlive it. A routine may await a handle.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::weak_ptr<RunningRoutine> routine) : routine_(std::move(routine)) {}

  bool IsRunning() const;
  void Stop() const;  // a routine that stops itself runs on to its next wait

 private:
  std::weak_ptr<RunningRoutine> routine_;
};

class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Coroutine = std::coroutine_handle<promise_type>;

  Routine() = default;  // a routine that ends at once
  Routine(Routine&& other) noexcept : coroutine_(other.Release()) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(coroutine_, other.coroutine_);
    return *this;
  }
  ~Routine() {
    if (coroutine_) coroutine_.destroy();
  }

  // Call OnEachWait before the routine starts: `action` runs whenever the routine, or one nested in it, begins a wait
  // or finds its condition unmet.
  void OnEachWait(std::function<void()> action);

  Coroutine Release() { return std::exchange(coroutine_, {}); }

 private:
  explicit Routine(Coroutine coroutine) : coroutine_(coroutine) {}

  Coroutine coroutine_;
};

// The functions with lower-case names are those that the compiler calls.
struct Routine::promise_type {
  struct Pause {
    bool await_ready() const noexcept { return passes; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const;  // throws what a nested routine or a condition threw

    RunningRoutine* runner = nullptr;
    bool passes = false;
  };

  Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  Pause await_transform(Wait wait);
  Pause await_transform(Until&& until);
  Pause await_transform(std::shared_ptr<const Operation> operation);
  Pause await_transform(RoutineHandle other);
  Pause await_transform(Routine&& nested);

  RunningRoutine* runner = nullptr;
  std::function<void()> onEachWait{};
};

// AtEnd calls a function when the scope ends, however it ends, if the object still exists.
template <class T, class F>
class AtEnd {
 public:
  AtEnd(T* object, F action) : object_(object), action_(std::move(action)) {}
  AtEnd(const AtEnd&) = delete;
  ~AtEnd() {
    if (T* object = object_.Get()) Guarded("AtEnd", [&] { action_(*object); });
  }

 private:
  Ref<T> object_;
  F action_;
};

namespace detail {

template <class T>
constexpr bool IsLambda() {
  return std::string_view(__PRETTY_FUNCTION__).find("lambda") != std::string_view::npos;
}

// RoutineArguments checks the parameters of a routine: they must outlive its first wait.
template <class First = void, class... Rest>
struct RoutineArguments {
  static_assert(!IsLambda<First>(), "a lambda's captures die before the routine does: write a method");
  static_assert(!(std::is_reference_v<Rest> || ...), "a routine takes its arguments by value, objects as Ref");
};

}  // namespace detail
}  // namespace engine

template <class... A>
struct std::coroutine_traits<engine::Routine, A...> : engine::detail::RoutineArguments<A...> {
  using promise_type = engine::Routine::promise_type;
};

// Write AWAIT, never co_await: g++ 12 destroys many temporaries in the expression of a co_await twice. AWAIT gives the
// operand a statement of its own.
#define AWAIT(...)               \
  do {                           \
    auto awaited = __VA_ARGS__;  \
    co_await std::move(awaited); \
  } while (false)
