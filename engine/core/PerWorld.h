// PerWorld holds state that exists once per run of the game: made on first use and ended with the World, so that every
// test starts clean. Use it instead of a global.
#pragma once

#include <utility>

namespace engine {

// AtWorldEnd registers a function that runs after the world's objects are destroyed; the latest registered runs first.
void AtWorldEnd(void (*end)());
void EndPerWorldState();

namespace detail {

template <class T>
inline T* perWorld = nullptr;

template <class T>
[[gnu::noinline]] T& MakePerWorld() {
  perWorld<T> = new T();
  AtWorldEnd([] { ::delete std::exchange(perWorld<T>, nullptr); });
  return *perWorld<T>;
}

}  // namespace detail

// PerWorld may be used on the main thread only.
template <class T>
T& PerWorld() {
  T* state = detail::perWorld<T>;
  return state ? *state : detail::MakePerWorld<T>();
}

// PerWorldIfMade is for clean-up code, which should not create the state anew.
template <class T>
T* PerWorldIfMade() {
  return detail::perWorld<T>;
}

}  // namespace engine
