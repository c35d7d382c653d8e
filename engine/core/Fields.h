// FIELDS and ENUM are the macros by which a class states its fields and an enumeration its members. Type.h uses them.
#pragma once

#include <cstddef>

// ENGINE_EACH(F, T, a, b) becomes F(T, a) F(T, b), for up to 340 names.
#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(F, T, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_STEP(F, T, __VA_ARGS__)))
#define ENGINE_EACH_STEP(F, T, x, ...) F(T, x) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(F, T, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_STEP

// ENGINE_UNIQUE makes a name for a file's own variable that no other macro call has, also where files are compiled
// together.
#define ENGINE_UNIQUE(name) ENGINE_JOIN(name, __COUNTER__)
#define ENGINE_JOIN(a, b) ENGINE_JOIN_EXPANDED(a, b)
#define ENGINE_JOIN_EXPANDED(a, b) a##b

#define ENGINE_FIELD(T, x) {#x, offsetof(T, x), &::engine::TypeOf<decltype(T::x)>},
#define ENGINE_ENUM_MEMBER(T, x) {#x, static_cast<int64_t>(T::x)},

// FIELDS stands in the public part of a class and names its fields once, private ones included:
//   struct ItemNet { int itemID = 0, count = 0; FIELDS(ItemNet, itemID, count) };
// The nearest base with a list of its own is found by overload resolution; its fields come first. FieldList is a
// template so that only the files which ask for the type pay for describing it.
#define FIELDS(T, ...)                                                                       \
  using FieldOwner = T;                                                                      \
  struct LiveFields;                                                                         \
  static constexpr const char* kName = #T;                                                   \
  template <class Self = T>                                                                  \
  static constexpr auto FieldList() {                                                        \
    return std::to_array<::engine::Field>({ENGINE_EACH(ENGINE_FIELD, Self, __VA_ARGS__){}}); \
  }                                                                                          \
  template <class Derived>                                                                   \
  requires(!std::is_same_v<Derived, T>) friend T* DescribedBase(Derived*, const T*) {        \
    return nullptr;                                                                          \
  }

// ENUM stands after an enumeration, in its namespace, so that files and scripts may use its members by name:
//   enum class Align { Left, Right };
//   ENUM(Align, Left, Right)
#define ENUM(T, ...)                                                                                 \
  constexpr const char* EnumTypeName(T) {                                                            \
    return #T;                                                                                       \
  }                                                                                                  \
  constexpr auto EnumMemberList(T) {                                                                 \
    return std::to_array<::engine::EnumMember>({ENGINE_EACH(ENGINE_ENUM_MEMBER, T, __VA_ARGS__){}}); \
  }
