// TypeTable lists the components, records and enumerations that files and scripts know by name. A class enters itself,
// at the end of its own source file:
//   TYPES(Lamp, LampKind);
#pragma once

#include <string_view>

#include "engine/core/Dictionary.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/Component.h"

namespace engine {

class TypeTable {
 public:
  struct Row {
    const Type* type = nullptr;
    const ComponentClass* component = nullptr;  // for a component that can be added to an object
  };

  static TypeTable& Current() { return PerWorld<TypeTable>(); }

  // AddListed adds what all TYPES lines of the program name to the current table, in the order of their files and
  // lines.
  static void AddListed();
  static bool List(const char* file, int line, void (*add)(TypeTable&));  // before main starts

  template <class... T>
  void Add() {
    (AddAs<T>(TypeOf<T>().name), ...);
  }

  // AddAs is for a class whose own name is taken.
  template <class T>
  void AddAs(std::string_view name) {
    static_assert(Described<T> || std::is_enum_v<T>, "state the FIELDS of the class itself, even if it has none");
    if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
      AddRow(name, {&TypeOf<T>(), &kComponentClass<T>});
    else
      AddRow(name, {&TypeOf<T>(), nullptr});
  }

  const Type* Find(std::string_view name) const;
  const ComponentClass* FindComponent(std::string_view name) const;
  const Dictionary<std::string, Row>& Rows() const { return rows_; }

 private:
  void AddRow(std::string_view name, Row row);

  Dictionary<std::string, Row> rows_;
};

}  // namespace engine

#define TYPES(...) TYPES_BY([](::engine::TypeTable& types) { types.Add<__VA_ARGS__>(); })

// TYPES_BY takes a function that is given the table, for types that need more than Add.
#define TYPES_BY(...)                                              \
  [[maybe_unused]] static const bool ENGINE_UNIQUE(kTypesListed) = \
      ::engine::TypeTable::List(__FILE__, __LINE__, __VA_ARGS__)
