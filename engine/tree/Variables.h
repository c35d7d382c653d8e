// Variables are what the tasks of a tree share. A task's field is a Var: it holds a variable of its own until a file
// binds it to one of the tree's.
//   Var<SharedFloat> range{8};                     // "range": 5 in a file, or "range": "$sight"
//   Var<SharedBool> alarmed{Bound{"Alarmed"}};     // the tree's variable of that name, unless the file says otherwise
#pragma once

#include <memory>
#include <string>

#include "engine/core/FunctionRef.h"
#include "engine/core/Type.h"

namespace engine::tree {

class SharedVariable : public Hookable {
 public:
  virtual ~SharedVariable() = default;

  virtual const Type& ValueType() const = 0;
  virtual void* ValueAddress() = 0;

  std::string Name;  // empty for a task's own variable
  FIELDS(SharedVariable, Name)
};

// SharedValue is the base of every kind of variable.
template <class T>
class SharedValue : public SharedVariable {
 public:
  using Content = T;

  const Type& ValueType() const override { return TypeOf<T>(); }
  void* ValueAddress() override { return &Value; }

  T Value{};
};

struct SharedBool : SharedValue<bool> {
  FIELDS(SharedBool, Value)
};
struct SharedInt : SharedValue<int> {
  FIELDS(SharedInt, Value)
};
struct SharedFloat : SharedValue<float> {
  FIELDS(SharedFloat, Value)
};

// A VariableSlot is a place for a variable. By itself, it takes one of any kind.
struct VariableSlot {
  std::shared_ptr<SharedVariable> variable{};
  FIELDS(VariableSlot, variable)

  // Bind returns false, and changes nothing, if the slot holds a variable of another kind.
  bool Bind(const std::shared_ptr<SharedVariable>& other);
};

struct Bound {
  const char* name = "";
};

template <class VariableKind>
struct Var : VariableSlot {
  using Content = typename VariableKind::Content;

  explicit Var(Content initial = {}) : VariableSlot{std::make_shared<VariableKind>()} { **this = initial; }
  explicit Var(Bound to) : Var() { variable->Name = to.name; }

  Content& operator*() const { return static_cast<VariableKind&>(*variable).Value; }
};

// NamedVariable is a variable under another's name, and GenericVariable one of any kind; each can itself be the value
// of a variable.
struct NamedVariable {
  std::string name{};
  VariableSlot value{};
  FIELDS(NamedVariable, name, value)
};
struct GenericVariable {
  VariableSlot value{};
  FIELDS(GenericVariable, value)
};
struct SharedNamedVariable : SharedValue<NamedVariable> {
  FIELDS(SharedNamedVariable, Value)
};
struct SharedGenericVariable : SharedValue<GenericVariable> {
  FIELDS(SharedGenericVariable, Value)
};

// AsSlot returns the value as a slot, or null if it is none.
VariableSlot* AsSlot(const Type& type, void* value);

// EachSlot visits every slot among the fields of a record, also in its records and lists and in the values of its own
// variables.
void EachSlot(const Type& type, void* value, FunctionRef<void(VariableSlot&)> visit);

}  // namespace engine::tree
