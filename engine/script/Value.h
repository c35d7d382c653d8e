// A Value has a type that is known only at run time. It is for the places where compiled code and scripts pass each
// other "anything": the arguments of a window, the payload of a broadcast, a listener of either kind.
#pragma once

#include <string>
#include <vector>

#include "engine/script/Signature.h"

namespace engine::script {

class Callable;

// Copies of a Value share what they hold. Objects and components are held as Ref.
class Value {
 public:
  Value() = default;
  Value(std::nullptr_t) {}
  Value(const char* text) : Value(std::string(text)) {}
  Value(std::string_view text) : Value(std::string(text)) {}

  template <class T>
  requires(!std::is_base_of_v<Value, T>) Value(T value) {
    if constexpr (std::is_convertible_v<T, const Entry*>) {
      Hold(Ref<std::remove_pointer_t<T>>(value));
    } else if constexpr (!std::is_base_of_v<ActionBase, T> && requires { std::function(value); }) {
      Hold(std::function(std::move(value)));
    } else {
      Hold(std::move(value));
    }
  }

  static Value Of(const Parameter& type, std::shared_ptr<void> data);

  // IsNil is true also for an empty callback, a null pointer and a destroyed object.
  bool IsNil() const;

  // Is tells whether As<T> would succeed with something other than nil.
  template <class T>
  bool Is() const {
    T result{};
    return !IsNil() && TryConvert(detail::kParameter<T>, &result);
  }

  // As gives an empty T for nil. Numbers convert to each other, objects to their classes and bases, script functions to
  // callbacks, script tables to records and lists. As throws for anything else.
  template <class T>
  T As() const {
    T result{};
    Convert(detail::kParameter<T>, &result);
    return result;
  }

  // Field returns a field of a script table, and nil for any other value.
  Value Field(std::string_view name) const;

  void Convert(const Parameter& to, void* place) const;
  bool TryConvert(const Parameter& to, void* place) const;

  const Parameter& HeldType() const { return type_; }
  void* Held() const { return data_.get(); }
  std::shared_ptr<Reference> HeldReference() const;  // null unless the value lives in a Lua machine
  std::string TypeName() const;
  std::string ToString() const;  // numbers, texts and enumeration members as text; else the type's name

  // Two values are equal if they are the same object, table or callback. Numbers and texts are equal only as copies of
  // one Value.
  friend bool operator==(const Value& a, const Value& b);

 private:
  template <class T>
  void Hold(T value) {
    type_ = detail::kParameter<T>;
    data_ = std::make_shared<T>(std::move(value));
  }

  Parameter type_;
  std::shared_ptr<void> data_;
};

using Values = std::vector<Value>;

// A Callable is a script function, an Action or a lambda with fixed parameter types, called with a list of any values.
class Callable : public Value {
 public:
  Callable() = default;
  Callable(std::nullptr_t) {}
  explicit Callable(const Value& value);  // throws if it is neither nil nor callable

  template <class F>
  requires(!std::is_base_of_v<Value, F> && requires(F function) { std::function(function); }) Callable(F function)
      : Value(std::move(function)) {}

  explicit operator bool() const { return !IsNil(); }

  // Takes tells whether the callable takes exactly this many arguments.
  bool Takes(size_t count) const;

  // Calling an empty Callable does nothing. The call throws what the callee throws, and for arguments that do not fit.
  Value operator()(const Values& arguments = {}) const;
};

}  // namespace engine::script
